/*
 * Builds what the page shows for one flight from the collected details and the current time. It
 * takes the status result and its first segment, works out a standby entry for each leg, and hands
 * the rest to the functions for stops, track, badge, aircraft and amenities. The same moment goes
 * to the badge and the remaining time, so the two agree. Nothing is stored or requested, so a
 * later time gives a fresh view from the same details.
 */
import type { StandbyGuest } from '../../core/booking/my-trips-documents';
import type { AircraftSpecs } from '../../core/model/flights/aircraft-specs';
import { getAircraftSpecs } from '../../core/model/flights/aircraft-specs';
import { EquipmentType, isNonVelmarA220 } from '../../core/model/flights/equipment';
import { formatDateTime } from '../../core/model/time/station-time';
import { CarrierCodesMap } from '../../core/navigation/carrier-codes';
import type { FlightStatusBadgeInfo } from '../../widgets/journey/flight-status-badge';
import type { DetailedAmenity } from '../amenities';
import { getAmenitiesListV2 } from '../amenities';
import { buildFlightStatusBadgeInfo } from '../status-card/badge-info';
import type { FlightStatusDetails } from './flight-status-details-service';
import type { FlightTrack } from './flight-track';
import { flightTrack } from './flight-track';
import type { StopRecords } from './stop-record';
import { isCancelled, stopRecords } from './stop-record';
import { flightTime } from './time-left';

interface StandbyOfLeg {
  legKey: string;
  origin: string;
  destination: string;
  /**
   * About this leg alone; allFlightsCancelled needs it to be true for every leg.
   */
  cancelled: boolean;
  guests: readonly StandbyGuest[];
  /** The number of guests, as text. */
  count: string;
}

/** A flight with one number, as its page shows it. */
export interface FlightView {
  origin: string;
  destination: string;
  badgeInfo: FlightStatusBadgeInfo;
  /** Number, day and time. */
  summary: string;
  stops: StopRecords;
  track: FlightTrack;
  allFlightsCancelled: boolean;
  aircraft: AircraftSpecs;
  amenities: DetailedAmenity[];
  standby: StandbyOfLeg[];
}

/** Undefined for a connection, which consists of several flights. */
export function flightView(details: FlightStatusDetails, now: number): FlightView | undefined {
  const { flightStatusResult: result, standbyLists, stationInformation } = details;
  const segment = result?.journey.segments[0];
  // The service leaves standbyLists without keys for a change of planes, so this check sorts out
  // connections. A list that couldn't be read still has its key, and the flight is shown.
  if (!result || !segment || !Object.keys(standbyLists).length) return undefined;
  const { origin, destination, departure } = result.journey.designator;
  const { carrierCode, identifier } = segment.identifier ?? {};
  // The first leg supplies the operating carrier, aircraft and amenities for the whole flight,
  // even if it has a stop.
  const leg = segment.legs[0];
  const equipmentType = leg?.legInfo?.equipmentType;
  const summary = [
    `${carrierCode ?? ''}${identifier ?? ''}`,
    CarrierCodesMap[leg?.legInfo?.operatingCarrier ?? ''],
    formatDateTime(departure, 'ddd, MMM D'),
    flightTime(result, now),
  ];
  const standby = segment.legs.map(({ legKey, designator }) => {
    // Null or a missing entry gives Not available, while an empty list gives 0 Passengers and a
    // list of one gives 1 Passenger.
    const guests = standbyLists[legKey];
    return {
      legKey,
      origin: designator.origin,
      destination: designator.destination,
      cancelled: isCancelled(result, legKey),
      guests: guests ?? [],
      count: guests ? `${guests.length} Passenger${guests.length === 1 ? '' : 's'}` : 'Not available',
    };
  });
  // Empty parts of the summary are dropped before joining, so no separator is left over when the
  // carrier is unknown or no time remains.
  return {
    origin,
    destination,
    badgeInfo: buildFlightStatusBadgeInfo(result, segment.segmentKey, now),
    summary: summary.filter(Boolean).join(' • '),
    stops: stopRecords(result, stationInformation),
    track: flightTrack(details),
    allFlightsCancelled: standby.every(({ cancelled }) => cancelled),
    aircraft: getAircraftSpecs(equipmentType),
    amenities: getAmenitiesListV2(equipmentType || EquipmentType.A220, isNonVelmarA220(leg)).filter(({ text }) => text),
    standby,
  };
}
