/*
 * Offers one category of car from up to two companies, and narrows the options to one company once
 * its car is chosen or being added. What is shown derives from the selected car, the busy cart and
 * the order, plus the signal pressed, which covers the time between a press and the end of the
 * attempt. A press leads to remove if this card holds the chosen car, and otherwise to select,
 * which empties the cart before adding. For a chosen car, price and times come from the order's
 * data before the offer's.
 */
import { CurrencyPipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { of, switchMap, tap } from 'rxjs';
import { getChargedPrice, getDueAtDesk, getOrderItemPrice } from '../../../core/model/booking/order-item-price';
import type { TravelCommerceItem } from '../../../core/model/booking/purchase';
import { rentalCarCategory } from '../../../core/model/car-category';
import { formatDateTime } from '../../../core/model/time/station-time';
import { StoreService } from '../../../core/state/store-service';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../../platform/notifications/notification-service';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import type { CarAvailabilityItem } from '../../api/car-availability';
import { descriptionLongToJson } from '../car-description';
import { orderItemIsFinalized } from '../car-items';
import type { Car, CarRentalDiscount, CarRentalOffer } from '../car-offers';
import { currentCarIsSelected, getOrderItemFromAvailability, timesInOrder } from '../car-offers';
import { isBudgetProvider } from '../car-providers';
import { TravelCommerceService } from '../travel-commerce-service';
import { carPrices, getNumberOfDays } from './car-prices';
import { CarRentalFeatures } from './car-rental-features';
import { SelectedCarInfo } from './selected-car-info';

export enum RentalCarBrand {
  /**
   * No company is being added. The signal pressed starts with this value and returns to it when an
   * attempt ends.
   */
  Default = '',
  Budget = 'budget',
  Avis = 'avis',
}

/** A category of rental cars with both companies' prices. The traveller can add one to the cart, and remove it again. */
@Component({
  selector: 'shared-car-rental-card',
  imports: [ButtonsLoading, ButtonsSecondary, CarRentalFeatures, CurrencyPipe, SelectedCarInfo, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'block',
    '[class.w-full]': 'fillAvailableWidth()',
    '[class.shrink-0]': '!fillAvailableWidth()',
    // The chosen car's card is much taller than the others.
    '[class.self-stretch]': '!selected()',
  },
  templateUrl: './car-rental-card.html',
})
export class CarRentalCard {
  private readonly cars = inject(TravelCommerceService);
  private readonly notifications = inject(NotificationService);
  private readonly message = failureMessage();
  private readonly destroyRef = inject(DestroyRef);

  readonly car = input<CarRentalOffer>();
  /** Pick-up and drop-off, as "YYYY-MM-DDTHH:mm:ss" in local time. */
  readonly startDate = input<string | null>();
  readonly endDate = input<string | null>();
  /**
   * Matched to a car by key. A car without an entry has no savings, and so no price to strike
   * through.
   */
  readonly discounts = input<readonly CarRentalDiscount[] | null>();
  /** Called instead of adding the car. */
  readonly carClickedOverride = input<(car: CarAvailabilityItem) => void>();
  readonly cardRedesignEnabled = input(false, { transform: booleanAttribute });
  readonly fillAvailableWidth = input(false, { transform: booleanAttribute });
  readonly loader = input(false, { transform: booleanAttribute });
  readonly cardDisabled = input(false, { transform: booleanAttribute });

  readonly carAdded = output();
  readonly carRemoved = output();
  readonly openTermsAndConModal = output();
  readonly openDriverModal = output();

  /** The company whose car is being added. */
  private readonly pressed = signal(RentalCarBrand.Default);
  /**
   * The service tells one chosen car, whatever card it is on, so showDetails has to find out
   * whether it belongs to this one.
   */
  protected readonly selected = toSignal(this.cars.selectedCar$, { initialValue: null });
  private readonly order = toSignal(inject(StoreService).travelCommerceOrderNullable$);
  protected readonly isCartBusy = toSignal(this.cars.rentalCarLoading$, { initialValue: false });

  protected readonly showDetails = computed(() => {
    const [car, selected] = [this.car(), this.selected()];
    return !!car && !!selected && currentCarIsSelected(car, selected);
  });
  /**
   * A car chosen on another card blocks this one. The card that holds the chosen car isn't blocked
   * by it, or the car couldn't be removed.
   */
  protected readonly isDisabled = computed(() => this.cardDisabled() || (!!this.selected() && !this.showDetails()));
  protected readonly isFinalized = computed(() => orderItemIsFinalized((this.selected() ?? {}) as TravelCommerceItem));
  /**
   * The chosen car decides before the pressed button does, and any provider other than Budget
   * counts as Avis. The options leave out the other company by this value.
   */
  protected readonly brandSelected = computed(() => {
    if (!this.showDetails()) return this.pressed();
    return isBudgetProvider(this.selected()?.providerCode) ? RentalCarBrand.Budget : RentalCarBrand.Avis;
  });

  protected readonly category = computed(() => rentalCarCategory(this.car()?.category));
  /**
   * Takes the text between the first hyphen and the next: "Economy - Ford Focus" gives "Ford
   * Focus". Undefined without a hyphen.
   */
  protected readonly model = computed(() => this.car()?.descriptionShort?.split('-')[1]?.trim());
  protected readonly description = computed(() => descriptionLongToJson(this.car()?.descriptionLong));
  protected readonly transmission = computed(() => {
    const isAutomatic = this.description().features?.some((feature) => feature.toLowerCase().includes('automatic'));
    return `${isAutomatic ? 'Automatic' : 'Manual'} Transmission`;
  });

  /** The company may have changed the price since it offered the car. */
  private readonly priceInOrder = computed(() => {
    const selected = this.showDetails() && this.selected();
    // A car's own maxPrice goes first; a car that lacks one is priced from its order item. If the
    // chosen car isn't on this card, the result is falsy and the options fall back to the offered
    // price.
    return selected && ((selected as CarAvailabilityItem).maxPrice ?? getOrderItemPrice(selected as TravelCommerceItem));
  });

  /** The parts of the price, if one is due at the rental desk. Only the order tells, so they are unknown until the car is chosen. */
  protected readonly parts = computed(() => {
    const selected = this.showDetails() && this.selected();
    const item = selected ? getOrderItemFromAvailability(selected, this.order()) : undefined;
    const atDesk = getDueAtDesk(item);
    // With nothing due at the desk there is no split to show, and the total says it all.
    return atDesk ? { withTrip: getChargedPrice(item), atDesk } : null;
  });

  /** Pick-up and drop-off. A car in the order keeps its own, whatever the traveller searches for. */
  private readonly times = computed(() => {
    const { budgetAvailability, avisAvailability } = this.car() ?? {};
    // Without a chosen car, the offer may itself stem from an order item, as for a paid car that
    // can be taken back, and then has its own times. One company's car is enough to tell, and
    // Budget's goes first.
    const car = (this.showDetails() && this.selected()) || (budgetAvailability ?? avisAvailability);
    return timesInOrder(car) ?? [this.startDate(), this.endDate()];
  });
  /** Names the car's times if the traveller has searched for others. Such a car is chosen, or paid for and can be taken back. */
  protected readonly ownTimes = computed(() => {
    // Both pairs are compared as formatted text, because the same time can be written with or
    // without seconds.
    const [own, searched] = [this.times(), [this.startDate(), this.endDate()]];
    const write = (times: typeof own, pattern: string) => times.map((time) => formatDateTime(time, pattern)).join(' - ');
    // On the same days, only the hours tell them apart.
    const pattern = ['ddd, MMM DD', 'ddd, MMM DD, h:mm A'].find((each) => write(own, each) !== write(searched, each));
    // If both patterns read the same as the search, nothing is said. A car that is chosen here but
    // not finalized is "Selected"; a paid one, or one that can be taken back and so isn't chosen,
    // is "Booked".
    return pattern ? `${this.showDetails() && !this.isFinalized() ? 'Selected' : 'Booked'} for ${write(own, pattern)}` : '';
  });

  protected readonly options = computed(() => {
    const { budgetAvailability, avisAvailability } = this.car() ?? {};
    const [pickUp, dropOff] = this.times();
    // Counts the car's own times, so that the daily price fits the rental in the order and not the
    // search: 1200 for six days is 200 a day.
    const days = getNumberOfDays(pickUp, dropOff);
    const brands = [
      { brand: RentalCarBrand.Budget, name: 'Budget', item: budgetAvailability },
      { brand: RentalCarBrand.Avis, name: 'Avis', item: avisAvailability },
    ];
    return brands.flatMap(({ item, ...brand }) => {
      const isOther = !!this.brandSelected() && brand.brand !== this.brandSelected();
      // Skips a company without a price, and the other company once one is chosen or pressed.
      if (!item?.maxPrice || isOther) return [];
      const price = this.priceInOrder() || item.maxPrice;
      // The savings belong to the offered price. If the order says 1500 where 1200 was offered,
      // adding them would make up a former price, so they count as 0.
      return [{ ...brand, item, prices: carPrices(price, days, price === item.maxPrice ? this.savingsOn(item) : 0) }];
    });
  });

  protected press(item: CarAvailabilityItem, brand: RentalCarBrand) {
    const selected = this.showDetails() && this.selected();
    // The same button adds and removes. Asking showDetails as well keeps this card from removing a
    // car that belongs to another one.
    if (!selected) return this.select(item, brand);
    // Removes the car that is in the cart, because the one on offer may be for other times.
    this.remove(selected)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({ error: () => undefined });
  }

  private select(item: CarAvailabilityItem, brand: RentalCarBrand) {
    const override = this.carClickedOverride();
    // Comes before any change of state: the parent takes over, so pressed stays unset and the cart
    // untouched.
    if (override) return override(item);
    // Ignores further presses until the running attempt ends, or a second one could run beside it.
    if (this.pressed()) return;
    this.pressed.set(brand);
    this.message.close();
    const { carInCart } = this.cars;
    // The failure is told here and not in the subscription below, which also receives a failed
    // removal. The cart reports that one itself.
    const add = () => this.cars.addCarToCart(item).pipe(tap({ error: (failure) => this.tellFailure(failure) }));
    // Runs on failure and on completion, not on the first value, so that presses stay blocked
    // until the adding is over.
    const end = () => this.pressed.set(RentalCarBrand.Default);
    // The adding starts when the removal emits, so a failed removal skips it. With no car in the
    // cart, of(null) starts it at once. Destroying the card ends the subscription, whichever step
    // is running.
    (carInCart ? this.remove(carInCart) : of(null)).pipe(switchMap(add), takeUntilDestroyed(this.destroyRef)).subscribe({
      next: () => {
        this.carAdded.emit();
        void this.notifications.showNotification('Qira. Your car rental has been added.', { type: NotificationType.Success });
      },
      error: end,
      complete: end,
    });
  }

  /** The cart reports the outcome itself. */
  private remove(car: Car) {
    // Tells the parent when the cart has answered, both for a removal by the traveller and for one
    // that makes room for another car.
    return this.cars.removeCarFromCart(car).pipe(tap(() => this.carRemoved.emit()));
  }

  private savingsOn({ key }: CarAvailabilityItem) {
    // Undefined without a match, for which carPrices assumes savings of 0.
    return this.discounts()?.find((each) => each.key === key)?.discount;
  }

  private tellFailure(failure: unknown) {
    this.message.tell('An error occurred while adding your car. Please try again later.', { failure, timeout: 5000 });
  }
}
