import type { User } from '../account';
import { SegmentType } from '../flights/flight-status';
import type { Maybe } from '../maybe';
import { BookingChannelType, LegStatus } from '../wire-enums';
import type { Booking, Entry, Journey, Passenger, Segment } from './booking';
import { BundleCode, PAXTypes, ProductClass, SegmentStatus, SPECIAL_PRODUCT_CLASSES } from './booking-codes';
import { BUNDLES, GROUP_BUNDLE_CODES, hasPriorityBoarding, isBundleUpgrade, soldBundleOf } from './bundles';

const OWN_CARRIER_CODE = 'Q3';

const segmentsOf = (booking: Maybe<Booking>) => (booking?.journeys ?? []).flatMap((journey) => journey.segments ?? []);
const bundleCodesOf = (journey: Journey) =>
  (journey.segments ?? []).flatMap((segment) => (segment.passengerSegment ?? []).map(({ value }) => value.bundleCode));

export const isBookingInternational = (booking: Maybe<Booking>) => segmentsOf(booking).some((segment) => !!segment.international);

export const isOwnCarrierSegment = (segment: Maybe<Pick<Segment, 'identifier'>>) => segment?.identifier?.carrierCode === OWN_CARRIER_CODE;

/** Whether the flight has a live status. Some booking reads leave out the type; then all of the airline's own flights have one. */
export const isNormalSegment = (segment: Segment) =>
  segment.segmentType ? segment.segmentType === SegmentType.Normal : isOwnCarrierSegment(segment);

/** Whether the journey crosses a border. Only the airline's own flights count, unless `anyCarrier`. */
export const isJourneyInternational = (journey: Maybe<Journey>, anyCarrier = false) =>
  (journey?.segments ?? []).some((segment) => !!segment.international && (anyCarrier || isOwnCarrierSegment(segment)));

/** Whether the fare belongs with the Qira bundle but was sold without it. */
export function isUnbundledQiraJourney(journey: Maybe<Journey>) {
  const segment = journey?.segments?.[0];
  return segment?.fares?.[0]?.productClass === ProductClass.G && !segment.passengerSegment?.[0]?.value.bundleCode;
}

export const isFederalGovernmentJourney = (journey: Maybe<Journey>) => journey?.segments?.[0]?.fares?.[0]?.productClass === ProductClass.FG;

export const bookingHasWaitListConfirmedSegment = (booking: Maybe<Booking>) =>
  segmentsOf(booking).some((segment) => segment.status === SegmentStatus.WaitListConfirmed);

export const bookingHasStops = (booking: Maybe<Booking>) => (booking?.journeys ?? []).some((journey) => !!journey.stops);

/** Guests under 18 may fly without an adult only on non-stop domestic journeys. */
export const needsAdult = (booking: Maybe<Booking>) => isBookingInternational(booking) || bookingHasStops(booking);

/** Whether a travel agency sold the booking through its own system, and takes the payment. */
export const isGdsBooking = ({ info }: Booking) => info?.channelType === BookingChannelType.Gds;

/** Whether the group desk sold the booking. No guest may change it for all the others, or give it back. */
export const isGroupBooking = ({ journeys }: Pick<Booking, 'journeys'>) =>
  journeys.some((journey) => bundleCodesOf(journey).some((code) => GROUP_BUNDLE_CODES.some((each) => each === code)));

export const countInfants = (guests: Maybe<Entry<Passenger>[]>) => (guests ?? []).filter(({ value }) => value.infant).length;

/** How many guests there are of each type; a type without guests has no entry. */
export function countPassengerTypes(guests: Maybe<Entry<Passenger>[]>, types: readonly string[] = Object.values(PAXTypes)) {
  const counts: Partial<Record<string, number>> = {};
  const count = (type: string) => types.includes(type) && (counts[type] = (counts[type] ?? 0) + 1);
  for (const { value } of guests ?? []) {
    if (!value.passengerTypeCode) continue;
    count(value.passengerTypeCode);
    if (value.infant) count(PAXTypes.INFT);
  }
  return counts;
}

export const bookingHasBundle = (booking: Maybe<Booking>, code: BundleCode) =>
  (booking?.journeys ?? []).some((journey) => bundleCodesOf(journey).includes(code));

/** How many journeys have a guest with another bundle, or with none. */
export const countJourneysNotOnBundle = (booking: Maybe<Booking>, code: BundleCode) =>
  (booking?.journeys ?? []).filter((journey) => bundleCodesOf(journey).some((each) => each !== code)).length;

export const allJourneysHaveBundle = (booking: Maybe<Booking>, code: BundleCode) =>
  !!booking?.journeys?.length && !countJourneysNotOnBundle(booking, code);

export const isQirestBooking = (booking: Maybe<Booking>) => allJourneysHaveBundle(booking, BundleCode.QIREST);

/** Whether the bundles include priority boarding on every journey, on some or on none. */
export function includedPriorityBoarding(booking: Maybe<Booking>): 'all' | 'some' | 'none' {
  const journeys = booking?.journeys ?? [];
  const includes = (journey: Journey) => bundleCodesOf(journey).some(hasPriorityBoarding);
  if (!journeys.some(includes)) return 'none';
  return journeys.every((journey) => bundleCodesOf(journey).every(hasPriorityBoarding)) ? 'all' : 'some';
}

export const allJourneysOnProductClass = (booking: Maybe<Booking>, productClass: ProductClass) =>
  !!booking?.journeys?.length &&
  booking.journeys.every(
    ({ segments }) => !!segments?.length && segments.every((segment) => segment.fares?.[0]?.productClass === productClass),
  );

/** The guests whose bundle on the journey is a redeemed upgrade. One that was bought has a fee for that flight. */
export function redeemedUpgradesOf(booking: Maybe<Booking>, journeyKey: string) {
  const segment = booking?.journeys?.find((journey) => journey.journeyKey === journeyKey)?.segments?.[0];
  return (segment?.passengerSegment ?? []).flatMap(({ value: { passengerKey, bundleCode } }) => {
    if (!isBundleUpgrade(bundleCode)) return [];
    const guest = booking!.passengers?.find(({ value }) => value.passengerKey === passengerKey)?.value;
    const isBought = guest?.fees?.some(({ code, flightReference }) => code === bundleCode && flightReference === segment!.flightReference);
    return isBought ? [] : [{ passengerKey, name: guest?.name, bundleCode }];
  });
}

export const isUnpurchasedUpgradeBundle = (booking: Maybe<Booking>, journeyKey: string) =>
  redeemedUpgradesOf(booking, journeyKey).length > 0;

/** Whether the signed-in traveller is one of the guests; takes the store's snapshot. */
export const isUserOnBooking = ({ user, booking }: { user: Maybe<User>; booking: Maybe<Booking> }) =>
  // Guests without a customer number don't match any account.
  !!user?.customerNumber && (booking?.passengers ?? []).some(({ value }) => value.customerNumber === user.customerNumber);

/** Whether the member with this customer number is a guest or a contact of the booking. */
export const isMemberOfBooking = (booking: Maybe<Booking>, customerNumber: string | null) =>
  !!customerNumber &&
  [...(booking?.passengers ?? []), ...(booking?.contacts ?? [])].some(({ value }) => value.customerNumber === customerNumber);

/** Whether a travel agent made the booking. */
export const isTravelProBooking = (booking: Maybe<Booking>) =>
  (booking?.journeys ?? [])
    .flatMap((journey) => journey.segments)
    .flatMap((segment) => segment.fares ?? [])
    .some((fare) => SPECIAL_PRODUCT_CLASSES.some((special) => special === fare.productClass));

/** Whether a flight of the first journey has closed its doors. */
export const hasFirstJourneyFlown = (booking: Maybe<Booking>) =>
  (booking?.journeys?.[0]?.segments ?? []).some(({ legs }) =>
    legs?.some(({ legInfo }) => legInfo?.status === LegStatus.Closed || legInfo?.status === LegStatus.ClosedPending),
  );

/** The bundle's name as travellers know it. */
export function getBundleName(code: Maybe<string>) {
  const { name } = BUNDLES[soldBundleOf(code) ?? BundleCode.QIRA];
  return code === BundleCode.NO ? `${name} Fare` : name;
}
