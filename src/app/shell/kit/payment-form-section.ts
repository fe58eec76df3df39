import { ChangeDetectionStrategy, Component, effect, inject, signal } from '@angular/core';
import type { StoredPayment } from '../../core/model/account';
import { CardType } from '../../core/model/forms/card-types';
import { StoreService } from '../../core/state/store-service';
import type { MethodOption } from '../../payment/method/method-rules';
import { PaymentMethodsV2 } from '../../payment/method/payment-methods-v2';
import { PaymentService } from '../../payment/purchase/payment-service';
import type { PayRoad } from '../../payment/submission/pay-road';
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
}

const holder = { accountName: '{"first":"Maya","last":"Kim"}', expiration: '2099-08-31' };
const AMEX = { ...holder, storedPaymentKey: 'amex', accountNumber: 'XXXXXXXXXXXX0005', paymentMethodCode: CardType.Amex };
const OWN = { ...holder, storedPaymentKey: 'own', accountNumber: 'XXXXXXXXXXXX0091', paymentMethodCode: CardType.Barclays };
const OLD = { ...AMEX, storedPaymentKey: 'old', expiration: '2020-01-31', default: true };

const SETTINGS: readonly Setting[] = [
  { name: 'A guest' },
  { name: 'A member', cards: [AMEX, OWN] },
  { name: 'An expired card', cards: [OLD, OWN] },
  { name: 'With trip protection', cards: [AMEX, OWN], needsTypedCard: true },
  { name: 'With wallets', onOffer: ['apple-pay', 'google-pay', 'pay-later'] },
  { name: 'Points pay all', totalDue: 0 },
  { name: 'Nothing to pay', totalAmount: 0, totalDue: 0 },
  { name: 'Paying', cards: [AMEX], phase: 'paying' },
];

/** The payment form, one state at a time. Here it pays nothing: a press shows what is missing. */
@Component({
  selector: 'app-payment-form-section',
  imports: [ButtonsSecondary, PaymentMethodsV2],
  providers: [
    {
      provide: PaymentService,
      useFactory: () => ({
        totalAmount: signal(0),
        totalDue: signal(0),
        needsTypedCard: signal(false),
        isNewBooking: signal(true),
        booking: signal(null),
      }),
    },
    {
      provide: PaymentSubmission,
      useFactory: () => ({ phase: signal<PaymentPhase>('idle'), press: (road: PayRoad) => void road.showMissing() }),
    },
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
    <shared-payment-methods-v2 class="-mx-4" [onOffer]="setting().onOffer ?? []">
      <p payMonthly>The provider’s offer</p>
      <span payMonthlyPrice>from $57</span>
      <button payButton type="button" class="min-h-12 w-full rounded-full bg-black text-white">The wallet’s own button</button>
    </shared-payment-methods-v2>
  `,
})
export class PaymentFormSection {
  protected readonly settings = SETTINGS;
  protected readonly setting = signal(SETTINGS[0]!);

  constructor() {
    const store = inject(StoreService);
    const payment = inject(PaymentService);
    const submission = inject(PaymentSubmission) as unknown as { phase: ReturnType<typeof signal<PaymentPhase>> };
    effect(() => {
      const { totalAmount = 634.2, totalDue = 634.2, needsTypedCard = false, cards, phase = 'idle' } = this.setting();
      payment.totalAmount.set(totalAmount);
      payment.totalDue.set(totalDue);
      payment.needsTypedCard.set(needsTypedCard);
      submission.phase.set(phase);
      store.authenticatedSubject.next(!!cards);
      store.selectedStoredPayment.next(null);
      store.personSubject.next(null);
      if (cards) store.personSubject.next({ personKey: 'kit', storedPayments: cards });
    });
  }
}
