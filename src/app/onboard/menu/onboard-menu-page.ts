/*
 * Puts the menu together and connects it with scrolling and with the offer of a card. The lists
 * are constants, while the offer comes from the store and each visit asks anew whether the device
 * is connected on board. The methods move the content to a given position, record where it came to
 * rest, and open the application link that fits the connection.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { switchMap } from 'rxjs';
import { SharedLinks } from '../../core/config/shared-links';
import { StoreService } from '../../core/state/store-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { ButtonsSecondaryDark } from '../../ui/buttons/buttons-secondary-dark';
import { RaisedMarks } from '../../ui/format/raised-marks';
import { TopNavbar } from '../../ui/header/top-navbar';
import { pageVisits } from '../../ui/page/page-visits';
import { OnboardNetworkService } from '../portal/onboard-network-service';
import { BitesLegend } from './bites-legend';
import { BundleCard } from './bundle-card';
import { bundles } from './menu-lists';
import { OnTheHouseBanner } from './on-the-house-banner';
import { OnboardMenuHeader } from './onboard-menu-header';
import type { ScrollTab } from './scroll-tabs';
import { ScrollTabs } from './scroll-tabs';
import { SpecialOffer } from './special-offer';
import { ThreeAcrossDrinks } from './three-across-drinks';
import { ThreeAcrossSnackBoxes } from './three-across-snack-boxes';
import { ThreeAcrossSnacks } from './three-across-snacks';

const SCROLL_MILLIS = 500;

/** The food and drinks on board. The whole menu is part of the app, so that the page opens without any network. */
@Component({
  selector: 'booking-mobile-onboard-menu',
  imports: [
    BitesLegend,
    BundleCard,
    ButtonsSecondaryDark,
    IonContent,
    OnboardMenuHeader,
    OnTheHouseBanner,
    RaisedMarks,
    ScrollTabs,
    SpecialOffer,
    ThreeAcrossDrinks,
    ThreeAcrossSnackBoxes,
    ThreeAcrossSnacks,
    TopNavbar,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './onboard-menu-page.html',
})
export class OnboardMenuComponent {
  private readonly portal = inject(OnboardNetworkService);
  private readonly browser = inject(BrowserService);
  /**
   * Only available once the view has been created; reading it earlier throws an error.
   */
  private readonly content = viewChild.required(IonContent);

  /**
   * Each id has to exist as an element on the page. The first five come from the menu lists, and
   * 'snack-boxes' is the host of ThreeAcrossSnackBoxes. Order matters too: ScrollTabs marks the
   * first tab at the start and the last one at the end of the page.
   */
  protected readonly scrollTabs: readonly ScrollTab[] = [
    { name: 'Soda & Juice', id: 'soda-juice' },
    { name: 'Beer & Wine', id: 'beer-wine' },
    { name: 'Liquor & Cocktails', id: 'liquor-cocktails' },
    { name: 'Snacks', id: 'snacks' },
    { name: 'Premium Snacks', id: 'premium-snacks' },
    { name: 'Snack Boxes', id: 'snack-boxes' },
    { name: 'Bundles', id: 'bundles' },
  ];
  protected readonly bundles = bundles;
  protected readonly winePartner = SharedLinks.WinePartnerLink;
  protected readonly currentScrollEnd = signal(0);

  /**
   * Undefined until the store emits an offer, hence the optional access wherever it is read.
   */
  private readonly offer = toSignal(inject(StoreService).barclaysOffering$);
  protected readonly termsLink = computed(() => this.offer()?.termsAndConditionsUrl);
  private readonly isOnboardConnection = signal(false);

  constructor() {
    // Entering again drops the stream of the previous visit, so two never write at once.
    // `takeUntilDestroyed` comes last so that it ends the inner stream as well. Null means that
    // there is no flight, and thus no connection on board.
    pageVisits()
      .entered$.pipe(
        switchMap(() => this.portal.getOnboardProgressInfo()),
        takeUntilDestroyed(),
      )
      .subscribe((flight) => this.isOnboardConnection.set(!!flight));
  }

  protected scrollTo(offset: number) {
    void this.content().scrollToPoint(0, offset, SCROLL_MILLIS);
  }

  /**
   * Ionic hands out the element that really scrolls only through a promise, so the position is
   * read a moment after the event.
   */
  protected async handleScrollEnd() {
    this.currentScrollEnd.set((await this.content().getScrollElement()).scrollTop);
  }

  /** On board the card's own website can't be reached, only one that the aircraft allows. */
  protected openLink() {
    const { inflightApplyUrl, applyNowUrl } = this.offer() ?? {};
    // There is no fallback from one link to the other. On board with `inflightApplyUrl` null,
    // nothing opens, even if `applyNowUrl` is set.
    const link = this.isOnboardConnection() ? inflightApplyUrl : applyNowUrl;
    if (link) void this.browser.openPage(link);
  }
}
