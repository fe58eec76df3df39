import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, combineLatest, defer, EMPTY, ignoreElements, map, of, retry, shareReplay, tap } from 'rxjs';
import { VexaApiService } from '../core/api/vexa-api-service';
import { VexaServiceName } from '../core/api/vexa-service-name';
import { LOYALTY_BENEFIT_NOTE } from '../core/config/shared-texts';
import { LoyaltyTier } from '../core/model/booking/booking-codes';
import { includedPriorityBoarding, isUserOnBooking } from '../core/model/booking/booking-predicates';
import { SsrCode } from '../core/model/booking/ssr-codes';
import { getSsrs } from '../core/requests/booked-ssrs';
import { StoreService } from '../core/state/store-service';
import { ErrorService } from '../platform/errors/error-service';
import { BenefitSsrCategory, categorizeBenefitSsrs, loyaltySsrs, overallCategoryOf } from './benefit-ssrs';

interface Answer {
  message?: string | null;
  errorCode?: string | null;
  errorMessage?: string | null;
}

export interface AppliedBundleUpgrades {
  data?: {
    /** By journey key and passenger key, the number of steps by which the guest's bundle was upgraded. */
    journeys?: Partial<Record<string, { passengers?: Partial<Record<string, number>> | null }>> | null;
  } | null;
}

const RETRIES = { count: 3, delay: 2000 };

/** Adds a member's benefits to the current booking, and shows which of them are on it. */
@Injectable({ providedIn: 'root' })
export class BenefitsService {
  private readonly api = inject(VexaApiService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);

  /** Uses the lowest level if nobody is signed in, so that the last member's benefits disappear after the sign-out. */
  private readonly tier$ = this.store.loyaltyTierSubject.pipe(map((record) => record?.level ?? LoyaltyTier.Member));

  readonly categorizedSsrs$ = combineLatest([this.store.bookingNullable$, this.tier$, this.store.isCardHolder$]).pipe(
    map(([booking, tier, isCardHolder]) => categorizeBenefitSsrs(booking, tier, isCardHolder)),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  readonly overallSsrCategory$ = combineLatest([this.categorizedSsrs$, this.tier$]).pipe(
    map(([ssrs, tier]) => overallCategoryOf(ssrs, tier)),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  readonly hasBenefitTqby$ = this.categorizedSsrs$.pipe(
    map((ssrs) => ssrs.some(({ ssrCode, category }) => ssrCode === (SsrCode.TavroBy as string) && category === BenefitSsrCategory.Loyalty)),
  );

  /**
   * Adds the free services of the member's level to the booking. `hasAccountHolder` says whether a guest with a loyalty number is
   * travelling. Completes without a value, even after a failure, because no booking should wait for a benefit.
   */
  addBenefitsSsrs(hasAccountHolder: boolean): Observable<never> {
    const add = defer(() => {
      const dotRezToken = this.sessionWithMember(hasAccountHolder);
      return dotRezToken
        ? this.api.postRequest<Answer | null>('benefits/ssrs', VexaServiceName.BenefitsService, { dotRezToken }, { withAuth: true })
        : EMPTY;
    });
    return add.pipe(
      tap((answer) => {
        failIfRefused(answer);
        if (!answer?.message) throw new Error('Loyalty status API returned an unknown error');
      }),
      retry(RETRIES),
      this.endQuietly(),
    );
  }

  /** Whether the current booking lacks priority boarding that is free at the level of a member on it. */
  lacksPriorityBoarding(): boolean {
    const { user, booking } = this.store.snapshot();
    const isFree = loyaltySsrs[this.store.loyaltyTierSubject.value?.level ?? LoyaltyTier.Member]?.includes(SsrCode.TavroBy);
    const isAboard = includedPriorityBoarding(booking) === 'all' || getSsrs(booking, { ssrCodes: [SsrCode.TavroBy] }).length > 0;
    return !!isFree && !isAboard && isUserOnBooking({ user, booking });
  }

  /** Gives the member's fellow traveller the discount that the member has chosen. Never fails. */
  updateBuddyDiscounts(hasAccountHolder: boolean, hasMultipleGuests: boolean): Observable<void> {
    return defer(() => {
      const navToken = hasMultipleGuests && this.sessionWithMember(hasAccountHolder);
      if (!navToken) return of(undefined);
      return this.api
        .patchRequest<Answer | null>('buddy-discounts', VexaServiceName.BenefitsService, { navToken }, { withAuth: true })
        .pipe(retry(1), tap(failIfRefused), this.endQuietly());
    });
  }

  /** The guests of a booking who fly with a better bundle than the one they bought. */
  appliedBundleUpgrades(pnr: string, journeyKeys: readonly string[], passengerKeys: readonly string[]): Observable<AppliedBundleUpgrades> {
    return this.api.postRequest('bundle-upgrades/applied', VexaServiceName.BenefitsService, { pnr, journeyKeys, passengerKeys });
  }

  /** The session's token, but only if there is a reason to request benefits. */
  private sessionWithMember(hasAccountHolder: boolean): string | undefined {
    const { token, booking } = this.store.snapshot();
    return hasAccountHolder || getSsrs(booking).some(({ note }) => note === LOYALTY_BENEFIT_NOTE) ? token?.token : undefined;
  }

  private endQuietly() {
    return (work: Observable<unknown>): Observable<never> =>
      work.pipe(
        ignoreElements(),
        catchError((error: unknown) => {
          this.errors.processError(error);
          return EMPTY;
        }),
      );
  }
}

/** The service reports a refusal in a successful response. */
function failIfRefused(answer: Answer | null) {
  if (answer?.errorCode) throw new Error(answer.errorMessage || `Error ${answer.errorCode}`);
}
