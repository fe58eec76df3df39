/*
 * Turns a raw booking answer into the `Booking` model in two steps. `mapVexaJsonBooking` copies
 * the named fields into new objects, with `mapSegment` doing the same for a segment, and makes
 * lists of dictionaries. `mapVexaBookingEnumProperties` then walks that result and swaps indexes
 * for enum members through `decode`. Nested records such as fees, charges and `legInfo` are not
 * copied but shared with the JSON object, so the second step changes that object too.
 */
import {
  AddOnStatus,
  AddOnType,
  ArrivalStatus,
  BookingChannelType,
  BookingStatus,
  CollectType,
  DepartureStatus,
  LegStatus,
  LiftStatus,
  PaidStatus,
  PaymentMethodType,
  ServiceChargeType,
} from '../wire-enums';
import type { Booking, ServiceCharge } from './booking';

/**
 * The gateway's JSON form of a booking: dictionaries keyed by id where the model has lists, and enums as indexes. Its records are passed on
 * unchanged, so only the differences are described here.
 */
export type VexaJsonBooking = {
  /**
   * The four fields left out here differ in shape and are declared again below with their JSON
   * form. A model field that becomes a dictionary in the JSON has to move from this part to the
   * other.
   */
  [K in keyof Omit<Booking, 'addOns' | 'passengers' | 'contacts' | 'journeys'>]: Booking[K];
} & {
  addOns?: Record<string, NonNullable<Booking['addOns']>[number]['value']> | null;
  passengers?: Record<string, Booking['passengers'][number]['value']> | null;
  contacts?: Record<string, NonNullable<Booking['contacts']>[number]['value']> | null;
  journeys?: JsonJourney[] | null;
};

type ModelSegment = Booking['journeys'][number]['segments'][number];
type JsonJourney = Omit<Booking['journeys'][number], 'segments'> & { segments?: JsonSegment[] | null };
/**
 * Only the guests differ in shape from the model's segment. The legs are a list in both forms.
 */
type JsonSegment = Omit<ModelSegment, 'passengerSegment'> & {
  passengerSegment?: Record<string, ModelSegment['passengerSegment'][number]['value']> | null;
};

/**
 * Drops the keys and keeps the order of `Object.values`: keys that look like whole numbers come
 * first, ascending, and the others follow in the order of the answer. A missing dictionary gives
 * an empty list.
 */
const valuesOf = <T>(dictionary: Record<string, T> | null | undefined) => Object.values(dictionary ?? {});

/** Turns the gateway's JSON form into the model. Enum fields keep their indexes until `mapVexaBookingEnumProperties`. */
export function mapVexaJsonBooking(json: VexaJsonBooking | null | undefined): Booking | null {
  if (!json) return null;
  const { breakdown, info } = json;
  // Fields are copied by name, so whatever is not listed here or in `mapSegment` is dropped. A new
  // optional field in the model stays undefined until it is added, and the compiler does not point
  // that out.
  return {
    bookingKey: json.bookingKey,
    recordLocator: json.recordLocator,
    typeOfSale: { promotionCode: json.typeOfSale?.promotionCode },
    breakdown: breakdown && {
      balanceDue: breakdown.balanceDue,
      totalAmount: breakdown.totalAmount,
      pointsBalanceDue: breakdown.pointsBalanceDue,
      totalPoints: breakdown.totalPoints,
      journeyTotals: {
        totalAmount: breakdown.journeyTotals?.totalAmount,
        totalPoints: breakdown.journeyTotals?.totalPoints,
        totalTax: breakdown.journeyTotals?.totalTax,
        totalDiscount: breakdown.journeyTotals?.totalDiscount,
      },
      passengerTotals: {
        seats: breakdown.passengerTotals?.seats,
        specialServices: breakdown.passengerTotals?.specialServices,
        infant: breakdown.passengerTotals?.infant,
      },
    },
    info: { status: info?.status, paidStatus: info?.paidStatus, bookedDate: info?.bookedDate, channelType: info?.channelType },
    payments: json.payments,
    queues: json.queues,
    addOns: Object.entries(json.addOns ?? {}).map(([key, { status, summary, type }]) => ({
      key,
      value: { status, summary: { total: summary?.total }, type },
    })),
    journeys: (json.journeys ?? []).map(({ journeyKey, stops, designator, segments }) => ({
      journeyKey,
      stops,
      designator,
      segments: (segments ?? []).map(mapSegment),
    })),
    passengers: valuesOf(json.passengers).map(({ bags, info, fees, passengerKey, customerNumber, name, passengerTypeCode, infant }) => ({
      value: { bags, info, fees, passengerKey, customerNumber, name, passengerTypeCode, infant },
    })),
    contacts: valuesOf(json.contacts).map(({ customerNumber, contactTypeCode, name }) => ({
      value: { customerNumber, contactTypeCode, name },
    })),
  };
}

/**
 * Gives each segment its `legs` and `passengerSegment` as lists, empty if the answer has none. The
 * enum step loops over both without checking for null.
 */
const mapSegment = (segment: JsonSegment): ModelSegment => ({
  segmentKey: segment.segmentKey,
  passengerSegment: valuesOf(segment.passengerSegment).map(({ liftStatus, passengerKey, bundleCode, ssrs, seats, bags }) => ({
    value: { liftStatus, passengerKey, bundleCode, ssrs, seats, bags },
  })),
  fares: segment.fares,
  designator: segment.designator,
  legs: (segment.legs ?? []).map(({ legInfo, legKey, flightReference, designator, operationsInfo }) => ({
    legInfo,
    legKey,
    flightReference,
    designator,
    operationsInfo,
  })),
  isStandby: segment.isStandby,
  identifier: segment.identifier,
  flightReference: segment.flightReference,
  // Boarding begins earlier on international flights, and only `Normal` segments have a live status.
  international: segment.international,
  segmentType: segment.segmentType,
});

/** Replaces the index in `record[field]` with the member at that position; anything else becomes undefined. */
function decode<T extends object, K extends keyof T>(record: T | null | undefined, field: K, members: object) {
  // Optional records, such as the `operationsInfo` of a leg, may be missing, and then there is
  // nothing to replace.
  if (!record) return;
  const index: unknown = record[field];
  // Positions follow the order in which the enum declares its members: 1 in `paidStatus` gives the
  // second member, `PaidInFull`. Reordering an enum therefore changes what the gateway's numbers
  // mean. An index past the end gives undefined, and the cast hides from the compiler that the
  // field can end up so.
  record[field] = (typeof index === 'number' ? (Object.values(members) as unknown[])[index] : undefined) as T[K];
}

/**
 * Used for every list of charges, so that the type and the way of collection are decoded together.
 * Accepts a missing list.
 */
function decodeCharges(charges: ServiceCharge[] | null | undefined) {
  charges?.forEach((charge) => {
    decode(charge, 'type', ServiceChargeType);
    decode(charge, 'collectType', CollectType);
  });
}

/**
 * Replaces the enum indexes of a booking made by `mapVexaJsonBooking` with their names, in place. Call it only once: a second call would
 * clear the names.
 */
export function mapVexaBookingEnumProperties(booking: Booking) {
  booking.addOns?.forEach(({ value }) => {
    decode(value, 'status', AddOnStatus);
    decode(value, 'type', AddOnType);
  });
  decode(booking.info, 'status', BookingStatus);
  decode(booking.info, 'paidStatus', PaidStatus);
  decode(booking.info, 'channelType', BookingChannelType);
  // Relies on the lists that the first step fills in. A booking from elsewhere without `segments`,
  // `legs` or `passengerSegment` would throw here.
  for (const segment of booking.journeys.flatMap((journey) => journey.segments)) {
    segment.legs.forEach((leg) => {
      decode(leg.legInfo, 'status', LegStatus);
      decode(leg.operationsInfo, 'arrivalStatus', ArrivalStatus);
      decode(leg.operationsInfo, 'departureStatus', DepartureStatus);
    });
    // Fares are passed on as they came, so each level below them may be missing, unlike the legs
    // and guests.
    segment.fares?.forEach((fare) => fare.passengerFares?.forEach((each) => decodeCharges(each.serviceCharges)));
    segment.passengerSegment.forEach(({ value }) => decode(value, 'liftStatus', LiftStatus));
  }
  booking.payments?.forEach((payment) => decode(payment, 'type', PaymentMethodType));
  decodeCharges(booking.breakdown?.passengerTotals?.seats?.charges);
  decodeCharges(booking.breakdown?.passengerTotals?.infant?.charges);
  for (const { value } of booking.passengers) {
    // A fee has a type of its own besides those of its charges, and both are numbered by
    // `ServiceChargeType`.
    value.fees?.forEach((fee) => {
      decode(fee, 'type', ServiceChargeType);
      decodeCharges(fee.serviceCharges);
    });
    value.infant?.fees?.forEach((fee) => decodeCharges(fee.serviceCharges));
  }
}
