import { TestBed } from '@angular/core/testing';
import type { PrimaryResources } from '../app/core/model/resources';
import { StoreService } from '../app/core/state/store-service';
import type { TestAirline } from './airline';

const post = (airline: TestAirline, body: object) =>
  fetch(`${airline.address}/sandbox/aircraft`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  });

/** Takes the phone on board a demo trip's next flight; see sandbox/world/on-board.ts for the possible oddities. */
export async function takeOnBoard(airline: TestAirline, recordLocator: string, oddities: Record<string, unknown> = {}) {
  const answer = await post(airline, { recordLocator, ...oddities });
  expect(await answer.json()).toEqual({ isOnBoard: true });
}

export const land = (airline: TestAirline) => fetch(`${airline.address}/sandbox/aircraft`, { method: 'DELETE' });

/** Puts the stations for the aircraft's codes into the store, and marks the member's card status as known. */
export function knowTheWorld() {
  const values = ['DEN', 'LAS', 'AUS'].map((stationCode) => ({
    stationCode,
    icaoCode: `K${stationCode}`,
    fullName: `${stationCode} Airport`,
    locationDetails: { timeZoneCode: 'America/Denver' },
  }));
  const store = TestBed.inject(StoreService);
  store.primaryResourcesSubject.next({ allStations: { values } } as unknown as PrimaryResources);
  store.hasGottenCardholderDataSubject.next(true);
  return store;
}
