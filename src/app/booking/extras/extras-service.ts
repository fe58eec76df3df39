import { computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, map, tap } from 'rxjs';
import { CartEvents } from '../../core/analytics/cart/cart-events';
import { failureOf } from '../../core/api/failure';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import type { ExtraSsrCode } from '../../core/model/booking/ssr-codes';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import { FeatureFlag } from '../../core/model/feature-flag';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { flowOf, isInTheMaking } from '../../core/navigation/flow';
import type { SsrAvailability } from '../../core/requests/ssr-availability';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import type { ExtraChoice } from './extra-choice';
import { ExtrasCars } from './extras-cars';
import { ExtrasSaving } from './extras-saving';
import { getContinueButtonText, getExtrasTotal } from './extras-total';
import type { ExtrasVisit } from './extras-visit';
import { ExtrasVisits } from './extras-visit';
import { joinPending } from './guest-extras';
import { MovedJourneys } from './pets/moved-journeys';
import type { JourneyInfo } from './pets/petc-card';
import type { PetcAssignment, PetcChanges } from './pets/petc-changes';
import { arePetsAboard, comparePets, getPetcTotal, pendingPets, petsAfter } from './pets/petc-changes';
import {
  getBookingPetc,
  getPaidPetc,
  getPetcPrice,
  getPetInCabinMaxAvailablePax,
  getVelmarOrExitRowFlags,
  isPetcRestricted,
} from './pets/petc-places';
import type { TqbyChanges } from './priority/tqby-service';
import { TqbyService } from './priority/tqby-service';
import { OfopService } from './refundable/ofop-service';

/** The cards on the page, in their order. The flag `ExtrasPlacement` may choose and order them differently. */
export enum ExtrasCard {
  Ofop = 'ofop',
  Tqby = 'tqby',
  Petc = 'petc',
  Hotel = 'hotel',
}

export const DEFAULT_EXTRAS_ORDER: readonly ExtrasCard[] = Object.values(ExtrasCard);

const NO_OFFERS: SsrAvailability = { journeySsrs: [], segmentSsrs: [] };
const NO_BOOKING: Booking = { journeys: [], passengers: [] };

/**
 * The state of the extras page: what the traveller wants, kept separate from what the airline has booked. `MobileExtrasService` adds the
 * way to the next page.
 */
export abstract class ExtrasService {
  private readonly visits = inject(ExtrasVisits);
  private readonly saving = inject(ExtrasSaving);
  private readonly cars = inject(ExtrasCars);
  private readonly expedia = inject(ExpediaService);
  protected readonly ofop = inject(OfopService);
  protected readonly tqby = inject(TqbyService);
  /** All extras on the page except pets, which this service looks after itself. */
  private readonly others = Object.values<ExtraChoice>({
    [SsrCode.TavroBy]: this.tqby,
    [SsrCode.RefundableToOriginalFormOfPayment]: this.ofop,
  } satisfies Record<Exclude<ExtraSsrCode, SsrCode.PetInCabin | SsrCode.Wifi>, ExtraChoice>);
  private readonly cart = inject(CartEvents);
  protected readonly store = inject(StoreService);

  protected readonly visit = signal<ExtrasVisit | null>(null);
  private readonly bookingInHand = toSignal(this.store.bookingNullable$, { requireSync: true });
  /** The airline's current booking. */
  readonly booking = computed(() => this.bookingInHand() ?? NO_BOOKING);
  /** Taken from the page's address. */
  readonly flow = signal(Flows.NewBooking);
  readonly passengers = computed(() => this.visit()?.passengers ?? []);
  /** The booked trip that is being changed. */
  readonly committed = computed(() => (this.isInTheMaking() ? null : this.visit()?.committed));
  readonly ssrAvailabilityGetter = computed(() => this.visit()?.offers ?? NO_OFFERS);

  private readonly placement = inject(FeatureFlagService).getFeatureFlagValueSignal<string[]>(FeatureFlag.ExtrasPlacement);
  readonly extrasOrder = computed<readonly string[]>(() => {
    const order = this.placement();
    return Array.isArray(order) && order.length ? order : DEFAULT_EXTRAS_ORDER;
  });

  /** The refundable option is only sold during booking, and only for all journeys. */
  readonly isBookingOfopEligible = computed(() => {
    const isOffered = ({ ssrs }: SsrAvailability['journeySsrs'][number]) =>
      ssrs.some(({ ssrCode }) => ssrCode === (SsrCode.RefundableToOriginalFormOfPayment as string));
    return this.isInTheMaking() && this.ssrAvailabilityGetter().journeySsrs.every(isOffered);
  });

  // Pets
  /** The pet card adds its own form to this one, which is enabled while pets are being chosen. */
  readonly parentPetcForm = new FormGroup({});
  private readonly moved = inject(MovedJourneys);
  private readonly scope = computed(() => this.visit()?.scope ?? { journeyKeys: [], committedKeys: [] });
  readonly petcPrice = computed(() => getPetcPrice(this.ssrAvailabilityGetter()));
  /** The pets at the start of the visit, and those that are paid for. */
  readonly initialPetc = computed(() => getBookingPetc(this.visit()?.booking ?? null, this.scope().journeyKeys));
  readonly originalPetc = computed(() => {
    const visit = this.visit();
    return visit ? getPaidPetc(visit.booking, visit.committed, visit.scope.journeyKeys) : [];
  });
  readonly maxPets = computed(() => {
    const visit = this.visit();
    if (!visit) return {};
    return getPetInCabinMaxAvailablePax(this.scope().journeyKeys, visit.booking, visit.committed, visit.offers, this.moved.keys());
  });
  private readonly stations = toSignal(this.store.stationInformation$);
  readonly journeyInfos = computed<JourneyInfo[]>(() =>
    (this.visit()?.booking.journeys ?? [])
      .filter(({ journeyKey }) => this.scope().journeyKeys.includes(journeyKey))
      .map(({ journeyKey, designator: { destination } }) => ({
        journeyKey,
        destination: this.stations()?.[destination]?.locationName ?? destination,
      })),
  );
  readonly velmarOrExitRowFlags = computed(() => getVelmarOrExitRowFlags(this.visit()?.booking ?? NO_BOOKING, this.scope().journeyKeys));
  readonly petcRestricted = computed(() => isPetcRestricted(this.velmarOrExitRowFlags(), this.scope().journeyKeys));
  /** Null until the traveller changes something during the visit. */
  readonly wantedPetc = signal<readonly PetcAssignment[] | null>(null);
  private readonly heldPetc = computed(() => getBookingPetc(this.booking(), this.scope().journeyKeys));
  private readonly petcChanges = computed(() => this.changesFor(this.wantedPetc() ?? this.heldPetc()));
  readonly petcSsrsGetter = computed(() =>
    pendingPets(this.petcChanges(), this.booking(), this.visit()?.committed ?? null, this.ssrAvailabilityGetter()),
  );

  /** Only pets and cars can be changed on a booked trip. */
  private readonly hasPetcChanges = computed(() => Object.values(this.petcChanges()).some((changes: unknown[]) => changes.length > 0));
  readonly hasChanges = computed(() => this.cars.hasChanges() || this.hasPetcChanges());
  readonly hasCarOnlyChanges = computed(() => this.cars.hasChanges() && !this.hasPetcChanges());
  /** The price of the extras; for a booked trip, the difference from what is already paid. */
  readonly total = computed(() => {
    return getExtrasTotal(this.flow(), {
      services: [this.petsTotal(this.petcChanges()), ...this.others.map((extra) => extra.total())],
      cars: this.cars.total(),
      hotel: this.expedia.getSelectedHotelIfEnabled()?.selectedRoom?.totalInclusivePrice ?? 0,
    });
  });
  /** The price of the extras, apart from cars and the hotel, that the session's booking doesn't have yet. */
  readonly unsavedServices = computed(() => {
    const pets = subtractAmounts(this.petsTotal(this.petcChanges()), this.petsTotal(this.changesFor(this.heldPetc())));
    return addAmounts(pets, ...this.others.map((extra) => extra.unsaved()));
  });
  /** Whether removed extras are only partly refunded. */
  readonly hasSpoilage = computed(() => this.scope().committedKeys.some((journeyKey) => (this.visit()?.factors[journeyKey] ?? 1) < 1));
  readonly continueButtonText = computed(() =>
    getContinueButtonText(this.flow(), this.total(), this.hasChanges(), this.visit()?.adjustingQuickEdit),
  );

  constructor() {
    this.store.bookingReset$.pipe(takeUntilDestroyed()).subscribe(() => this.clearData());
  }

  /** Opens the next page once everything is saved. Returns whether the app left this page. */
  abstract goToNextPage(): Promise<boolean>;

  /** Starts a visit with the booked extras. Emits null if the current trip isn't the one in the address. */
  initialize(url: string): Observable<ExtrasVisit | null> {
    return defer(() => {
      this.clearData();
      this.flow.set(flowOf(url));
      return this.visits.read(url);
    }).pipe(
      tap((visit) => {
        if (!visit) return;
        this.take(visit);
        this.cars.search(this.flow(), visit.committed);
      }),
    );
  }

  setPetcChanges(changes: PetcChanges) {
    this.wantedPetc.set(petsAfter(this.initialPetc(), changes));
  }

  checkOfopChanges(isWanted: boolean) {
    if (isWanted) this.ofop.addOfop();
    else this.ofop.removeOfop();
  }

  checkTqbyChanges(changes: TqbyChanges) {
    this.tqby.setTqbyChanges(changes);
  }

  /**
   * Saves the chosen extras and returns the updated booking. Completes without a value if details are missing. After a failure the choices
   * are kept, and the next try sends only what is still missing.
   */
  saveExtras(): Observable<Booking> {
    return defer(() => {
      const visit = this.visit();
      if (!visit || !this.canSave()) return EMPTY;
      this.reportCart();
      return this.saving
        .save(() => this.pending(), visit.committed)
        .pipe(
          map((booking) => {
            const { removeSsrs, addSsrs } = this.pending();
            // The airline may silently drop a pet.
            if (removeSsrs.length || addSsrs.length || !arePetsAboard(this.petcChanges(), booking))
              throw failureOf({ message: 'The booking lacks extras that were added.' });
            return booking;
          }),
          tap({ error: () => this.readOffersAnew() }),
        );
    });
  }

  /** Whether the airline doesn't know all extras yet. Cars are in the partner's cart from the press on. */
  readonly isUnsaved = () => Object.values(this.pending()).some(({ length }) => length > 0);

  readonly isInTheMaking = computed(() => isInTheMaking(this.flow()));

  private readonly pending = () => joinPending(this.petcSsrsGetter(), ...this.others.map((extra) => extra.ssrs()));

  private take(visit: ExtrasVisit) {
    this.visit.set(visit);
    for (const extra of this.others) extra.setOffers(visit.offers, visit.committed);
  }

  private changesFor(wanted: readonly PetcAssignment[]) {
    return comparePets(wanted, this.heldPetc(), this.originalPetc());
  }

  private petsTotal(changes: PetcChanges) {
    const { committed, factors } = this.visit() ?? { committed: null, factors: {} };
    return getPetcTotal(changes, this.booking(), committed, this.ssrAvailabilityGetter(), factors);
  }

  private canSave(): boolean {
    if (this.parentPetcForm.enabled && this.parentPetcForm.invalid) {
      this.parentPetcForm.markAllAsTouched();
      return false;
    }
    return this.cars.hasDriver();
  }

  /** Somebody else may have taken the last place for a pet in the meantime. */
  private readOffersAnew() {
    const visit = this.visit();
    this.visits
      .readOffers(this.booking())
      .pipe(catchError(() => EMPTY))
      .subscribe((offered) => visit && this.visit() === visit && this.take({ ...visit, ...offered }));
  }

  private reportCart() {
    const tqby = this.tqby.total() > 0 && { price: this.tqby.individualPrice(), quantity: this.tqby.quantityInBooking() };
    const car = this.cars.inOrder();
    const petSsrsToAdd = this.petcSsrsGetter().addSsrs;
    if (!car && !petSsrsToAdd.length && !this.ofop.ssrs().addSsrs.length && !tqby) return;
    this.cart.sendExtrasAddToCartEvent(this.booking(), {
      car,
      petSsrsToAdd,
      ssrAvailability: this.ssrAvailabilityGetter(),
      ofopPrice: this.ofop.isOfopinBooking() && this.ofop.ofopPrice(),
      tqby,
    });
  }

  private clearData() {
    this.visit.set(null);
    this.wantedPetc.set(null);
    // The pet card is created again for the next visit, or not at all.
    this.parentPetcForm.disable();
    for (const extra of this.others) extra.clearData();
  }
}
