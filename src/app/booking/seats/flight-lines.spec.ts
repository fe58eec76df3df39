/*
 * Checks the price and the bundle code of a header line, using bookings with one guest, one
 * journey and one segment.
 */
import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import type { Segment, ServiceCharge } from '../../core/model/booking/booking';
import { buildFlightLines } from './flight-lines';

/**
 * The reference has to equal that of the test segment, or the fee is ignored and the bundle costs
 * 0.
 */
const bundleFee = (code: string, ...serviceCharges: Partial<ServiceCharge>[]) => ({
  code,
  flightReference: 'flight',
  serviceCharges: serviceCharges as ServiceCharge[],
});
const fare = (amount: number, productClass = 'BZ') =>
  [{ productClass, passengerFares: [{ passengerType: 'ADT', serviceCharges: [{ amount }] }] }] as Segment['fares'];

function lineOf(bundleCode: string | undefined, fares: Segment['fares'], fee?: ReturnType<typeof bundleFee>) {
  const segments = [aSegment({ fares, passengerSegment: aboard({ bundleCode }) })];
  return buildFlightLines(aBooking({ guests: [{ fees: fee ? [fee] : [] }], journeys: [aJourney({ segments })] }))[0];
}

it('adds the bundle and the fare in whole dollars, without the tax included in the bundle', () => {
  // The 7 of tax is skipped, so the sum is 35.1 + 53.9.
  const fee = bundleFee('BZU', { code: 'USB', amount: 7 }, { amount: 35.1 });
  // Plain addition gives slightly more than 89.
  expect(lineOf('BZU', fare(53.9), fee)).toEqual({
    origin: 'DEN',
    destination: 'TPA',
    departure: '2024-05-01T10:00:00',
    bundleCode: 'BZU',
    bundleAndFareCost: 89,
  });
  // Any cents round up: 88.01 becomes 89.
  expect(lineOf('BZU', fare(0), bundleFee('BZU', { amount: 88.01 }))).toMatchObject({ bundleAndFareCost: 89 });
  // A fee with nothing but the tax adds 0, which leaves the fare of 20.
  expect(lineOf('BZU', fare(20), bundleFee('BZU', { code: 'USB', amount: 7 }))).toMatchObject({ bundleAndFareCost: 20 });
});

it.each([
  ['EZ', 'EZ'],
  ['FG', 'FG'],
  ['NO', 'NO'],
])('shows a fare of class %s without a bundle as %s', (productClass, bundleCode) => {
  // With no bundle code, the fare's class decides what is shown.
  expect(lineOf(undefined, fare(10, productClass))).toMatchObject({ bundleCode });
});
