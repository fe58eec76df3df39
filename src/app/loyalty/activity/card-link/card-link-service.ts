import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, map, of, tap } from 'rxjs';
import { LoyaltyService } from '../../../core/account/loyalty-service';
import { UserService } from '../../../core/account/user-service';
import { errorCodeOf, isOutcomeUnknown } from '../../../core/api/failure';
import { MergeLoyaltyAccountCode } from '../../../core/model/account';
import { MobileBookingRoutes } from '../../../core/navigation/routes';
import { StoreService } from '../../../core/state/store-service';

export type CardLinkResult = 'success' | 'fail' | 'alreadyLinked' | 'error';

const refusals: Readonly<Partial<Record<string, CardLinkResult>>> = {
  [MergeLoyaltyAccountCode.U36]: 'fail',
  [MergeLoyaltyAccountCode.U41]: 'fail',
  [MergeLoyaltyAccountCode.U40]: 'alreadyLinked',
};

/** Links the airline's credit card to the member's account. */
@Injectable({ providedIn: 'root' })
export class CardLinkService {
  private readonly users = inject(UserService);
  private readonly loyalty = inject(LoyaltyService);
  private readonly store = inject(StoreService);

  /** Where members can book after they have linked a card. */
  bookingRoute: string = MobileBookingRoutes.Base;

  /** Links the card by the code that came with it. Never fails. */
  linkCard(tempCode: string): Observable<CardLinkResult> {
    return this.users.linkCardAccount(tempCode).pipe(
      map(({ data, error }): CardLinkResult => {
        const outcome = data?.mergeLoyaltyAccount;
        const code = errorCodeOf(outcome) || (error ? errorCodeOf({ error }) || 'unknown' : '');
        if (!outcome && !code) return 'error';
        return code ? (refusals[code] ?? 'error') : 'success';
      }),
      tap((result) => {
        // From now on, the member gets the card holders' prices.
        if (result === 'success') this.loyalty.getActiveSubprograms().subscribe();
      }),
      catchError((failure: unknown) => (isOutcomeUnknown(failure) ? this.findOut() : of(refusals[errorCodeOf(failure)] ?? 'error'))),
    );
  }

  /** If the answer was lost, a member who has become a card holder has linked the card. */
  private findOut(): Observable<CardLinkResult> {
    const { value: wasCardHolder } = this.store.isCardHolderSubject;
    return this.loyalty
      .getActiveSubprograms()
      .pipe(map(() => (!wasCardHolder && this.store.isCardHolderSubject.value ? 'success' : 'error')));
  }
}
