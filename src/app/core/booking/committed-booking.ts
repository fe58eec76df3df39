import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, filter, finalize, map, of, retry, share, switchMap, takeUntil, tap } from 'rxjs';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { BookingInitService } from '../api/booking-init-service';
import type { Booking, Journey } from '../model/booking/booking';
import { StoreService } from '../state/store-service';
import { BookingDataService } from './booking-data-service';
import { BookingResetService } from './booking-reset-service';
import type { Sent } from './last-sent-commit';
import { isOwn, lastSentCommit } from './last-sent-commit';
import { NewTrip } from './new-trip';
import type { PurchasedRoom, PurchaseRecord } from './purchase-record';

/** An amount that the traveller gets back, in dollars or in points. */
export interface GivenBackAmount {
  kind: 'credit' | 'refund' | 'points';
  amount: number;
  /** Whose account gets it, such as "your Tavry Rewards® account". Empty if the airline names none. */
  account?: string;
}

/** Flights that were cancelled, for the page that confirms this. The committed booking no longer contains them. */
export interface CanceledFlights {
  journeys: Journey[];
  /** What the airline gives back for them; 0 if nothing was paid. */
  dollars: number;
  points: number;
  /** The same as the traveller saw it before confirming. Missing if the flights were cancelled without a summary. */
  givenBack?: GivenBackAmount[];
}

/** What was paid with one card, account or wallet, or as a negative amount, what a change has given back to it. */
export interface PaidLine {
  /** Such as "Visa ending in 1111". */
  means: string;
  dollars: number;
  points: number;
}

/** The last trip that was paid for in this tab. */
export interface CommittedTrip extends Sent {
  recordLocator: string;
  /** The first guest's last name. */
  lastName: string;
  /** Whether the session still contains the trip, and would treat it as one that is being bought. */
  isInHand: boolean;
  /** What else was chosen with it, and how far its purchase got. */
  purchase?: PurchaseRecord;
  /** When the booking expires, if it is paid later. Empty if the booking couldn't be read yet. */
  heldUntil?: string | null;
  canceled?: CanceledFlights;
  /** What was paid for a change of a booked trip, or given back. */
  paid?: PaidLine[];
  /** The keys of the payments before the change, as long as the changed trip couldn't be read. Its other payments are for the change. */
  earlierPayments?: readonly string[];
}

/** The pause between attempts to read a newly committed trip. */
const PAUSE_MILLIS = 2000;
const TRIES = 3;

/**
 * Remembers the paid trip in this tab, so that the confirmation page finds it after a reload and doesn't confuse it with the next trip.
 * Forgets it when another trip is sold or the traveller signs out.
 */
@Injectable({ providedIn: 'root' })
export class CommittedBooking {
  private readonly store = inject(StoreService);
  private readonly session = inject(BookingInitService);
  private readonly bookings = inject(BookingDataService);
  private readonly reset = inject(BookingResetService);

  /** The store's booking at the time of the commit. It may still look like a trip that is being bought. */
  private paidFor: Booking | null = null;
  private release$?: Observable<void>;
  private readonly otherSold$ = this.store.booking$.pipe(
    filter((booking) => !booking.recordLocator && booking.journeys.length > 0 && booking !== this.paidFor),
  );

  constructor() {
    this.otherSold$.subscribe(() => this.forget());
    inject(NewTrip).ended$.subscribe(() => this.note({ isEnded: true }));
    // Someone whose login is refused still has to see what they have paid for.
    this.store.onLogOut$.subscribe((why) => why !== 'refused' && this.forget());
  }

  /** Null for any other member than the one who paid. */
  get trip(): CommittedTrip | null {
    const trip = readSession<CommittedTrip>(StorageKey.CommittedTrip);
    return trip && isOwn(trip, this.store.customerNumberSubject.value) ? trip : null;
  }

  /**
   * Called once the airline has committed the current trip. `booking` is null if it couldn't be read; after a reload, only the remembered
   * commit may still have the name.
   */
  keep(recordLocator: string, booking: Booking | null, rememberedName = '', isPaidLater = false) {
    this.paidFor = this.store.snapshot().booking;
    const lastName = (booking ?? this.paidFor)?.passengers[0]?.value.name?.last ?? rememberedName;
    const sent = lastSentCommit();
    // The sender may have logged out in another tab since then.
    const member = sent?.member ?? this.store.customerNumberSubject.value;
    const heldUntil = booking || !isPaidLater ? booking?.hold?.expiration : '';
    // The commit is forgotten once the confirmation has opened, but Back and Forward may lead there again.
    const before = this.trip?.recordLocator === recordLocator ? this.trip : null;
    const purchase = sent?.purchase ?? before?.purchase;
    this.write({ recordLocator, lastName, isInHand: true, isEnded: (sent ?? before)?.isEnded, member, heldUntil, purchase });
  }

  keepCanceled(canceled: CanceledFlights) {
    this.note({ canceled });
  }

  keepPaid(paid: PaidLine[]) {
    this.note({ paid, earlierPayments: undefined });
  }

  keepEarlierPayments(earlierPayments: readonly string[]) {
    this.note({ earlierPayments });
  }

  /** Notes what the hotel has said about the room since the purchase. */
  keepRoom(room: PurchasedRoom) {
    this.note({ purchase: { ...this.trip?.purchase, room } });
  }

  /** Reads the trip from the airline, including its car, without changing the session or the store. */
  read({ recordLocator, lastName }: CommittedTrip): Observable<Booking> {
    return this.session.waitForToken().pipe(
      switchMap(() => this.bookings.readCommitted({ recordLocator, lastName })),
      retry({ count: TRIES - 1, delay: PAUSE_MILLIS }),
    );
  }

  /**
   * Removes the paid trip from the session and the app, once. Even if the request fails, the trip no longer counts as an open cart. Never
   * fails, and continues after the traveller has left the page.
   */
  release(): Observable<void> {
    return defer(() => {
      if (!this.trip?.isInHand) return of(undefined);
      this.release$ ??= this.empty().pipe(share({ resetOnRefCountZero: false }));
      return this.release$;
    });
  }

  private empty(): Observable<void> {
    return this.reset.resetBooking().pipe(
      map(({ data }) => !!data?.bookingReset),
      catchError(() => of(false)),
      // A late answer must not discard the next trip.
      takeUntil(this.otherSold$),
      tap((isReset) => {
        if (!isReset) this.reset.forget();
        this.note({ isInHand: false });
      }),
      map(() => undefined),
      finalize(() => (this.release$ = undefined)),
    );
  }

  private note(known: Partial<CommittedTrip>) {
    const { trip } = this;
    if (trip) this.write({ ...trip, ...known });
  }

  private write(trip: CommittedTrip) {
    writeSession(StorageKey.CommittedTrip, trip);
  }

  private forget() {
    removeSession(StorageKey.CommittedTrip);
  }
}
