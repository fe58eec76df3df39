import type { Signal } from '@angular/core';
import { computed, signal } from '@angular/core';
import type { JourneyFareKey } from '../../../core/booking/trip-to-sell';
import { PAXTypes } from '../../../core/model/booking/booking-codes';
import type { SeatCounts } from '../../../core/model/booking/bundle-seats';
import type { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import type { Availability, AvailabilityJourney } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { getSelectedFare } from '../fares/available-fares';
import type { Price } from '../fares/prices';
import { priceForAll } from '../fares/prices';
import type { SelectedFare } from '../fares/selected-fare';
import type { CardholderService } from './cardholder-service';

/** A journey of a booking that is being changed. It is preselected or, with `filter`, left out because another one will replace it. */
export interface PreselectedFare {
  journeyKey: string;
  bundleCode?: string | null;
  /** The fare at the price for which the traveller chose it, if that was before a restart. */
  agreedFare?: SelectedFare | null;
  filter?: boolean;
  departure?: string;
  arrival?: string;
}

interface Terms {
  guests: Signal<number>;
  /** The currency of the fares. */
  currency: Signal<LoyaltyFilter>;
  bundlesAsPoints: Signal<boolean>;
  /** By journey key. */
  openSeats: Signal<Partial<Record<string, SeatCounts>>>;
  cardholder: Pick<CardholderService, 'getOriginalFare'>;
  /** The taxes on all lap infants; null while they are unknown. */
  infantTaxesOn: (journeyKey: string | undefined) => number | null;
}

/** What the chosen flight cost when the traveller chose it, and what it costs now. For all guests, without the taxes on lap infants. */
export interface PriceRise {
  before: Price;
  now: Price;
}

/** Whether every leg has room for the lap infants. A leg without that information has none, and neither has a journey without legs. */
export function hasInfantSeatsAvailable({ infantCount = 0 }: AvailabilityRequest, { segments }: AvailabilityJourney) {
  const places = segments
    .flatMap(({ legs }) => legs)
    .map(({ ssrs }) => ssrs?.find(({ ssrNestCode }) => ssrNestCode === (PAXTypes.INFT as string))?.available ?? 0);
  return !!places.length && Math.min(...places) >= infantCount;
}

/** One direction of the trip, outbound or return: the flights found and the traveller's choice. */
export class TripDirection {
  constructor(private readonly terms: Terms) {}

  private readonly found = signal<readonly AvailabilityJourney[]>([]);
  private readonly offered = signal<readonly AvailabilityJourney[]>([]);
  private readonly chosen = signal<JourneyFareKey | null>(null);
  private readonly chosenFare = signal<SelectedFare | null>(null);
  /** The chosen fare at the price for which the traveller chose it. */
  private readonly agreed = signal<SelectedFare | null>(null);
  readonly agreedFare = this.agreed.asReadonly();
  private readonly gone = signal(false);
  /** The currency of the last answer. */
  private shownIn?: LoyaltyFilter;

  /** All flights with room for the lap infants. */
  readonly unfilteredJourneys = this.found.asReadonly();
  /** The flights on offer, which fit the chosen flight in the other direction. */
  readonly journeys = this.offered.asReadonly();
  /** The chosen flight, and the fare it is sold at. */
  readonly fare = this.chosen.asReadonly();
  /** Null until a bundle is chosen. */
  readonly selectedFare = this.chosenFare.asReadonly();
  /** Whether the chosen flight or its bundle is missing from a newer answer, or can't seat everybody any more. */
  readonly isGone = this.gone.asReadonly();
  private readonly infantTaxes = computed(() => this.terms.infantTaxesOn(this.fare()?.journeyKey));
  readonly infantTaxesAmount = computed(() => this.infantTaxes() ?? 0);
  /** The taxes on lap infants aren't known yet, or couldn't be loaded. The total excludes them, but the trip can still be sold. */
  readonly lacksInfantTaxes = computed(() => this.infantTaxes() === null);
  preselectedFare: PreselectedFare | null = null;

  readonly selectedJourney = computed(() => this.unfilteredJourneys().find(({ journeyKey }) => journeyKey === this.fare()?.journeyKey));
  /** The price of the chosen fare and bundle for all guests, including the taxes on lap infants. */
  readonly total = computed(() =>
    priceForAll(this.selectedFare(), this.terms.guests(), this.terms.bundlesAsPoints(), this.infantTaxesAmount()),
  );
  /** The same with the bundle in dollars, as most bookings have it. */
  readonly totalOfSale = computed(() => priceForAll(this.selectedFare(), this.terms.guests(), false, this.infantTaxesAmount()));
  /** Null unless the chosen flight has become dearer since. */
  readonly priceRise = computed((): PriceRise | null => {
    const priceOf = (fare: SelectedFare | null) => priceForAll(fare, this.terms.guests(), this.terms.bundlesAsPoints());
    const [before, now] = [priceOf(this.agreedFare()), priceOf(this.selectedFare())];
    return (now.points - before.points || now.dollars - before.dollars) > 0 ? { before, now } : null;
  });
  /** The same fare without the airline's credit card; null if that isn't known. */
  readonly originalFare = computed(() => this.terms.cardholder.getOriginalFare(this.selectedJourney(), this.selectedFare()));
  /** The total in points without the card; null if it's the same. */
  readonly originalTotalPoints = computed(() => {
    const { points } = priceForAll(this.originalFare(), this.terms.guests(), this.terms.bundlesAsPoints());
    return points && points !== this.total().points ? points : null;
  });

  /**
   * Takes over the flights of a new answer. Keeps the traveller's choice, even if it no longer fits the other direction, and never chooses
   * a flight for them. Afterwards, `isGone` and `priceRise` say what has become of the choice.
   */
  show(availability: Availability, journeys: readonly AvailabilityJourney[], fits: (journey: AvailabilityJourney) => boolean) {
    const { journeyKey, bundleCode, agreedFare: restoredFare, filter } = this.preselectedFare ?? {};
    const isPreselected = (journey: AvailabilityJourney) => journey.journeyKey === journeyKey;
    const [wasChosen, agreedFare] = [!!this.fare() || (!!journeyKey && !filter), this.agreedFare()];
    const isSwitched = !!this.shownIn && this.shownIn !== this.terms.currency();
    this.shownIn = this.terms.currency();
    this.found.set(journeys);
    this.offered.set(journeys.filter((journey) => fits(journey) && !(filter && isPreselected(journey))));
    const kept = this.selectedJourney();
    const journey = kept ?? this.journeys().find(isPreselected);
    const bundle = (kept && this.selectedFare()?.bundleCode) || (journey && isPreselected(journey) && bundleCode);
    const openSeats = journey && this.terms.openSeats()[journey.journeyKey];
    const selectedFare =
      journey && bundle ? getSelectedFare({ availability, journey, guests: this.terms.guests(), openSeats }, bundle) : null;
    this.choose(journey, selectedFare);
    // After a switch between dollars and points, other flights may be on sale, and the prices can't be compared.
    if (isSwitched) return;
    this.gone.set(wasChosen && (!journey || (!!bundle && !selectedFare)));
    if (agreedFare) this.agreed.set(agreedFare);
    // A choice restored in the other currency can't be compared either.
    else if (selectedFare && restoredFare && !restoredFare.farePoints === !selectedFare.farePoints) this.agreed.set(restoredFare);
  }

  /** Without a bundle, the flight's first fare is used. */
  choose(journey: AvailabilityJourney | null | undefined, selectedFare: SelectedFare | null = null) {
    const fareAvailabilityKey = selectedFare?.fareKey ?? journey?.fares[0]?.fareAvailabilityKey ?? '';
    this.chosen.set(journey ? { journeyKey: journey.journeyKey, fareAvailabilityKey } : null);
    this.chosenFare.set(selectedFare);
    this.agreed.set(selectedFare);
    this.gone.set(false);
  }

  clear() {
    this.found.set([]);
    this.offered.set([]);
    this.shownIn = undefined;
    this.choose(null);
  }
}
