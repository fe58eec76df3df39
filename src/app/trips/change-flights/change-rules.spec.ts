import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { SelfServableChoice } from '../../core/model/booking/request-codes';
import type { KnownTrip } from '../trip/trip-reader';
import { settlementOf } from './change-settlement';
import type { TravelWaiver } from './matching-waiver';
import { findMatchingWaiver } from './matching-waiver';

const { Iroped } = SelfServableReason;
const { FARE_OVERRIDE, REFUND } = SelfServableChoice;

const waiver = (given: Partial<TravelWaiver>): TravelWaiver => ({
  id: 'storm',
  affectedStations: ['TPA'],
  startImpactedTravelDate: '2024-05-01',
  endImpactedTravelDate: '2024-05-03',
  resolutionOptions: [
    { id: 'credit', name: 'CREDIT' },
    { id: 'move', name: 'FARE_OVERRIDE' },
  ],
  ...given,
});

it.each([
  ['that begins on the day of the flight', [waiver({})], 'storm'],
  ['that ends on the day of the flight', [waiver({ startImpactedTravelDate: '2024-04-20', endImpactedTravelDate: '2024-05-01' })], 'storm'],
  ['that ended the day before', [waiver({ startImpactedTravelDate: '2024-04-20', endImpactedTravelDate: '2024-04-30' })], undefined],
  ['for other cities', [waiver({ affectedStations: ['MIA'] })], undefined],
  ['that moves no flights', [waiver({ resolutionOptions: [{ id: 'credit', name: 'CREDIT' }] })], undefined],
  ['and another one', [waiver({ id: 'first' }), waiver({ id: 'second' })], 'first'],
])('finds the first waiver that allows moving a flight, given one %s', (_, waivers, id) => {
  const match = findMatchingWaiver(waivers, aBooking());
  expect([match?.waiver.id, match?.fareOverrideOptionId]).toEqual([id, id && 'move']);
});

describe('a committed change', () => {
  const journeys = ['out', 'back'].map((journeyKey) => aJourney({ journeyKey, segments: [aSegment({ legs: [aLeg()] })] }));
  const none = [false, false];
  const tripWith = (journeyCanceledFlags: boolean[], selfServableChoices: SelfServableChoice[]) =>
    ({
      booking: aBooking({ bookingKey: 'key', journeys }),
      flags: { journeyCanceledFlags, journeyChangedFlags: none, journeyDelayedFlags: none },
      selfServableInfo: { selfServableReason: Iroped, selfServableChoices, scheduleChanges: [] },
    }) as unknown as KnownTrip;
  const match = { waiver: waiver({}), fareOverrideOptionId: 'move' };

  it.each([
    ['the flight that the airline cancelled', [true, false], [true, false], [FARE_OVERRIDE], [Iroped, ['out']]],
    ['another flight than the cancelled one', [true, false], [false, true], [FARE_OVERRIDE], [null, []]],
    ['a flight that is on time again', none, [true, false], [FARE_OVERRIDE], [Iroped, ['out']]],
    ['all flights', [true, false], [true, true], [FARE_OVERRIDE], [Iroped, [null]]],
    ['a flight that the airline would only refund', [true, false], [true, false], [REFUND], [null, ['out']]],
  ])('closes the right case after a change of %s', (_, canceled, isAdjusting, choices, expected) => {
    const { reason, journeyKeys } = settlementOf(tripWith(canceled, choices), isAdjusting, none, null);
    expect([reason, journeyKeys]).toEqual(expected);
  });

  it.each([
    [[true, false], { travelWaiverId: 'storm', travelWaiverOptionTypeId: 'move' }],
    // The guest paid for this change, so the waiver is still available for the other flight.
    [[false, true], null],
  ])('redeems a waiver only if the changed flight was exchanged (%j)', (exchangeFlags, expected) => {
    expect(settlementOf(tripWith(none, []), [true, false], exchangeFlags, match).waiver).toEqual(expected);
  });
});
