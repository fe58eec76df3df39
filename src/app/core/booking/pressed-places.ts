import { Injectable } from '@angular/core';
import { readSession, writeSession } from '../../platform/storage/session-storage';
import type { Booking } from '../model/booking/booking';
import type { changedPlaces, Place } from '../model/booking/changed-places';

type Kind = Parameters<typeof changedPlaces>[0];
type PressedPlace = Pick<Place, 'segmentKey' | 'passengerKey'>;

const KEY = 'pressedPlaces';

/** Contains the flight's position, because another flight may take its place, and because its key changes with its times. */
function idOf(kind: Kind, { recordLocator, journeys }: Booking, { segmentKey, passengerKey }: PressedPlace) {
  const positions = journeys.flatMap(({ segments }, i) => segments.map((segment, j) => ({ segment, position: `${i}.${j}` })));
  const flight = positions.find(({ segment }) => segment.segmentKey === segmentKey);
  return [recordLocator ?? 'new', kind, flight?.position, passengerKey].join(' ');
}

/**
 * Remembers for which guest and on which flight the traveller has pressed a seat or a bag. Whoever comes back wants to correct the last
 * choice, and presses the same button again. The guest and the flight with which a visit of Bags begins count, too.
 */
@Injectable({ providedIn: 'root' })
export class PressedPlaces {
  add(kind: Kind, booking: Booking, place: PressedPlace) {
    const id = idOf(kind, booking, place);
    writeSession(KEY, [id, ...this.ids().filter((each) => each !== id)]);
  }

  /** Of these places, the one that was pressed last. Undefined if none of them was. */
  lastOf<T extends PressedPlace>(kind: Kind, booking: Booking, places: readonly T[]): T | undefined {
    const ids = places.map((place) => idOf(kind, booking, place));
    return places[ids.indexOf(this.ids().find((id) => ids.includes(id)) ?? '')];
  }

  /** The last one first. */
  private ids() {
    return readSession<string[]>(KEY) ?? [];
  }
}
