import type { ElementRef } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { ModifySearchContainer } from '../../booking/search/modify/modify-search-container';
import { searchInHeader } from '../../booking/search/modify/search-in-header';
import { InternationalService } from '../../booking/results/international-service';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import { FeatureFlag } from '../../core/model/feature-flag';
import { BrowserService } from '../../platform/browser/browser-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { getFareTypeLabel } from '../../core/model/flights/fare-type-label';
import { getJourneyFareType } from '../../core/model/flights/journey-fare-type';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { StoreService } from '../../core/state/store-service';
import { LoyaltyTierPipe } from '../../loyalty/loyalty-tier-pipe';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { Loading } from '../../ui/buttons/loading';
import { TopNavbar } from '../../ui/header/top-navbar';
import { LoadFailure } from '../../ui/page/load-failure';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { InternationalGovBanner } from '../../widgets/hero/international-gov-banner';
import { ModalService } from '../../ui/modal/modal-service';
import { HotelBreakdown } from '../amounts/hotel-breakdown';
import { PaymentPromoCodeCard } from '../amounts/payment-promo-code-card';
import { PaymentTicketSummary } from '../amounts/payment-ticket-summary';
import { TavroPointEarnBreakdown } from '../amounts/tavro-point-earn-breakdown';
import { TaxesAndFeesBreakdown } from '../amounts/taxes-and-fees-breakdown';
import { PaymentAmountBreakdownCard } from '../amounts/payment-amount-breakdown-card';
import { OwnPayButton } from '../method/own-pay-button';
import { PaymentMethodsV2 } from '../method/payment-methods-v2';
import { InsuranceCard } from '../protection/insurance-card';
import { InsuranceCardV2 } from '../protection/insurance-card-v2';
import { waysOnOffer } from '../method/ways-on-offer';
import { PayMonthly } from '../pay-monthly/pay-monthly';
import { UpliftFromPricing } from '../pay-monthly/uplift-from-pricing';
import { readDollars, readPoints } from '../purchase/amount-entry';
import { parseSummaryQueryParams } from '../summary/summary-flow';
import { SummaryMain } from '../summary/summary-main';
import { PaymentTimer } from '../summary/payment-timer';
import { CardOfferOnPage } from './card-offer-on-page';
import { PaymentPageBase } from './payment-page-base';
import { pickedWallet } from '../wallets/picked-wallet';
import { pointsEarned } from './points-earned';
import { PromoEntry } from './promo-entry';

const BREAKDOWNS = {
  taxesAndFees: { component: TaxesAndFeesBreakdown, modalName: 'taxes-and-fees-breakdown-modal' },
  hotel: { component: HotelBreakdown, modalName: 'hotel-breakdown-modal' },
  pointsEarned: { component: TavroPointEarnBreakdown, modalName: 'tavro-point-earn-breakdown-modal' },
};

/** Where a new booking is paid. */
@Component({
  selector: 'app-booking-payment',
  imports: [
    CardOfferOnPage,
    InsuranceCard,
    InsuranceCardV2,
    InternationalGovBanner,
    IonContent,
    LoadFailure,
    Loading,
    ModifySearchContainer,
    OwnPayButton,
    PaymentAmountBreakdownCard,
    PaymentMethodsV2,
    PaymentPromoCodeCard,
    PaymentTicketSummary,
    PaymentTimer,
    PayMonthly,
    Skeleton,
    Sky,
    SummaryMain,
    TopNavbar,
    UpliftFromPricing,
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
  protected readonly waysOnOffer = waysOnOffer();
  protected readonly pickedWallet = pickedWallet();
  private readonly promoCodes = inject(PromoCodeService);
  private readonly modals = inject(ModalService);
  private readonly tier = toSignal(inject(StoreService).loyaltyTierSubject);

  protected readonly timeRemaining = inject(PaymentTimerService).timeRemaining;
  protected readonly pointsEarned = pointsEarned();
  protected readonly tripFares = computed(() =>
    (this.payment.booking()?.journeys ?? [])
      .map((journey) => getFareTypeLabel(getJourneyFareType(journey), 'bundleSuffix'))
      .filter(Boolean)
      .join(' &<br> '),
  );
  protected readonly tierLabel = computed(() => {
    const name = new LoyaltyTierPipe().transform(this.tier()?.level);
    return name.startsWith('Tavry') ? name : 'Tavry Member';
  });
  protected readonly hasPromoDiscount = computed(() => {
    const { totalDiscountAmount, baseFareDiscountAmount } = this.promoCodes;
    return this.payment.discountAmount() > 0 || (totalDiscountAmount() > 0 && !baseFareDiscountAmount());
  });

  protected readonly summary = computed(() => parseSummaryQueryParams(this.query()));

  protected readonly isInsuranceCardNew = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.PaymentRedesignInsuranceCard);
  protected readonly insuranceCard = viewChild<ElementRef<HTMLElement>>('insuranceCard');
  protected readonly scrolling = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';
  private readonly browser = inject(BrowserService);

  protected openLink(url: string) {
    void this.browser.openPage(url);
  }

  protected applyPoints(text: string) {
    this.payment.updatePointsAndTotal(readPoints(text) ?? 0);
  }

  protected applyCredits(text: string) {
    this.payment.updateFlightCreditsAndTotal(readDollars(text) ?? 0);
  }

  protected async openBreakdown(kind: keyof typeof BREAKDOWNS) {
    const modal = await this.modals.createModalWithAnalyticsEvent(BREAKDOWNS[kind]);
    await modal.present();
  }
}
