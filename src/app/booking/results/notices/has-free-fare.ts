/*
 * Looks up the fares of the given journeys in the availability by key, and stops at the first fare
 * charge of exactly zero.
 */
import type { Availability, AvailabilityJourney } from '../../../core/model/flights/availability';
import { ServiceChargeType } from '../../../core/model/wire-enums';

/** Whether one of the journeys costs only taxes. */
export function hasFreeFare({ faresAvailable }: Availability, journeys: readonly AvailabilityJourney[]) {
  const keys = new Set(journeys.flatMap(({ fares }) => fares.map(({ fareAvailabilityKey }) => fareAvailabilityKey)));
  // Without `faresAvailable` the chain gives undefined, which `!!` turns into false. Taxes have
  // another charge type, so they don't count.
  return !!faresAvailable?.some(
    ({ fareInfo }) =>
      keys.has(fareInfo.fareAvailabilityKey) &&
      fareInfo.fares.some(({ passengerFares }) =>
        passengerFares.some(({ serviceCharges }) =>
          serviceCharges.some(({ type, amount }) => type === (ServiceChargeType.FarePrice as string) && amount === 0),
        ),
      ),
  );
}
