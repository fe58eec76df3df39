import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, output } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { Flows } from '../../core/model/booking/booking-codes';
import { FeatureFlag } from '../../core/model/feature-flag';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import type { RentalTermsData } from '../../travel-commerce/cars/booked/terms-and-conditions';
import { TermsAndConditions } from '../../travel-commerce/cars/booked/terms-and-conditions';
import { DatepickerButton } from '../../travel-commerce/cars/dates/datepicker-button';
import type { CarRentalDatesValue } from '../../travel-commerce/cars/dates/edit-dates-and-guest-form';
import { EditDatesAndGuestForm } from '../../travel-commerce/cars/dates/edit-dates-and-guest-form';
import type { CarRentalDatesDialogData } from '../../travel-commerce/cars/dates/edit-dates-and-guest-modal';
import { EditDatesAndGuestModal } from '../../travel-commerce/cars/dates/edit-dates-and-guest-modal';
import { CarRentalCard } from '../../travel-commerce/cars/offer/car-rental-card';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { heightBeforeReload } from '../../ui/height-before-reload';
import { DialogService } from '../../ui/modal/dialog-service';
import { LoadFailure } from '../../ui/page/load-failure';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { MobileCarousel } from '../../ui/slides/mobile-carousel';
import { ExtrasCars } from './extras-cars';

const HEADER = 'Rent a car? Easy.';
const SUBHEADER = 'Get the best rates and guaranteed availability when you book a car with your flight.';

/** Offers rental cars for the days of the trip, or asks for other days if there are none. */
@Component({
  selector: 'app-extras-cars-section',
  imports: [CarRentalCard, DatepickerButton, EditDatesAndGuestForm, LoadFailure, MobileCarousel, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'grid grid-cols-1',
    '[class.hidden]': '!extrasCars.isSupported() && !extrasCars.hasFailed() && !isSearching()',
    '[style.min-height.px]': 'isSearching() ? heightBefore : null',
  },
  template: `
    @if (isFinderShown()) {
      <shared-edit-dates-and-guest-form
        isCarAvailabilityFinder
        [stationCode]="dates().stationCode"
        [startDate]="dates().pickUp"
        [endDate]="dates().dropOff"
        [loading]="isSearching()"
        (formSubmitEmitter)="extrasCars.searchOtherDates($event)"
      />
    } @else {
      <section class="card flow-root border-2 border-transparent pb-0!" aria-labelledby="rental-cars">
        <h2 id="rental-cars" class="text-[1.0625rem] leading-6">{{ texts().header }}</h2>
        <p class="mt-1 mb-3 text-sm text-muted">{{ texts().subheader }}</p>
        @if (isSearching()) {
          <shared-mobile-carousel class="-mb-4" cardWidth="282" gapWidth="8" disableScroll>
            <app-skeleton header-cta width="200px" height="1.75rem" label="Searching for cars" />
            @for (card of [1, 2]; track card) {
              <shared-car-rental-card carousel-cards loader />
            }
          </shared-mobile-carousel>
        } @else if (extrasCars.hasFailed()) {
          <app-load-failure text="We couldn't load the rental cars." (again)="extrasCars.searchAgain()" />
        } @else {
          <shared-mobile-carousel
            #carousel
            class="-mb-4"
            cardWidth="282"
            gapWidth="8"
            [initialCardIndex]="extrasCars.selectedIndex()"
            [parentPageLoading]="false"
            [disableScroll]="!!selectedCar()"
          >
            <shared-datepicker-button
              header-cta
              [startDate]="dates().pickUp"
              [endDate]="dates().dropOff"
              (editDatesClicked)="openEditTCDatesAndGuestModal()"
            />
            @for (car of extrasCars.offers(); track car.key) {
              <shared-car-rental-card
                carousel-cards
                class="snap-center"
                [car]="car"
                [startDate]="dates().pickUp"
                [endDate]="dates().dropOff"
                [discounts]="savings()"
                [cardRedesignEnabled]="isRedesigned()"
                (carAdded)="carousel.scrollToCard($index)"
                (openTermsAndConModal)="onOpenTermsAndConModal()"
                (openDriverModal)="openDriverModal.emit()"
              />
            }
          </shared-mobile-carousel>
        }
      </section>
    }
  `,
})
export class ExtrasCarsSection {
  protected readonly extrasCars = inject(ExtrasCars);
  private readonly cars = inject(TravelCommerceService);
  private readonly dialogs = inject(DialogService);
  private readonly flags = inject(FeatureFlagService);
  private readonly destroyRef = inject(DestroyRef);

  readonly flow = input.required<Flows>();

  readonly openDriverModal = output();

  /** A chosen car's card is taller than the others. */
  protected readonly heightBefore = heightBeforeReload('extras-cars');
  protected readonly selectedCar = toSignal(this.cars.selectedCar$);
  protected readonly savings = toSignal(this.cars.carSavingsPrices$);
  protected readonly isFinderShown = toSignal(this.cars.showCarAvailabilityFinder$);
  protected readonly isSearching = toSignal(this.cars.carAvailabilityLoading$, { initialValue: true });
  protected readonly dates = toSignal(
    this.cars.carAvailabilityRequestSubject$.pipe(
      map((request) => {
        const [pickUp, dropOff] = request?.requestList[0].locationAvailabilityList ?? [];
        return { stationCode: pickUp?.locationCode, pickUp: pickUp?.usageDate, dropOff: dropOff?.usageDate };
      }),
    ),
    { requireSync: true },
  );

  // These experiments only run on new bookings.
  private readonly isNewBooking = computed(() => this.flow() === Flows.NewBooking);
  private readonly hasNewCards = this.flags.isEnabledSignal(FeatureFlag.RentalCarCardRedesign);
  protected readonly isRedesigned = computed(() => this.isNewBooking() && this.hasNewCards());
  private readonly newTexts = this.flags.getFeatureFlagValueSignal<{ header?: string; subheader?: string }>(
    FeatureFlag.RentalCarHeadersTest,
  );
  protected readonly texts = computed(() => {
    const { header, subheader } = (this.isNewBooking() && this.newTexts()) || {};
    return { header: header?.trim() ? header : HEADER, subheader: subheader?.trim() ? subheader : SUBHEADER };
  });

  protected onOpenTermsAndConModal() {
    const data = { termsAndConditions: this.cars.getTermsAndConditions() } as RentalTermsData;
    this.dialogs.open(TermsAndConditions, { title: 'termsAndConditionsModal', data });
  }

  protected openEditTCDatesAndGuestModal() {
    const { stationCode, pickUp, dropOff } = this.dates();
    const data: CarRentalDatesDialogData = {
      stationCode,
      startDate: pickUp,
      endDate: dropOff,
      loading$: this.cars.carAvailabilityLoading$,
    };
    const dialog = this.dialogs.open<CarRentalDatesValue>(EditDatesAndGuestModal, { title: 'editDatesAndGuestModal', data });
    dialog.closed.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((dates) => dates && this.extrasCars.searchOtherDates(dates));
  }
}
