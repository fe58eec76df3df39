import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { shownText } from '../../../testing/shown-text';
import { StoreService } from '../../core/state/store-service';
import type { FlightSeats } from './flight-seats';
import { SeatSegmentHeader } from './seat-segment-header';
import { SeatSelectionService } from './seat-selection-service';
import { SeatsHeader } from './seats-header';

it.each([
  [0, 'DEN - TPA: May 01 | Qira $0'],
  [5000, 'DEN - TPA: May 01'],
  [undefined, 'DEN - TPA: May 01'],
])('shows the trip, and its price unless points are due: %s', async (pointsBalanceDue, text) => {
  const segments = [aSegment({ passengerSegment: aboard({ bundleCode: 'EZU' }) })];
  const booking = aBooking({ guests: [{}], journeys: [aJourney({ segments })], breakdown: { balanceDue: 0, pointsBalanceDue } });
  TestBed.inject(StoreService).bookingSubject.next(booking);
  const fixture = TestBed.createComponent(SeatsHeader);
  await fixture.whenStable();
  expect(shownText(fixture.nativeElement as HTMLElement)).toBe(text);
});

it('selects the right flight when some of them are not shown', async () => {
  const flight = (origin: string, destination: string, canView: boolean) =>
    ({ canView, segment: aSegment({ legs: [aLeg({ designator: { origin, destination } })] }) }) as FlightSeats;
  const seats = {
    flights: signal([flight('BOS', 'SEA', false), flight('SEA', 'DEN', true), flight('DEN', 'BOS', true)]),
    flightDurations: signal(['5h', '2h 5m', '3h']),
    seatMapIndex: signal(1),
    selectSeatMap: vi.fn((index: number) => seats.seatMapIndex.set(index)),
  };
  TestBed.configureTestingModule({ providers: [{ provide: SeatSelectionService, useValue: seats }] });
  const fixture = TestBed.createComponent(SeatSegmentHeader);
  await fixture.whenStable();
  const tabs = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  const current = () => tabs.filter((tab) => tab.ariaCurrent).map(shownText);
  expect(tabs.map(shownText)).toEqual(['SEA - DEN 2h 5m', 'DEN - BOS 3h']);
  expect(current()).toEqual(['SEA - DEN 2h 5m']);
  tabs[1]!.click();
  await fixture.whenStable();
  expect(seats.selectSeatMap).toHaveBeenCalledExactlyOnceWith(2);
  expect(current()).toEqual(['DEN - BOS 3h']);
});
