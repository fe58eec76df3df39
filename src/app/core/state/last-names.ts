import { readSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';

type LastNames = Partial<Record<string, string>>;

const read = () => readSession<LastNames>(StorageKey.LastNames) ?? {};

/** The last name with which this tab has opened the trip; an empty string if it hasn't. */
export const lastNameFor = (recordLocator: string) => read()[recordLocator.toUpperCase()] ?? '';

export const keepLastName = (recordLocator: string, lastName: string) =>
  writeSession(StorageKey.LastNames, { ...read(), [recordLocator.toUpperCase()]: lastName });
