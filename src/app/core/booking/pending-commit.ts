import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { filter } from 'rxjs';
import { removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import type { Booking, Journey } from '../model/booking/booking';
import { journeyKeysOf } from '../model/booking/booking-keys';
import { StoreService } from '../state/store-service';
import { owesMoneyOrPoints } from './booking-balance-service';
import type { CommitOptions } from './booking-commit-service';
import { requestOf } from './booking-data-service';
import type { CanceledFlights } from './committed-booking';
import type { Sent } from './last-sent-commit';
import { earlierCommits, isOwn, lastSentCommit } from './last-sent-commit';
import { NewTrip } from './new-trip';
import type { CommittedPrice } from './older-record';
import type { ExtraState, PurchaseRecord } from './purchase-record';

/** What was committed. Decides what follows, and which page confirms it. */
export type CommitKind = 'payment' | 'freeChange' | 'flightChange' | 'cancellation' | 'checkIn';

/** The facts that the app needs after a commit. After a reload, nothing else has them, because the airline only has the changed trip. */
export interface CommitMemo {
  kind: CommitKind;
  /** Set if the trip was already booked before the commit. */
  recordLocator?: string | null;
  /** The first guest's last name, without which nobody can open the trip. */
  lastName?: string;
  /** The booked trip's flights before the change. */
  journeysBefore?: Journey[];
  canceled?: CanceledFlights;
  /** The keys of the trip's earlier payments, so that the confirmation of a change names only the new ones. */
  earlierPayments?: string[];
  /** Tells the committed trip from an older record. Missing for a new trip. */
  price?: CommittedPrice;
  /** What else is bought with a payment, and how far that got. */
  purchase?: PurchaseRecord;
  /** Whether what is due may stay unpaid, because a travel agent pays later or because only a flight that has already left is unpaid. */
  isPaidLater?: boolean;
}

/** For a booked trip that is changed without a payment. */
export interface ChangeMemo extends CommitMemo {
  kind: Exclude<CommitKind, 'payment'>;
  recordLocator: string;
  lastName: string;
  journeysBefore: Journey[];
  /** The message if the airline refuses the change. */
  refused: string;
}

export const changeMemo = (kind: ChangeMemo['kind'], before: Booking, refused: string, canceled?: CanceledFlights): ChangeMemo => ({
  kind,
  ...requestOf(before),
  journeysBefore: before.journeys,
  refused,
  canceled,
});

/** What each kind of change does once its outcome is known, whether the app has waited for it or was reloaded in the meantime. */
export interface ChangeEnding {
  /** Tidies up after the change, and returns the way to the page that confirms it. `after` is null if the booking couldn't be read. */
  conclude(change: ChangeMemo, after: Booking | null): Promise<() => Promise<boolean>>;
  /** Tells a traveller who has gone on that the change is made. */
  tellOfSuccess(sent: SentCommit): void;
  /** Tells the traveller that the airline has refused the change. */
  tellOfRefusal(failure: unknown, change: ChangeMemo): void;
}

/** A commit that was sent but whose outcome the traveller doesn't know yet. */
export interface SentCommit extends CommitMemo, Sent {
  redisKey: string;
  /** For sending it again. */
  options: CommitOptions;
  /** The page on which the traveller confirmed it. */
  url: string;
  lastName: string;
  /** The app has let go of the booking since then, so the session may have it without the change. */
  isLetGo?: boolean;
  /** The traveller was told that the outcome is unknown, and has gone on to another page since then. */
  isLeftOpen?: boolean;
  /** The airline has accepted the request, so only the status can still say how the commit went. */
  isAccepted?: boolean;
  /** It has succeeded, and the page that confirms it is about to open. */
  isConfirmed?: boolean;
  /** A new booking has no record locator yet, so only its flights identify it. */
  journeyKeys: string;
}

/** Whether this is the booking that was committed, before or after the commit. */
export const isBookingOf = ({ recordLocator, journeyKeys }: SentCommit, booking: Booking | null) =>
  journeyKeys === journeyKeysOf(booking) && (!recordLocator || recordLocator === booking?.recordLocator);

/**
 * Remembers a commit in the tab from just before it is sent until the traveller knows its outcome, so that nobody pays twice after a
 * reload. A new search doesn't remove it. It belongs to whoever sent it, until they log out or somebody else signs in (`leaveCommitsTo`).
 */
@Injectable({ providedIn: 'root' })
export class PendingCommit {
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);

  constructor() {
    this.store.bookingReset$.subscribe(() => this.note({ isLetGo: true }));
    this.store.bookingCommitted$.pipe(filter(Boolean)).subscribe(() => this.note({ isConfirmed: true }));
    inject(NewTrip).ended$.subscribe(() => this.note({ isEnded: true }));
  }

  /** The last commit without a known outcome, whatever trip is in hand now. */
  get last(): SentCommit | undefined {
    return lastSentCommit();
  }

  /** Commits that were sent before the last one and whose outcome is still unknown. The session has another booking by now. */
  get earlier(): SentCommit[] {
    return earlierCommits();
  }

  isLast({ redisKey }: SentCommit) {
    return this.last?.redisKey === redisKey;
  }

  /** What is known of this commit by now, or undefined if its outcome is no longer asked for. */
  find({ redisKey }: SentCommit): SentCommit | undefined {
    return [this.last, ...this.earlier].find((each) => each?.redisKey === redisKey);
  }

  /** Whether this commit belongs to whoever is here now. */
  isOwn(sent: SentCommit) {
    return isOwn(this.find(sent) ?? sent, this.store.customerNumberSubject.value);
  }

  /** The payment whose outcome the current trip is waiting for. */
  get sent(): SentCommit | undefined {
    const { last } = this;
    return last?.kind === 'payment' && isBookingOf(last, this.store.snapshot().booking) ? last : undefined;
  }

  keep(redisKey: string, options: CommitOptions, memo: CommitMemo) {
    const { last } = this;
    if (last) writeSession(StorageKey.EarlierCommits, [...this.earlier, { ...last, isLetGo: true }]);
    const { booking } = this.store.snapshot();
    const lastName = memo.lastName ?? booking?.passengers[0]?.value.name?.last ?? '';
    const member = this.store.customerNumberSubject.value;
    const commit: SentCommit = { ...memo, redisKey, options, url: this.router.url, lastName, journeyKeys: journeyKeysOf(booking), member };
    writeSession(StorageKey.PendingCommit, commit);
  }

  /** Whether `booking`, as the session has it, may be committed again under the same key. */
  isRepeatable(sent: SentCommit, booking: Booking | null | undefined) {
    const known = this.find(sent);
    if (!booking || !known || known.isLetGo || known.isAccepted) return false;
    return isBookingOf(known, booking) && (!!known.isPaidLater || !owesMoneyOrPoints(booking.breakdown));
  }

  /** From now on nothing but the status decides how this commit went. */
  accept(redisKey: string) {
    if (this.last?.redisKey === redisKey) this.note({ isAccepted: true });
  }

  /** Notes how far an extra got that is bought after the last commit. */
  noteExtra(extra: 'protection' | 'room', state: ExtraState) {
    const { purchase } = this.last ?? {};
    const known = purchase?.[extra];
    if (known) this.note({ purchase: { ...purchase, [extra]: { ...known, state } } });
  }

  /** Lets the traveller go on without knowing the outcome. From then on the app asks for it in the background. */
  leaveOpen() {
    this.note({ isLeftOpen: true });
    this.store.commitLeftOpenSubject.next();
  }

  /** Forgets the last commit, or the given one. */
  forget(sent = this.last) {
    if (!sent || this.isLast(sent)) return removeSession(StorageKey.PendingCommit);
    writeSession(
      StorageKey.EarlierCommits,
      this.earlier.filter(({ redisKey }) => redisKey !== sent.redisKey),
    );
  }

  private note(known: Partial<SentCommit>) {
    const { last } = this;
    if (last) writeSession(StorageKey.PendingCommit, { ...last, ...known });
  }
}
