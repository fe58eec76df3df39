import { TestBed } from '@angular/core/testing';
import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import type { Booking } from '../../core/model/booking/booking';
import { LiftStatus } from '../../core/model/wire-enums';
import { TripCopies } from '../trip/trip-copies';
import { AfterTripChange } from './after-trip-change';

const { CheckedIn, Default } = LiftStatus;
const aTrip = (journeyKeys: string[], ...guests: LiftStatus[]) => {
  const segments = [aSegment({ passengerSegment: aboard(...guests.map((liftStatus) => ({ liftStatus }))) })];
  return aBooking({ journeys: journeyKeys.map((journeyKey) => aJourney({ journeyKey, segments })) });
};

it.each<[string, Booking | null, string[]]>([
  ['was kept', aTrip(['out', 'back'], CheckedIn, CheckedIn), []],
  ['was kept for fewer guests', aTrip(['out', 'back'], CheckedIn), []],
  ['was cancelled', aTrip(['back'], CheckedIn, CheckedIn), ['out']],
  ['was changed', aTrip(['new', 'back'], CheckedIn, CheckedIn), ['out']],
  ['has to be checked in again', aTrip(['out', 'back'], CheckedIn, Default), ['out', 'back']],
  ['can’t be read', null, ['out', 'back']],
])('forgets the saved pass of a flight that %s', (_, after, forgotten) => {
  const forget = vi.fn<BoardingPassCacheService['forget']>();
  TestBed.configureTestingModule({
    providers: [
      { provide: TripCopies, useValue: { forget: vi.fn() } },
      { provide: BoardingPassCacheService, useValue: { forget } },
    ],
  });
  TestBed.inject(AfterTripChange).follow(aTrip(['out', 'back'], CheckedIn, CheckedIn), after);
  expect(forget.mock.calls.map(([journeyKey]) => journeyKey)).toEqual(forgotten);
});
