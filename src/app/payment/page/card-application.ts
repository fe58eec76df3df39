import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import {
  catchError,
  defer,
  EMPTY,
  filter,
  finalize,
  ignoreElements,
  map,
  merge,
  of,
  skip,
  take,
  takeUntil,
  tap,
  withLatestFrom,
} from 'rxjs';
import { BarclaysPerksService } from '../../booking/extras/card-perks/barclays-perks-service';
import type { PersonReply } from '../../core/account/person-service';
import { BARCLAYS_CONFIG } from '../../core/config/config-tokens';
import type { Person } from '../../core/model/account';
import { MINUTE } from '../../core/model/time/time-lengths';
import { MINUTES_TO_PAY, PaymentTimerService } from '../../core/session/payment-timer-service';
import { TimerService, TimerType } from '../../core/session/timer-service';
import { StoreService } from '../../core/state/store-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { BarclaysApplyService } from '../card-offer/barclays-apply-service';
import { PostbackDecision, PrescreenAcceptanceCode } from '../card-offer/offer-model';
import { encodeBase64 } from '../wallets/base64';

/** How long the trip is kept while the traveller is on the issuer's page. */
const MINUTES_TO_APPLY = 30;
/** The session would end earlier than that, so it is extended in the meantime. */
const MINUTES_OF_SESSION = 15;

export const personOf = (reply: PersonReply | null): Person | null => (!reply?.errors && reply?.data?.person) || null;

/** Sends the traveller to the card's issuer, and keeps the trip until there is a decision. */
@Injectable({ providedIn: 'root' })
export class CardApplication {
  private readonly card = inject(BarclaysApplyService);
  private readonly config = inject(BARCLAYS_CONFIG);
  private readonly browser = inject(BrowserService);
  private readonly countdown = inject(PaymentTimerService);
  private readonly timers = inject(TimerService);
  private readonly perks = inject(BarclaysPerksService);
  private readonly store = inject(StoreService);

  /** Whether the traveller is waiting for the issuer, also after a reload. */
  get isOpen() {
    return this.millisLeft > 0;
  }

  private get millisLeft() {
    return (readSession<number>(StorageKey.CardApplication) ?? 0) - Date.now();
  }

  /**
   * Emits once the card is granted: the member's person record with the new card, or null if it could not be read. Unsubscribing means that
   * nobody is waiting for the card any more.
   */
  begin(): Observable<Person | null> {
    return defer(() => {
      const { card } = this;
      card.sendPrescreenCapture(PrescreenAcceptanceCode.ACCEPT, card.checkoutOffer).subscribe({ error: () => undefined });
      card.cancelPolling();
      this.keepTrip(MINUTES_TO_APPLY);
      writeSession(StorageKey.CardApplication, Date.now() + MINUTES_TO_APPLY * MINUTE);
      this.timers.setTimer(TimerType.SessionExtensionTimer, MINUTES_OF_SESSION, 'minutes');
      void this.browser.openPage(this.address());
      return this.waitForCard();
    });
  }

  /** Continues the wait that a reload has cut off, if there is one. The trip is kept no longer than without the reload. */
  resume(): Observable<Person | null> {
    return defer(() => {
      if (!this.isOpen) return EMPTY;
      this.countdown.restartTimer(this.millisLeft / MINUTE);
      this.timers.initTimer(TimerType.SessionExtensionTimer, MINUTES_OF_SESSION, 'minutes');
      return this.waitForCard();
    });
  }

  private waitForCard(): Observable<Person | null> {
    const { card, timers } = this;
    const isExtended$ = timers.getTimer(TimerType.SessionExtensionTimer).pipe(tap(() => this.keepSession()));
    // The current decision, if any, belongs to an earlier application.
    const isDecided$ = card.postbackDecision$.pipe(
      skip(1),
      filter(Boolean),
      take(1),
      tap(() => void this.browser.close()),
    );
    const person$ = card.waitForApplicationComplete().pipe(
      withLatestFrom(card.postbackDecision$),
      filter(([, decision]) => decision === PostbackDecision.Approved),
      map(([reply]) => personOf(reply)),
      tap({
        complete: () => {
          this.end();
          this.keepTrip(MINUTES_TO_PAY);
        },
      }),
    );
    return merge(person$, merge(isExtended$, isDecided$).pipe(ignoreElements())).pipe(
      // The trip has expired, so there is nothing left to pay for.
      takeUntil(timers.getTimer(TimerType.BookingTimer)),
      finalize(() => {
        card.cancelPolling();
        this.end();
      }),
    );
  }

  /** Adds the perks of a newly granted card to the traveller's trip. They are free, and the payment doesn't wait for them. */
  addPerks(): Observable<unknown> {
    return defer(() => {
      const { booking, user } = this.store.snapshot();
      if (!booking || !user) return EMPTY;
      // Enough for the perks. The rewards programme may learn about the card later.
      this.store.isCardGrantedSubject.next(true);
      return this.perks.addOnceKnown();
    }).pipe(catchError(() => of(null)));
  }

  private address() {
    const params = encodeBase64(JSON.stringify(this.card.checkoutOffer.postInParams));
    return `${this.config.redirectUrl}?encoded=${encodeURIComponent(params)}`;
  }

  private end() {
    removeSession(StorageKey.CardApplication);
    this.timers.clearTimer(TimerType.SessionExtensionTimer);
  }

  private keepTrip(minutes: number) {
    this.countdown.restartTimer(minutes);
    this.keepSession();
  }

  private keepSession() {
    this.card.continueNavSession().subscribe({ error: () => undefined });
  }
}
