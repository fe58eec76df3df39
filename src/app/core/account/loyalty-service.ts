import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, EMPTY, forkJoin, map, of, switchMap, tap } from 'rxjs';
import { ErrorService } from '../../platform/errors/error-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { NotificationService } from '../../platform/notifications/notification-service';
import { errorEntryOf, isOutcomeUnknown, MISSING_CODE } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { NavApiService } from '../api/nav-api-service';
import { refusalIn } from '../api/refusal';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import type { LoyaltyEarn, LoyaltyTierRecord, Person } from '../model/account';
import { LoyaltySubprogram } from '../model/account';
import { LoyaltyTier } from '../model/booking/booking-codes';
import { isTravelProBooking } from '../model/booking/booking-predicates';
import type { ChoiceBenefitsResponse, LevelBenefits, LoyaltyLevels } from '../model/select-benefits';
import { StoreService } from '../state/store-service';
import type { ActiveSubprograms, CertificateClaim, Ledger, PersonAccount, Redeemable } from './loyalty-documents';
import { ACTIVE_SUBPROGRAMS, CERTIFICATE_CLAIM, LEDGER, PERSON_ACCOUNT_QUERY, REDEEMABLE } from './loyalty-documents';
import { noteRead } from './note-read';
import { PersonReader } from './person-reader';
import { writeWhileSignedIn } from './write-while-signed-in';

export const CERTIFICATE_CLAIM_ERROR = 'There was an error trying to claim your certificate. Please try again later.';

/** An unknown balance. */
const UNKNOWN = -1;

const NO_CREDITS: GraphqlResult<PersonAccount> = { data: { personsAccount: { totalAvailable: 0, collections: [] } } };

/**
 * Loads a member's Tavry Rewards data. Loads that fill the store always emit exactly one value, since a sign-in and the payment page wait
 * for all of them together.
 */
@Injectable({ providedIn: 'root' })
export class LoyaltyService {
  private readonly api = inject(VexaApiService);
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);
  private readonly person = inject(PersonReader);
  private readonly errors = inject(ErrorService);
  private readonly notifications = inject(NotificationService);
  /** Why the last certificate was refused. */
  private readonly refusal = failureMessage();

  /** The level. If it can't be read, the last one stays; without one, it is the lowest. */
  getLoyaltyTier(): Observable<LoyaltyTierRecord> {
    return defer(() => {
      const last = this.store.accountKnowledgeSubject.value.level === 'known' && this.store.loyaltyTierSubject.value;
      const fallback = last || { level: LoyaltyTier.Member, levelEndDate: '' };
      const load = this.readStanding<{ loyaltyTier: LoyaltyTierRecord }>('loyalty-tier', 'loyaltyTier');
      return this.settle(load.pipe(map(({ loyaltyTier }) => loyaltyTier)), fallback, (tier) => {
        this.store.loyaltyTierSubject.next(tier);
        noteRead(this.store, 'level', tier !== fallback || !!last);
      });
    });
  }

  /** The points that count towards the next level. If they can't be read, the last ones stay until the year ends. */
  getLoyaltyEarn(): Observable<{ loyaltyEarn: LoyaltyEarn }> {
    return defer(() => {
      const year = new Date().getFullYear();
      const last = this.store.loyaltyEarnSubject.value;
      const fallback = last?.year === year ? last : { qualifyingPoints: UNKNOWN, year, nextLevelThreshold: UNKNOWN };
      const load = this.readStanding<{ loyaltyEarn: LoyaltyEarn }>('loyalty-earn', 'loyaltyEarn');
      return this.settle(load, { loyaltyEarn: fallback }, ({ loyaltyEarn }) => {
        this.store.loyaltyEarnSubject.next(loyaltyEarn);
      });
    });
  }

  /** The benefits that the member can choose. If an answer is lost, the store keeps the last one. */
  getSelectBenefits(): Observable<ChoiceBenefitsResponse | null> {
    const load = this.readStanding<ChoiceBenefitsResponse>('choice-benefits', 'choiceBenefits');
    return this.settle<ChoiceBenefitsResponse | null>(load, null, (benefits) => {
      if (benefits) this.store.selectBenefitsSubject.next(benefits);
    });
  }

  getLoyaltyLevels(): Observable<LoyaltyLevels> {
    return this.api.getRequest('levels', VexaServiceName.LoyaltyTierService);
  }

  getLevelBenefitsPerLevel(levelId: number): Observable<LevelBenefits> {
    return this.api
      .getRequest<{ levelBenefits: LevelBenefits }>(`levels/${levelId}/benefits`, VexaServiceName.LoyaltyTierService)
      .pipe(map(({ levelBenefits }) => levelBenefits));
  }

  /** Requests the points. Callers that show the balance store it. */
  getLoyaltyPoints(): Observable<GraphqlResult<Redeemable> | null> {
    return this.unlessForAgency(() =>
      this.settle<GraphqlResult<Redeemable> | null>(
        this.api.graphQuery<Redeemable>(REDEEMABLE, VexaServiceName.LoyaltyService),
        null,
        () => undefined,
      ),
    );
  }

  /** Loads the points into the store. If an answer is lost, the store keeps the last balance. */
  getRedeemablePoints(): Observable<number | null> {
    return this.getLoyaltyPoints().pipe(
      map(pointsIn),
      writeWhileSignedIn(this.store, (points) => {
        noteRead(this.store, 'points', points !== null);
        if (points === null) return;
        this.store.loyaltyPointsSubject.next(points);
        this.store.redeemablePointsSubject.next(points);
      }),
    );
  }

  /** The flight credits, each with the last day on which it can be used. Emits null if they could not be read. */
  getCreditShells(): Observable<GraphqlResult<PersonAccount> | null> {
    return this.unlessForAgency(() => {
      const load = this.person.known().pipe(
        switchMap((person) => (person ? this.readCredits(person) : of(NO_CREDITS))),
        map((reply) => (reply.errors ? null : withLastDays(reply))),
      );
      return this.settle(load, null, () => undefined);
    });
  }

  /**
   * The points and credits that a member can pay with. A balance that could not be read counts as 0, and `isWhole` is false; the store
   * keeps the last one.
   */
  getPointsAndCredits(): Observable<{ points: number; credits: number; isWhole: boolean }> {
    return forkJoin([this.getLoyaltyPoints(), this.getCreditShells()]).pipe(
      map(([points, credits]) => ({ points: pointsIn(points), credits: credits?.data?.personsAccount?.totalAvailable ?? null })),
      writeWhileSignedIn(this.store, ({ points, credits }) => {
        noteRead(this.store, 'points', points !== null);
        noteRead(this.store, 'credits', credits !== null);
        if (points !== null) this.store.loyaltyPointsSubject.next(points);
        if (credits !== null) this.store.creditShellSubject.next(credits);
      }),
      map(({ points, credits }) => ({
        points: points ?? 0,
        credits: credits ?? 0,
        isWhole: (points !== null && credits !== null) || this.isForAgency(),
      })),
    );
  }

  /** Finds out whether the member holds the airline's credit card. If the answer is lost, the store keeps the last one. */
  getActiveSubprograms(): Observable<GraphqlResult<ActiveSubprograms> | null> {
    return this.unlessForAgency(() => {
      const load = this.api.graphQuery<ActiveSubprograms>(ACTIVE_SUBPROGRAMS, VexaServiceName.LoyaltyService);
      return this.settle<GraphqlResult<ActiveSubprograms> | null>(load, null, (reply) => {
        const answer = refusalIn(reply, 200, '') ? null : reply?.data?.activeSubprograms;
        noteRead(this.store, 'cardMembership', !!answer);
        if (answer) this.store.isCardHolderSubject.next(!!answer.subprograms?.includes(LoyaltySubprogram.TavroBarclaysCard));
        // Also after a failure, because a login on the way to a payment in points waits for this.
        this.store.hasGottenCardholderDataSubject.next(true);
      });
    }).pipe(
      writeWhileSignedIn(this.store, () => {
        // Nothing was requested for a travel agency's booking. Marked as failed, so that `AccountRecovery` requests it after that booking.
        if (this.store.accountKnowledgeSubject.value.cardMembership === 'unasked') noteRead(this.store, 'cardMembership', false);
      }),
    );
  }

  getLedgerPoints(startDate: string, endDate: string): Observable<GraphqlResult<Ledger>> {
    return this.api.graphQuery({ ...LEDGER, variables: { startDate, endDate } }, VexaServiceName.LoyaltyService);
  }

  certificateClaim(certificateNumber: string): Observable<GraphqlResult<CertificateClaim>> {
    return this.api.graphMutation({ ...CERTIFICATE_CLAIM, variables: { input: { certificateNumber } } }, VexaServiceName.LoyaltyService);
  }

  /**
   * Turns a certificate into points and emits the new balance. If it is refused, the traveller sees why, and the stream completes without a
   * value.
   */
  claimCertificateWithFeedback(certificateNumber: string): Observable<number | null> {
    this.refusal.close();
    return this.certificateClaim(certificateNumber.trim()).pipe(
      map(({ data, error }) => {
        const { voidId, errorMessage } = data?.certificateClaim ?? {};
        return { isClaimed: !!voidId && !errorMessage && !error, errorMessage };
      }),
      catchError((failure: unknown) => {
        if (isOutcomeUnknown(failure)) return this.hasGainedPoints(failure);
        const { code, message } = errorEntryOf(failure);
        // The service sends a refusal as a message without a code.
        if (code !== MISSING_CODE) throw failure;
        return of({ isClaimed: false, errorMessage: message });
      }),
      switchMap(({ isClaimed, errorMessage }) => {
        if (isClaimed) return this.getRedeemablePoints();
        this.refusal.tell(errorMessage || CERTIFICATE_CLAIM_ERROR);
        return EMPTY;
      }),
    );
  }

  /** The link to the shop where this member buys and gives away points. */
  getStorefrontUrl(): Observable<string> {
    return this.api
      .postRequest<{ storefrontUrl: string }>('storefront-session', VexaServiceName.LoyaltyTierService, {}, { withAuth: true })
      .pipe(
        map(({ storefrontUrl }) => storefrontUrl),
        tap({ error: (error) => this.errors.processError(error) }),
      );
  }

  /** If the answer was lost, new points show that the certificate was claimed. Otherwise passes on the failure. */
  private hasGainedPoints(failure: unknown): Observable<{ isClaimed: true; errorMessage?: undefined }> {
    const { value: before } = this.store.loyaltyPointsSubject;
    return this.getRedeemablePoints().pipe(
      map((points) => {
        if (before === UNKNOWN || (points ?? 0) <= before) throw failure;
        return { isClaimed: true };
      }),
    );
  }

  /** A refusal may come as an ordinary answer without the requested content. */
  private readStanding<T extends object>(path: string, content: keyof T & string): Observable<T> {
    return this.api.getRequest<T>(path, VexaServiceName.LoyaltyTierService, { withAuth: true }).pipe(
      tap((answer) => {
        if (!answer[content]) throw new Error(`No ${content} in the answer`);
      }),
      tap({ error: (error) => this.errors.processError(error) }),
    );
  }

  /** Gets exactly one value from a load that may fail or never be sent, and writes it to the store. */
  private settle<T>(load: Observable<T>, fallback: T, write: (value: T) => void): Observable<T> {
    return load.pipe(
      catchError(() => of(fallback)),
      defaultIfEmpty(fallback),
      writeWhileSignedIn(this.store, write),
    );
  }

  /** A travel agency's booking can't be paid with points or credits, and the identity token isn't renewed in the meantime. */
  private unlessForAgency<T>(load: () => Observable<T | null>): Observable<T | null> {
    return defer(() => (this.isForAgency() ? of(null) : load()));
  }

  private isForAgency() {
    return isTravelProBooking(this.store.snapshot().booking);
  }

  private readCredits({ personKey }: Person) {
    return this.navApi.graph<PersonAccount>({ name: 'personsAccount', query: PERSON_ACCOUNT_QUERY, variables: { personKey } });
  }
}

function pointsIn(reply: GraphqlResult<Redeemable> | null): number | null {
  const points = reply?.data?.redeemable?.points ?? UNKNOWN;
  return points >= 0 && !reply?.errors ? points : null;
}

/** Turns the moment at which a credit expires into its last day. The account sends the moment in UTC, but doesn't mark it as such. */
function withLastDays(reply: GraphqlResult<PersonAccount>): GraphqlResult<PersonAccount> {
  const account = reply.data?.personsAccount;
  const collections = (account?.collections ?? []).map((credit) => ({
    ...credit,
    expiration: credit.expiration && dayBefore(credit.expiration),
  }));
  return { ...reply, data: { ...reply.data, personsAccount: { ...account, totalAvailable: account?.totalAvailable ?? 0, collections } } };
}

function dayBefore(moment: string) {
  const day = new Date(`${moment}Z`);
  // In UTC, because subtracting a day from a night on which the device's clock changes would take off two.
  day.setUTCDate(day.getUTCDate() - 1);
  return day.toUTCString();
}
