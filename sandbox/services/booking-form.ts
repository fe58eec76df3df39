import type { BookedJourney, Booking, Fee, Guest, Payment, Person, Stay } from '../world/booking';
import { scheduleOf } from '../world/booking';
import type { Seat } from '../world/cabins';
import { cabinOf } from '../world/cabins';
import { clock } from '../world/clock';
import { operationOf } from '../world/operations';
import { productClassOf } from '../world/sale';
import type { Segment } from '../world/schedule';
import { unitKey } from '../world/seats';
import { serviceKey } from '../world/special-services';
import type { Charge } from '../world/taxes';
import { infantTaxesOf } from '../world/taxes';
import { DAY, HOUR } from '../world/time';
import type { Leg } from '../world/timetable';
import { fareCharges, infantCharges, pointsIn, sumOf, totalsOf, WAIVED, worth } from '../world/totals';
import { amountOf, crossesBorder, designator, dollars, identifier, legDetails, utcTimes, seatMapReference } from './flight-forms';
import { addOnForm } from './rental-forms';

/** The codes of a seat's properties. Their value is "TRUE" for a booked seat, but "True" in the seat map. */
export const seatProperties = (seat: Seat): string[] =>
  Object.entries({
    BUSINESS: seat.class === 'first',
    PREMIUM: seat.class === 'legroom',
    WINDOW: seat.isWindow,
    AISLE: seat.isAisle,
    EXITROW: seat.isExitRow,
    WING: seat.isOverWing,
  }).flatMap(([code, has]) => (has ? [code] : []));

const chargeForm = (charge: Charge) => ({ amount: amountOf(charge), type: charge.type, code: charge.code, detail: charge.detail ?? null });

const feeForm = (fee: Fee) => ({
  createdDate: fee.createdAt,
  flightReference: fee.reference,
  ssrCode: fee.service,
  code: fee.code,
  type: fee.type,
  serviceCharges: fee.charges.map(chargeForm),
});

function seatForm(leg: Leg, designatorText: string) {
  const seat = cabinOf(leg.flight.aircraft).seats.find((each) => each.designator === designatorText)!;
  return {
    unitKey: unitKey(leg, seat.designator),
    unitDesignator: seat.designator,
    departureStation: leg.from,
    arrivalStation: leg.to,
    seatInformation: { propertyList: seatProperties(seat).map((key) => ({ key, value: 'TRUE' })) },
  };
}

const stayForm = (segment: Segment, { guest, bundle, isUpgraded, services, seat, lift }: Stay) => ({
  value: {
    passengerKey: guest,
    liftStatus: lift ?? 'Default',
    // An upgraded bundle has a code of its own.
    bundleCode: isUpgraded ? `${bundle}G` : bundle,
    ssrs: services.map(({ code, note }) => ({
      ssrCode: code,
      ssrKey: serviceKey(segment.key, code, guest),
      count: 1,
      note,
      market: { departureDate: designator(segment).departure, origin: segment.from, destination: segment.to },
    })),
    // If the plane stops on the way, the guest has the same seat on each leg.
    seats: seat ? segment.legs.map((leg) => seatForm(leg, seat)) : [],
    bags: [],
  },
});

function legForm(leg: Leg, segment: Segment) {
  const now = clock.now();
  const { cancelled, departureDelay, arrivalDelay, offBlock, onBlock } = operationOf(leg, now);
  const hasLeft = offBlock !== undefined;
  return {
    legKey: leg.key,
    flightReference: segment.reference,
    seatmapReference: seatMapReference(leg),
    designator: designator(leg),
    legInfo: {
      ...utcTimes(leg),
      ...legDetails(leg),
      equipmentType: leg.flight.aircraft.type,
      status: cancelled ? 'Canceled' : hasLeft ? 'Closed' : 'Normal',
      operatingCarrier: null,
    },
    operationsInfo: {
      arrivalStatus: cancelled ? 'Cancelled' : onBlock ? 'Arrived' : arrivalDelay > 0 ? 'Delayed' : 'Default',
      departureStatus: cancelled ? 'Cancelled' : hasLeft ? 'Departed' : departureDelay > 0 ? 'Delayed' : 'Default',
    },
  };
}

function segmentForm(booking: Booking, journey: BookedJourney, segment: Segment, index: number) {
  const types = [...new Set(booking.guests.map(({ type }) => type))];
  const infantTaxes = booking.guests.some(({ infant }) => infant) ? infantTaxesOf(segment) : [];
  const fare = (passengerType: string, charges: Charge[]) => ({ passengerType, serviceCharges: charges.map(chargeForm) });
  return {
    segmentKey: segment.key,
    flightReference: segment.reference,
    identifier: identifier(segment),
    designator: designator(segment),
    international: crossesBorder(segment),
    isStandby: !!booking.isStandby,
    isSeatmapViewable: true,
    status: booking.isStandby ? 'WaitListConfirmed' : 'HeldConfirmed',
    fares: [
      {
        productClass: productClassOf(booking, journey),
        passengerFares: [
          ...types.map((type) => fare(type, journey.charges[index]!)),
          ...(infantTaxes.length ? [fare('INFT', infantTaxes)] : []),
        ],
      },
    ],
    passengerSegment: journey.stays.filter((stay) => stay.segment === segment.key).map((stay) => stayForm(segment, stay)),
    legs: segment.legs.map((leg) => legForm(leg, segment)),
  };
}

function journeyForm(booking: Booking, journey: BookedJourney) {
  const schedule = scheduleOf(journey);
  return {
    journeyKey: journey.key,
    stops: schedule.segments.reduce((stops, { legs }) => stops + legs.length, -1),
    designator: designator(schedule),
    segments: schedule.segments.map((segment, i) => segmentForm(booking, journey, segment, i)),
  };
}

const documentForm = (document: Record<string, unknown>, i: number) => ({
  documentTypeCode: null,
  issuedByCode: null,
  birthCountry: null,
  name: null,
  nationality: null,
  expirationDate: null,
  number: null,
  issuedDate: null,
  gender: null,
  dateOfBirth: null,
  passengerTravelDocumentKey: `D${i + 1}`,
  ...document,
});

const addressForm = (address: Record<string, unknown>) => ({
  status: null,
  companyName: null,
  phone: null,
  stationCode: null,
  emailAddress: null,
  cultureCode: null,
  lineOne: null,
  lineTwo: null,
  lineThree: null,
  countryCode: null,
  provinceState: null,
  city: null,
  postalCode: null,
  ...address,
});

const personInfo = ({ gender, dateOfBirth, nationality, residentCountry }: Person) => ({
  gender,
  dateOfBirth,
  nationality,
  residentCountry,
});

const infantForm = (booking: Booking, guest: Guest, infant: Person) => ({
  ...personInfo(infant),
  name: infant.name,
  fees: booking.journeys
    .flatMap((journey) => scheduleOf(journey).segments)
    .filter((segment) => infantTaxesOf(segment).length)
    .map((segment) => ({
      code: 'INFT',
      flightReference: segment.reference,
      passengerFeeKey: `${guest.key}~INFT~${segment.key}`,
      serviceCharges: infantTaxesOf(segment).map(chargeForm),
    })),
  travelDocuments: infant.documents.map(documentForm),
});

const guestForm = (booking: Booking, guest: Guest) => ({
  value: {
    passengerKey: guest.key,
    customerNumber: guest.customerNumber,
    passengerTypeCode: guest.type,
    name: guest.name,
    info: personInfo(guest),
    addresses: guest.addresses.map(addressForm),
    bags: [],
    fees: guest.fees.map(feeForm),
    infant: guest.infant && infantForm(booking, guest, guest.infant),
    travelDocuments: guest.documents.map(documentForm),
    program: guest.program,
  },
});

const paymentForm = (payment: Payment, status = payment.pending ? 'Pending' : 'Approved') => ({
  paymentKey: payment.key,
  code: payment.code,
  accountId: payment.account,
  amounts: { amount: payment.code === 'LP' ? payment.amount : dollars(payment.amount), currencyCode: 'USD' },
  authorizationStatus: status,
  createdDate: payment.createdAt,
  // A number of its own, and not the key.
  details: { parentPaymentId: payment.refunds ? parseInt(payment.refunds, 16) : null, accountNumber: payment.account },
  reference: null,
});

/** All fees of one type for the breakdown, each with its price after discounts. What an agent has waived is a line of its own. */
function feeTotals(booking: Booking, type: string) {
  const fees = booking.guests.flatMap((guest) => guest.fees.filter((fee) => fee.type === type));
  const charges = fees.flatMap(({ code, charges: lines }) => {
    const waived = lines.filter(({ detail }) => detail === WAIVED);
    const price = sumOf(lines.filter((each) => !waived.includes(each)));
    return [{ code, amount: dollars(price), detail: null, type: 'ServiceCharge' }, ...waived.map(chargeForm)];
  });
  return { total: dollars(fees.reduce((sum, fee) => sum + sumOf(fee.charges), 0)), charges };
}

/** What the flights alone cost. */
export function journeyTotals(booking: Booking) {
  const fares = fareCharges(booking);
  const sumWhere = (isMeant: (charge: Charge) => boolean) => dollars(fares.filter(isMeant).reduce((sum, each) => sum + worth(each), 0));
  return {
    totalAmount: sumWhere(() => true),
    totalPoints: pointsIn(fares),
    totalTax: sumWhere(({ type }) => type === 'Tax'),
    totalDiscount: -sumWhere(({ type }) => type.endsWith('Discount')),
  };
}

function breakdown(booking: Booking) {
  const { total, points, balance, pointsBalance } = totalsOf(booking);
  const infants = infantCharges(booking);
  const { total: seatTotal, charges: seats } = feeTotals(booking, 'SeatFee');
  const { total: serviceTotal, charges: services } = feeTotals(booking, 'SsrFee');
  return {
    balanceDue: dollars(balance),
    totalAmount: dollars(total),
    pointsBalanceDue: pointsBalance,
    totalPoints: points,
    journeyTotals: journeyTotals(booking),
    passengerTotals: {
      seats: { total: seatTotal, charges: seats.map(({ code, amount, type }) => ({ code, amount, type })) },
      specialServices: { total: serviceTotal, charges: services.map(({ code, amount, detail }) => ({ code, amount, detail })) },
      infant: booking.guests.some(({ infant }) => infant) ? { taxes: dollars(sumOf(infants)), charges: infants.map(chargeForm) } : null,
    },
  };
}

function statusOf(booking: Booking): string {
  if (!booking.version) return 'Default';
  if (!booking.journeys.length) return 'Closed';
  return booking.payments.length || totalsOf(booking).balance <= 0 ? 'Confirmed' : 'Hold';
}

/** The airline holds an unpaid trip for a day, but at most until an hour before the first flight leaves. */
function holdEnd({ bookedAt, journeys }: Booking): string {
  return new Date(Math.min(Date.parse(bookedAt!) + DAY, scheduleOf(journeys[0]!).departure - HOUR)).toISOString();
}

/** The queue for bookings whose guests must acknowledge the rules of conduct. */
const WATCH_LIST = {
  code: 'YLWVFY',
  subCode: null,
  name: 'Watch list',
  queueId: null,
  passengerId: null,
  watchListId: null,
  note: null,
  type: null,
  action: null,
  mode: null,
  flightReference: null,
};

/** A booking as the reservation system and the gateway's mutations return it. */
export function bookingForm(booking: Booking) {
  const { balance, pointsBalance } = totalsOf(booking);
  const due = balance || pointsBalance;
  const status = statusOf(booking);
  return {
    bookingKey: booking.key ?? null,
    recordLocator: booking.locator ?? null,
    systemCode: null,
    info: { status, paidStatus: due > 0 ? 'UnderPaid' : due < 0 ? 'OverPaid' : 'PaidInFull', bookedDate: booking.bookedAt ?? null },
    typeOfSale: { promotionCode: booking.promotion },
    sales: { source: { organizationCode: booking.source } },
    hold: status === 'Hold' ? { expiration: holdEnd(booking) } : null,
    addOns: (booking.rentals ?? []).map(addOnForm),
    journeys: booking.journeys.map((journey) => journeyForm(booking, journey)),
    passengers: booking.guests.map((guest) => guestForm(booking, guest)),
    breakdown: breakdown(booking),
    payments: [
      ...booking.payments.map((payment) => paymentForm(payment)),
      ...(booking.declined ?? []).map((payment) => paymentForm(payment, 'Declined')),
    ],
    contacts: booking.contacts.map(({ type, customerNumber, name, email }) => ({
      value: { contactTypeCode: type, customerNumber, name, emailAddress: email },
    })),
    queues: booking.isWatched ? [WATCH_LIST] : [],
    comments: [],
    orders: [],
  };
}

const withoutSeatInformation = ({ value }: ReturnType<typeof stayForm>) => ({
  value: { ...value, seats: value.seats.map((seat) => ({ ...seat, seatInformation: null })) },
});

/**
 * Adds the fields that only a read of the committed booking returns. The properties of its seats are missing, since only the seat maps
 * contain them.
 */
export function committedForm(booking: Booking) {
  const form = bookingForm(booking);
  return {
    ...form,
    info: { ...form.info, channelType: booking.byAgency ? 'Gds' : 'Web' },
    journeys: form.journeys.map((journey, i) => ({
      ...journey,
      segments: journey.segments.map((segment) => ({
        ...segment,
        passengerSegment: segment.passengerSegment.map(withoutSeatInformation),
        segmentType: booking.journeys[i]!.byPartner ? 'CodeShareOperating' : 'Normal',
      })),
    })),
    payments: form.payments.map((payment) => ({ ...payment, status: payment.authorizationStatus })),
    breakdown: { ...form.breakdown, passengerTotals: { ...form.breakdown.passengerTotals, spoilage: null } },
  };
}
