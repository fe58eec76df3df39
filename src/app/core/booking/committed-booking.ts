import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, filter, finalize, map, of, retry, share, switchMap, takeUntil, tap } from 'rxjs';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { BookingInitService } from '../api/booking-init-service';
import type { Booking } from '../model/booking/booking';
import { StoreService } from '../state/store-service';
import { BookingDataService } from './booking-data-service';
import { BookingResetService } from './booking-reset-service';

/** The trip that this tab has paid for last. */
export interface CommittedTrip {
  recordLocator: string;
  /** Of the first guest. */
  lastName: string;
  /** The session still holds it, and would take it for a trip that is being bought. */
  isInHand: boolean;
  /** Where the confirmation goes: a committed booking doesn't tell. */
  email?: string;
  /** The hotel room bought with it, in the form of the page that shows it: the airline's booking doesn't tell of it. */
  room?: unknown;
}

/** Between two tries to read a trip that the airline has only just booked. */
const PAUSE_MILLIS = 2000;
const TRIES = 3;

/**
 * Remembers in the tab what was paid for, so that the page which confirms it finds it after a reload, and never takes the next trip for
 * it. It is forgotten when another trip is sold, and at sign-out.
 */
@Injectable({ providedIn: 'root' })
export class CommittedBooking {
  private readonly store = inject(StoreService);
  private readonly session = inject(BookingInitService);
  private readonly bookings = inject(BookingDataService);
  private readonly reset = inject(BookingResetService);

  /** What the store held when the airline had booked the trip: it may have missed that. */
  private paidFor: Booking | null = null;
  private release$?: Observable<void>;
  private readonly otherSold$ = this.store.booking$.pipe(
    filter((booking) => !booking.recordLocator && booking.journeys.length > 0 && booking !== this.paidFor),
  );

  constructor() {
    this.otherSold$.subscribe(() => this.forget());
    this.store.onLogOut$.subscribe(() => this.forget());
  }

  get trip(): CommittedTrip | null {
    return readSession<CommittedTrip>(StorageKey.CommittedTrip);
  }

  /** Called once the airline has committed the trip in hand; the booking may not have come along. */
  keep(recordLocator: string, booking: Booking | null) {
    this.paidFor = this.store.snapshot().booking;
    const lastName = (booking ?? this.paidFor)?.passengers[0]?.value.name?.last ?? '';
    this.write({ recordLocator, lastName, isInHand: true });
  }

  keepRoom(room: unknown) {
    this.note({ room });
  }

  keepEmail(email: string | undefined) {
    this.note({ email });
  }

  /** The trip as the airline has it, with its car. It leaves session and store alone. */
  read({ recordLocator, lastName }: CommittedTrip): Observable<Booking> {
    return this.session.waitForToken().pipe(
      switchMap(() => this.bookings.readCommitted({ recordLocator, lastName })),
      retry({ count: TRIES - 1, delay: PAUSE_MILLIS }),
    );
  }

  /**
   * Takes the paid trip out of the session and of everybody's hands, once: whatever becomes of the request, it is no open cart any more.
   * It never fails, and goes on when the page that asked is left.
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
      // A late answer must not empty the next trip.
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
