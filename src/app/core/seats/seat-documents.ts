import type { Fragment } from '../booking/booking-fragments';
import { BOOKING_FROM_STATE_QUERY } from '../booking/reservation-documents';
import { FragmentName } from '../model/booking/booking-codes';

// Queries and mutations of the reservation system for seats. Its seat maps contain no prices, and enums by name.

export const SEATMAP_FRAGMENT: Fragment = {
  name: FragmentName.SeatMapFragment,
  fragment: `
    fragment ${FragmentName.SeatMapFragment} on SeatMap {
      seatmapReference
      arrivalStation
      departureStation
      decks {
        key
        value {
          compartments {
            key
            value {
              units {
                unitKey allowedSsrs angle assignable availability designator properties { code value }
                group text type width x y zone
              }
            }
          }
        }
      }
    }`,
};

// Omit the fragment's text if a batch appends it once for all its queries.

export const buildSeatMapsStatelessQuery = ({ name, fragment }: Fragment, withText = true) => `
  query seatMapsStateless($journeyKey: String) { seatMaps: seatMapv4(journeyKey: $journeyKey) { seatMap { ...${name} } } }
  ${withText ? fragment : ''}`;

export const buildSeatMapByLegKeyQuery = ({ name, fragment }: Fragment, withText = true) => `
  query seatMapByLegKey($legKey: String) { seatMapByLegKey: seatMapByLegKey(legKey: $legKey) { seatMap { ...${name} } } }
  ${withText ? fragment : ''}`;

export const buildSeatsQuery = () => `
  query seats($passengerKey: String!, $unitKey: String!) {
    seats: seatv2(passengerKey: $passengerKey, unitKey: $unitKey) { unitKey passengerKey seatInformation { propertyList { value key } } }
  }`;

export const buildSeatAutoAssignJourneyMutation = () => `
  mutation seatAutoAssignJourney($request: Input_AutoAssignRequest, $journeyKey: String, $primaryPassengerKey: String) {
    successfullyAssignedSeats: seatAutoAssignJourney(
      request: $request
      journeyKey: $journeyKey
      primaryPassengerKey: $primaryPassengerKey
    )
  }
  ${BOOKING_FROM_STATE_QUERY}`;
