/*
 * Checks the one-hour limit on stored commits by putting entries just inside and just outside it
 * into session storage and then running the cleanup.
 */
import { readSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { commitKey } from './commit-key';
import { removeOldCommits } from './last-sent-commit';

/**
 * The key alone carries the age, because the cleanup takes the sending time from `redisKey`.
 */
const sent = (minutesAgo: number) => ({ kind: 'payment', redisKey: commitKey('token', Date.now() - minutesAgo * 60_000) });

it('removes commits that were sent more than an hour ago, and keeps the others', () => {
  const [old, recent] = [sent(61), sent(59)];
  writeSession(StorageKey.PendingCommit, recent);
  writeSession(StorageKey.EarlierCommits, [old, recent]);
  removeOldCommits();
  expect([readSession(StorageKey.PendingCommit), readSession(StorageKey.EarlierCommits)]).toEqual([recent, [recent]]);

  writeSession(StorageKey.PendingCommit, old);
  writeSession(StorageKey.EarlierCommits, [old]);
  removeOldCommits();
  // Reads the raw storage, since the entries must be gone and not just empty.
  expect([StorageKey.PendingCommit, StorageKey.EarlierCommits].map((key) => sessionStorage.getItem(key))).toEqual([null, null]);
});
