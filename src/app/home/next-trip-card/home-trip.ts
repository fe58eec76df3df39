/*
 * Connects the next trip's card to NextTripActions: the template hands the trip's facts down as
 * inputs and answers the card's events with the trip on show. The connection and the opening flags
 * come from shared services, while the trip, the Wi-Fi state and the design come from the parent.
 * Creating the component also starts the preloading and the saving of passes.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import type { Segment } from '../../core/model/booking/booking';
import { isGroupBooking } from '../../core/model/booking/booking-predicates';
import type { NextTripDisplayData } from '../../flight-status/next-trip/next-trip-data';
import { NetworkService } from '../../platform/network/network-service';
import { NextTripActions } from '../next-trip-actions';
import { NextTripCard } from './next-trip-card';
import { savePasses } from './save-passes';

/** The trip that home shows. */
export interface ShownTrip {
  trip: NextTripDisplayData;
  /** The flights still to be flown, at least one. */
  segments: readonly Segment[];
  destination: string;
}

/** Connects the next trip's card with what its buttons do. Home loads it only with a trip. */
@Component({
  selector: 'app-home-trip',
  imports: [NextTripCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @let trip = shown().trip;
    <booking-mobile-next-trip
      [appHomeScreenUpdatesEnabled]="appHomeScreenUpdatesEnabled()"
      [isCobrandCardHolder]="isCobrandCardHolder()"
      [nextSegments]="shown().segments"
      [destinationName]="shown().destination"
      [nextTripStatusResult]="trip.statusResult"
      [nextTripHasBoardingPass]="trip.hasBoardingPass"
      [isNextTripEligibileForCheckIn]="trip.eligibleForCheckIn"
      [isNextTripWatchlisted]="trip.watchlisted"
      [owedTo]="trip.owedTo"
      [isOffline]="connection()?.connected === false"
      [checkinLoading]="actions.isOpeningCheckIn()"
      [wifiAvailable$]="wifiAvailable$()"
      [selfServableChoices]="choices()"
      [resolvingScheduleChange]="isResolving() || actions.isOpeningOptions()"
      (handleFlightChangeClick)="actions.changeFlight(trip)"
      (handleCheckinClicked)="actions.checkIn(trip)"
      (handleWatchlistClicked)="actions.acknowledgeAndCheckIn(trip)"
      (handleBoardingPassClick)="actions.viewBoardingPass(trip)"
      (handleFlightDetailsClick)="actions.showFlightDetails(trip)"
      (handleEditFlightClick)="actions.editTrip(trip)"
    />
  `,
})
export class HomeTrip {
  protected readonly actions = inject(NextTripActions);

  readonly shown = input.required<ShownTrip>();
  /** Uses the newer of the two designs. */
  readonly appHomeScreenUpdatesEnabled = input(false, { transform: booleanAttribute });
  readonly isCobrandCardHolder = input(false, { transform: booleanAttribute });
  /**
   * Passed on as an observable, because the card treats "not known yet" differently from false.
   */
  readonly wifiAvailable$ = input.required<Observable<boolean>>();
  /** True until the trip has been reloaded after the traveller answered a flight change. */
  readonly isResolving = input(false, { transform: booleanAttribute });

  /**
   * A group booking gets no choices, so the card treats its flights as unchanged and doesn't offer
   * Refund or Rebook.
   */
  protected readonly choices = computed(() => {
    const { selfServableChoices, statusResult } = this.shown().trip;
    return isGroupBooking({ journeys: [statusResult.journey] }) ? [] : selfServableChoices;
  });
  /**
   * Undefined before the first value. The template compares with false, so the trip isn't shown as
   * offline until that is certain.
   */
  protected readonly connection = toSignal(inject(NetworkService).networkConnection$);

  constructor() {
    // Done at creation, so that the flight details can already be there if the connection is lost
    // before the press.
    this.actions.prepare();
    // Passes a signal instead of the trip, because a required input has no value yet in the
    // constructor and reading it there throws. The signal also follows later trips.
    savePasses(computed(() => this.shown().trip));
  }
}
