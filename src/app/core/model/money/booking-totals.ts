/*
 * Adds up what a booking costs: by flight or journey, by guest, as a summary of taxes, and with
 * the fee for a transfer to points. Journey and segment totals share one path, which takes fares
 * from the segments and fees from the guests, and joins the two by flight reference. That path
 * calls `feesByPassenger`, which writes a flight into fees that have none, so it changes the
 * booking it is given. The tax functions compare the same references but fill in none, so they
 * depend on what the fees hold when they are called.
 */
import type { Booking, Journey, Passenger, Segment, ServiceCharge } from '../booking/booking';
import { countPassengerTypes } from '../booking/booking-predicates';
import { FeeCode } from '../booking/fee-codes';
import type { Maybe } from '../maybe';
import { ServiceChargeType } from '../wire-enums';
import { ALL_PAX_TYPES, mergeFaresByPaxType, sumFaresOfGuests } from './fares';
import { chargeableFees, feesByPassenger, groupFeeServiceCharges } from './passenger-fees';
import { addInThousandths, sumServiceCharges } from './service-charges';
import type { ChargeSummary } from './taxes-and-charges';
import { isTaxOrCharge, summarize } from './taxes-and-charges';

const passengersOf = (booking: Maybe<Booking>) => (booking?.passengers ?? []).map(({ value }) => value);
const flightReferencesOf = (journey: Maybe<Journey>) => (journey?.segments ?? []).map(({ flightReference }) => flightReference);

/** What all guests pay for a journey: the fares and the fees on its flights. `otherFeesOnly` leaves out seats, bags and extras. */
export const calculateJourneyTotal = (journey: Maybe<Journey>, booking: Maybe<Booking>, otherFeesOnly = false) =>
  calculateFlightsTotal(journey?.segments ?? [], booking, otherFeesOnly);

/**
 * Like the journey total, for a single flight. Without a segment the list is empty, so no fare or
 * fee matches and the result is 0.
 */
export const calculateSegmentTotal = (segment: Maybe<Segment>, booking: Maybe<Booking>, otherFeesOnly = false) =>
  calculateFlightsTotal(segment ? [segment] : [], booking, otherFeesOnly);

function sumFaresOn({ fares }: Segment, { passengers }: Booking): number {
  const counts = countPassengerTypes(passengers);
  const passengerFares = fares?.[0]?.passengerFares ?? [];
  // Each type is handled once, because a buddy discount gives the same type a second fare and
  // `sumFaresOfGuests` needs to see both. For three guests, a full fare of 100 and a discounted
  // one of 50, it returns 2 × 100 + 50 = 250. Going fare by fare would count the guests twice.
  const types = [...new Set(passengerFares.map(({ passengerType }) => passengerType))];
  return types.reduce((sum, type) => {
    const faresOfType = passengerFares.filter(({ passengerType }) => passengerType === type);
    // A type that has no entry in the counts is priced for one guest.
    return sum + sumFaresOfGuests(faresOfType, counts[type ?? ''] ?? 1);
  }, 0);
}

/**
 * `otherFeesOnly` narrows the fees alone; the fares are part of the result either way.
 */
function calculateFlightsTotal(segments: Segment[], booking: Maybe<Booking>, otherFeesOnly: boolean): number {
  if (!booking) return 0;
  const fares = segments.reduce((sum, segment) => sum + sumFaresOn(segment, booking), 0);
  const references = segments.map(({ flightReference }) => flightReference);
  // This has to run before the filter by flight below: it gives fees without a flight the
  // reference by which they are matched.
  const fees = Object.values(feesByPassenger(booking, true)).reduce((sum, guest) => {
    const groups = groupFeeServiceCharges(guest!.fees.filter(({ flightReference }) => references.includes(flightReference)));
    const counted = otherFeesOnly ? [groups.otherFees] : Object.values(groups);
    // Starts from `sum`, not from 0, so that the amount carries over from guest to guest.
    return counted.reduce((total, charges) => total + sumServiceCharges(charges), sum);
  }, 0);
  return fees + fares;
}

/** The taxes and carrier charges of the given journeys and types of guests, or of all by default. */
export function bookingTaxesAndCharges(
  booking: Maybe<Booking>,
  { paxTypes = ALL_PAX_TYPES, journeyKeys }: { paxTypes?: readonly string[]; journeyKeys?: readonly string[] } = {},
): ChargeSummary {
  const counts = countPassengerTypes(booking?.passengers, paxTypes);
  // A journey without a key is dropped even if no keys are asked for. Leaving out `journeyKeys`
  // selects the rest, while an empty list selects none.
  const journeys = (booking?.journeys ?? []).filter(({ journeyKey }) => journeyKey && (journeyKeys?.includes(journeyKey) ?? true));
  // The merged fare holds the charges for one guest of the type, so each is multiplied by the
  // number of such guests: a tax of 12 for two guests becomes 24. The spread makes a copy, which
  // keeps the booking's own amounts as they are.
  const ofFares = journeys.flatMap((journey) =>
    mergeFaresByPaxType(journey, paxTypes).flatMap(({ passengerType, serviceCharges }) =>
      (serviceCharges ?? [])
        .filter(isTaxOrCharge)
        .map((charge) => ({ ...charge, amount: (charge.amount ?? 0) * (counts[passengerType ?? ''] ?? 1) })),
    ),
  );
  const references = journeys.flatMap(flightReferencesOf);
  const ofFees = passengersOf(booking)
    .filter(({ passengerTypeCode }) => paxTypes.includes(passengerTypeCode ?? ''))
    .flatMap(({ fees }) => chargeableFees(fees))
    .filter(({ flightReference, type }) => {
      // Seat and SSR fees are left out as a whole, together with any taxes listed under them.
      return references.includes(flightReference) && type !== ServiceChargeType.SsrFee && type !== ServiceChargeType.SeatFee;
    })
    // The fee's own price isn't a tax.
    .flatMap(({ serviceCharges }) => (serviceCharges ?? []).filter(({ type }) => type !== ServiceChargeType.ServiceCharge));
  return summarize([...ofFares, ...ofFees]);
}

/** The taxes on a guest's lap infant, on one journey. */
export function infantTaxChargesOf({ infant }: Passenger, journey: Maybe<Journey>): ServiceCharge[] {
  const references = flightReferencesOf(journey);
  // A guest without an infant gives an empty list, so callers can flatten the results of all
  // guests.
  return (infant?.fees ?? [])
    .filter(({ flightReference }) => references.includes(flightReference))
    .flatMap(({ serviceCharges }) => serviceCharges ?? [])
    .filter(({ type, amount }) => type !== ServiceChargeType.ServiceCharge && amount > 0);
}

/** The taxes on the journey's lap infants. */
export const infantFeesForJourney = (booking: Maybe<Booking>, journey: Maybe<Journey>): number =>
  passengersOf(booking)
    .flatMap((guest) => infantTaxChargesOf(guest, journey))
    .reduce((sum, { amount }) => sum + amount, 0);

/** Each guest's share of the price, by which a card payment is split. */
export function totalsByPassenger(booking: Maybe<Booking>) {
  const totals: Partial<Record<string, number>> = {};
  for (const { passengerKey, passengerTypeCode, fees } of passengersOf(booking)) {
    // Takes in all of the guest's fees, whatever their flight, and so needs no flight references.
    const ofFees = (fees ?? []).reduce((sum, fee) => addInThousandths(sum, sumServiceCharges(fee.serviceCharges)), 0);
    const ofJourney = ({ segments }: Journey) =>
      (segments ?? [])
        .map((segment) => segment.fares?.[0]?.passengerFares?.find(({ passengerType }) => passengerType === passengerTypeCode))
        .reduce((sum, fare) => addInThousandths(sum, sumServiceCharges(fare?.serviceCharges)), 0);
    // The sum over the journeys starts from the fees, so they count once however many journeys
    // there are: fees of 30 and journeys of 100 and 80 give 210. `booking` can't be missing here,
    // since the loop would have no guests.
    totals[passengerKey] = (booking!.journeys ?? []).reduce((sum, journey) => sum + ofJourney(journey), ofFees);
  }
  return totals;
}

/** The fee for turning a cancelled trip into points. It is below 0 if it lowers the refund. */
export const loyaltyTransferFee = (booking: Maybe<Booking>) =>
  passengersOf(booking)
    .flatMap(({ fees }) => fees ?? [])
    .filter(({ code }) => code === FeeCode.CancellationTransferToLoyaly)
    .reduce((total, { serviceCharges }) => total + sumServiceCharges(serviceCharges), 0);

/**
 * The fee is added with its sign: a total of 200 and a fee of -15 give 185.
 */
export const bookingTotalWithLoyaltyTransfer = (booking: Maybe<Booking>) =>
  (booking?.breakdown?.totalAmount ?? 0) + loyaltyTransferFee(booking);
