/*
 * Checks the two mapping steps as a pair. `answerWith` builds a raw answer that holds one index in
 * its enum fields, `decode` runs both mapping functions on it, and small readers pick a single
 * field out of the result. The table test walks the index through an enum and compares the names
 * that come out with a literal list, so a moved, added or dropped member fails here. The last two
 * tests cover the reshaping of dictionaries and the answer without a booking.
 */
import type { Booking, ServiceCharge } from './booking';
import type { VexaJsonBooking } from './booking-mapper';
import { mapVexaBookingEnumProperties, mapVexaJsonBooking } from './booking-mapper';

/** A booking in the gateway's format, with the same index for every enum. */
function answerWith(index: number) {
  // A function, so that each place gets charge objects of its own. Decoding works in place, and
  // one object shared by two places would be decoded twice, which clears its names.
  const serviceCharges = () => [{ amount: 1, type: index, collectType: index }];
  // The second leg has neither `legInfo` nor `operationsInfo`, so decoding has to pass over
  // missing records without throwing.
  const legs = [{ legInfo: { status: index }, operationsInfo: { arrivalStatus: index, departureStatus: index } }, { legKey: 'unknown' }];
  return {
    info: { status: index, paidStatus: index, channelType: index },
    addOns: { hotel: { status: index, type: index } },
    payments: [{ type: index }],
    journeys: [
      {
        segments: [
          { legs, passengerSegment: { maya: { liftStatus: index } }, fares: [{ passengerFares: [{ serviceCharges: serviceCharges() }] }] },
        ],
      },
    ],
    breakdown: { passengerTotals: { seats: { charges: serviceCharges() }, infant: { charges: serviceCharges() } } },
    passengers: {
      maya: { fees: [{ type: index, serviceCharges: serviceCharges() }], infant: { fees: [{ serviceCharges: serviceCharges() }] } },
    },
  } as unknown as VexaJsonBooking;
}

/**
 * Runs the steps in the order they need: the first builds the lists, the second walks those lists
 * and changes the same object.
 */
function decode(json: VexaJsonBooking) {
  const booking = mapVexaJsonBooking(json)!;
  mapVexaBookingEnumProperties(booking);
  return booking;
}

const segmentOf = ({ journeys }: Booking) => journeys[0]!.segments[0]!;
const guestOf = ({ passengers }: Booking) => passengers[0]!.value;
/**
 * Reads one charge from each of the five places that hold charges. A place that was lost or not
 * decoded gives undefined, and `only` then returns the whole list instead of one name, which fails
 * the comparison.
 */
const chargesOf = (booking: Booking): (ServiceCharge | undefined)[] => [
  segmentOf(booking).fares?.[0]?.passengerFares?.[0]?.serviceCharges?.[0],
  booking.breakdown?.passengerTotals?.seats?.charges?.[0],
  booking.breakdown?.passengerTotals?.infant?.charges?.[0],
  guestOf(booking).fees?.[0]?.serviceCharges?.[0],
  guestOf(booking).infant?.fees?.[0]?.serviceCharges?.[0],
];
/** The value that all places share, or the list of values if they differ. */
const only = (values: unknown[]) => (new Set(values).size === 1 ? values[0] : values);

/**
 * Shared by the fee row and the charge row, because both fields use the same numbering: index 0 is
 * `FarePrice` and index 9 is `Tax`.
 */
const CHARGE_TYPES =
  'FarePrice Discount IncludedTravelFee IncludedTax TravelFee SsrFee SeatFee ServiceFee ServiceBundle Tax ServiceCharge PromotionDiscount ConnectionAdjustmentAmount AddOnsPrice FarePoints DiscountPoints IncludedAddOnsFee AddOnsFee AddOnsMarkup FareSurcharge AddOnsCancelFee Calculated Note Points DynamicFareAdjustment ConvenienceFee BaggageFee';

// The names are in the order in which the gateway numbers them.
it.each<[string, (booking: Booking) => unknown, string]>([
  ['booking', ({ info }) => info?.status, 'Default Hold Confirmed Closed HoldCanceled PendingArchive Archived DuplicateBooking'],
  ['payment state', ({ info }) => info?.paidStatus, 'UnderPaid PaidInFull OverPaid'],
  ['way it was sold', ({ info }) => info?.channelType, 'Default Direct Web Gds Api'],
  ['add-on', ({ addOns }) => addOns?.[0]?.value.status, 'Unknown Active Pending Confirming CancelPending Cancelled'],
  ['kind of add-on', ({ addOns }) => addOns?.[0]?.value.type, 'Default Insurance Activity Hotel Car'],
  ['leg', (b) => segmentOf(b).legs[0]?.legInfo?.status, 'Normal Closed Canceled Suspended ClosedPending BlockAllActivities Mishap'],
  ['arrival', (b) => segmentOf(b).legs[0]?.operationsInfo?.arrivalStatus, 'Default Cancelled Arrived SeeAgent Delayed'],
  ['departure', (b) => segmentOf(b).legs[0]?.operationsInfo?.departureStatus, 'Default Cancelled Boarding SeeAgent Delayed Departed'],
  ['guest', (b) => segmentOf(b).passengerSegment[0]?.value.liftStatus, 'Default CheckedIn Boarded NoShow'],
  ['payment', ({ payments }) => payments?.[0]?.type, 'ExternalAccount PrePaid AgencyAccount CustomerAccount Voucher Loyalty'],
  ['fee', (b) => guestOf(b).fees?.[0]?.type, CHARGE_TYPES],
  ['charge', (b) => only(chargesOf(b).map((charge) => charge?.type)), CHARGE_TYPES],
  [
    'collection of a charge',
    (b) => only(chargesOf(b).map((charge) => charge?.collectType)),
    'SellerChargeable ExternalChargeable SellerNonChargeable ExternalNonChargeable ExternalChargeableImmediate',
  ],
])('reads every state of a %s by its index', (_, read, names) => {
  const members = names.split(' ');
  // Each index gets a fresh answer, since decoding overwrites it. The payment state has three
  // names, so indexes 0 to 3 are read, and 3 must give undefined. That extra step catches a member
  // appended to the enum.
  expect([...members, 'one too many'].map((_, index) => read(decode(answerWith(index))))).toEqual([...members, undefined]);
});

it('turns dictionaries into lists in order, and keeps the fields that boarding times and live status need', () => {
  // `b` stands before `a` to show that the order of the answer is kept and nothing is sorted. Most
  // of the booking is left out, so the call also shows that both steps accept missing parts.
  const booking = decode({
    passengers: { b: { passengerKey: 'b' }, a: { passengerKey: 'a' } },
    addOns: { car: {} },
    journeys: [{ segments: [{ segmentKey: 's', international: true, segmentType: 'Normal' }] }],
  } as unknown as VexaJsonBooking);
  // Guests lose their dictionary key, as `passengerKey` inside the value already identifies them.
  expect(booking.passengers.map(({ key, value }) => [key, value.passengerKey])).toEqual([
    [undefined, 'b'],
    [undefined, 'a'],
  ]);
  // Add-ons keep the dictionary key, because their values have no key among the mapped fields.
  expect(booking.addOns?.[0]?.key).toBe('car');
  // The answer has no `legs` or `passengerSegment`, and both must come out as empty lists that
  // later code can loop over.
  expect(segmentOf(booking)).toMatchObject({ international: true, segmentType: 'Normal', legs: [], passengerSegment: [] });
});

it('returns null without a booking', () => {
  expect(mapVexaJsonBooking(null)).toBeNull();
});
