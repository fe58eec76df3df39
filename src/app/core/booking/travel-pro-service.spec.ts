import { TestBed } from '@angular/core/testing';
import type { Booking } from '../model/booking/booking';
import { StoreService } from '../state/store-service';
import { TravelProService } from './travel-pro-service';

const aBooking = (...productClasses: string[]) =>
  ({ journeys: productClasses.map((productClass) => ({ segments: [{ fares: [{ productClass }] }] })) }) as unknown as Booking;

it('recognises a travel agent’s booking by any of its fares, and remembers it until the next booking', () => {
  const store = TestBed.inject(StoreService);
  const service = TestBed.inject(TravelProService);
  const told: boolean[] = [];
  service.isTravelPro$.subscribe((value) => told.push(value));
  store.bookingSubject.next(aBooking('EZ', 'FG'));
  store.bookingSubject.next(null);
  expect(service.isTravelPro).toBe(true);
  store.bookingSubject.next(aBooking('EZ', 'AZ'));
  expect(service.isTravelPro).toBe(false);
  expect(told).toEqual([false, true, false]);
});
