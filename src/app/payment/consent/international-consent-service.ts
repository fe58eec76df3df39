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
 * Whether a traveller must allow the use of personal data before paying, as the law of some countries wants it, and whether that is done.
 * Nobody pays without asking `isMissing` first.
 */
@Injectable({ providedIn: 'root' })
export class InternationalConsentService {
  private readonly api = inject(InternationalConsentApiService);
  private readonly store = inject(StoreService);

  /** The box as it stands. */
  readonly hasConsented = signal(false);
  readonly attemptedToContinueWithoutConsent = signal(false);
  /** How the traveller pays. */
  readonly paymentMethod = signal<PaymentType | null>(null);
  /** Where somebody lives who pays with points alone. */
  readonly tavroPointsCountry = signal<string | null>(null);

  private readonly booking = toSignal(this.store.bookingNullable$);
  private readonly customer = toSignal(this.store.userNullable$);
  private readonly billingAddress = toSignal(this.store.billingAddress$, { requireSync: true });
  private readonly isTravelPro = toSignal(inject(TravelProService).isTravelPro$, { requireSync: true });
  private readonly isSwitchedOn = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.InternationalConsent);
  /** Who is asked about; a travel agent and a guest without an account never are. */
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
      // Who can't be looked up is asked once more.
      switchMap((number) => (number ? this.api.getGuestConsent(number).pipe(catchError(() => of(false))) : of(false))),
    ),
    { initialValue: false },
  );
  /** One traveller's record says nothing of the next one's. */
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
  /** Whether somebody who pays with points must first say where they live. */
  readonly shouldShowTavroPointsCountrySelect = computed(() => this.isAsked() && mustNameCountry(this.facts()));
  readonly isMissing = computed(
    () => (this.shouldShowConsent() && !this.hasConsented()) || (this.shouldShowTavroPointsCountrySelect() && !this.tavroPointsCountry()),
  );

  constructor() {
    // A consent is given by one person, for one purchase at first.
    merge(this.store.onLogOut$, this.store.bookingReset$).subscribe(() => {
      this.toggle(false);
      this.attemptedToContinueWithoutConsent.set(false);
      this.tavroPointsCountry.set(null);
    });
  }

  /** Takes the box as the traveller leaves it; who unticks it is told at once that it is needed. */
  toggle(hasConsented: boolean) {
    this.hasConsented.set(hasConsented);
    this.attemptedToContinueWithoutConsent.set(!hasConsented);
  }

  /** Puts the consent on record, where one is asked for. When that fails the box is empty again, and nothing may be paid. */
  submitConsent(): Observable<unknown> {
    return defer(() => {
      if (!this.shouldShowConsent()) return of(null);
      if (!this.hasConsented()) throw failureOf({ message: 'The consent was not given.' });
      return this.api.documentGuestConsent(CONSENT_TEXT).pipe(tap(() => this.isOnRecord.set(true)));
    }).pipe(tap({ error: () => this.hasConsented.set(false) }));
  }
}
