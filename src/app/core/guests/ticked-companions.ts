import { readSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import type { Profile } from '../model/account';
import { withoutPassports } from './companions';

/** The companions whom the member has chosen for the new trip, in the search or on the guests' page. Null before the first choice. */
export const tickedCompanions = () => readSession<Profile[]>(StorageKey.SelectedCompanions);

export const keepTickedCompanions = (companions: readonly Profile[]) =>
  writeSession(StorageKey.SelectedCompanions, companions.map(withoutPassports));

/** The lap infants ticked in the search. They aren't among the companions, because those take a seat. */
export const tickedInfants = () => readSession<Profile[]>(StorageKey.TickedInfants) ?? [];

export const keepTickedInfants = (infants: readonly Profile[]) => writeSession(StorageKey.TickedInfants, infants.map(withoutPassports));
