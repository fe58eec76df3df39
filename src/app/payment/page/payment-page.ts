/*
 * Puts the classic form into the shared frame and leaves loading, paying and moving on to the base
 * class. The form appears once the visit has loaded, and the pay button once there is a form to
 * hand to it.
 */
import { ChangeDetectionStrategy, Component, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PayButton } from '../method/pay-button';
import { ClassicPayment } from './classic-payment';
import { PaymentFrame } from './payment-frame';
import { PaymentPageBase } from './payment-page-base';

/** The payment page for changes to a booked trip, and for new bookings while the redesigned page is switched off. */
@Component({
  selector: 'app-payment',
  imports: [ClassicPayment, IonContent, PayButton, PaymentFrame],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <app-payment-frame #frame [page]="this" (cardChosen)="form()?.takeCard($event)">
        @if (load.state() === 'ready') {
          <app-classic-payment
            [insuranceForm]="showInsuranceCard() ? insuranceForm : undefined"
            (insuranceScrollRequested)="frame.scrollToInsurance()"
          />
        }
        @if (form(); as paying) {
          <app-pay-button payButton [form]="paying" />
        }
      </app-payment-frame>
    </ion-content>
  `,
})
export class PaymentPage extends PaymentPageBase {
  /**
   * Undefined until the form is rendered. A card chosen before that has nobody to take it, hence
   * the `?.` in the template.
   */
  protected readonly form = viewChild(ClassicPayment);
}
