import { NgComponentOutlet } from '@angular/common';
import type { Provider, Type } from '@angular/core';
import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { aPayment, anAccount, aPromotion } from '../../../testing/payments';
import { PaymentAmountBreakdownCard } from '../../payment/amounts/payment-amount-breakdown-card';
import { Sample } from './sample';

interface TotalsSample {
  name: string;
  content: Type<unknown>;
  inputs?: Record<string, unknown>;
  providers: Provider[];
}

const trip = { baseFareAmount: 436, bookingAncillariesAmount: { price: 137, points: 0 }, taxesAndFeesTotal: 61.2, totalAmount: 634.2 };

const samples: TotalsSample[] = [
  {
    name: 'What a new trip costs, for a member with points and credits',
    content: PaymentAmountBreakdownCard,
    inputs: { showReward: true, totalTavroPointEarn: 2270 },
    providers: [
      aPayment({ ...trip, totalDue: 634.2, maxPoints: 12_480, maxCredits: 75.5 }).provider,
      aPromotion(),
      anAccount({ points: 12_480, credits: 75.5, isCardHolder: true }),
    ],
  },
  {
    name: 'A promotion, and a part paid with points and credits',
    content: PaymentAmountBreakdownCard,
    inputs: { showReward: true },
    providers: [
      aPayment({
        ...trip,
        totalDue: 508.7,
        maxPoints: 12_480,
        maxCredits: 75.5,
        appliedPoints: 5000,
        appliedPointsMonetized: 50,
        appliedFlightCredits: 75.5,
        isPurchasingInsurance: true,
      }).provider,
      aPromotion({ code: 'SUN10', total: 43.6, baseFare: 43.6 }),
      anAccount({ points: 12_480, credits: 75.5, isCardHolder: true }),
    ],
  },
];

/** What is paid, as the payment pages show it in their states. */
@Component({
  selector: 'app-totals-samples',
  imports: [NgComponentOutlet, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (each of samples; track each.name) {
      <app-sample [name]="each.name">
        <ng-container *ngComponentOutlet="each.content; inputs: each.inputs; injector: each.injector" />
      </app-sample>
    }
  `,
})
export class TotalsSamples {
  private readonly injector = inject(Injector);
  protected readonly samples = samples.map(({ providers, ...sample }) => ({
    ...sample,
    injector: Injector.create({ providers, parent: this.injector }),
  }));
}
