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

/** Takes the phone on board of a demo trip's next flight; sandbox/world/on-board.ts tells what else may be odd about it. */
export async function takeOnBoard(airline: TestAirline, recordLocator: string, oddities: Record<string, unknown> = {}) {
  const answer = await post(airline, { recordLocator, ...oddities });
  expect(await answer.json()).toEqual({ isOnBoard: true });
}

export const land = (airline: TestAirline) => fetch(`${airline.address}/sandbox/aircraft`, { method: 'DELETE' });

/** The stations that the aircraft's codes are read by, and a member whose cards are known. */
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
