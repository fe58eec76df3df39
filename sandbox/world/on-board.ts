import { clock } from './clock';
import { distance, stationOf } from './stations';
import { MINUTE } from './time';
import type { Leg } from './timetable';

/** Where the phone is, and what is unusual about this flight. */
export interface Place {
  leg: Leg;
  /** Since it left the gate. */
  minutesFlown: number;
  /** The aircraft's own flight number, if it differs from the timetable's. A charter's begins with 6. */
  flightNumber?: string;
  /** The aircraft has no connection to the ground. */
  hasNoLink?: boolean;
  /** The portal lets nothing through, whatever was granted. */
  staysLocked?: boolean;
  /** One of the booking's guests works for the airline. */
  hasEmployee?: boolean;
}

/** The access that a device has on board. */
export type Policy = 'QzvPedDefault' | 'QzvPedPremium' | 'QzvPedSi' | 'QzvPedPs';

/** How long the portal takes to let a device through. */
const MILLIS_TO_UPGRADE = 1500;

const MILES = 1.15078;
const FEET_AT_CRUISE = 36_000;

/** The one phone that this airline has on board, and the aircraft's data about it. On the ground there is none. */
export class OnBoard {
  private place?: Place & { since: number };
  private granted: { policy: Policy; from: number }[] = [];

  /** Access that was granted on the last flight doesn't count on this one. */
  board(place: Place) {
    this.place = { ...place, since: clock.now() };
    this.granted = [];
  }

  land() {
    this.place = undefined;
  }

  get isLinked() {
    return !!this.place && !this.place.hasNoLink;
  }

  get leg() {
    return this.place?.leg;
  }

  get hasEmployee() {
    return !!this.place?.hasEmployee;
  }

  get isCharter() {
    return /^Q?3?6\d{3}$/.test(this.place?.flightNumber ?? '');
  }

  grant(policy: Policy) {
    if (!this.place?.staysLocked) this.granted.push({ policy, from: clock.now() + MILLIS_TO_UPGRADE });
  }

  get device() {
    if (!this.place) return undefined;
    const open = this.granted.filter(({ from }) => from <= clock.now());
    return {
      timestamp: clock.iso(),
      deviceLanIp: '10.42.0.17',
      deviceGuid: `guid ${this.flightId}/17`,
      deviceMac: '02:00:5e:10:00:11',
      deviceCategory: 'STANDARD',
      devicePolicy: open.at(-1)?.policy ?? ('QzvPedDefault' satisfies Policy),
    };
  }

  get flight() {
    if (!this.place) return undefined;
    const { leg, flightNumber = `Q3${leg.flight.number}`, minutesFlown, since } = this.place;
    const duration = Math.round((leg.arrival - leg.departure) / MINUTE);
    const flown = Math.min(duration, minutesFlown + Math.floor((clock.now() - since) / MINUTE));
    // The plane climbs for 20 minutes and descends for 25.
    const height = Math.max(0, Math.min(1, flown / 20, (duration - flown) / 25));
    const now = leg.departure + flown * MINUTE;
    return {
      timestamp: new Date(now).toISOString(),
      eta: new Date(leg.arrival).toISOString(),
      flightDuration: duration,
      timeToGo: duration - flown,
      flightNumber,
      origin: stationOf(leg.from).icao,
      destination: stationOf(leg.to).icao,
      latitude: 0,
      longitude: 0,
      noseId: '017',
      vehicleId: VEHICLE,
      flightId: this.flightId,
      paState: false,
      airspeed: Math.round(280 + 170 * height),
      airTemperature: Math.round(15 - 70 * height),
      altitude: Math.round(FEET_AT_CRUISE * height),
      groundspeed: height ? Math.round(170 + 350 * height) : 0,
      heading: 270,
      distanceToGo: Math.round(distance(leg.from, leg.to) * MILES * (1 - flown / duration)),
      doorState: 'Closed',
      wheelWeightState: height ? 'Off' : 'On',
    };
  }

  private get flightId() {
    return `${VEHICLE}-${this.place?.leg.key.slice(1)}`;
  }
}

const VEHICLE = 'N017TQ';
