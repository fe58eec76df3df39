import { ChangeDetectionStrategy, Component, computed, effect, inject, signal } from '@angular/core';
import { NEVER, of } from 'rxjs';
import { AddressService } from '../../core/account/address-service';
import type { StoredPayment } from '../../core/model/account';
import { CardType } from '../../core/model/forms/card-types';
import { StoreService } from '../../core/state/store-service';
import { PaymentDetails } from '../../payment/card/payment-details';
import { InternationalConsentService } from '../../payment/consent/international-consent-service';
import { PaymentMethodsV2 } from '../../payment/method/payment-methods-v2';
import type { MethodOption } from '../../payment/method/ways-to-pay';
import { PaymentService } from '../../payment/purchase/payment-service';
import type { PaymentHandler } from '../../payment/submission/payment-handler';
import type { PaymentPhase } from '../../payment/submission/payment-submission';
import { PaymentSubmission } from '../../payment/submission/payment-submission';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';

interface Setting {
  name: string;
  totalAmount?: number;
  totalDue?: number;
  needsTypedCard?: boolean;
  cards?: StoredPayment[];
  onOffer?: MethodOption[];
  phase?: PaymentPhase;
  /** Whether the trip begins in a country whose law requires consent. */
  isFromAbroad?: boolean;
  /** Shows the card's own modal instead of the form. */
  isModal?: boolean;
}

const holder = { accountName: '{"first":"Maya","last":"Kim"}', expiration: '2099-08-31' };
const AMEX = { ...holder, storedPaymentKey: 'amex', accountNumber: 'XXXXXXXXXXXX0005', paymentMethodCode: CardType.Amex };
const OWN = { ...holder, storedPaymentKey: 'own', accountNumber: 'XXXXXXXXXXXX0091', paymentMethodCode: CardType.Barclays };
const OLD = { ...AMEX, storedPaymentKey: 'old', expiration: '2020-01-31', default: true };

const HOME = { lineOne: '24 Harbor Street', city: 'Boston', provinceState: 'MA', countryCode: 'US', postalCode: '02110', default: true };

const SETTINGS: readonly Setting[] = [
  { name: 'A guest' },
  { name: 'A member', cards: [AMEX, OWN] },
  { name: 'An expired card', cards: [OLD, OWN] },
  { name: 'With trip protection', cards: [AMEX, OWN], needsTypedCard: true },
  { name: 'With wallets', onOffer: ['apple-pay', 'google-pay', 'pay-later'] },
  { name: 'Points pay all', totalDue: 0 },
  { name: 'Points from abroad', totalDue: 0, isFromAbroad: true },
  { name: 'A card from abroad', cards: [AMEX], isFromAbroad: true },
  { name: 'Nothing to pay', totalAmount: 0, totalDue: 0 },
  { name: 'Paying', cards: [AMEX], phase: 'paying' },
  { name: 'Nobody knows yet', cards: [AMEX], phase: 'unknown' },
  { name: 'Card modal', cards: [AMEX, OWN], isModal: true },
];

/** The payment form, one state at a time. Nothing is paid here: pressing Pay shows what is missing. */
@Component({
  selector: 'app-payment-form-section',
  imports: [ButtonsSecondary, PaymentDetails, PaymentMethodsV2],
  providers: [
    { provide: AddressService, useValue: { addresses$: of([HOME]) } },
    { provide: PaymentService, useFactory: () => inject(PaymentFormSection).payment },
    { provide: InternationalConsentService, useFactory: () => inject(PaymentFormSection).consent },
    { provide: PaymentSubmission, useFactory: () => inject(PaymentFormSection).submission },
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="mb-3 flex flex-wrap gap-2">
      @for (each of settings; track each) {
        <button sharedButtonsSecondary type="button" size="md" [attr.aria-pressed]="each === setting()" (click)="setting.set(each)">
          {{ each.name }}
        </button>
      }
    </div>
    @if (setting().isModal) {
      <app-payment-details class="-mx-4 block h-[760px]" [storedPayments]="setting().cards ?? []" />
    } @else {
      <shared-payment-methods-v2 class="-mx-4" [onOffer]="setting().onOffer ?? []">
        <p payMonthly>The provider’s offer</p>
        <span payMonthlyPrice>from $57</span>
        <button payButton type="button" class="min-h-12 w-full rounded-full bg-black text-white">The wallet’s own button</button>
      </shared-payment-methods-v2>
    }
  `,
})
export class PaymentFormSection {
  protected readonly settings = SETTINGS;
  protected readonly setting = signal(SETTINGS[0]!);

  readonly payment = {
    totalAmount: computed(() => this.setting().totalAmount ?? 634.2),
    totalDue: computed(() => this.setting().totalDue ?? 634.2),
    isAnythingDue: computed(() => this.setting().totalDue !== 0),
    needsTypedCard: computed(() => !!this.setting().needsTypedCard),
    isNewBooking: signal(true),
    booking: signal(null),
    hotel: signal(null),
    submitButtonText: signal('Book Now'),
    pointLoadingError$: NEVER,
  };
  readonly submission = {
    phase: computed<PaymentPhase>(() => this.setting().phase ?? 'idle'),
    press: (handler: PaymentHandler) => void handler.showMissing(),
  };

  private readonly isFromAbroad = computed(() => !!this.setting().isFromAbroad);
  private readonly hasConsented = signal(false);
  private readonly attemptedToContinueWithoutConsent = signal(false);
  readonly consent = {
    paymentMethod: signal(null),
    tavroPointsCountry: signal(null),
    hasConsented: this.hasConsented,
    attemptedToContinueWithoutConsent: this.attemptedToContinueWithoutConsent,
    shouldShowConsent: this.isFromAbroad,
    shouldShowTavroPointsCountrySelect: this.isFromAbroad,
    isMissing: computed(() => this.isFromAbroad() && !this.hasConsented()),
    toggle: (hasConsented: boolean) => {
      this.hasConsented.set(hasConsented);
      this.attemptedToContinueWithoutConsent.set(!hasConsented);
    },
  };

  constructor() {
    const store = inject(StoreService);
    effect(() => {
      const { cards } = this.setting();
      store.authenticatedSubject.next(!!cards);
      store.selectedStoredPayment.next(null);
      store.personSubject.next(null);
      if (cards) store.personSubject.next({ personKey: 'kit', storedPayments: cards });
    });
  }
}
