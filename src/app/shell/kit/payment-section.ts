/*
 * Holds the fixed cards, signals and form controls behind a page of payment forms. The markup lies
 * in payment-section.html, which can read the protected fields. `state` names the one variant on
 * show, while the card choice and the promo code live in fields of their own, so switching the
 * variant doesn't reset them.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import type { StoredPayment } from '../../core/model/account';
import { CardType } from '../../core/model/forms/card-types';
import { BillingAddressFormV2 } from '../../payment/card/billing-address-form-v2';
import { ControlAddedFormGroup } from '../../payment/card/control-added-form-group';
import { CreditCardFormV2 } from '../../payment/card/credit-card-form-v2';
import { StoredPaymentSelect } from '../../payment/card/stored-payment-select';
import { StoredPaymentSelectV2 } from '../../payment/card/stored-payment-select-v2';
import { PromoCode } from '../../payment/trip-total/promo-code';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Sample } from './sample';
import { TotalsSamples } from './totals-samples';

/**
 * Spread first into each card, so a card can override a default: the Visa replaces 2099-08-31 with
 * 2020-01-31 and is the expired one. The name is JSON inside a string, not an object.
 */
const holder = { accountName: '{"first":"Maya","last":"Kim"}', expiration: '2099-08-31' };
const CARDS: StoredPayment[] = [
  { ...holder, storedPaymentKey: 'amex', accountNumber: 'XXXXXXXXXXXX0005', paymentMethodCode: CardType.Amex },
  { ...holder, storedPaymentKey: 'own', accountNumber: 'XXXXXXXXXXXX0091', paymentMethodCode: CardType.Barclays },
  { ...holder, storedPaymentKey: 'old', accountNumber: 'XXXXXXXXXXXX1111', paymentMethodCode: CardType.Visa, expiration: '2020-01-31' },
];

/** The forms that a traveller fills in to pay. Shows one state at a time, because a form's ids must be unique. */
@Component({
  selector: 'app-payment-section',
  imports: [
    BillingAddressFormV2,
    ButtonsSecondary,
    CreditCardFormV2,
    PromoCode,
    Sample,
    StoredPaymentSelect,
    StoredPaymentSelectV2,
    TotalsSamples,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './payment-section.html',
})
export class PaymentSection {
  /**
   * `as const` keeps the literal labels, and the type of `state` is derived from them. A renamed
   * label must change in the signal's initial value too.
   */
  protected readonly states = ['New card', 'Stored card', 'Code only', 'Hotel takes Visa'] as const;
  protected readonly state = signal<(typeof this.states)[number]>('New card');
  protected readonly form = new ControlAddedFormGroup({});
  protected readonly cards = CARDS;
  /**
   * Starts on the Barclays card by its position, so reordering CARDS changes the selection. It is
   * the same object as in `cards`, not a copy.
   */
  protected readonly chosen = signal<StoredPayment | null | undefined>(CARDS[1]);
  /**
   * Invalid from the start, because an empty string fails `required`. A reset brings back '' and
   * not null.
   */
  protected readonly code = new FormControl('', { nonNullable: true, validators: Validators.required });
  protected readonly visaOnly = [CardType.Visa];

  protected readonly applied = signal<string | null>('SUN10');
  protected readonly tries = [
    { name: 'A refused code', error: "Oops! We don't recognize this promo code.", loading: false },
    { name: 'A code that is being tried', error: null, loading: true },
  ];
}
