import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { aBooking } from '../../testing/bookings';
import { dropBooking } from '../core/state/booking-in-hand';
import { StoreService } from '../core/state/store-service';
import { NotificationService } from '../platform/notifications/notification-service';
import { TravelCommerceAction } from './api/order-codes';
import { ChosenExtras } from './chosen-extras';

const CAR = { orderItemList: [{ itemTypeCode: 'CAR', orderItemCommitAction: TravelCommerceAction.Create }] };

it.each([
  [
    'a hotel and a car',
    true,
    true,
    'Your hotel and rental car were part of the trip that you changed. You can add them again under Extras.',
  ],
  ['only a car', false, true, 'Your rental car was part of the trip that you changed. You can add it again under Extras.'],
  ['neither', false, false, undefined],
])('says once what other flights have ended when there was %s', async (_, hasHotel, hasCar, text) => {
  const showSticky = vi.fn(() => Promise.resolve({ toastId: 1 }));
  const dismiss = vi.fn();
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: '**', children: [] }]), { provide: NotificationService, useValue: { showSticky, dismiss } }],
  });
  const store = TestBed.inject(StoreService);
  const extras = TestBed.inject(ChosenExtras);
  store.bookingReset$.subscribe(() => {
    extras.hotel.set(undefined);
    store.travelCommerceOrderSubject.next(null);
  });
  const choose = () => {
    store.bookingSubject.next(aBooking());
    if (hasHotel) extras.hotel.set({});
    if (hasCar) store.travelCommerceOrderSubject.next(CAR);
  };
  const told = () => showSticky.mock.calls.map(([words]: unknown[]) => words);

  choose();
  dropBooking(store, 'replaced');
  // The session is emptied once more before the sale.
  dropBooking(store, 'replaced');
  expect(told()).toEqual([]);
  store.bookingSubject.next(aBooking());
  store.bookingSubject.next(aBooking());
  expect(told()).toEqual(text ? [text] : []);

  await TestBed.inject(Router).navigateByUrl('/tabs/booking/seats');
  expect(dismiss).not.toHaveBeenCalled();
  await TestBed.inject(Router).navigateByUrl('/tabs/booking/extras');
  expect(dismiss).toHaveBeenCalledTimes(text ? 1 : 0);

  choose();
  dropBooking(store);
  store.bookingSubject.next(aBooking());
  expect(told()).toEqual(text ? [text] : []);
});
