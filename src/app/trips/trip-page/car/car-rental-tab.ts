import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, linkedSignal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { isTravelProBooking } from '../../../core/model/booking/booking-predicates';
import { PlatformService } from '../../../platform/device/platform-service';
import type { CarAvailabilityItem } from '../../../travel-commerce/api/car-availability';
import { CarRentalDetails } from '../../../travel-commerce/cars/booked/car-rental-details';
import { DatepickerButton } from '../../../travel-commerce/cars/dates/datepicker-button';
import type { CarRentalDatesValue } from '../../../travel-commerce/cars/dates/edit-dates-and-guest-form';
import { EditDatesAndGuestForm } from '../../../travel-commerce/cars/dates/edit-dates-and-guest-form';
import type { CarRentalDatesDialogData } from '../../../travel-commerce/cars/dates/edit-dates-and-guest-modal';
import { EditDatesAndGuestModal } from '../../../travel-commerce/cars/dates/edit-dates-and-guest-modal';
import { CarRentalCard } from '../../../travel-commerce/cars/offer/car-rental-card';
import { Chevron } from '../../../ui/icons/chevron';
import { DialogService } from '../../../ui/modal/dialog-service';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import { MobileCarousel } from '../../../ui/slides/mobile-carousel';
import { isAnyFlightLost } from '../../trip/lost-flights';
import { ConfirmationCode } from '../confirmation-code';
import { EditTrip } from '../edit-trip';
import { CAR_CHANGE, LoginFirst } from '../flight/login-first';
import { ManageTripService } from '../manage-trip-service';
import { carouselPages } from './car-pages';
import { CarRentalOffers } from './car-rental-offers';
import { TripCar } from './trip-car';

/** Shows the trip's rental car, or the cars that can be added. */
@Component({
  selector: 'shared-manage-trip-car-rental-tab',
  imports: [
    CarRentalCard,
    CarRentalDetails,
    Chevron,
    ConfirmationCode,
    DatepickerButton,
    EditDatesAndGuestForm,
    MobileCarousel,
    NgTemplateOutlet,
    Skeleton,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex min-w-0 flex-col gap-3' },
  templateUrl: './car-rental-tab.html',
})
export class CarRentalTab {
  protected readonly offers = inject(CarRentalOffers);
  protected readonly tripCar = inject(TripCar);
  private readonly manage = inject(ManageTripService);
  private readonly edit = inject(EditTrip);
  private readonly login = inject(LoginFirst);
  private readonly dialogs = inject(DialogService);
  private readonly destroyRef = inject(DestroyRef);

  private readonly isSearching$ = toObservable(this.offers.carRentalsLoading);

  protected readonly trip = this.manage.trip;
  protected readonly rental = computed(() => this.trip()?.activeCarOnBooking);
  protected readonly stationCode = computed(() => this.trip()?.booking.journeys[0]?.designator.destination);
  protected readonly canEdit = computed(() => {
    const trip = this.trip();
    return !!trip && !trip.offlineView && !trip.firstJourneyHasFlown && trip.canEditJourneyFlags.every(Boolean) && !isAnyFlightLost(trip);
  });

  protected readonly isNarrow = inject(PlatformService).compactViewport;
  protected readonly pages = computed(() => carouselPages(this.offers.tcAvailability()));
  /** Goes back to the first page when the cars change. */
  protected readonly pageIndex = linkedSignal({ source: this.pages, computation: () => 0 });
  protected readonly addCarRental = (car: CarAvailabilityItem) => this.tripCar.addCarRental(car);

  protected editCar() {
    const open = () => this.edit.editBookingExtras();
    // A travel agent's guests have no account, and the airline doesn't ask them for one.
    if (isTravelProBooking(this.trip()?.booking)) open();
    else this.login.ask(CAR_CHANGE, undefined).pipe(takeUntilDestroyed(this.destroyRef)).subscribe(open);
  }

  protected openTCDatesAndGuestModal() {
    const [startDate, endDate] = [this.offers.carRentalStartDate(), this.offers.carRentalEndDate()];
    const data: CarRentalDatesDialogData = { stationCode: this.stationCode(), startDate, endDate, loading$: this.isSearching$ };
    const dialog = this.dialogs.open<CarRentalDatesValue>(EditDatesAndGuestModal, { title: 'editDatesAndGuestModal', data });
    dialog.closed.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((dates) => dates && this.offers.changeCarRentalSearch(dates));
  }
}
