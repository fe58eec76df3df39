import { TestBed } from '@angular/core/testing';
import { EMPTY } from 'rxjs';
import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { BoardingPassLoad } from '../../check-in/boarding-passes/boarding-pass-load';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import type { BookedSeat, Booking, Journey } from '../../core/model/booking/booking';
import { LiftStatus } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { TripCopies } from '../trip/trip-copies';
import { AfterTripChange } from './after-trip-change';

const { CheckedIn, Default } = LiftStatus;
const aTrip = (journeyKeys: string[], ...guests: LiftStatus[]) => {
  const segments = [aSegment({ passengerSegment: aboard(...guests.map((liftStatus) => ({ liftStatus }))) })];
  return aBooking({ journeys: journeyKeys.map((journeyKey) => aJourney({ journeyKey, segments })) });
};

/** `saved` are the keys under which passes are on the device, by the current key of their journey. */
function start(saved: Partial<Record<string, string>> = {}) {
  const forget = vi.fn<BoardingPassCacheService['forget']>();
  const renew = vi.fn(() => EMPTY);
  const savedKeyOf = ({ journeyKey }: Journey) => saved[journeyKey];
  TestBed.configureTestingModule({
    providers: [
      { provide: TripCopies, useValue: { forget: vi.fn(), update: vi.fn() } },
      { provide: BoardingPassCacheService, useValue: { forget, savedKeyOf } },
      { provide: BoardingPassLoad, useValue: { renew } },
      { provide: ErrorService, useValue: {} },
    ],
  });
  return { renew, forgotten: () => forget.mock.calls.map(([{ journeyKey }]) => journeyKey) };
}

it.each<[string, Booking | null, string[]]>([
  ['was kept', aTrip(['out', 'back'], CheckedIn, CheckedIn), []],
  ['was kept for fewer guests', aTrip(['out', 'back'], CheckedIn), []],
  ['was cancelled', aTrip(['back'], CheckedIn, CheckedIn), ['out']],
  ['was changed', aTrip(['new', 'back'], CheckedIn, CheckedIn), ['out']],
  ['has to be checked in again', aTrip(['out', 'back'], CheckedIn, Default), ['out', 'back']],
  ['can’t be read', null, ['out', 'back']],
])('forgets the saved pass of a flight that %s', (_, after, expected) => {
  const { forgotten } = start();
  TestBed.inject(AfterTripChange).follow(aTrip(['out', 'back'], CheckedIn, CheckedIn), after);
  expect(forgotten()).toEqual(expected);
});

const inSeat = (unitDesignator: string) => {
  const passengerSegment = aboard({ liftStatus: CheckedIn, seats: [{ unitDesignator } as BookedSeat] });
  const journeys = ['out', 'back'].map((journeyKey) => aJourney({ journeyKey, segments: [aSegment({ passengerSegment })] }));
  return aBooking({ recordLocator: 'K7QM2X', journeys });
};

it('replaces a saved pass that shows the old seat, once the trip is released', async () => {
  const { renew, forgotten } = start({ out: 'out, before its new time' });
  const store = TestBed.inject(StoreService);
  const after = inSeat('10A');
  store.bookingSubject.next(after);
  TestBed.inject(AfterTripChange).follow(inSeat('9F'), after);
  expect([forgotten(), renew.mock.calls]).toEqual([['out'], []]);
  store.bookingSubject.next(null);
  await vi.waitFor(() => expect(renew).toHaveBeenCalledExactlyOnceWith(after, after.journeys[0]));
});

it('reads no new passes once the traveller has signed out', () => {
  start({ out: 'out' });
  const store = TestBed.inject(StoreService);
  store.bookingSubject.next(inSeat('10A'));
  TestBed.inject(AfterTripChange).follow(inSeat('9F'), inSeat('10A'));
  expect(store.bookingSubject.observed).toBe(true);
  store.onLogOutSubject.next();
  expect(store.bookingSubject.observed).toBe(false);
});
