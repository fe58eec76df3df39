/*
 * Checks which changes a guest may make under various circumstances. A row of the table names only
 * what differs from an ordinary round trip for two adults; judge builds the booking from it, asks
 * for the permissions and turns the allowed ones into one sorted line of short names. That line is
 * compared with the full list less the names that should be missing, so a permission too many
 * fails as well as one too few.
 */
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import type { Booking } from '../../../core/model/booking/booking';
import type { FlightStatusResult } from '../../../core/model/flights/flight-status';
import { SegmentType } from '../../../core/model/flights/flight-status';
import { LegStatus } from '../../../core/model/wire-enums';
import type { LoadedTrip } from '../../trip/trip-service';
import { guestPermissions } from './guest-permissions';

/**
 * Whatever is left out gets the default in judge, so an empty object stands for the trip as
 * booked.
 */
interface Circumstances {
  trip?: Partial<LoadedTrip>;
  balanceDue?: number;
  productClass?: string;
  /** The code of a charge in the fare. */
  code?: string;
  segmentType?: SegmentType;
  status?: LegStatus;
  guestType?: string;
  guestCount?: number;
  leavesMinors?: boolean;
}

/**
 * The first leg is estimated to land at 12:24, but the gate of the second closes at 09:45, which
 * is 2 hours and 39 minutes too early. The legs are matched with the times by their keys.
 */
const missed = {
  journey: aJourney({ segments: ['first', 'second'].map((legKey) => aSegment({ legs: [aLeg({ legKey })] })) }),
  arrivalDisplayTimes: { first: { type: 'Estimated', time: '2024-05-01T12:24:00' } },
  gateClosedDisplayTimes: { second: { type: 'Scheduled', time: '2024-05-01T09:45:00' } },
} as Partial<FlightStatusResult> as FlightStatusResult;

/** Lists what the first guest of a round trip may do on the outbound flight. */
function judge({ trip = {}, balanceDue = 0, productClass = 'EZ', code, guestType = 'ADT', ...rest }: Circumstances) {
  const serviceCharges = [{ type: 'FarePrice', code, amount: 100 }];
  const fares = [{ productClass, passengerFares: [{ passengerType: 'ADT', serviceCharges }] }];
  // Both journeys are built alike, so the status, segment type and fare of a row hold for the
  // return flight too.
  const journey = (journeyKey: string) =>
    aJourney({
      journeyKey,
      segments: [
        aSegment({
          segmentType: rest.segmentType ?? SegmentType.Normal,
          fares,
          passengerSegment: aboard({}),
          legs: [aLeg({ legInfo: { status: rest.status } })],
        }),
      ],
    });
  const guests = Array.from({ length: rest.guestCount ?? 2 }, () => ({ passengerTypeCode: guestType }));
  const booking: Booking = aBooking({ journeys: [journey('out'), journey('back')], guests, breakdown: { balanceDue } });
  // The 0 selects the outbound journey. The flags in the rows are listed in the same order,
  // outbound first.
  const permissions = guestPermissions(aLoadedTrip({ booking, ...trip }), 0, booking.passengers[0]!.value, !!rest.leavesMinors);
  // Strips the prefixes for readable rows: canEditSeats would become Seats. A name that consists
  // of canEdit alone would become empty and is listed as Extras. Sorting puts capitals before
  // small letters, so allSegmentsNormal comes last.
  return Object.entries(permissions)
    .filter(([, isAllowed]) => isAllowed)
    .map(([name]) => name.replace(/^can(Edit)?|^show/, '') || 'Extras')
    .sort()
    .join(' ');
}

/**
 * Has to be in the sorted order that judge produces, because the texts are compared as a whole.
 */
const all = 'ApplyBundleUpgrade BundleBadge Extras HaveLapInfant Infant RemovePassenger Seats SpecialAssistance allSegmentsNormal';
/**
 * Matches whole names. A misspelt one removes nothing, and the row then expects too much.
 */
const without = (...names: string[]) =>
  all
    .split(' ')
    .filter((name) => !names.includes(name))
    .join(' ');
/**
 * What a closed flight takes away. The bundle badge, the lap infant and the kind of segment only
 * describe the guest or the flight, so they stay.
 */
const CHANGES = ['ApplyBundleUpgrade', 'Extras', 'Infant', 'RemovePassenger', 'Seats', 'SpecialAssistance'];

// Some rows show that a permission looks beyond its own flight: with the return flight closed,
// infants and removals are barred on the outbound flight too, while seats and extras stay open.
it.each<[string, Circumstances, string]>([
  ['as booked', {}, all],
  ['who is a child', { guestType: 'CHD' }, without('HaveLapInfant')],
  ['without a network', { trip: { offlineView: true } }, without(...CHANGES)],
  ['on a cancelled flight', { status: LegStatus.Canceled }, without(...CHANGES)],
  ['who lands too late for the second flight', { trip: { flightStatusResults: [missed] } }, without(...CHANGES)],
  [
    'shortly before the flight',
    { trip: { canEditJourneyFlags: [false, true] } },
    without('ApplyBundleUpgrade', 'Extras', 'Infant', 'RemovePassenger', 'SpecialAssistance'),
  ],
  ['after the departure', { trip: { canEditJourneyFlags: [false, true], mappedFutureSegments: [[false], [true]] } }, without(...CHANGES)],
  ['when only the return flight is closed', { trip: { canEditJourneyFlags: [true, false] } }, without('Infant', 'RemovePassenger')],
  ['while a refund is due', { balanceDue: -20, trip: { canEditJourneyFlags: [false, false] } }, without(...CHANGES)],
  ['with a balance due', { balanceDue: 20 }, without('ApplyBundleUpgrade')],
  [
    'with a balance due to a travel agency',
    { balanceDue: 20, trip: { gdsBooking: true } },
    without('ApplyBundleUpgrade', 'Extras', 'Infant', 'Seats'),
  ],
  ['once everybody is checked in', { trip: { hasBoardingPass: [true, false] } }, without('ApplyBundleUpgrade', 'Infant')],
  [
    'with another airline on the return flight',
    { trip: { interlineBooking: true } },
    without('ApplyBundleUpgrade', 'BundleBadge', 'Extras'),
  ],
  ['on another airline’s flight', { segmentType: SegmentType.Passive }, without('Seats', 'allSegmentsNormal')],
  ['on standby', { trip: { nonrevBooking: true } }, without('ApplyBundleUpgrade', 'RemovePassenger', 'Seats')],
  ['in a group', { trip: { groupBooking: true } }, without('RemovePassenger')],
  ['who travels alone', { guestCount: 1 }, without('RemovePassenger')],
  ['who is the only adult', { leavesMinors: true }, without('RemovePassenger')],
  ['on a No Flex fare', { productClass: 'NO' }, without('RemovePassenger')],
  ['with a companion discount on the booking', { code: 'BDAU' }, without('RemovePassenger')],
  ['on a corporate fare', { productClass: 'BY' }, without('ApplyBundleUpgrade')],
])('allows the right changes for a guest %s', (_, circumstances, allowed) => {
  expect(judge(circumstances)).toBe(allowed);
});
