import { inject, Injectable } from '@angular/core';
import { defer, EMPTY, first, retry, Subject, switchMap, throwError, timeout, timer } from 'rxjs';
import { LoyaltyStoreService } from '../account/loyalty-store-service';
import { StoreService } from '../state/store-service';
import { LOGIN_LIMIT } from './clocks';
import { isRefusal } from './login-refusal';
import { NavLoginService } from './nav-login-service';
import { SessionLife } from './session-life';

const RETRY_SECONDS = [1, 5, 15, 60];

/** Upgrades an anonymous session after a member's login got no answer, and signs out members whom the airline refuses. */
@Injectable({ providedIn: 'root' })
export class SessionUpgrade {
  private readonly navLogin = inject(NavLoginService);
  private readonly store = inject(StoreService);
  private readonly loyaltyStore = inject(LoyaltyStoreService);
  private readonly life = inject(SessionLife);

  private readonly refusedSubject = new Subject<void>();
  /** Emits when the airline refuses the member. The login's tokens must then be removed, or a reload would open the account again. */
  readonly refused$ = this.refusedSubject.asObservable();

  refuse() {
    this.store.authenticatedSubject.next(false);
    // An anonymous session can't pay with a member's cards.
    this.store.clearPerson();
    this.loyaltyStore.clear();
    this.refusedSubject.next();
  }

  /** Stops at an answer, at the end of the session or when the traveller signs out. */
  keepTrying() {
    const { number } = this.life;
    const isWanted = () => this.life.isInHand(number) && this.store.authenticatedSubject.value && !this.store.tokenUpgradedSubject.value;
    const free$ = this.store.commitUnderWay.pipe(first((isUnderWay) => !isUnderWay));
    const nextChance = (attempt: number) => timer((RETRY_SECONDS[attempt] ?? 60) * 1000).pipe(switchMap(() => free$));
    nextChance(0)
      .pipe(
        switchMap(() =>
          defer(() => (isWanted() ? this.navLogin.navLogin(this.store.tokenSubject.value!).pipe(timeout(LOGIN_LIMIT)) : EMPTY)).pipe(
            retry({ delay: (failure, attempt) => (isRefusal(failure) ? throwError(() => failure as Error) : nextChance(attempt)) }),
          ),
        ),
      )
      .subscribe({ error: () => (isWanted() ? this.refuse() : undefined) });
  }
}
