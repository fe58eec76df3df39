import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import {
  catchError,
  combineLatest,
  debounceTime,
  defer,
  distinctUntilChanged,
  EMPTY,
  map,
  NEVER,
  of,
  retry,
  shareReplay,
  startWith,
  Subject,
  switchMap,
  tap,
} from 'rxjs';
import { PAYMENT_LIMIT } from '../../core/api/answer-limit';
import { errorEntryOf, failureOf, isAboutToken, NO_ANSWER } from '../../core/api/failure';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import { INSURANCE_PURCHASE, INSURANCE_QUOTE, INSURANCE_QUOTE_V2 } from '../../core/booking/insurance-documents';
import type { Profile, User } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import { FeatureFlag } from '../../core/model/feature-flag';
import { addAmounts } from '../../core/model/money/amounts';
import { RewardMultipliers } from '../../core/model/money/reward-multipliers';
import type { PaymentInfo } from '../../core/model/payment/payment-info';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { NetworkService } from '../../platform/network/network-service';
import { tripMessage } from '../../platform/notifications/trip-message';
import { readSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { isOutcomeOpen } from '../api/open-outcome';
import { ChosenExtras } from '../chosen-extras';
import type { InsuranceQuote } from './purchase-request';
import { createPurchaseRequest } from './purchase-request';
import type { InsuranceRequestData, QuoteAttributes } from './quote-request';
import { createBaseRequest, isInsurable } from './quote-request';
import { completeAddress, usStateAddress } from './us-state-address';

/** An offer that includes the insurer's own page. */
export interface OptimizationQuote extends InsuranceQuote {
  html?: string | null;
  variant?: string | null;
  offerId?: string | null;
}

const { TravelInsuranceService, TravelInsurancePayment } = VexaServiceName;
const PUBLIC = { withAuth: false, isPublic: true, graphPath: true };

/** How long an amount or address must stay unchanged before the app requests a price. */
const PAUSE_MILLIS = 250;

const REFUSED = 'Trip protection couldn’t be added to your trip.';
/** What the traveller reads if nobody knows whether the insurer has sold the protection. */
export const PROTECTION_OPEN = 'We don’t know yet whether trip protection was added to your trip. Please don’t buy it again.';

const isOptimization = (quote: InsuranceQuote | null): quote is OptimizationQuote => !!quote && 'html' in quote;

const settled = <T>(source: Observable<T>) => source.pipe(debounceTime(PAUSE_MILLIS), distinctUntilChanged());

/** Offers trip protection for a new booking, and buys it once the flight is paid for. */
@Injectable({ providedIn: 'root' })
export class TcInsuranceService {
  private readonly api = inject(VexaApiService);
  private readonly store = inject(StoreService);
  private readonly flags = inject(FeatureFlagService);
  private readonly tellOfTrip = tripMessage();
  private readonly extras = inject(ChosenExtras);

  private readonly isWanted = signal(false);
  /** Whether the traveller has ever chosen insurance. The payment page resets it. */
  readonly hasEverSelectedInsurance = signal(false);
  /** The current offer, which is the only one that can be bought. */
  private readonly accepted = signal<InsuranceQuote | null>(null);
  /** In dollars; undefined without an offer. */
  readonly totalPremium = computed(() => (this.accepted() ? Number(this.accepted()!.totalPremium) : undefined));
  private readonly amount = signal<number | undefined>(undefined);
  readonly insuredAmount = this.amount.asReadonly();
  private readonly isUnanswered = signal(true);
  private readonly user = toSignal(this.store.userNullable$);
  private readonly booking = toSignal(this.store.bookingNullable$);
  /** True until the first offer or refusal after a reset, unless it is already known that there will be no offer. */
  readonly isOfferLoading = computed(() => this.isUnanswered() && !!this.user() && this.mayBeOffered(this.booking()));
  private readonly isLost = signal(false);
  /** Whether there is no offer because its price couldn't be read. */
  readonly isOfferLost = this.isLost.asReadonly();
  private readonly isInState = signal(true);
  /** Whether the traveller lives where the insurer sells. */
  readonly isUSState = this.isInState.asReadonly();

  private readonly resets = new Subject<void>();

  private readonly data$: Observable<InsuranceRequestData> = combineLatest([
    this.store.booking$,
    this.store.travelCommerceOrder$.pipe(distinctUntilChanged((a, b) => a['total'] === b['total'])),
    settled(this.store.appliedTavroPoints$),
    settled(this.store.appliedFlightCredits$),
    this.store.billingAddress$.pipe(
      debounceTime(PAUSE_MILLIS),
      map(completeAddress),
      distinctUntilChanged((a, b) => a.state === b.state && a.countryCode === b.countryCode),
    ),
    this.store.userNullable$,
  ]).pipe(map(() => this.readData()));

  /**
   * The current offer, which follows the trip, the applied points and the address as long as it has subscribers. It doesn't change while
   * the traveller pays. If that leads to no booking, a new one is requested.
   */
  private readonly offer$ = this.resets.pipe(
    startWith(undefined),
    switchMap(() => this.store.commitUnderWay.pipe(distinctUntilChanged())),
    switchMap((isPaying) => (isPaying ? NEVER : this.data$.pipe(switchMap((data) => this.askFor(data))))),
    tap((quote) => {
      // Travellers have seen that the protection was taken off their total, so they decide anew.
      if (quote && !this.accepted()) this.isPurchasingInsurance = false;
      this.accept(quote);
      this.isUnanswered.set(false);
    }),
    shareReplay({ bufferSize: 1, refCount: true }),
  );
  readonly quote$: Observable<InsuranceQuote | null> = this.offer$.pipe(
    map((quote) => (isOptimization(quote) ? null : quote)),
    distinctUntilChanged(),
  );
  readonly optimizationQuote$: Observable<OptimizationQuote | null> = this.offer$.pipe(
    map((quote) => (isOptimization(quote) ? quote : null)),
    distinctUntilChanged(),
  );
  readonly insuranceIsAvailable$ = this.offer$.pipe(map(Boolean), distinctUntilChanged());

  constructor() {
    this.store.bookingReset$.subscribe(() => this.resetService());
    inject(NetworkService).offlineToOnline$.subscribe(() => void (this.isLost() && this.askAgain()));
  }

  get isPurchasingInsurance() {
    return this.isWanted();
  }

  set isPurchasingInsurance(isWanted: boolean) {
    this.isWanted.set(isWanted);
    if (isWanted) this.hasEverSelectedInsurance.set(true);
    this.tellPremium();
  }

  /** Starts afresh, and requests a new offer for current subscribers. */
  resetService() {
    this.amount.set(undefined);
    this.isWanted.set(false);
    this.accept(null);
    this.isUnanswered.set(true);
    this.resets.next();
  }

  /** Requests the offer again after its price couldn't be read. */
  askAgain() {
    this.isUnanswered.set(true);
    this.resets.next();
  }

  fetchQuote(quote: QuoteAttributes): Observable<InsuranceQuote | null> {
    return this.api
      .graphQuery<{ quote?: { quoteResponse?: InsuranceQuote | null } | null }>(
        { ...INSURANCE_QUOTE, variables: { quote } },
        TravelInsuranceService,
        PUBLIC,
      )
      .pipe(map(({ data }) => data?.quote?.quoteResponse ?? null));
  }

  fetchOptimizationQuote(quote: QuoteAttributes): Observable<OptimizationQuote | null> {
    return this.api
      .graphQuery<{ quoteV2?: { quoteResponse?: OptimizationQuote | null } | null }>(
        { ...INSURANCE_QUOTE_V2, variables: { quote } },
        TravelInsuranceService,
        PUBLIC,
      )
      .pipe(map(({ data }) => data?.quoteV2?.quoteResponse ?? null));
  }

  /**
   * Buys the current offer for the flight paid for under `recordLocator`, if the traveller has chosen insurance. Never fails: it emits the
   * message that the traveller was shown, or null if all went well.
   */
  purchase(payment: PaymentInfo, recordLocator: string): Observable<string | null> {
    const quote = this.isWanted() ? this.accepted() : null;
    if (!quote) return of(null);
    return defer(() => {
      const input = createPurchaseRequest(payment, recordLocator, quote, this.readData());
      return this.api.graphMutation<{ purchase?: { policyDetails?: object | null } | null }>(
        { ...INSURANCE_PURCHASE, variables: { input }, limit: PAYMENT_LIMIT },
        TravelInsurancePayment,
        { graphPath: true },
      );
    }).pipe(
      map(({ data, errors }) => {
        if (!data?.purchase?.policyDetails) throw failureOf(errors?.[0] ?? { code: NO_ANSWER });
        return null;
      }),
      catchError((failure: unknown) => {
        this.isPurchasingInsurance = false;
        const message = wordsFor(failure);
        void this.tellOfTrip(message);
        return of(message);
      }),
    );
  }

  private readData(): InsuranceRequestData {
    const { store } = this;
    const { booking, user } = store.snapshot();
    const points = store.appliedTavroPointsSubject.value * RewardMultipliers.rewardToDollars;
    return {
      booking: booking!,
      tcOrder: store.travelCommerceOrderSubject.value,
      appliedPoints: addAmounts(points, store.appliedFlightCreditsSubject.value),
      address: usStateAddress(completeAddress(store.billingAddressSubject.value)),
      email: emailOf(user),
      user,
    };
  }

  /** When points pay for the flights, the taxes alone aren't worth insuring. */
  private mayBeOffered(booking: Booking | null | undefined) {
    if (!booking || booking.breakdown?.pointsBalanceDue) return false;
    const data = this.readData();
    return isInsurable(data, createBaseRequest(data).insuredAmount);
  }

  /** Emits nothing for a committed booking, which keeps the insurance it was bought with. */
  private askFor(data: InsuranceRequestData): Observable<InsuranceQuote | null> {
    if (data.booking.recordLocator) return EMPTY;
    const request = createBaseRequest(data);
    const { insuredAmount } = request;
    this.amount.set(insuredAmount);
    this.isInState.set(!!data.address);
    if (!data.user || !isInsurable(data, insuredAmount)) {
      this.isLost.set(false);
      return of(null);
    }
    const answer$ = this.flags.isEnabledSync(FeatureFlag.AigOptimization) ? this.fetchOptimizationQuote(request) : this.fetchQuote(request);
    return answer$.pipe(
      retry({ count: 3, delay: 1000 }),
      map((quote) => (isWorthIt(quote, insuredAmount) ? quote : null)),
      tap({ next: () => this.isLost.set(false), error: () => this.isLost.set(true) }),
      catchError(() => of(null)),
    );
  }

  private accept(quote: InsuranceQuote | null) {
    this.accepted.set(quote);
    this.tellPremium();
  }

  private tellPremium() {
    this.extras.insurancePremium.set(this.isWanted() ? this.totalPremium() : undefined);
  }
}

/** Whether the premium is at most two thirds of what it insures. */
function isWorthIt(quote: InsuranceQuote | null, insuredAmount: number) {
  const premium = Number(quote?.totalPremium ?? NaN);
  return Math.round(premium * 100) * 3 <= Math.round(insuredAmount * 100) * 2;
}

function emailOf(user: User | null): string | null {
  const companion = readSession<Profile>(StorageKey.PrimaryContact);
  if (companion) return companion.emails?.[0]?.address ?? null;
  const typed = readSession<{ email?: string }>(StorageKey.ContactForm);
  return typed?.email ?? user?.profile.emails?.[0]?.address ?? null;
}

/** The message for a failed purchase, in the insurer's own words if it has refused. */
function wordsFor(failure: unknown) {
  const { code, message } = errorEntryOf(failure);
  if (isOutcomeOpen(failure)) return PROTECTION_OPEN;
  return (typeof code !== 'number' && !isAboutToken(failure) && message) || REFUSED;
}
