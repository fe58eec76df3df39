import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { BehaviorSubject, map, of, tap, timer } from 'rxjs';
import type { CarAvailabilityItem } from '../../travel-commerce/api/car-availability';
import type { Car } from '../../travel-commerce/cars/car-offers';
import { parseCarAvailability } from '../../travel-commerce/cars/car-offers';
import { DatepickerButton } from '../../travel-commerce/cars/dates/datepicker-button';
import { EditDatesAndGuestForm } from '../../travel-commerce/cars/dates/edit-dates-and-guest-form';
import type { CarRentalDatesDialogData } from '../../travel-commerce/cars/dates/edit-dates-and-guest-modal';
import { EditDatesAndGuestModal } from '../../travel-commerce/cars/dates/edit-dates-and-guest-modal';
import { CarRentalCard } from '../../travel-commerce/cars/offer/car-rental-card';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { MobileCarousel } from '../../ui/slides/mobile-carousel';
import { Sample } from './sample';

const [pickUp, dropOff] = ['2027-06-14T09:30:00', '2027-06-17T09:30:00'];

const aCar = (providerCode: string, category: string, model: string, maxPrice: number): CarAvailabilityItem => ({
  key: `${providerCode} ${category}`,
  itemId: `${providerCode}TPA|${category}`,
  providerCode,
  descriptionShort: `Car - ${model} or similar`,
  descriptionLong:
    '<ResponseXML><Features><Feature>Automatic transmission</Feature><Feature>5 seats</Feature>' +
    '<Feature>2 large suitcases, 1 small suitcase</Feature><Feature>34 MPG</Feature></Features></ResponseXML>',
  maxPrice,
});

const offers = parseCarAvailability({
  responseListList: [
    {
      itemList: [
        aCar('ZD', 'ECAR', 'Kia Rio', 89.01),
        aCar('ZI', 'ECAR', 'Kia Rio', 94.5),
        aCar('ZD', 'STAR', 'Ford Mustang', 1249.8),
        aCar('ZI', 'MVAR', 'Chrysler Pacifica', 312),
        aCar('ZD', 'MVAR', 'Chrysler Pacifica', 298.4),
      ],
    },
  ],
});

/** A cart that holds what is put into it, and asks nobody. */
class SampleCart {
  readonly selectedCar$ = new BehaviorSubject<Car | null>(null);
  readonly rentalCarLoading$ = new BehaviorSubject(false);
  readonly carDriver$ = of({ firstName: 'Maya', lastName: 'Kim', emailAddress: 'maya.kim@example.com', phoneHome: '12015550123' });
  readonly carPersonalization$ = of([
    { title: 'GPS Navigation', code: '0-13', price: '$12.99' },
    { title: 'Roadside Assistance', code: '0-110', price: '$6.99' },
  ]);
  readonly carRentalLocationInfo$ = of({
    pickUpLocation: {
      locationCode: 'TPA',
      address1: 'Budget, Rental Car Center',
      address2: 'Tampa International Airport',
      city: 'Tampa',
      stateCode: 'FL',
      usageDate: pickUp,
      phoneNumber: '8005550142',
    },
  });

  readonly addCarToCart = (car: Car) => this.change(car);
  readonly removeCarFromCart = () => this.change(null);

  private change(car: Car | null) {
    this.rentalCarLoading$.next(true);
    return timer(800).pipe(
      tap(() => this.rentalCarLoading$.next(false)),
      tap(() => this.selectedCar$.next(car)),
      map(() => car),
    );
  }
}

/** Cars to rent beside the flight. */
@Component({
  selector: 'app-rental-cars-section',
  imports: [CarRentalCard, DatepickerButton, EditDatesAndGuestForm, MobileCarousel, Sample],
  providers: [{ provide: TravelCommerceService, useClass: SampleCart }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="Offers: one can be put into the cart">
      <shared-mobile-carousel #carousel cardWidth="282" gapWidth="8" [disableScroll]="isChosen()">
        <shared-datepicker-button header-cta [startDate]="pickUp" [endDate]="dropOff" (editDatesClicked)="openDates()" />
        @for (car of offers; track car.key) {
          <shared-car-rental-card
            carousel-cards
            class="snap-center"
            [car]="car"
            [startDate]="pickUp"
            [endDate]="dropOff"
            [discounts]="savings"
            (carAdded)="isChosen.set(true); carousel.scrollToCard($index)"
            (carRemoved)="isChosen.set(false)"
          />
        }
      </shared-mobile-carousel>
    </app-sample>
    <app-sample name="Redesigned; disabled; loading">
      <shared-mobile-carousel cardWidth="282" gapWidth="8">
        <shared-car-rental-card
          carousel-cards
          cardRedesignEnabled
          [car]="offers[0]"
          [startDate]="pickUp"
          [endDate]="dropOff"
          [discounts]="savings"
        />
        <shared-car-rental-card carousel-cards cardDisabled [car]="{ key: 'none', category: 'ZDTPA|SCAR', budgetAvailability: other }" />
        <shared-car-rental-card carousel-cards loader />
      </shared-mobile-carousel>
    </app-sample>
    <app-sample name="No cars for these dates">
      <shared-edit-dates-and-guest-form isCarAvailabilityFinder [startDate]="pickUp" [endDate]="dropOff" />
    </app-sample>
  `,
})
export class RentalCarsSection {
  private readonly dialogs = inject(DialogService);

  protected readonly offers = offers;
  protected readonly other = aCar('ZD', 'SCAR', '', 150);
  protected readonly savings = [{ key: 'ZD ECAR', discount: 12 }];
  protected readonly pickUp = pickUp;
  protected readonly dropOff = dropOff;
  protected readonly isChosen = signal(false);

  protected openDates() {
    const data: CarRentalDatesDialogData = { startDate: pickUp, endDate: dropOff, loading$: of(false) };
    this.dialogs.open(EditDatesAndGuestModal, { title: 'editDatesAndGuestModal', data });
  }
}
