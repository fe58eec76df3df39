import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModifySearchContainer } from '../../booking/search/modify/modify-search-container';
import { searchInHeader } from '../../booking/search/modify/search-in-header';
import { InternationalService } from '../../booking/results/international-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { Loading } from '../../ui/buttons/loading';
import { TopNavbar } from '../../ui/header/top-navbar';
import { LoadFailure } from '../../ui/page/load-failure';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { InternationalGovBanner } from '../../widgets/hero/international-gov-banner';
import { PaymentAmountBreakdownCard } from '../amounts/payment-amount-breakdown-card';
import { PaymentMethodsV2 } from '../method/payment-methods-v2';
import { readDollars, readPoints } from '../purchase/amount-entry';
import { PaymentPageBase } from './payment-page-base';
import { PromoEntry } from './promo-entry';

/** Where a new booking is paid. */
@Component({
  selector: 'app-booking-payment',
  imports: [
    InternationalGovBanner,
    IonContent,
    LoadFailure,
    Loading,
    ModifySearchContainer,
    PaymentAmountBreakdownCard,
    PaymentMethodsV2,
    Skeleton,
    Sky,
    TopNavbar,
  ],
  providers: [PromoEntry],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './booking-payment-page.html',
})
export class BookingPaymentPage extends PaymentPageBase {
  protected readonly hotel = inject(ExpediaService).selectedHotel;
  protected readonly needsApproval = inject(InternationalService).doesBookingRequireGovBanner;
  protected readonly showModifySearch = searchInHeader();
  protected readonly promo = inject(PromoEntry);

  protected applyPoints(text: string) {
    this.payment.updatePointsAndTotal(readPoints(text) ?? 0);
  }

  protected applyCredits(text: string) {
    this.payment.updateFlightCreditsAndTotal(readDollars(text) ?? 0);
  }
}
