import { aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import type { Booking } from '../../model/booking/booking';
import { getChangesAndCancelations } from './changed-flight-info';
import { NOTHING_OPEN } from './self-servable-info';

const inHours = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString().slice(0, 19);

const leaving = (hours: number) => {
  const designator = { departure: inHours(hours), arrival: inHours(hours + 2) };
  return aJourney({ segments: [aSegment({ legs: [aLeg({ designator, legInfo: { departureTimeVariant: 0, arrivalTimeVariant: 0 } })] })] });
};

const infoOf = (booking: Partial<Booking>) =>
  getChangesAndCancelations([
    {
      booking: { ...aBooking({ recordLocator: 'ABC123', guests: [{ name: { first: 'Emi', last: 'Sato' } }] }), ...booking },
      flightStatusResults: [],
      selfServableInfo: NOTHING_OPEN,
    },
  ])[0]!;

it('opens a booking again with the first guest’s name, since a contact may be missing or not travelling', () => {
  const agent = { value: { contactTypeCode: 'P', name: { first: 'Ann', last: 'Agent' } } };
  for (const contacts of [null, [agent]] as Booking['contacts'][])
    expect(infoOf({ contacts }).retrieveBookingRequest).toEqual({ recordLocator: 'ABC123', lastName: 'Sato' });
});

it('includes cars only before the first flight has left', () => {
  const addOns = [{ key: 'car', value: { type: 'Car' } }] as unknown as Booking['addOns'];
  expect(infoOf({ addOns, journeys: [leaving(1), leaving(48)] }).addOns).toEqual(addOns);
  expect(infoOf({ addOns, journeys: [leaving(-1), leaving(48)] }).addOns).toEqual([]);
});
