import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, delay, filter, finalize, firstValueFrom, from, map, of, Subject, switchMap, takeUntil, tap, timeout } from 'rxjs';
import { StorageService } from '../../platform/storage/storage-service';
import { BookingInitService } from '../api/booking-init-service';
import type { Booking } from '../model/booking/booking';
import { TokenRefreshService } from '../session/token-refresh-service';
import { StoreService } from '../state/store-service';
import type { BookingRequest } from './booking-data-service';
import { BookingDataService, wholeBookingOf } from './booking-data-service';
import { BookingResetService } from './booking-reset-service';

export interface VisitOptions {
  /** Doesn't read a booking again that a flow has just kept. */
  takesOver?: boolean;
  /**
   * For questions that the app asks by itself: the visit ends without a value if a flow has a trip in the session by the time it could
   * begin, or if the traveller's own next visit would have to wait for it.
   */
  givesWay?: boolean;
}

/** How long a traveller's own visit waits for the app's questions before it, in milliseconds. */
const PATIENCE = 1500;
/** How long to wait for a new session, in milliseconds. */
const NEW_SESSION_LIMIT = 5000;

/**
 * Loads a committed booking into the session for one task, and always releases it afterwards. Otherwise it would count as an open cart, and
 * time out on a page that has nothing to do with it.
 */
@Injectable({ providedIn: 'root' })
export class BookingVisits {
  private readonly token = inject(BookingInitService);
  private readonly bookings = inject(BookingDataService);
  private readonly resets = inject(BookingResetService);
  private readonly store = inject(StoreService);
  private readonly sessions = inject(TokenRefreshService);
  private readonly storage = inject(StorageService);
  private readonly wanted = new Subject<void>();
  private last = Promise.resolve();

  /**
   * Runs one visit after another, and none during a commit. A flow that continues with the booking calls `keep` before the work ends; so
   * does work whose outcome is unknown.
   */
  during<T>(
    request: BookingRequest,
    work: (booking: Booking, keep: () => void) => Observable<T>,
    { takesOver = false, givesWay = false }: VisitOptions = {},
  ): Observable<T> {
    return defer(() => {
      const before = this.last;
      let isInSession = false;
      let isOvertaken = false;
      let taken: Booking | undefined;
      let leave!: () => void;
      const isOver = new Promise<void>((resolve) => (leave = resolve));
      this.last = before.then(() => isOver);
      if (!givesWay) this.wanted.next();
      const overtaken$ = this.wanted.pipe(
        filter(() => givesWay),
        delay(PATIENCE),
        tap(() => (isOvertaken = true)),
      );
      return from(before.then(() => this.noCommit())).pipe(
        switchMap(() => this.token.waitForToken()),
        filter(() => !givesWay || !this.store.inProtectedFlow),
        switchMap(() => {
          isInSession = true;
          const { value: inHand } = this.store.bookingSubject;
          if (takesOver && inHand && inHand.recordLocator === request.recordLocator) return of(inHand);
          // Nobody asks travellers whether to discard a change that they leave by loading an address.
          this.storage.removeAfter('booking visit');
          return this.bookings.retrieveBooking(request).pipe(map(wholeBookingOf));
        }),
        tap((booking) => (taken = booking)),
        switchMap((booking) => work(booking, () => (isInSession = false))),
        takeUntil(overtaken$),
        finalize(() => {
          const isHeld = isInSession && this.isStillHeld(request, taken);
          void (isHeld ? this.release(isOvertaken && !taken) : Promise.resolve()).then(leave);
        }),
      );
    });
  }

  /** Releases a booking that a flow has kept but not paid for, before the next visit begins. */
  letGo() {
    const before = this.last;
    this.last = before.then(() => this.noCommit()).then(() => this.resets.letGo());
  }

  /** If the request for the trip may still arrive, starts a new session, so that the trip can't get into the traveller's next one. */
  private release(mayStillArrive: boolean): Promise<unknown> {
    if (!mayStillArrive) return this.resets.letGo();
    return firstValueFrom(this.sessions.refresh().pipe(timeout(NEW_SESSION_LIMIT))).catch(() => this.resets.letGo());
  }

  /**
   * The traveller may have discarded the visit's trip and begun to buy another one, which must not be lost. If the answer hasn't arrived,
   * the session may have the trip although the app doesn't.
   */
  private isStillHeld({ recordLocator }: BookingRequest, taken?: Booking) {
    const { value: held } = this.store.bookingSubject;
    return held ? held.recordLocator === (taken?.recordLocator ?? recordLocator) : !taken;
  }

  private noCommit() {
    return firstValueFrom(this.store.commitUnderWay.pipe(filter((isUnderWay) => !isUnderWay)));
  }
}
