import { aboard, aBooking, aJourney, aSegment } from '../../../../testing/bookings';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import type { Booking } from '../../../core/model/booking/booking';
import { SegmentType } from '../../../core/model/flights/flight-status';
import type { LoadedTrip } from '../../trip/trip-service';
import { guestPermissions } from './guest-permissions';

interface Circumstances {
  trip?: Partial<LoadedTrip>;
  balanceDue?: number;
  productClass?: string;
  /** Of a charge in the fare. */
  code?: string;
  segmentType?: SegmentType;
  guestType?: string;
  guestCount?: number;
  leavesMinors?: boolean;
}

/** A trip there and back, and what may be done for its first guest on the way there. */
function judge({ trip = {}, balanceDue = 0, productClass = 'EZ', code, guestType = 'ADT', ...rest }: Circumstances) {
  const serviceCharges = [{ type: 'FarePrice', code, amount: 100 }];
  const fares = [{ productClass, passengerFares: [{ passengerType: 'ADT', serviceCharges }] }];
  const journey = (journeyKey: string) =>
    aJourney({
      journeyKey,
      segments: [aSegment({ segmentType: rest.segmentType ?? SegmentType.Normal, fares, passengerSegment: aboard({}) })],
    });
  const guests = Array.from({ length: rest.guestCount ?? 2 }, () => ({ passengerTypeCode: guestType }));
  const booking: Booking = aBooking({ journeys: [journey('out'), journey('back')], guests, breakdown: { balanceDue } });
  const permissions = guestPermissions(aLoadedTrip({ booking, ...trip }), 0, booking.passengers[0]!.value, !!rest.leavesMinors);
  return Object.entries(permissions)
    .filter(([, isAllowed]) => isAllowed)
    .map(([name]) => name.replace(/^can(Edit)?|^show/, '') || 'Extras')
    .sort()
    .join(' ');
}

const all = 'ApplyBundleUpgrade BundleBadge Extras HaveLapInfant Infant RemovePassenger Seats SpecialAssistance allSegmentsNormal';
const without = (...names: string[]) =>
  all
    .split(' ')
    .filter((name) => !names.includes(name))
    .join(' ');
const CHANGES = ['ApplyBundleUpgrade', 'Extras', 'Infant', 'RemovePassenger', 'Seats', 'SpecialAssistance'];

it.each<[string, Circumstances, string]>([
  ['as booked', {}, all],
  ['for a child', { guestType: 'CHD' }, without('HaveLapInfant')],
  ['without a network', { trip: { offlineView: true } }, without(...CHANGES)],
  ['on a cancelled flight', { trip: { flags: { ...aLoadedTrip().flags, journeyCanceledFlags: [true, false] } } }, without(...CHANGES)],
  [
    'shortly before the flight',
    { trip: { canEditJourneyFlags: [false, true] } },
    without('ApplyBundleUpgrade', 'Extras', 'Infant', 'RemovePassenger', 'SpecialAssistance'),
  ],
  ['once it has left', { trip: { canEditJourneyFlags: [false, true], mappedFutureSegments: [[false], [true]] } }, without(...CHANGES)],
  ['when only the way back is closed', { trip: { canEditJourneyFlags: [true, false] } }, without('Infant', 'RemovePassenger')],
  ['while money comes back', { balanceDue: -20, trip: { canEditJourneyFlags: [false, false] } }, without(...CHANGES)],
  ['with something to pay', { balanceDue: 20 }, without('ApplyBundleUpgrade')],
  [
    'with something to pay to a travel agency',
    { balanceDue: 20, trip: { gdsBooking: true } },
    without('ApplyBundleUpgrade', 'Extras', 'Seats'),
  ],
  ['once all are checked in', { trip: { hasBoardingPass: [true, false] } }, without('ApplyBundleUpgrade', 'Infant')],
  ['with another airline on the way back', { trip: { interlineBooking: true } }, without('ApplyBundleUpgrade', 'BundleBadge', 'Extras')],
  ['on another airline’s flight', { segmentType: SegmentType.Passive }, without('Seats', 'allSegmentsNormal')],
  ['for staff', { trip: { nonrevBooking: true } }, without('RemovePassenger', 'Seats')],
  ['in a group', { trip: { groupBooking: true } }, without('RemovePassenger')],
  ['alone', { guestCount: 1 }, without('RemovePassenger')],
  ['with children only', { leavesMinors: true }, without('RemovePassenger')],
  ['on a No Flex fare', { productClass: 'NO' }, without('RemovePassenger')],
  ['beside a member’s discounted companion', { code: 'BDAU' }, without('RemovePassenger')],
  ['on a corporate fare', { productClass: 'BY' }, without('ApplyBundleUpgrade')],
])('allows for a guest %s what is due', (_, circumstances, allowed) => {
  expect(judge(circumstances)).toBe(allowed);
});
