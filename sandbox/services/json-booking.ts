import type { Wire } from '../kernel/call';
import type { Booking } from '../world/booking';
import { findLeg } from '../world/schedule';
import { committedForm } from './booking-form';
import { liveStatus } from './trip-information';

/** The members of each enum, in the order in which the gateway's JSON numbers them. */
const members = {
  booking: ['Default', 'Hold', 'Confirmed', 'Closed', 'HoldCanceled', 'PendingArchive', 'Archived', 'DuplicateBooking'],
  channel: ['Default', 'Direct', 'Web', 'Gds', 'Api'],
  paid: ['UnderPaid', 'PaidInFull', 'OverPaid'],
  addOn: ['Unknown', 'Active', 'Pending', 'Confirming', 'CancelPending', 'Cancelled'],
  addOnType: ['Default', 'Insurance', 'Activity', 'Hotel', 'Car'],
  leg: ['Normal', 'Closed', 'Canceled', 'Suspended', 'ClosedPending', 'BlockAllActivities', 'Mishap'],
  arrival: ['Default', 'Cancelled', 'Arrived', 'SeeAgent', 'Delayed'],
  departure: ['Default', 'Cancelled', 'Boarding', 'SeeAgent', 'Delayed', 'Departed'],
  lift: ['Default', 'CheckedIn', 'Boarded', 'NoShow'],
  charge: (
    'FarePrice Discount IncludedTravelFee IncludedTax TravelFee SsrFee SeatFee ServiceFee ServiceBundle Tax ServiceCharge PromotionDiscount ' +
    'ConnectionAdjustmentAmount AddOnsPrice FarePoints DiscountPoints IncludedAddOnsFee AddOnsFee AddOnsMarkup FareSurcharge AddOnsCancelFee ' +
    'Calculated Note Points DynamicFareAdjustment ConvenienceFee BaggageFee'
  ).split(' '),
};

const index = (list: readonly string[], name: string | null | undefined) => (name && list.includes(name) ? list.indexOf(name) : null);

const charges = (list: Wire[] | null | undefined) =>
  (list ?? []).map((charge) => ({ ...charge, type: index(members.charge, charge.type) }));

const fees = (list: Wire[] | null | undefined) =>
  (list ?? []).map((fee) => ({
    ...fee,
    ...(fee.type && { type: index(members.charge, fee.type) }),
    serviceCharges: charges(fee.serviceCharges),
  }));

/** The airport's own data about the leg, which is a separate record. */
function operations(legKey: string, { arrivalStatus, departureStatus }: Wire) {
  const { operationDetails, originDetails, destinationDetails } = liveStatus(findLeg(legKey)!);
  const times = operationDetails.tripOperationTimes;
  return {
    arrivalStatus: index(members.arrival, arrivalStatus),
    departureStatus: index(members.departure, departureStatus),
    departureGate: originDetails.gate,
    arrivalGate: destinationDetails.gate,
    departureTimes: times.departureTimes,
    actualOffBlockTime: times.offBlockTime,
    airborneTime: times.airborneTime,
    standardArrivalTime: times.scheduledArrivalTime,
    estimatedArrivalTime: times.onBlockTimes.estimated,
    actualTouchDownTime: times.touchDownTimes.actual,
    actualOnBlockTime: times.onBlockTimes.actual,
  };
}

function legForm(leg: Wire) {
  const { operationDetails } = liveStatus(findLeg(leg.legKey)!);
  const { departureTimes, scheduledArrivalTime } = operationDetails.tripOperationTimes;
  return {
    ...leg,
    legInfo: {
      ...leg.legInfo,
      status: index(members.leg, leg.legInfo.status),
      equipmentTypeSuffix: operationDetails.equipmentTypeSuffix,
      departureTime: departureTimes.scheduled,
      arrivalTime: scheduledArrivalTime,
    },
    operationsInfo: operations(leg.legKey, leg.operationsInfo),
  };
}

const segmentForm = (segment: Wire) => ({
  ...segment,
  fares: segment.fares.map((fare: Wire) => ({
    ...fare,
    passengerFares: fare.passengerFares.map((each: Wire) => ({ ...each, serviceCharges: charges(each.serviceCharges) })),
  })),
  passengerSegment: Object.fromEntries(
    segment.passengerSegment.map(({ value }: Wire) => [
      value.passengerKey,
      { ...value, liftStatus: index(members.lift, value.liftStatus) },
    ]),
  ),
  legs: segment.legs.map(legForm),
});

const guestForm = (guest: Wire) => ({
  ...guest,
  fees: fees(guest.fees),
  infant: guest.infant && { ...guest.infant, fees: fees(guest.infant.fees) },
});

/** A booking in the gateway's own JSON, with dictionaries by id instead of lists, and numbers instead of the names of enum members. */
export function jsonBooking(booking: Booking): Wire {
  const form: Wire = committedForm(booking);
  const { seats, infant, ...totals } = form.breakdown.passengerTotals;
  return {
    ...form,
    info: {
      ...form.info,
      status: index(members.booking, form.info.status),
      paidStatus: index(members.paid, form.info.paidStatus),
      channelType: index(members.channel, form.info.channelType),
    },
    addOns: Object.fromEntries(
      form.addOns.map(({ key, value }: Wire) => [
        key,
        { ...value, status: index(members.addOn, value.status), type: index(members.addOnType, value.type) },
      ]),
    ),
    journeys: form.journeys.map((journey: Wire) => ({ ...journey, segments: journey.segments.map(segmentForm) })),
    passengers: Object.fromEntries(form.passengers.map(({ value }: Wire) => [value.passengerKey, guestForm(value)])),
    contacts: Object.fromEntries(form.contacts.map(({ value }: Wire) => [value.contactTypeCode, value])),
    breakdown: {
      ...form.breakdown,
      passengerTotals: {
        ...totals,
        seats: seats && { ...seats, charges: charges(seats.charges) },
        infant: infant && { ...infant, charges: charges(infant.charges) },
      },
    },
  };
}
