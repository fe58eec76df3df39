/*
 * Checks which flights still accept services, who lacks a service on them, and how booked services
 * are listed. The tests share a booking with a closed flight and an open one, where only guest 0
 * has wifi.
 */
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { LegStatus } from '../model/wire-enums';
import { getSsrs } from './booked-ssrs';
import { bookingIsMissingSsrs, isSegmentOpen, mapMissingSsrsToPax } from './missing-ssrs';

const wifi = { ssrCode: 'WIFI', ssrKey: 'wifi' };
const booking = aBooking({
  journeys: [
    aJourney({
      segments: [
        aSegment({ segmentKey: 'gone', legs: [aLeg({ legInfo: { status: LegStatus.Closed } })], passengerSegment: aboard({}, {}) }),
        aSegment({ segmentKey: 'ahead', passengerSegment: aboard({ ssrs: [wifi] }, {}) }),
      ],
    }),
  ],
});

it('reports missing services only on flights where they can still be added', () => {
  // Both guests lack both services on the closed flight, yet it has no entry. The second
  // expectation shows that without codes nothing counts as missing.
  expect(mapMissingSsrsToPax(booking, ['WIFI', 'PRTY'])).toEqual({ ahead: { WIFI: ['guest 1'], PRTY: ['guest 0', 'guest 1'] } });
  expect([['WIFI'], []].map((codes) => bookingIsMissingSsrs(booking, codes))).toEqual([true, false]);
});

it.each([
  [LegStatus.ClosedPending, false],
  [LegStatus.Canceled, true],
  [undefined, true],
])('treats a flight whose leg is %s as open: %s', (status, isOpen) => {
  // Only the second leg's status varies, so one closed leg is enough to close the flight.
  expect(isSegmentOpen({ legs: [aLeg(), aLeg({ legInfo: status && { status } })] })).toBe(isOpen);
});

it('lists booked services with their guest and journey, and none for an empty filter', () => {
  expect(getSsrs(booking)).toEqual([{ ...wifi, passengerKey: 'guest 0', journeyKey: 'journey' }]);
  for (const filter of [{ ssrCodes: [] }, { passengerKeys: ['guest 1'] }, { segmentKeys: ['gone'] }])
    expect(getSsrs(booking, filter)).toEqual([]);
});
