import type { Booking } from '../../core/model/booking/booking';
import { SelfServableChoice } from '../../core/model/booking/request-codes';
import { dateOf } from '../../core/model/time/calendar-day';

/** Allows guests who fly to or from an affected station to move their flight free of charge. */
export interface TravelWaiver {
  id: string;
  resolutionOptions?: { id: string; name: string }[] | null;
  affectedStations?: string[] | null;
  /** Both dates are inclusive. */
  startImpactedTravelDate: string;
  endImpactedTravelDate: string;
}

export interface WaiverMatch {
  waiver: TravelWaiver;
  fareOverrideOptionId: string;
}

/** The first waiver that applies to one of the booking's journeys. */
export function findMatchingWaiver(waivers: readonly TravelWaiver[], { journeys }: Booking): WaiverMatch | null {
  for (const waiver of waivers) {
    const option = waiver.resolutionOptions?.find(({ name }) => name === (SelfServableChoice.FARE_OVERRIDE as string));
    const isConcerned = journeys.some(({ designator: { origin, destination, departure } }) => {
      const day = dateOf(departure);
      const isThere = [origin, destination].some((station) => waiver.affectedStations?.includes(station));
      return isThere && day >= waiver.startImpactedTravelDate && day <= waiver.endImpactedTravelDate;
    });
    if (option && isConcerned) return { waiver, fareOverrideOptionId: option.id };
  }
  return null;
}
