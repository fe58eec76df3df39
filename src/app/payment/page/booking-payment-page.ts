import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { InternationalService } from '../../booking/results/international-service';
import { EditSearchService } from '../../booking/results/edit-search-service';
import { PaymentPageBase } from './payment-page-base';

/** Where a new booking is paid. */
@Component({
  selector: 'app-booking-payment',
  imports: [IonContent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './booking-payment-page.html',
})
export class BookingPaymentPage extends PaymentPageBase {}
