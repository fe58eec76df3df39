/*
 * Shows car rental from offer to booking, with sample data built once when the module loads. The
 * raw items go through the real parser, and the booked rental reuses the description of the first
 * parsed offer. The section provides SampleCart as TravelCommerceService, so the components below
 * it read and change that cart. Terms, dates and driver open in real dialogs, which the section
 * starts when a card or a booked rental asks for them.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { BehaviorSubject, map, of, tap, timer } from 'rxjs';
import type { AddOn } from '../../core/model/booking/booking';
import { AddOnStatus } from '../../core/model/wire-enums';
import { NotificationService } from '../../platform/notifications/notification-service';
import type { CarAvailabilityItem } from '../../travel-commerce/api/car-availability';
import { CarRentalDetails } from '../../travel-commerce/cars/booked/car-rental-details';
import { TermsAndConditions } from '../../travel-commerce/cars/booked/terms-and-conditions';
import type { Car } from '../../travel-commerce/cars/car-offers';
import { parseCarAvailability } from '../../travel-commerce/cars/car-offers';
import { DatepickerButton } from '../../travel-commerce/cars/dates/datepicker-button';
import { EditDatesAndGuestForm } from '../../travel-commerce/cars/dates/edit-dates-and-guest-form';
import type { CarRentalDatesDialogData } from '../../travel-commerce/cars/dates/edit-dates-and-guest-modal';
import { EditDatesAndGuestModal } from '../../travel-commerce/cars/dates/edit-dates-and-guest-modal';
import { EditDriverModal } from '../../travel-commerce/cars/driver/edit-driver-modal';
import { CarRentalCard } from '../../travel-commerce/cars/offer/car-rental-card';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { ModalService } from '../../ui/modal/modal-service';
import { MobileCarousel } from '../../ui/slides/mobile-carousel';
import { Sample } from './sample';

/**
 * Three days apart, without a time zone. Offers, the booked rental, the cart's location and the
 * dates dialog share these values, so that they agree with each other.
 */
const [pickUp, dropOff] = ['2027-06-14T09:30:00', '2027-06-17T09:30:00'];

/**
 * Builds an item as the availability response carries it, before parsing. For 'ZD' and 'ECAR' the
 * key is 'ZD ECAR' and the item id 'ZDTPA|ECAR'. The long description is XML inside a string, with
 * each feature in an element of its own.
 */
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

/**
 * Both suppliers offer ECAR and MVAR, so neither the supplier nor the category identifies a car
 * alone; the key joins the two. The prices run from 89.01 to 1249.80, which shows short and long
 * amounts on the cards.
 */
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

/**
 * Handed over by `openTerms` for an offer and for the booked rental alike.
 */
const terms = [
  {
    description: 'Driver',
    terms: 'Budget rents to drivers of 25 years and older with a valid license and a credit card in their own name.',
  },
  { description: 'Cancellation', terms: 'Free of charge until one hour before the outbound flight.' },
];

/**
 * Must stay below `offers`, because it reads the first parsed car while the module loads; an empty
 * result would throw there and stop the module from loading. The empty strings in `details` keep
 * 'Economy' at index 3. The two locations differ only in their date: pick-up first, drop-off
 * second.
 */
const booked: AddOn = {
  status: AddOnStatus.Active,
  summary: { supplierCode: 'ZD', externalReference: 'ZD4711AB' },
  order: {
    details: ['Automatic transmission', '', '', 'Economy'].map((description) => ({ description })),
    productDescription: 'Budget ZD ECAR Kia Rio or similar',
    description: offers[0]!.descriptionLong,
    thumbnailFileName: '/assets/images/missing_car_image.svg',
    participants: [{ key: 'maya', value: { name: { first: 'Maya', last: 'Kim' }, emailAddress: 'maya.kim@example.com' } }],
    locations: [pickUp, dropOff].map((usageDate) => ({ code: 'TPA', usageDate })),
    address: { lineOne: 'Budget, Rental Car Center', city: 'Tampa', provinceState: 'FL' },
    phoneNumbers: [{ number: '8005550142' }],
  },
};

/** A cart that only keeps what is put into it, and sends no requests. */
class SampleCart {
  /**
   * Starts without a car. A BehaviorSubject hands its current value to late subscribers, so a card
   * that is created after a change still learns which car is in the cart.
   */
  readonly selectedCar$ = new BehaviorSubject<Car | null>(null);
  readonly rentalCarLoading$ = new BehaviorSubject(false);
  /**
   * The driver, the extras and the location never change here: `of` emits once to each subscriber
   * and completes.
   */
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

  /**
   * These are arrow functions in fields, so they keep their `this` even when a caller passes them
   * on without the cart. Both return an observable that has to be subscribed to, or the cart
   * doesn't change.
   */
  readonly addCarToCart = (car: Car) => this.change(car);
  readonly removeCarFromCart = () => this.change(null);

  /**
   * Loading turns on at the call itself, but the rest waits for a subscription. After 800 ms
   * loading turns off, then the car is stored, then the result is emitted. Someone who listens to
   * `selectedCar$` therefore finds loading already false. Unsubscribing earlier cancels the timer,
   * and with it both the change and the end of loading.
   */
  private change(car: Car | null) {
    this.rentalCarLoading$.next(true);
    return timer(800).pipe(
      tap(() => this.rentalCarLoading$.next(false)),
      tap(() => this.selectedCar$.next(car)),
      map(() => car),
    );
  }
}

/** Suppresses the toast about an unknown car, which would cover all the other sections. */
@Component({
  selector: 'app-unknown-rental',
  imports: [CarRentalDetails],
  providers: [{ provide: NotificationService, useValue: { showNotification: () => Promise.resolve() } }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<shared-car-rental-details [rental]="rental" />`,
})
class UnknownRental {
  /**
   * A shallow copy with another status: `booked` itself stays active, while the order and the
   * summary are shared between the two.
   */
  protected readonly rental: AddOn = { ...booked, status: AddOnStatus.Unknown };
}

/** Cars to rent with the flight. */
@Component({
  selector: 'app-rental-cars-section',
  imports: [CarRentalCard, CarRentalDetails, DatepickerButton, EditDatesAndGuestForm, MobileCarousel, Sample, UnknownRental],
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
            (openTermsAndConModal)="openTerms()"
            (openDriverModal)="openDriver()"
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
    <app-sample name="Booked: with all its actions; unknown to the company">
      <shared-car-rental-details [rental]="booked" (handleShowTermsClick)="openTerms()" (handleEditClick)="openDriver()" />
      <app-unknown-rental class="mt-4 block" />
    </app-sample>
  `,
})
export class RentalCarsSection {
  private readonly modals = inject(ModalService);
  private readonly dialogs = inject(DialogService);

  /**
   * Templates can read only members of the class, which is why the module's constants are repeated
   * as fields.
   */
  protected readonly offers = offers;
  /**
   * Goes to the disabled card as a raw item, without the parser. Its item id is 'ZDTPA|SCAR', the
   * same text that the template gives as the category.
   */
  protected readonly other = aCar('ZD', 'SCAR', '', 150);
  /**
   * The key has to equal that of an offer. 'ZD ECAR' belongs to the Kia Rio at 89.01; the same
   * model from the other supplier has the key 'ZI ECAR' and no entry here.
   */
  protected readonly savings = [{ key: 'ZD ECAR', discount: 12 }];
  protected readonly pickUp = pickUp;
  protected readonly dropOff = dropOff;
  protected readonly booked = booked;
  /**
   * One flag for the whole carousel, not one for each car. It is set when a card reports its car
   * as added, and it blocks scrolling until a card reports a removal.
   */
  protected readonly isChosen = signal(false);

  /**
   * `of(false)` tells the dialog that nothing is loading, so it opens ready for use. The section
   * doesn't read a result, so its own dates stay as they are.
   */
  protected openDates() {
    const data: CarRentalDatesDialogData = { startDate: pickUp, endDate: dropOff, loading$: of(false) };
    this.dialogs.open(EditDatesAndGuestModal, { title: 'editDatesAndGuestModal', data });
  }

  protected openTerms() {
    this.dialogs.open(TermsAndConditions, { title: 'termsAndConditionsModal', data: { termsAndConditions: terms } });
  }

  /**
   * The modal is created first and appears only with `present()`. Offers call this for their
   * driver, and the booked rental calls it for its edit action.
   */
  protected async openDriver() {
    const modal = await this.modals.createModalWithAnalyticsEvent({ component: EditDriverModal, modalName: 'editDriverModal' });
    await modal.present();
  }
}
