import type { Signal } from '@angular/core';
import { computed, signal } from '@angular/core';
import type { JourneyFareKey } from '../../../core/booking/trip-to-sell';
import { PAXTypes } from '../../../core/model/booking/booking-codes';
import type { Availability, AvailabilityJourney } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { priceForAll } from '../fares/prices';
import type { SelectedFare } from '../fares/selected-fare';
import type { getSelectedFare } from '../fares/selected-fare';
import type { CardholderService } from './cardholder-service';

/** A journey of a booking that is being changed: chosen first, or left out because another shall take its place. */
export interface PreselectedFare {
  journeyKey: string;
  bundleCode?: string | null;
  filter?: boolean;
  departure?: string;
  arrival?: string;
}

/** How the whole search is paid. */
interface Terms {
  guests: Signal<number>;
  bundlesAsPoints: Signal<boolean>;
  cardholder: Pick<CardholderService, 'getOriginalFare'>;
  priceOf: typeof getSelectedFare;
}

/** Whether every leg has room for the lap infants. A leg that doesn't tell has none, and a journey without legs leads nowhere. */
export function hasInfantSeatsAvailable({ infantCount = 0 }: AvailabilityRequest, { segments }: AvailabilityJourney) {
  const places = segments
    .flatMap(({ legs }) => legs)
    .map(({ ssrs }) => ssrs?.find(({ ssrNestCode }) => ssrNestCode === (PAXTypes.INFT as string))?.available ?? 0);
  return !!places.length && Math.min(...places) >= infantCount;
}

/** The way out or the way back: the flights found for it, and what the traveller has chosen of them. */
export class TripDirection {
  constructor(private readonly terms: Terms) {}

  private readonly found = signal<readonly AvailabilityJourney[]>([]);
  private readonly offered = signal<readonly AvailabilityJourney[]>([]);
  private readonly chosen = signal<JourneyFareKey | null>(null);
  private readonly chosenFare = signal<SelectedFare | null>(null);
  private readonly infantTaxes = signal<number | null>(0);

  /** Every flight with room for the lap infants. */
  readonly unfilteredJourneys = this.found.asReadonly();
  /** Those offered: they fit the flight chosen for the other way. */
  readonly journeys = this.offered.asReadonly();
  /** The flight chosen, and the fare at which it is sold. */
  readonly fare = this.chosen.asReadonly();
  /** Null until a bundle is chosen. */
  readonly selectedFare = this.chosenFare.asReadonly();
  readonly infantTaxesAmount = computed(() => this.infantTaxes() ?? 0);
  /** Nobody could tell what countries take for the lap infants: the total is without it, and the trip is sold with it. */
  readonly lacksInfantTaxes = computed(() => this.infantTaxes() === null);
  preselectedFare: PreselectedFare | null = null;

  readonly selectedJourney = computed(() => this.unfilteredJourneys().find(({ journeyKey }) => journeyKey === this.fare()?.journeyKey));
  /** What the chosen fare and bundle cost all guests, with the taxes on lap infants. */
  readonly total = computed(() =>
    priceForAll(this.selectedFare(), this.terms.guests(), this.terms.bundlesAsPoints(), this.infantTaxesAmount()),
  );
  /** The same fare as it is sold to guests without the airline's credit card; null when that isn't known. */
  readonly originalFare = computed(() => this.terms.cardholder.getOriginalFare(this.selectedJourney(), this.selectedFare()));
  /** The points that such guests would pay in all; null where that is no more. */
  readonly originalTotalPoints = computed(() => {
    const { points } = priceForAll(this.originalFare(), this.terms.guests(), this.terms.bundlesAsPoints());
    return points && points !== this.total().points ? points : null;
  });

  /**
   * Takes the flights of a new answer. What was chosen before stays chosen, also a flight that no longer fits the other way; nothing is
   * chosen for the traveller.
   */
  show(availability: Availability, journeys: readonly AvailabilityJourney[], fits: (journey: AvailabilityJourney) => boolean) {
    const { journeyKey, bundleCode, filter } = this.preselectedFare ?? {};
    const isPreselected = (journey: AvailabilityJourney) => journey.journeyKey === journeyKey;
    this.found.set(journeys);
    this.offered.set(journeys.filter((journey) => fits(journey) && !(filter && isPreselected(journey))));
    const kept = this.selectedJourney();
    const journey = kept ?? this.journeys().find(isPreselected);
    const bundle = (kept && this.selectedFare()?.bundleCode) || (journey && isPreselected(journey) && bundleCode);
    const selectedFare = journey && bundle ? this.terms.priceOf(availability, journey, bundle) : null;
    this.choose(journey, selectedFare?.fareKey ? selectedFare : null);
  }

  /** Without a bundle the flight's first fare stands for it. */
  choose(journey: AvailabilityJourney | null | undefined, selectedFare: SelectedFare | null = null) {
    const fareAvailabilityKey = selectedFare?.fareKey ?? journey?.fares[0]?.fareAvailabilityKey ?? '';
    this.chosen.set(journey ? { journeyKey: journey.journeyKey, fareAvailabilityKey } : null);
    this.chosenFare.set(selectedFare);
  }

  /** Adds what countries take for the lap infants; null when that can't be had. */
  addInfantTaxes(amount: number | null) {
    this.infantTaxes.set(amount);
  }

  /** Forgets flights and choice. */
  clear() {
    this.found.set([]);
    this.offered.set([]);
    this.choose(null);
  }
}
