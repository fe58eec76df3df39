import type { Booking, Designator, Journey, PassengerFee, Segment } from '../../core/model/booking/booking';
import { getBundleName } from '../../core/model/booking/booking-predicates';
import { FeeCode } from '../../core/model/booking/fee-codes';
import { getBookedSeatType } from '../../core/seats/booked-seats';
import { pushToMapList, sumFeeCharges } from './fee-totals';
import { getBundleIncludedBags } from './included-bags';
import type { PassengerFeeGroups } from './passenger-fee-groups';
import { groupPassengerFeesByKind } from './passenger-fee-groups';
import type { PlainAddOnCategory, TripTotalAddOn, TripTotalRouteDetail } from './trip-total';

/** Insurance isn't part of the booking. */
const PLAIN_LABELS: Readonly<Record<Exclude<PlainAddOnCategory, 'insurance'>, string>> = {
  boarding: 'TavroBy Priority Boarding',
  refundable: 'Refundable Trip',
};

/** The extras in the booking, with one entry for each kind. */
export function buildBookingAddOnItems(booking: Booking): TripTotalAddOn[] {
  const fees = groupPassengerFeesByKind(booking);
  const plain = (Object.keys(PLAIN_LABELS) as (keyof typeof PLAIN_LABELS)[])
    .map((category) => ({ category, label: PLAIN_LABELS[category], amount: sumFeeCharges(fees[category]) }))
    .filter(({ amount }) => amount > 0);
  return [bagsAddOn(booking, fees), seatsAddOn(booking, fees), petAddOn(booking, fees), ...plain].filter((item) => !!item);
}

const routeOf = ({ designator }: { designator: Partial<Designator> }) => `${designator.origin ?? ''} → ${designator.destination ?? ''}`;

const bundlesOn = (segment: Segment | undefined) =>
  (segment?.passengerSegment ?? []).map(({ value }) => value.bundleCode).filter((code) => !!code);

const feesOn = (journey: Journey, byFlight: Map<string, PassengerFee[]>) =>
  journey.segments.flatMap(({ flightReference }) => byFlight.get(flightReference ?? '') ?? []);

function bagsAddOn({ journeys }: Booking, { bags, bagsByFlightRef }: PassengerFeeGroups): TripTotalAddOn | undefined {
  const details = journeys.flatMap((journey) => bagLines(journey, feesOn(journey, bagsByFlightRef)));
  return details.length ? { category: 'bags', label: 'Bags', amount: sumFeeCharges(bags), details } : undefined;
}

function bagLines(journey: Journey, fees: PassengerFee[]): TripTotalRouteDetail[] {
  const bundles = bundlesOn(journey.segments[0]);
  const included = bundles.map(getBundleIncludedBags);
  const line = (kind: 'carryOn' | 'checked', name: string): TripTotalRouteDetail[] => {
    const paid = fees.filter(({ code }) => (code === FeeCode.CarryOnBag) === (kind === 'carryOn'));
    const free = included.reduce((sum, bags) => sum + bags[kind], 0);
    if (!free && !paid.length) return [];
    const inBundle = `Included in ${getBundleName(bundles[0])} Bundle`;
    return [
      {
        description: `${routeOf(journey)}: ${free + paid.length} ${name}`,
        amount: sumFeeCharges(paid),
        bundleTooltip: !free ? null : paid.length ? `${free} ${inBundle}` : inBundle,
      },
    ];
  };
  return [...line('carryOn', 'Carry-On'), ...line('checked', 'Checked')];
}

function seatsAddOn({ journeys }: Booking, fees: PassengerFeeGroups): TripTotalAddOn | undefined {
  const segments = journeys.flatMap((journey) => journey.segments);
  const details = segments.flatMap((segment) => seatLines(segment, fees));
  // A seat without a fee gets a line, too, so that the traveller sees that it is free.
  if (!fees.seats.length && !details.length) return undefined;
  return { category: 'seats', label: 'Seats', amount: sumFeeCharges(fees.seats), details };
}

function seatLines(segment: Segment, { seatsByFlightAndPax }: PassengerFeeGroups): TripTotalRouteDetail[] {
  const guests = segment.passengerSegment.map(({ value }) => value).filter(({ seats }) => seats?.length);
  const byType = new Map<string, PassengerFee[][]>();
  for (const guest of guests) {
    const fees = seatsByFlightAndPax.get(segment.flightReference ?? '')?.get(guest.passengerKey) ?? [];
    pushToMapList(byType, getBookedSeatType(guest), fees);
  }
  const [bundle] = bundlesOn(segment);
  return [...byType].map(([type, fees]) => {
    const amount = sumFeeCharges(fees.flat());
    const bundleTooltip = !amount && bundle ? `Included in ${getBundleName(bundle)} Bundle` : null;
    return { description: `${routeOf(segment)}: ${fees.length} ${type}`, amount, bundleTooltip };
  });
}

function petAddOn({ journeys }: Booking, { pet, petByFlightRef }: PassengerFeeGroups): TripTotalAddOn | undefined {
  if (!pet.length) return undefined;
  const details = journeys.flatMap((journey) => {
    const fees = feesOn(journey, petByFlightRef);
    const pets = fees.length === 1 ? 'Pet' : `${fees.length} Pets`;
    return fees.length ? [{ description: `${pets}: ${routeOf(journey)}`, amount: sumFeeCharges(fees), bundleTooltip: null }] : [];
  });
  return { category: 'pet', label: 'Pet in Cabin', amount: sumFeeCharges(pet), details };
}
