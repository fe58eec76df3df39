/*
 * Shows the choices of how to pay, with fixed answers from the services behind them. Two helpers
 * build the providers, and the place where they are registered decides what a sample shows: the
 * section says yes for its own samples, while `CardAlone` says no for the payment methods inside
 * it. Angular takes the nearest provider, so the same component appears once with wallets and
 * instalments and once without.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { of } from 'rxjs';
import { PaymentMethods } from '../../payment/method/payment-methods';
import { UpliftDetails } from '../../payment/pay-monthly/uplift-details';
import { UpliftService } from '../../payment/pay-monthly/uplift-service';
import { VisaDataTokenCheckbox } from '../../payment/scripts/visa-data-token-checkbox';
import { VisaDataTokenTextService } from '../../payment/scripts/visa-data-token-text-service';
import { ApplePayService } from '../../payment/wallets/apple-pay-service';
import { GooglePayService } from '../../payment/wallets/google-pay-service';
import { Sample } from './sample';

/**
 * Shared by the providers of both components, so calling `set` on one would change several samples
 * at once.
 */
const [yes, no] = [signal(true), signal(false)];
/**
 * `has` switches three flags together, but `canAttemptGooglePay` is no in either case. The array
 * can go into `providers` as it is, since Angular flattens nested lists.
 */
const wallets = (has: typeof yes) => [
  { provide: ApplePayService, useValue: { shouldShowApplePayButton: has, isApplePayEnabled: has } },
  { provide: GooglePayService, useValue: { isGooglePayReady: has, canAttemptGooglePay: no } },
];
/**
 * One argument drives both the observable and the pricing signal, so the two can't disagree. The
 * amount, status and token are the same either way.
 */
const monthly = (isOffered: boolean) => ({
  provide: UpliftService,
  useValue: {
    isOffered$: of(isOffered),
    showFromPricing: signal(isOffered),
    orderAmount: signal(44_200),
    currentStatus: signal('TOKEN_AVAILABLE'),
    tokenAvailable: yes,
    // Does nothing, so choosing to pay monthly leaves `currentStatus` as it is.
    select: () => undefined,
    deselect: () => undefined,
  },
});

/**
 * A component of its own for the sake of its `providers`: on the section, they would apply to the
 * first sample too.
 */
@Component({
  selector: 'app-card-alone',
  imports: [PaymentMethods],
  providers: [wallets(no), monthly(false)],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-payment-methods />`,
})
class CardAlone {}

/** The modals for choosing how to pay on the older payment page. */
@Component({
  selector: 'app-ways-to-pay-section',
  imports: [CardAlone, PaymentMethods, Sample, UpliftDetails, VisaDataTokenCheckbox],
  providers: [
    wallets(yes),
    monthly(true),
    {
      provide: VisaDataTokenTextService,
      useValue: {
        checkboxText$: of('Let Visa use this purchase for offers that fit me.'),
        tooltipText$: of('You can change this at any time.'),
      },
    },
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="All that there is"><app-payment-methods /></app-sample>
    <app-sample name="A card alone"><app-card-alone /></app-sample>
    <app-sample name="Pay monthly"><booking-mobile-uplift-details /></app-sample>
    <app-sample name="Use of data"><shared-visa-data-token-checkbox /></app-sample>
  `,
})
export class WaysToPaySection {}
