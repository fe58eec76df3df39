import type { Booking } from '../../../core/model/booking/booking';
import { getBroadBagType, isBagSsr } from '../../../core/model/booking/ssr-codes';

/** A description of a guest's bags on one segment. */
export interface SegmentBags {
  departureStation: string;
  arrivalStation: string;
  carryonBagDescription: string;
  checkedBagDescription: string;
  /** Only what the guest has, such as "1 carry-on". */
  held: string;
}

/** The guest's bookings on each segment of the journey. */
const staysOf = ({ journeys }: Booking, passengerKey: string, journeyKey: string) =>
  (journeys.find((journey) => journey.journeyKey === journeyKey)?.segments ?? []).flatMap(
    ({ passengerSegment }) => passengerSegment.find(({ value }) => value.passengerKey === passengerKey)?.value ?? [],
  );

/** The guest's seat on each flight, such as "5F, no seat". Empty without any seat. */
export function listSeats(booking: Booking, passengerKey: string, journeyKey: string) {
  const flights = staysOf(booking, passengerKey, journeyKey).map(({ seats }) => {
    // On a flight with a stop, the same seat is booked for both parts.
    return [...new Set(seats?.map(({ unitDesignator }) => unitDesignator))].join(', ');
  });
  return flights.some(Boolean) ? flights.map((seat) => seat || 'no seat').join(', ') : '';
}

/** One entry for each segment on which the guest has bags. */
export const getPassengerJourneyBags = (booking: Booking, passengerKey: string, journeyKey: string): SegmentBags[] =>
  staysOf(booking, passengerKey, journeyKey).flatMap(({ ssrs }) => {
    const bags = (ssrs ?? []).filter(({ ssrCode, count }) => isBagSsr(ssrCode) && (count ?? 0) > 0);
    const market = bags.at(-1)?.market;
    if (!bags.length) return [];
    const countOf = (type: string) => bags.filter((bag) => getBroadBagType(bag) === type).reduce((sum, { count }) => sum + count!, 0);
    const [carryOns, checked] = [countOf('carry-on'), countOf('checked')];
    const texts = [carryOns && `${carryOns} carry-on`, checked && `${checked} checked bag${checked > 1 ? 's' : ''}`];
    return {
      departureStation: market?.origin ?? '',
      arrivalStation: market?.destination ?? '',
      carryonBagDescription: texts[0] || 'No carry-on',
      checkedBagDescription: texts[1] || 'no checked bags',
      held: texts.filter(Boolean).join(', '),
    };
  });

/** Joins flights that follow one another if the guest has the same bags on them. */
export function joinEqualBags(bags: readonly SegmentBags[]) {
  const joined: { stations: string[]; text: string; held: string }[] = [];
  for (const { departureStation, arrivalStation, carryonBagDescription, checkedBagDescription, held } of bags) {
    const text = `${carryonBagDescription}, ${checkedBagDescription}`;
    const last = joined.at(-1);
    if (last?.text === text && last.stations.at(-1) === departureStation) last.stations.push(arrivalStation);
    else joined.push({ stations: [departureStation, arrivalStation], text, held });
  }
  return joined;
}

/** The guest's bags in short, with the stations only if they aren't the same on all flights. */
export const listBags = (bags: readonly SegmentBags[], flights: number) =>
  joinEqualBags(bags)
    .map(({ stations, held }) => (stations.length > flights ? held : `${stations.join(' to ')}: ${held}`))
    .join(' · ');
