import { computed, inject, Injectable, linkedSignal, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, defer, map, merge, of, switchMap, tap } from 'rxjs';
import { AddressService } from '../../core/account/address-service';
import { failureOf } from '../../core/api/failure';
import { TravelProService } from '../../core/booking/travel-pro-service';
import { FeatureFlag } from '../../core/model/feature-flag';
import type { PaymentType } from '../../core/model/payment/payment-type';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { isForeignOrigin, mustConsent, mustNameCountry } from './consent-rules';
import { CONSENT_TEXT } from './consent-text';
import { InternationalConsentApiService } from './international-consent-api-service';

/**
 * Knows whether the traveller must allow the use of personal data before paying, as the law of some countries requires, and whether they
 * have. Every payment must check `isMissing` first.
 */
@Injectable({ providedIn: 'root' })
export class InternationalConsentService {
  private readonly api = inject(InternationalConsentApiService);
  private readonly store = inject(StoreService);

  /** Whether the box is ticked. */
  readonly hasConsented = signal(false);
  readonly attemptedToContinueWithoutConsent = signal(false);
  /** The current payment method. */
  readonly paymentMethod = signal<PaymentType | null>(null);
  /** The country of residence of a traveller who pays with points alone. */
  readonly tavroPointsCountry = signal<string | null>(null);

  private readonly booking = toSignal(this.store.bookingNullable$);
  private readonly customer = toSignal(this.store.userNullable$);
  private readonly billingAddress = toSignal(this.store.billingAddress$, { requireSync: true });
  private readonly isTravelPro = toSignal(inject(TravelProService).isTravelPro$, { requireSync: true });
  private readonly isSwitchedOn = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.InternationalConsent);
  /** The customer whose consent may be needed. Null for travel agents and for guests without an account, who are never asked. */
  private readonly customerNumber = computed(() => {
    const isAsked = this.isSwitchedOn() && !this.isTravelPro() && isForeignOrigin(this.booking());
    const customer = isAsked && this.customer();
    return customer ? (customer.customerNumber ?? '') : null;
  });
  private readonly addresses$ = inject(AddressService).addresses$;
  private readonly savedAddressCodes = toSignal(
    toObservable(this.customerNumber).pipe(
      switchMap((asked) => (asked === null ? of([]) : this.addresses$)),
      map((addresses) => addresses.map(({ countryCode }) => countryCode)),
    ),
    { initialValue: null },
  );
  private readonly consentOnRecord = toSignal(
    toObservable(this.customerNumber).pipe(
      // A member who can't be looked up is asked again.
      switchMap((number) => (number ? this.api.getGuestConsent(number).pipe(catchError(() => of(false))) : of(false))),
    ),
    { initialValue: false },
  );
  /** One traveller's record must not count for the next one. */
  private readonly isOnRecord = linkedSignal(() => this.customerNumber() !== null && this.consentOnRecord());

  private readonly facts = computed(() => ({
    paymentMethod: this.paymentMethod(),
    billingCountry: this.billingAddress().countryCode,
    tavroPointsCountry: this.tavroPointsCountry(),
    savedAddressCodes: this.savedAddressCodes(),
  }));
  private readonly isAsked = computed(() => this.customerNumber() !== null && !this.isOnRecord());
  /** Whether the box must be ticked before paying. */
  readonly shouldShowConsent = computed(() => this.isAsked() && mustConsent(this.facts()));
  /** Whether a traveller who pays with points must first say where they live. */
  readonly shouldShowTavroPointsCountrySelect = computed(() => this.isAsked() && mustNameCountry(this.facts()));
  readonly isMissing = computed(
    () => (this.shouldShowConsent() && !this.hasConsented()) || (this.shouldShowTavroPointsCountrySelect() && !this.tavroPointsCountry()),
  );

  constructor() {
    // A consent is given by one person and, until it is recorded, for one purchase.
    merge(this.store.onLogOut$, this.store.bookingReset$).subscribe(() => {
      this.toggle(false);
      this.attemptedToContinueWithoutConsent.set(false);
      this.tavroPointsCountry.set(null);
    });
  }

  /** Called when the traveller ticks or unticks the box. Unticking it shows at once that it is required. */
  toggle(hasConsented: boolean) {
    this.hasConsented.set(hasConsented);
    this.attemptedToContinueWithoutConsent.set(!hasConsented);
  }

  /** Records the consent if one is required. If that fails, the box is unticked again and nothing may be paid. */
  submitConsent(): Observable<unknown> {
    return defer(() => {
      if (!this.shouldShowConsent()) return of(null);
      if (!this.hasConsented()) throw failureOf({ message: 'The consent was not given.' });
      return this.api.documentGuestConsent(CONSENT_TEXT).pipe(tap(() => this.isOnRecord.set(true)));
    }).pipe(tap({ error: () => this.hasConsented.set(false) }));
  }
}
