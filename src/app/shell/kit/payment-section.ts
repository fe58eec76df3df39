import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import type { StoredPayment } from '../../core/model/account';
import { CardType } from '../../core/model/forms/card-types';
import { BillingAddressFormV2 } from '../../payment/card/billing-address-form-v2';
import { ControlAddedFormGroup } from '../../payment/card/control-added-form-group';
import { CreditCardFormV2 } from '../../payment/card/credit-card-form-v2';
import { PromoCode } from '../../payment/trip-total/promo-code';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Sample } from './sample';

const STORED: StoredPayment = { storedPaymentKey: 'amex', accountNumber: 'XXXXXXXXXXXX0005', paymentMethodCode: CardType.Amex };

/** What a traveller fills in to pay. A form's ids are there once, so one state is shown at a time. */
@Component({
  selector: 'app-payment-section',
  imports: [BillingAddressFormV2, ButtonsSecondary, CreditCardFormV2, PromoCode, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './payment-section.html',
})
export class PaymentSection {
  protected readonly states = ['New card', 'Stored card', 'Code only', 'Hotel takes Visa'] as const;
  protected readonly state = signal<(typeof this.states)[number]>('New card');
  protected readonly form = new ControlAddedFormGroup({});
  protected readonly stored = STORED;
  protected readonly visaOnly = [CardType.Visa];

  protected readonly applied = signal<string | null>('SUN10');
  protected readonly tries = [
    { name: 'A refused code', error: "Oops! We don't recognize this promo code.", loading: false },
    { name: 'A code that is being tried', error: null, loading: true },
  ];
}
