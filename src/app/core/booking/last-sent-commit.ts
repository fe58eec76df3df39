import { readSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { sentAt } from './commit-key';
import type { SentCommit } from './pending-commit';

/** By then the airline has forgotten the commit's key. */
const LASTS_MILLIS = 3_600_000;

const isAskedFor = ({ redisKey }: SentCommit) => Date.now() - sentAt(redisKey) < LASTS_MILLIS;

/** The last commit without a known outcome. It is apart from `PendingCommit`, so that the app starts without the rules of balances. */
export function lastSentCommit(): SentCommit | undefined {
  const kept = readSession<SentCommit>(StorageKey.PendingCommit);
  return kept?.kind && isAskedFor(kept) ? kept : undefined;
}

/** Commits without a known outcome that were followed by another one. */
export const earlierCommits = () => (readSession<SentCommit[]>(StorageKey.EarlierCommits) ?? []).filter(isAskedFor);
