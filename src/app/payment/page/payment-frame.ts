/*
 * Arranges what the payment pages have in common around the form and the button that they pass in.
 * The page comes in as an input, and its address decides the summary and the lines of the costs,
 * while the amounts come from the payment service. Nearly everything here is a signal derived from
 * those two, so the view follows when a new visit changes the address or an edit changes the
 * price. The public methods let the page around it find out where the traveller is and scroll to
 * what still needs an answer; they measure at the moment of the call.
 */
import { NgTemplateOutlet } from '@angular/common';
import type { ElementRef } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, inject, input, output, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { InternationalService } from '../../booking/results/international-service';
import { ModifySearchContainer } from '../../booking/search/modify/modify-search-container';
import { searchInHeader } from '../../booking/search/modify/search-in-header';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import { FeatureFlag } from '../../core/model/feature-flag';
import { getFareTypeLabel } from '../../core/model/flights/fare-type-label';
import { getJourneyFareType } from '../../core/model/flights/journey-fare-type';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { StoreService } from '../../core/state/store-service';
import { LoyaltyTierPipe } from '../../loyalty/loyalty-tier-pipe';
import { BrowserService } from '../../platform/browser/browser-service';
import { PlatformService } from '../../platform/device/platform-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Loading } from '../../ui/buttons/loading';
import { TopNavbar } from '../../ui/header/top-navbar';
import { ModalService } from '../../ui/modal/modal-service';
import { LoadFailure } from '../../ui/page/load-failure';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { InternationalGovBanner } from '../../widgets/hero/international-gov-banner';
import { TotalBar } from '../../widgets/total-bar/total-bar';
import { HotelBreakdown } from '../amounts/hotel-breakdown';
import { PaymentAmountBreakdownCard } from '../amounts/payment-amount-breakdown-card';
import { PaymentTicketSummary } from '../amounts/payment-ticket-summary';
import { PaymentTotalDueCard } from '../amounts/payment-total-due-card';
import { TavroPointEarnBreakdown } from '../amounts/tavro-point-earn-breakdown';
import { TaxesAndFeesBreakdown } from '../amounts/taxes-and-fees-breakdown';
import { TripTotalLine } from '../amounts/trip-total-line';
import type { PaymentDetailsModalResult } from '../card/payment-details';
import { pickedWallet } from '../method/picked-wallet';
import { InsuranceCard } from '../protection/insurance-card';
import { InsuranceCardV2 } from '../protection/insurance-card-v2';
import { PaymentService } from '../purchase/payment-service';
import { DontPayAgain } from '../submission/dont-pay-again';
import { OpenLines } from '../summary/open-lines';
import { PaymentTimer } from '../summary/payment-timer';
import { SummaryMain } from '../summary/summary-main';
import { CardOfferOnPage } from './card-offer-on-page';
import { CardOfferVisit } from './card-offer-visit';
import { Discounts } from './discounts';
import { costsOnShow, summaryOnShow } from './on-show';
import type { PaymentPageBase } from './payment-page-base';
import { pointsEarned } from './points-earned';
import { isAtSection } from './section-scroll';

/**
 * An entry goes to the modal service as it is, so its fields have to keep these names. The keys
 * are the kinds that `openBreakdown` accepts.
 */
const BREAKDOWNS = {
  taxesAndFees: { component: TaxesAndFeesBreakdown, modalName: 'taxes-and-fees-breakdown-modal' },
  hotel: { component: HotelBreakdown, modalName: 'hotel-breakdown-modal' },
  pointsEarned: { component: TavroPointEarnBreakdown, modalName: 'tavro-point-earn-breakdown-modal' },
};

/**
 * What all payment pages show: the payment form, which is passed in as content, and the amount due in the page's bar, with the button that
 * is passed in marked `payButton`. What is bought is above the form, or below the amount due on a desktop.
 */
@Component({
  selector: 'app-payment-frame',
  imports: [
    ButtonsPrimary,
    CardOfferOnPage,
    CardOfferVisit,
    Discounts,
    DontPayAgain,
    InsuranceCard,
    InsuranceCardV2,
    InternationalGovBanner,
    LoadFailure,
    Loading,
    ModifySearchContainer,
    NgTemplateOutlet,
    OpenLines,
    PaymentAmountBreakdownCard,
    PaymentTicketSummary,
    PaymentTimer,
    PaymentTotalDueCard,
    Skeleton,
    Sky,
    SummaryMain,
    TopNavbar,
    TotalBar,
    TripTotalLine,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'page' },
  templateUrl: './payment-frame.html',
  styleUrl: './payment-frame.css',
})
export class PaymentFrame {
  /**
   * Angular throws if a required input is read before it is set, for example in the constructor.
   * The computed signals below may use it because they don't run until they are read.
   */
  readonly page = input.required<PaymentPageBase>();
  /**
   * Whether the page passes in a trip total, marked `tripTotal`, to replace the costs and the bar. It is beside the rest, or below it on
   * a small screen.
   */
  readonly hasTripTotal = input(false);

  /** The member was granted the airline's card and has chosen what to pay with. */
  readonly cardChosen = output<PaymentDetailsModalResult>();

  /**
   * Undefined while the template doesn't render the offer. The two signals below then give false,
   * so nothing is approved or locked.
   */
  private readonly cardOffer = viewChild(CardOfferVisit);
  readonly isNewCardApproved = computed(() => !!this.cardOffer()?.isApproved());
  protected readonly locksProtection = computed(() => !!this.cardOffer()?.locksProtection());

  protected readonly payment = inject(PaymentService);
  protected readonly hotel = inject(ExpediaService).selectedHotel;
  protected readonly needsApproval = inject(InternationalService).doesBookingRequireGovBanner;
  private readonly modals = inject(ModalService);
  private readonly browser = inject(BrowserService);
  private readonly tier = toSignal(inject(StoreService).loyaltyTierSubject);

  protected readonly isCompact = inject(PlatformService).compactViewport;
  /**
   * At most one of this and `isTripBeside` is true, since one needs a trip total and the other its
   * absence. Both are false on a small screen without a trip total, and on a large one with it.
   */
  protected readonly isTotalBelow = computed(() => this.hasTripTotal() && this.isCompact());
  /** What is bought is below the amount due, and not above the form. */
  protected readonly isTripBeside = computed(() => !this.isCompact() && !this.hasTripTotal());
  private readonly hasSearch = searchInHeader();
  protected readonly showModifySearch = computed(() => this.hasSearch() && this.payment.isNewBooking());
  protected readonly timeRemaining = inject(PaymentTimerService).timeRemaining;
  /**
   * Called while the fields are set up because it injects services. Its value is undefined while
   * the points are being estimated, null after a failure and 0 if there is nothing to earn, so a
   * check for a falsy value would mix up three cases.
   */
  protected readonly pointsEarned = pointsEarned();
  /**
   * Names a fare once, however many journeys have it: the labels A, A and B become "A &<br> B".
   * Journeys without a label are left out, and without a booking the text is empty. The separator
   * is markup, so the text has to be bound as HTML for the line to break.
   */
  protected readonly tripFares = computed(() => {
    const { journeys = [] } = this.payment.booking() ?? {};
    const fares = journeys.map((journey) => getFareTypeLabel(getJourneyFareType(journey), 'bundleSuffix'));
    return [...new Set(fares)].filter(Boolean).join(' &<br> ');
  });
  /**
   * A name that doesn't begin with the programme's own word gives way to the general label, so the
   * text fits travellers without such a tier too.
   */
  protected readonly tierLabel = computed(() => {
    const name = new LoyaltyTierPipe().transform(this.tier()?.level);
    return name.startsWith('Tavry') ? name : 'Tavry Member';
  });
  protected readonly showsCosts = computed(() => !this.hasTripTotal() && this.payment.paymentRequired());

  /**
   * Reads the address from the page's signal and not from the router. A page that is kept alive
   * sets that signal on a new visit, which recalculates both this and `costs`.
   */
  protected readonly summary = computed(() => summaryOnShow(this.page().url()));
  /**
   * The payment counts as a change as soon as there is an original booking to compare with.
   */
  protected readonly costs = computed(() =>
    costsOnShow(this.page().url(), { isChange: !!this.payment.originalBooking(), taxes: this.payment.taxesAndFeesTotal() }),
  );

  protected readonly isInsuranceCardNew = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.PaymentRedesignInsuranceCard);
  private readonly insuranceCard = viewChild<ElementRef<HTMLElement>>('insuranceCard');
  private readonly totalBelow = viewChild<ElementRef<HTMLElement>>('totalBelow');
  private readonly discounts = viewChild(Discounts);
  /**
   * Decided once, when the frame is created, and used for scrolling to trip protection and to the
   * promo code.
   */
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';
  protected readonly walletName = pickedWallet();

  /** Whether the traveller is at this part of the page. A part behind the bar with the total doesn't count. */
  isAt(part: HTMLElement) {
    // The total at the bottom covers part of the window, so what the traveller can see ends at its
    // upper edge. If it isn't rendered, the height of the window is the limit.
    const end = this.totalBelow()?.nativeElement.getBoundingClientRect().top ?? innerHeight;
    return isAtSection(part.getBoundingClientRect(), end);
  }

  /**
   * Without the card there is no question to go to, so this is true and gives no reason to scroll.
   */
  isAtInsurance() {
    const card = this.insuranceCard()?.nativeElement;
    return !card || this.isAt(card);
  }

  /** Shows the question about trip protection from its beginning, and lets screen readers read it. */
  scrollToInsurance() {
    // Focusing an element normally scrolls to it at once, which would interfere with the smooth
    // scrolling that has just begun. Hence `preventScroll`. If the card isn't rendered, nothing
    // happens.
    const card = this.insuranceCard()?.nativeElement;
    card?.scrollIntoView({ behavior: this.behavior, block: 'start' });
    card?.querySelector('input')?.focus({ preventScroll: true });
  }

  showPromoCode() {
    // Does nothing while the discounts aren't rendered.
    this.discounts()?.showPromoCode(this.behavior);
  }

  protected openLink(url: string) {
    void this.browser.openPage(url);
  }

  protected async openBreakdown(kind: keyof typeof BREAKDOWNS) {
    const modal = await this.modals.createModalWithAnalyticsEvent(BREAKDOWNS[kind]);
    await modal.present();
  }
}
