import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { findMisplacedGuest } from './exit-rows';

const seat = (isExitRow: boolean) => ({
  unitKey: '',
  unitDesignator: '12A',
  seatInformation: { propertyList: isExitRow ? [{ key: 'EXITROW', value: 'TRUE' }] : [] },
});

// The flight leaves on May 1, 2024.
it.each<[string, string, string[], boolean, string | undefined]>([
  ['who can’t walk', '1980-02-03', ['WCHC'], true, "Guests who need assistance can't sit in exit rows."],
  ['who turns 15 the day after', '2009-05-02', [], true, "Guests under 15 can't sit in exit rows."],
  ['who turns 15 that day', '2009-05-01', ['COB', 'TQBY'], true, undefined],
  ['whose birthday isn’t known', '', [], true, undefined],
  ['who can’t walk but sits elsewhere', '1980-02-03', ['WCHC'], false, undefined],
])('judges a guest %s', (_, dateOfBirth, codes, isExitRow, reason) => {
  const ssrs = codes.map((ssrCode) => ({ ssrCode, ssrKey: ssrCode }));
  const out = aJourney({ segments: [aSegment({ passengerSegment: aboard({}, { ssrs }) })] });
  const back = aJourney({
    journeyKey: 'back',
    segments: [aSegment({ segmentKey: 'flight back', passengerSegment: aboard({}, { ssrs, seats: [seat(isExitRow)] }) })],
  });
  const found = findMisplacedGuest(aBooking({ guests: [{}, { info: { dateOfBirth } }], journeys: [out, back] }));
  expect(found).toEqual(reason && { journeyKey: 'back', segmentKey: 'flight back', passengerKey: 'guest 1', reason });
});
