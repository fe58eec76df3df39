import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map, of, switchMap, take, takeUntil, tap, timeout } from 'rxjs';
import { CartEvents } from '../../../core/analytics/cart/cart-events';
import { TripInHand } from '../../../core/booking/trip-in-hand';
import type { Booking } from '../../../core/model/booking/booking';
import { journeyKeysOf } from '../../../core/model/booking/booking-keys';
import { nextStep, wayOutOf } from '../../../core/navigation/flow';
import { MobileBookingRoutes } from '../../../core/navigation/routes';
import { StoreService } from '../../../core/state/store-service';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { Spinner } from '../../../ui/buttons/spinner';
import { TopNavbar } from '../../../ui/header/top-navbar';
import { DialogService } from '../../../ui/modal/dialog-service';
import { FlowNavigation } from '../../../ui/page/flow-navigation';
import { loadEachVisit } from '../../../ui/page/load-each-visit';
import { LoadState } from '../../../ui/page/load-state';
import { pageVisits } from '../../../ui/page/page-visits';
import { pageWrites } from '../../../ui/page/page-writes';
import { Sky } from '../../../ui/sky/sky';
import { TotalBar } from '../../../widgets/total-bar/total-bar';
import { ChosenExtras } from '../../chosen-extras';
import { TripSum } from '../../trip-sum';
import { ExpediaService } from '../expedia-service';
import type { HotelProperty } from '../hotel-property';
import { HotelSearchService } from '../hotel-search-service';
import type { PriceCheckResult } from '../price-check';
import type { HotelPriceCheckModalData } from '../stay/price-check-modal';
import { PriceCheckModal } from '../stay/price-check-modal';
import { HotelSession } from './hotel-session';
import { HotelsAvailability } from './hotels-availability';

const SCROLL_MILLIS = 400;
/** The names of the cities load when the app starts. */
const NAMES_PATIENCE_MILLIS = 2000;

/** Lets the traveller add a hotel room to a new booking. Checks its price again before moving on. */
@Component({
  selector: 'booking-mobile-hotels',
  imports: [ButtonsLoading, ButtonsSecondary, HotelsAvailability, IonContent, LoadState, Sky, Spinner, TopNavbar, TotalBar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './hotels-page.html',
})
export class HotelsPage {
  protected readonly expedia = inject(ExpediaService);
  protected readonly sum = inject(TripSum);
  private readonly search = inject(HotelSearchService);
  private readonly session = inject(HotelSession);
  private readonly tripInHand = inject(TripInHand);
  private readonly store = inject(StoreService);
  private readonly cart = inject(CartEvents);
  private readonly extras = inject(ChosenExtras);
  private readonly dialogs = inject(DialogService);
  private readonly router = inject(Router);
  private readonly navigation = inject(NavController);
  private readonly flowNavigation = inject(FlowNavigation);

  private readonly content = viewChild.required(IonContent);

  /** Includes the query, which identifies a quick edit. */
  protected readonly url = signal(this.router.url);
  private readonly navigationRoute = computed(() => {
    const step = nextStep(this.url(), { balanceDue: 0 });
    return typeof step === 'string' ? MobileBookingRoutes.Extras : step.route;
  });
  protected readonly buttonText = computed(() =>
    this.navigationRoute() === (MobileBookingRoutes.Extras as string) ? 'Continue to Extras' : 'Continue to Checkout',
  );

  /** The journeys whose hotels are shown; empty until they are known. */
  protected readonly trip = signal('');
  protected readonly load = loadEachVisit(() => {
    this.url.set(this.router.url);
    // The outlet keeps the page alive, so it may be shown again for another trip.
    if (this.trip() !== journeyKeysOf(this.store.snapshot().booking)) this.trip.set('');
    const names$ = this.store.primaryResources$.pipe(take(1), timeout({ first: NAMES_PATIENCE_MILLIS, with: () => of(null) }));
    return forkJoin([this.tripInHand.read(), this.expedia.initSelectedHotel(), names$]).pipe(
      map(([booking]) => booking),
      tap((booking) => this.show(booking)),
    );
  });
  protected readonly roomPrice = computed(() => this.expedia.selectedHotel()?.selectedRoom?.totalInclusivePrice ?? 0);
  private readonly checks = pageWrites();
  protected readonly isChecking = this.checks.isBusy;

  constructor() {
    const { entered$, left$ } = pageVisits();
    entered$
      .pipe(
        switchMap(() => this.session.manageNavSession().pipe(takeUntil(left$))),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  /** Where Back leads when there is no page behind this one. */
  protected wayOut() {
    return wayOutOf(this.url(), this.store.snapshot().booking);
  }

  /** Also called when the traveller reserves a room. */
  protected onContinue() {
    void this.content().scrollToTop(SCROLL_MILLIS);
    const hotel = this.expedia.selectedHotel();
    if (!hotel?.selectedRoom) return void this.goOn();
    this.checks.run(this.expedia.checkPrice(hotel.selectedRoom.priceCheckLink), {
      done: (result) => (result.isAvailable ? this.takeHotelAlong() : this.askAboutChange(result, hotel)),
      failed: "We couldn't check the price of your room. Please try again.",
    });
  }

  /** Rooms are sold only with a new booking. */
  private show(booking: Booking | null) {
    if (!booking?.journeys.length) return void this.navigation.navigateRoot(this.wayOut());
    if (!this.expedia.hotelsFF() || booking.recordLocator) return void this.goOn(true);
    this.trip.set(journeyKeysOf(booking));
  }

  private askAboutChange(result: Exclude<PriceCheckResult, { isAvailable: true }>, hotel: HotelProperty) {
    const data: HotelPriceCheckModalData = {
      ...('newPrice' in result && { new_price: result.newPrice, old_price: result.oldPrice }),
      sold_out: result.status === 'sold_out',
      hotel_name: hotel.propertyName,
      confirmPriceChange: () => {
        this.dialogs.closeAll();
        this.expedia.updateWithPriceCheckData(result.data);
        void this.takeHotelAlong();
      },
      cancelPriceChange: () => {
        this.dialogs.closeAll();
        this.expedia.clearSelectedHotel();
        this.search.refreshHotelsAvailability();
      },
      cancelAndContinue: () => {
        this.dialogs.closeAll();
        this.expedia.clearSelectedHotel();
        void this.goOn();
      },
    };
    this.dialogs.open(PriceCheckModal, { title: 'hotelPriceCheckModal', data });
  }

  private takeHotelAlong() {
    this.sendHotelAnalyticsEvent();
    return this.goOn();
  }

  private sendHotelAnalyticsEvent() {
    const { booking } = this.store.snapshot();
    if (!booking) return;
    this.cart.sendExtrasAddToCartEvent(booking, {
      car: this.extras.getCar(),
      ofopPrice: this.extras.ofopPrice(),
      tqby: this.extras.tqby(),
      hotel: this.expedia.selectedHotel(),
    });
  }

  private goOn(isSkipped = false) {
    return this.flowNavigation.open({ route: this.navigationRoute(), keepQuery: false }, { isSkipped });
  }
}
