/*
 * Checks the rule that decides whether guests are asked for their travel information, using trips
 * that differ from a plain international one in a single respect. The table covers the flight, the
 * carrier, the check-in and the offline copy. A landing and a cancellation have their own test,
 * because they depend on the flight's status.
 */
import { aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import { LegStatus } from '../../../core/model/wire-enums';
import type { LoadedTrip } from '../../trip/trip-service';
import { isToPrepareFor } from './international-documents-button';

/**
 * Builds a booking with a single journey of one leg, which is why the tests ask about index 0.
 */
const flownBy = (carrierCode: string, international = true, status = LegStatus.Normal) => {
  const flight = aSegment({ international, identifier: { carrierCode, identifier: '703' }, legs: [aLeg({ legInfo: { status } })] });
  return aBooking({ journeys: [aJourney({ segments: [flight] })] });
};
const ownFlight = flownBy('Q3');

it.each<[string, Partial<LoadedTrip>, boolean, boolean]>([
  ['before an international flight', {}, false, true],
  ['not for a domestic flight', { booking: flownBy('Q3', false) }, false, false],
  ['not for a partner’s flight', { booking: flownBy('XX') }, false, false],
  ['for a partner’s flight if partners are included', { booking: flownBy('XX') }, true, true],
  ['only until the check-in opens', { eligibleForCheckIn: [true] }, false, false],
  ['not with a boarding pass', { hasBoardingPass: [true] }, false, false],
  ['not from the copy on the device', { offlineView: true }, false, false],
])('asks for travel information %s', (_, trip, withPartners, isAsked) => {
  // The row's fields are spread last, so its booking replaces ownFlight, and a row without one
  // keeps it.
  expect(isToPrepareFor(aLoadedTrip({ booking: ownFlight, ...trip }), 0, withPartners)).toBe(isAsked);
});

it('doesn’t ask after the landing, or for a cancelled flight', () => {
  const trip = aLoadedTrip({ booking: ownFlight });
  const [result] = trip.flightStatusResults;
  // The key "leg" has to be the one that getLastLegKey finds for this journey, or the arrival
  // would go unnoticed.
  const landed = { ...trip, flightStatusResults: [{ ...result!, actualArrivalDateTimes: { leg: '2024-05-01T15:20:00' } }] };
  const cancelled = aLoadedTrip({ booking: flownBy('Q3', true, LegStatus.Canceled) });
  expect([trip, landed as LoadedTrip, cancelled].map((each) => isToPrepareFor(each, 0, false))).toEqual([true, false, false]);
});
