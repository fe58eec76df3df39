import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { HOUR } from '../model/time/time-lengths';
import { sentAt } from './commit-key';
import type { SentCommit } from './pending-commit';
import { withoutNames } from './purchase-record';

/** By then the airline has forgotten the commit's key. */
const LASTS_MILLIS = HOUR;

const isAskedFor = ({ redisKey }: SentCommit) => Date.now() - sentAt(redisKey) < LASTS_MILLIS;

/** The last commit without a known outcome. In its own file, so that the app can start without `PendingCommit` and the balances' rules. */
export function lastSentCommit(): SentCommit | undefined {
  const kept = readSession<SentCommit>(StorageKey.PendingCommit);
  return kept?.kind && isAskedFor(kept) ? kept : undefined;
}

/** Commits without a known outcome that were followed by another one, or whose sender has gone. */
export const earlierCommits = () => (readSession<SentCommit[]>(StorageKey.EarlierCommits) ?? []).filter(isAskedFor);

/** Removes commits whose outcome nobody asks for any more, because they contain names. */
export function removeOldCommits() {
  if (!lastSentCommit()) removeSession(StorageKey.PendingCommit);
  const earlier = earlierCommits();
  if (earlier.length) writeSession(StorageKey.EarlierCommits, earlier);
  else removeSession(StorageKey.EarlierCommits);
}

/** Says whose a commit or a committed trip is, and whether the traveller still has that trip in mind. */
export interface Sent {
  /** The customer number of the member who was signed in when it was sent. */
  member?: string | null;
  /** That member has logged out since then, or somebody else has signed in. */
  isSenderGone?: boolean;
  /** The traveller has begun another new trip since then, and what is entered now belongs to that one. */
  isEnded?: boolean;
}

/**
 * Whether a commit or a trip belongs to the traveller who is here now. `member` is their customer number. Members whose login was refused
 * are still the same person, and so are travellers who paid without a login and have signed in since then.
 */
export const isOwn = ({ member: sender, isSenderGone }: Sent, member: string | null) =>
  !sender || sender === member || (!member && !isSenderGone);

/**
 * Keeps the open commits for the member who has gone, but removes names, flights and refunds. The member is told the outcome after signing
 * in again, and nobody is led to the trip any more. `isReplaced` means that somebody else has signed in. A commit without a member is then
 * their own, because they sent it before the login, and stays as it is.
 */
export function leaveCommitsTo(member: string | null, isReplaced = false) {
  const isLeft = (commit: SentCommit) => !isReplaced || !!commit.member;
  const last = lastSentCommit();
  // Travellers who log out in another tab while they are paying still see the confirmation in this one.
  const isOpen = last && !last.isConfirmed && isLeft(last);
  if (isOpen) removeSession(StorageKey.PendingCommit);
  const commits = [...earlierCommits(), ...(isOpen ? [last] : [])].map((commit) => (isLeft(commit) ? leftTo(member, commit) : commit));
  writeSession(
    StorageKey.EarlierCommits,
    commits.filter((commit) => commit.member || !commit.isSenderGone),
  );
}

const leftTo = (member: string | null, commit: SentCommit): SentCommit => ({
  ...commit,
  member: commit.member ?? member,
  isSenderGone: true,
  isLetGo: true,
  lastName: '',
  journeysBefore: undefined,
  canceled: undefined,
  purchase: commit.purchase && withoutNames(commit.purchase),
  options: {},
});
