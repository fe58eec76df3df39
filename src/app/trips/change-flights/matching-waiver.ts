import type { Booking } from '../../core/model/booking/booking';
import { SelfServableChoice } from '../../core/model/booking/request-codes';

/** Lets whoever flies to or from somewhere in trouble move the flight for nothing. */
export interface TravelWaiver {
  id: string;
  resolutionOptions?: { id: string; name: string }[] | null;
  affectedStations?: string[] | null;
  /** Both days are included. */
  startImpactedTravelDate: string;
  endImpactedTravelDate: string;
}

export interface WaiverMatch {
  waiver: TravelWaiver;
  fareOverrideOptionId: string;
}

/** The first waiver that holds for one of the booking's journeys. */
export function findMatchingWaiver(waivers: readonly TravelWaiver[], { journeys }: Booking): WaiverMatch | null {
  for (const waiver of waivers) {
    const option = waiver.resolutionOptions?.find(({ name }) => name === (SelfServableChoice.FARE_OVERRIDE as string));
    const isConcerned = journeys.some(({ designator: { origin, destination, departure } }) => {
      const day = departure.slice(0, 'YYYY-MM-DD'.length);
      const isThere = [origin, destination].some((station) => waiver.affectedStations?.includes(station));
      return isThere && day >= waiver.startImpactedTravelDate && day <= waiver.endImpactedTravelDate;
    });
    if (option && isConcerned) return { waiver, fareOverrideOptionId: option.id };
  }
  return null;
}
