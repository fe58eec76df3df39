import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, ElementRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, tap } from 'rxjs';
import { CurrentSpoilageService } from '../../core/booking/spoilage/current-spoilage-service';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import { Flows } from '../../core/model/booking/booking-codes';
import { includedPriorityBoarding, isBookingInternational } from '../../core/model/booking/booking-predicates';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import { wayOutOf } from '../../core/navigation/flow';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { BenefitsService } from '../../loyalty/benefits-service';
import { EditDriverModal } from '../../travel-commerce/cars/driver/edit-driver-modal';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { HotelCard } from '../../travel-commerce/hotels/stay/hotel-card';
import { TripSum } from '../../travel-commerce/trip-sum';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ScrollToInvalidControl } from '../../ui/form-field/scroll-to-invalid-control';
import { TopNavbar } from '../../ui/header/top-navbar';
import { ModalService } from '../../ui/modal/modal-service';
import { frozenWhile } from '../../ui/page/frozen-while';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { pageVisits } from '../../ui/page/page-visits';
import type { WayOn } from '../../ui/page/page-writes';
import { pageWrites } from '../../ui/page/page-writes';
import { Sky } from '../../ui/sky/sky';
import { InternationalGovBanner } from '../../widgets/hero/international-gov-banner';
import type { AddedHere } from '../../widgets/total-bar/total-bar';
import { TotalBar } from '../../widgets/total-bar/total-bar';
import { EditSearchService } from '../results/edit-search-service';
import { InternationalService } from '../results/international-service';
import { ModifySearchContainer } from '../search/modify/modify-search-container';
import { searchInHeader } from '../search/modify/search-in-header';
import { ExtrasCars } from './extras-cars';
import { ExtrasCarsSection } from './extras-cars-section';
import { ExtrasSaving } from './extras-saving';
import { ExtrasCard, ExtrasService } from './extras-service';
import { ExtrasVisits } from './extras-visit';
import { MobileExtrasService } from './mobile-extras-service';
import { PetcCard } from './pets/petc-card';
import { TqbyCard } from './priority/tqby-card';
import { TqbyService } from './priority/tqby-service';
import { OfopCard } from './refundable/ofop-card';
import { OfopService } from './refundable/ofop-service';
import { ExtrasTermsModal } from './terms/extras-terms-modal';

const NOT_SAVED = 'An error occurred while adding your extras. Please try again later.';
/** Cars and hotels count from the press on, so they need no save. */
const FLIGHT_EXTRAS_NOT_SAVED = "Your last changes to flight extras, such as pets or priority boarding, weren't saved.";

/** Offers extras for the flight: in a new booking, on a booked trip and after a flight change. */
@Component({
  selector: 'app-extras',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ExtrasCarsSection,
    HotelCard,
    InternationalGovBanner,
    IonContent,
    LoadState,
    ModifySearchContainer,
    OfopCard,
    PetcCard,
    ReactiveFormsModule,
    ScrollToInvalidControl,
    Sky,
    TopNavbar,
    TotalBar,
    TqbyCard,
  ],
  providers: [CurrentSpoilageService, ExtrasVisits, ExtrasCars, ExtrasSaving, { provide: ExtrasService, useClass: MobileExtrasService }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './extras-page.html',
})
export class ExtrasPage {
  protected readonly extras = inject(ExtrasService);
  protected readonly tqby = inject(TqbyService);
  protected readonly ofop = inject(OfopService);
  protected readonly searchForm = inject(EditSearchService);
  private readonly expedia = inject(ExpediaService);
  private readonly modals = inject(ModalService);
  private readonly router = inject(Router);
  private readonly navigation = inject(NavController);

  /** Includes the query. It changes between visits, because the outlet keeps the page. */
  protected readonly url = signal(this.router.url);
  protected readonly flow = this.extras.flow;
  protected readonly load = loadEachVisit(() => {
    this.url.set(this.router.url);
    return this.extras.initialize(this.url()).pipe(tap((visit) => !visit && void this.navigation.navigateRoot(this.wayOut())));
  });
  private readonly isShown = pageVisits().isShown;
  private readonly writes = pageWrites({ exist: this.extras.isUnsaved, notSaved: FLIGHT_EXTRAS_NOT_SAVED });
  protected readonly isSaving = this.writes.isBusy;

  protected readonly cards = ExtrasCard;
  private readonly hasSearchInHeader = searchInHeader();
  protected readonly showModifySearch = computed(() => this.hasSearchInHeader() && this.flow() === Flows.NewBooking);
  protected readonly needsApproval = inject(InternationalService).doesBookingRequireGovBanner;
  protected readonly isModify = computed(() => this.flow() === Flows.ModifyBooking);
  protected readonly isInternational = computed(() => isBookingInternational(this.extras.booking()));
  private readonly hasBenefitTqby = toSignal(inject(BenefitsService).hasBenefitTqby$);
  /** Not shown to travellers who already have priority boarding with their fare or status. */
  protected readonly showTqbyUpsell = computed(
    () => this.extras.isInTheMaking() && includedPriorityBoarding(this.extras.booking()) !== 'all' && !this.hasBenefitTqby(),
  );

  protected readonly displayHotel = computed(() => this.expedia.hotelsFF() && this.extras.isInTheMaking());
  private readonly cars = inject(TravelCommerceService);
  protected readonly isCarBusy = toSignal(this.cars.rentalCarLoading$);
  private readonly isSearchingCars = toSignal(this.cars.carAvailabilityLoading$);

  private readonly form = viewChild<ElementRef<HTMLFormElement>>('form');
  /** Whether the traveller wanted the hotels or the checkout, so that saving can continue there after missing details are filled in. */
  private leadsToHotels = false;

  protected readonly sum = inject(TripSum);
  protected readonly total = frozenWhile(
    this.writes.isBusy,
    computed(() => this.sum.soFar(this.extras.unsavedServices(), this.extras.committed())),
  );
  protected readonly added = computed((): AddedHere => ({
    label: this.isModify() || this.flow() === Flows.AdjustJourney ? 'Extras Difference' : 'Extras Total',
    dollars: this.extras.total(),
    creditWord: this.extras.hasSpoilage() && !this.extras.hasCarOnlyChanges() ? 'Partial Credit' : 'Credit',
  }));

  private readonly hotelCard = viewChild<HotelCard, ElementRef<HTMLElement>>(HotelCard, { read: ElementRef });
  private shownHotel?: unknown;

  constructor() {
    const behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';
    // Scrolls to the hotel that the traveller has just chosen, once no car results can appear above it and move it.
    afterRenderEffect(() => {
      const [hotel, card] = [this.expedia.selectedHotel(), this.hotelCard()];
      // Until the page is entered again, it still shows its state from the last visit.
      if (!hotel || !card || hotel === this.shownHotel || this.isSearchingCars() || !this.isShown()) return;
      this.shownHotel = hotel;
      card.nativeElement.scrollIntoView({ behavior, block: 'center' });
    });
    inject(ExtrasCars)
      .missingDriverInfo$.pipe(filter(this.isShown), takeUntilDestroyed())
      .subscribe(() => void this.onOpenDriverModal(true));
  }

  /** Where Back leads when there is no page behind this one, and where travellers go whose trip isn't here. */
  protected wayOut() {
    return wayOutOf(this.url(), this.extras.booking());
  }

  protected continueToCheckout() {
    this.leadsToHotels = false;
    this.submit();
  }

  protected continueToHotels() {
    this.leadsToHotels = true;
    this.submit();
  }

  /** Submits this page's own form: the page of a new booking stays in the document while the same trip is being changed. */
  private submit() {
    this.form()?.nativeElement.requestSubmit();
  }

  protected save() {
    const done = this.leadsToHotels ? () => this.openHotels() : () => this.extras.goToNextPage();
    this.writes.run(this.extras.saveExtras(), { done, failed: NOT_SAVED });
  }

  protected readonly beforeLogin = (logIn: WayOn) => {
    if (!this.extras.isUnsaved()) void logIn();
    else this.writes.run(this.extras.saveExtras(), { done: logIn, failed: NOT_SAVED });
  };

  private openHotels() {
    const queryParams = this.flow() === Flows.QuickEdit ? { flow: Flows.QuickEdit } : {};
    return this.router.navigate([MobileBookingRoutes.Hotels], { queryParams });
  }

  /** Asks for the driver's details. With `validateOnOpen`, a save was interrupted for them and continues afterwards. */
  protected async onOpenDriverModal(validateOnOpen = false) {
    const modal = await this.modals.createModalWithAnalyticsEvent({
      component: EditDriverModal,
      componentProps: { validateOnOpen, continueToCheckout: () => this.submit() },
      modalName: 'editDriverModal',
    });
    await modal.present();
  }

  protected async petTermsClicked() {
    const modal = await this.modals.createModalWithAnalyticsEvent({
      component: ExtrasTermsModal,
      componentProps: { ssrCodes: [SsrCode.PetInCabin], title: 'Pet In Cabin Terms & Conditions' },
      modalName: 'petTermsAndConditionsModal',
    });
    await modal.present();
  }
}
