import { inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import {
  BehaviorSubject,
  debounceTime,
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  finalize,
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
import type { UpliftPointsInfo } from './uplift-order';
import { billingContactOf, buildOrderInfo } from './uplift-order';
import { addressOf } from './uplift-card-info';
import type { UpliftChange, UpliftToken } from './uplift-provider';
import { UpliftOfferState, upliftPayments } from './uplift-provider';

const { OFFER_AVAILABLE, TOKEN_AVAILABLE, TOKEN_RETRIEVED, OFFER_UNAVAILABLE } = UpliftOfferState;

const PAUSE_MILLIS = 250;
/** So long a card waits for trip protection at its address. */
const QUOTE_LIMIT_MILLIS = 15_000;

const NO_POINTS: UpliftPointsInfo = { pointsName: '', pointsUsed: 0, pointsRemaining: 0, originalOrderAmount: 0 };

/** Speaks with the pay-monthly provider: it draws its own steps on the page, and issues a card for the one purchase. */
@Injectable({ providedIn: 'root' })
export class UpliftService {
  private readonly store = inject(StoreService);
  private readonly insurance = inject(TcInsuranceService);
  private readonly errors = inject(ErrorService);
  private readonly apiKey = inject(PAYMENT_PARTNERS_CONFIG).payMonthly.apiKey;

  private readonly statusSubject = new BehaviorSubject(OFFER_UNAVAILABLE);
  readonly currentStatusStream$ = this.statusSubject.asObservable();
  readonly currentStatus = toSignal(this.statusSubject, { requireSync: true });
  /** Whether the provider takes the trip; its other states leave that as it is. */
  readonly isOffered$ = this.statusSubject.pipe(
    filter((status) => status === OFFER_AVAILABLE || status === OFFER_UNAVAILABLE),
    map((status) => status === OFFER_AVAILABLE),
    startWith(false),
    distinctUntilChanged(),
    shareReplay(1),
  );
  /** Whether prices by the month may show. */
  readonly showFromPricing = signal(false);
  /** Whether the traveller is through with the provider's steps. */
  readonly tokenAvailable = signal(false);
  /** A card waits until trip protection is priced for its address. */
  readonly isLoading = signal(false);
  private readonly amount = signal(0);
  /** In cents. */
  readonly orderAmount = this.amount.asReadonly();
  private points = NO_POINTS;

  // The provider may come later than the page that wants it.
  private isReady = false;
  private isInitialized = false;
  private initialization?: () => void;
  private order?: () => void;

  // Handed on, and never kept.
  private readonly cards = new Subject<UpliftToken>();
  /** Each card that the provider issues, as soon as trip protection fits its address. */
  readonly upliftToken$: Observable<UpliftToken> = this.cards.pipe(
    switchMap((card) => this.fitProtection(card)),
    share(),
  );
  private readonly refreshes = new Subject<boolean>();

  constructor() {
    this.refreshes.pipe(debounceTime(PAUSE_MILLIS)).subscribe((checkout) => this.sendOrder(checkout));
  }

  /** Listens for the provider, for the life of the app. */
  setupUpliftSub() {
    window.addEventListener('upReady', () => {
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

  /** Asks for an offer; `amount` is in cents. A card that was issued for another amount is good no more. */
  load(checkout: boolean, amount: number, points: UpliftPointsInfo) {
    this.amount.set(amount);
    this.points = points;
    if (this.isInitialized) this.sendOrder(checkout);
    else this.order = () => this.sendOrder(checkout);
  }

  /** Asks for the offer once more, and so for a new card. */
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

  /** What trip protection costs depends on the state that the card is from. */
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
      store.billingAddressSubject.next(addressOf(card));
      return EMPTY;
    });
    return merge(newOffer$, ask$);
  }
}
