import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import {
  BehaviorSubject,
  debounceTime,
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  finalize,
  fromEvent,
  map,
  merge,
  of,
  share,
  shareReplay,
  skip,
  startWith,
  Subject,
  switchMap,
  take,
  timeout,
} from 'rxjs';
import { PAYMENT_PARTNERS_CONFIG } from '../../core/config/config-tokens';
import { findRegion } from '../../core/model/forms/address-regions';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import { billingAddressOf } from './uplift-card-info';
import type { UpliftPointsInfo } from './uplift-order';
import { billingContactOf, buildOrderInfo } from './uplift-order';
import type { UpliftChange, UpliftToken } from './uplift-provider';
import { UpliftOfferState, upliftPayments } from './uplift-provider';

const { OFFER_AVAILABLE, TOKEN_AVAILABLE, TOKEN_RETRIEVED, OFFER_UNAVAILABLE } = UpliftOfferState;

const PAUSE_MILLIS = 250;
/** How long a card waits for the price of trip protection at its address. */
const QUOTE_LIMIT_MILLIS = 15_000;

const NO_POINTS: UpliftPointsInfo = { pointsName: '', pointsUsed: 0, pointsRemaining: 0, originalOrderAmount: 0 };

/** Talks to the pay-monthly provider, which draws its own steps on the page and issues a card for this one purchase. */
@Injectable({ providedIn: 'root' })
export class UpliftService {
  private readonly store = inject(StoreService);
  private readonly insurance = inject(TcInsuranceService);
  private readonly errors = inject(ErrorService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly apiKey = inject(PAYMENT_PARTNERS_CONFIG).payMonthly.apiKey;

  private readonly statusSubject = new BehaviorSubject(OFFER_UNAVAILABLE);
  readonly currentStatusStream$ = this.statusSubject.asObservable();
  readonly currentStatus = toSignal(this.statusSubject, { requireSync: true });
  /** Whether the provider accepts the trip. Its other states don't change that. */
  readonly isOffered$ = this.statusSubject.pipe(
    filter((status) => status === OFFER_AVAILABLE || status === OFFER_UNAVAILABLE),
    map((status) => status === OFFER_AVAILABLE),
    startWith(false),
    distinctUntilChanged(),
    shareReplay(1),
  );
  /** Whether monthly prices may be shown. */
  readonly showFromPricing = signal(false);
  /** Whether the traveller has completed the provider's steps. */
  readonly tokenAvailable = signal(false);
  /** A card is waiting for the price of trip protection at its address. */
  readonly isLoading = signal(false);
  private readonly amount = signal(0);
  /** In cents. */
  readonly orderAmount = this.amount.asReadonly();
  private points = NO_POINTS;

  // The provider may load later than the page that needs it.
  private isReady = false;
  private isInitialized = false;
  private initialization?: () => void;
  private order?: () => void;

  // Passed on, but never kept.
  private readonly cards = new Subject<UpliftToken>();
  /** Emits each card that the provider issues, once trip protection is priced for its address. */
  readonly upliftToken$: Observable<UpliftToken> = this.cards.pipe(
    switchMap((card) => this.fitProtection(card)),
    share(),
  );
  private readonly refreshes = new Subject<boolean>();

  constructor() {
    this.refreshes.pipe(debounceTime(PAUSE_MILLIS)).subscribe((checkout) => this.sendOrder(checkout));
  }

  /** Listens for the provider as long as the app is running. */
  setupUpliftSub() {
    fromEvent(window, 'upReady')
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => {
        this.isReady = true;
        this.initialization?.();
        this.initialization = undefined;
      });
  }

  initialize(checkout: boolean, channel: string) {
    if (!this.isReady) {
      this.initialization = () => this.initialize(checkout, channel);
      return;
    }
    const steps = { container: '#up-pay-monthly-container', onChange: (change: UpliftChange) => this.follow(change) };
    upliftPayments()?.init({ apiKey: this.apiKey, locale: 'en-US', currency: 'USD', checkout, channel, ...(checkout && steps) });
    this.isInitialized = true;
    this.order?.();
    this.order = undefined;
  }

  /** Requests an offer; `amount` is in cents. A card that was issued for another amount becomes invalid. */
  load(checkout: boolean, amount: number, points: UpliftPointsInfo) {
    this.amount.set(amount);
    this.points = points;
    if (this.isInitialized) this.sendOrder(checkout);
    else this.order = () => this.sendOrder(checkout);
  }

  /** Requests the offer again, and with it a new card. */
  refresh(checkout = true) {
    if (this.isInitialized && this.amount()) this.refreshes.next(checkout);
  }

  select() {
    upliftPayments()?.select();
  }

  deselect(reason: string) {
    upliftPayments()?.deselect(reason);
  }

  getToken() {
    upliftPayments()?.getToken();
  }

  confirm(recordLocator: string) {
    upliftPayments()?.confirm(recordLocator);
  }

  reportError(message: string, kind: string) {
    upliftPayments()?.error(message, kind);
  }

  private follow({ status, token }: UpliftChange) {
    if (status === TOKEN_RETRIEVED && token) this.cards.next(token);
    if (status in UpliftOfferState) {
      this.showFromPricing.set([OFFER_AVAILABLE, TOKEN_AVAILABLE, TOKEN_RETRIEVED].includes(status));
      this.tokenAvailable.set(status === TOKEN_AVAILABLE);
    }
    this.statusSubject.next(status);
  }

  private sendOrder(checkout: boolean) {
    setTimeout(() => {
      const { booking, user } = this.store.snapshot();
      if (!booking) return this.errors.processError(new Error('No booking in state'));
      const contact = billingContactOf(this.store.billingAddressSubject.value, user?.profile);
      const premium = this.insurance.isPurchasingInsurance ? this.insurance.totalPremium() : undefined;
      const atCheckout = checkout ? { contact, points: this.points } : undefined;
      const order = buildOrderInfo({ booking, amount: this.amount(), premium, checkout: atCheckout });
      if (checkout) this.store.billingAddressSubject.next(contact);
      upliftPayments()?.load(order);
    });
  }

  /** The price of trip protection depends on the state in the card's address. */
  private fitProtection(card: UpliftToken): Observable<UpliftToken> {
    const { insurance, store } = this;
    const { state, countryCode } = store.billingAddressSubject.value;
    const { region } = card.contact;
    if (!insurance.isPurchasingInsurance || !region || findRegion(region, 'US') === findRegion(state, countryCode)) return of(card);
    this.isLoading.set(true);
    const newOffer$ = merge(insurance.quote$.pipe(skip(1)), insurance.optimizationQuote$.pipe(skip(1))).pipe(
      take(1),
      timeout(QUOTE_LIMIT_MILLIS),
      map(() => card),
      finalize(() => this.isLoading.set(false)),
    );
    const ask$ = defer(() => {
      store.billingAddressSubject.next(billingAddressOf(card));
      return EMPTY;
    });
    return merge(newOffer$, ask$);
  }
}
