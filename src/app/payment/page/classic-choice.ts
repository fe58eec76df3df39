import { computed, effect, inject, Injectable, linkedSignal, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import type { BillingAddress } from '../../core/model/booking/purchase';
import { StoreService } from '../../core/state/store-service';
import { ModalService } from '../../ui/modal/modal-service';
import type { PaymentDetailsModalResult } from '../card/payment-details';
import { PaymentDetails } from '../card/payment-details';
import { InternationalConsentService } from '../consent/international-consent-service';
import { methodInUse } from '../method/method-rules';
import { PaymentMethods } from '../method/payment-methods';
import type { MethodOption } from '../method/ways-to-pay';
import { waysOnOffer } from '../method/ways-to-pay';
import { UpliftDetails } from '../pay-monthly/uplift-details';
import { PaymentService } from '../purchase/payment-service';
import { codeFormOf } from './classic-payment-handler';

const NO_ADDRESS: BillingAddress = { countryCode: null, line1: null, line2: null, city: null, state: null, zip: null };

/** What the traveller pays with on pages that use dialogs: they choose a method first, then the card or the monthly plan. */
@Injectable()
export class ClassicChoice {
  private readonly payment = inject(PaymentService);
  private readonly store = inject(StoreService);
  private readonly consent = inject(InternationalConsentService);
  private readonly modals = inject(ModalService);
  private readonly analytics = inject(GoogleAnalyticsSendService);
  private readonly onOffer = waysOnOffer();

  /** Null until something is chosen. A monthly plan is only valid for one amount. */
  private readonly picked = linkedSignal<number, MethodOption | null>({
    source: this.payment.totalDue,
    computation: (_, before) => (before?.value === 'pay-later' ? null : (before?.value ?? null)),
  });
  private readonly chosenCard = signal<PaymentDetailsModalResult | null>(null);
  private readonly wasMissed = signal(false);

  /** Falls back to a card if the chosen method is no longer offered. */
  readonly method = computed(() =>
    methodInUse({
      option: this.picked() ?? 'credit-card',
      onOffer: this.onOffer(),
      hasStoredCard: !!this.chosenCard()?.selectedStoredPayment,
      needsTypedCard: this.payment.needsTypedCard(),
      totalAmount: this.payment.totalAmount(),
      totalDue: this.payment.totalDue(),
    }),
  );
  /** Trip protection and hotels are charged by other companies, which need a typed card. */
  readonly card = computed(() => {
    const card = this.chosenCard();
    const { isFree, option } = this.method();
    if (!card || isFree || option !== 'credit-card') return null;
    return card.selectedStoredPayment && this.payment.needsTypedCard() ? null : card;
  });
  readonly isMade = computed(() => this.method().isFree || this.method().option !== 'credit-card' || !!this.card());
  /** True once the traveller has tried to pay without a choice, or if what they chose can't pay any more. */
  readonly missingPaymentMethod = computed(() => !this.isMade() && (this.wasMissed() || !!this.picked()));

  constructor() {
    effect(() => {
      const { type } = this.method();
      const isMade = this.isMade();
      untracked(() => {
        this.store.selectedPaymentMethod.next(isMade ? type : null);
        this.consent.paymentMethod.set(type);
      });
    });
    merge(this.store.bookingReset$, this.store.onLogOut$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.startAnew());
  }

  startAnew() {
    this.picked.set(null);
    this.chosenCard.set(null);
    this.wasMissed.set(false);
  }

  /** Marks what is missing. If that is only the card's security code, asks for it at once. */
  isMissing(): boolean {
    if (!this.isMade()) {
      this.wasMissed.set(true);
      return true;
    }
    const card = this.card();
    if (!card || !codeFormOf(card).invalid) return false;
    void this.openPaymentDetailsModal();
    return true;
  }

  /** Returns whether the traveller chose a monthly plan, which pays at once. */
  async openPaymentMethodsModal(): Promise<boolean> {
    this.analytics.sendClickEvent('select_payment_method_button', 'open_payment_methods');
    const isBlocked = this.payment.needsTypedCard();
    const option = await this.ask<MethodOption>({
      component: PaymentMethods,
      componentProps: { applePayBlockedByInsuranceOrHotel: isBlocked, googlePayBlockedByInsuranceOrHotel: isBlocked },
      modalName: 'payment-methods-modal',
    });
    return this.handlePaymentMethodsModalResult(option);
  }

  async openPaymentDetailsModal() {
    const storedPayments = this.store.personSubject.value?.storedPayments ?? [];
    const card = await this.ask<PaymentDetailsModalResult>({
      component: PaymentDetails,
      componentProps: { storedPayments, earlier: this.chosenCard() },
      modalName: 'payment-details-modal',
    });
    if (card) {
      this.takeCard(card);
    } else {
      // The cancelled dialog has published its own address, on which the question of consent depends. This restores the former one.
      const { addressForm } = this.chosenCard() ?? {};
      this.store.billingAddressSubject.next((addressForm?.getRawValue() as BillingAddress | undefined) ?? NO_ADDRESS);
    }
  }

  /** Also for a card that was chosen elsewhere on the page. */
  takeCard(card: PaymentDetailsModalResult) {
    this.chosenCard.set(card);
    this.picked.set('credit-card');
  }

  async openUpliftDetailsModal(): Promise<boolean> {
    const isPlanned = !!(await this.ask({ component: UpliftDetails, modalName: 'uplift-details-modal' }));
    if (isPlanned) this.pick('pay-later');
    return isPlanned;
  }

  private async handlePaymentMethodsModalResult(option?: MethodOption): Promise<boolean> {
    if (option === 'pay-later') return this.openUpliftDetailsModal();
    if (option === 'credit-card') await this.openPaymentDetailsModal();
    else if (option) this.pick(option);
    return false;
  }

  private pick(option: MethodOption) {
    this.chosenCard.set(null);
    this.picked.set(option);
  }

  private async ask<T>(settings: Parameters<ModalService['createModalWithAnalyticsEvent']>[0]): Promise<T | undefined> {
    const modal = await this.modals.createModalWithAnalyticsEvent(settings);
    await modal.present();
    return (await modal.onDidDismiss<T>()).data;
  }
}
