import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { OwnPayButton } from '../method/own-pay-button';
import { PaymentMethodsV2 } from '../method/payment-methods-v2';
import { waysOnOffer } from '../method/ways-on-offer';
import { PayMonthly } from '../pay-monthly/pay-monthly';
import { UpliftFromPricing } from '../pay-monthly/uplift-from-pricing';
import { PaymentFrame } from './payment-frame';
import { PaymentPageBase } from './payment-page-base';

/** Where a new booking is paid. */
@Component({
  selector: 'app-booking-payment',
  imports: [IonContent, OwnPayButton, PaymentFrame, PaymentMethodsV2, PayMonthly, UpliftFromPricing],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './booking-payment-page.html',
})
export class BookingPaymentPage extends PaymentPageBase {
  protected readonly waysOnOffer = waysOnOffer();
}
