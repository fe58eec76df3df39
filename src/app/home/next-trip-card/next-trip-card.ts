/*
 * Works out what the next trip's card shows and reports presses through outputs, leaving the
 * response to the parent. The inputs feed a chain of computed values: the text about a lost flight
 * is one of the facts for cardActions, and each segment becomes an entry with its status, gate and
 * times. Buttons are known by their captions, which isLoading maps to a flag and press to an
 * output.
 */
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import type { Observable } from 'rxjs';
import { of, switchMap } from 'rxjs';
import type { SelfServableInfo } from '../../core/booking/self-service/self-servable-info';
import type { Segment } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { lostFlightText } from '../../core/model/flights/lost-flight';
import { MobileOnboardExperienceRoutes } from '../../core/navigation/routes';
import { mediaQuery } from '../../platform/device/media-query';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';
import { PlaneComponent } from '../../ui/icons/plane-component';
import { CustomSlide } from '../../ui/slides/custom-slide';
import { CustomSlides } from '../../ui/slides/custom-slides';
import { Callout } from '../../widgets/callout/callout';
import { FlightStatusBadge } from '../../widgets/journey/flight-status-badge';
import { FormatDateTimePipe, FormatFlightNumberPipe } from '../../widgets/journey/journey-pipes';
import type { CardButton, CardFacts } from './card-actions';
import { cardActions } from './card-actions';
import { cardStatus } from './card-status';
import { cardTimes } from './card-times';
import { NextTripCardFooter } from './next-trip-card-footer';

/** The traveller's next flights and the next thing to do. The page handles the buttons. */
@Component({
  selector: 'booking-mobile-next-trip',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsTextLink,
    Callout,
    CustomSlide,
    CustomSlides,
    FlightStatusBadge,
    FormatDateTimePipe,
    FormatFlightNumberPipe,
    NextTripCardFooter,
    NgTemplateOutlet,
    PlaneComponent,
    RouterLink,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './next-trip-card.html',
})
export class NextTripCard {
  /** Uses the newer of the two designs. */
  readonly appHomeScreenUpdatesEnabled = input(false, { transform: booleanAttribute });
  /** The flights still to be flown, at least one. */
  readonly nextSegments = input.required<readonly Segment[]>();
  readonly isCobrandCardHolder = input(false, { transform: booleanAttribute });
  readonly destinationName = input<string | null>();
  readonly nextTripStatusResult = input.required<FlightStatusResult>();
  readonly nextTripHasBoardingPass = input(false, { transform: booleanAttribute });
  readonly isNextTripEligibileForCheckIn = input(false, { transform: booleanAttribute });
  readonly isNextTripWatchlisted = input(false, { transform: booleanAttribute });
  /** Without a network, the trip is a kept copy, whose delays may be out of date. */
  readonly isOffline = input(false, { transform: booleanAttribute });
  readonly owedTo = input<CardFacts['owedTo']>();
  readonly boardingPassLoading = input(false, { transform: booleanAttribute });
  readonly checkinLoading = input(false, { transform: booleanAttribute });
  /** True while the traveller's choice is being sent to the airline. */
  readonly resolvingScheduleChange = input(false, { transform: booleanAttribute });
  /**
   * The default emits false, so a card used without this input settles on the buttons for a phone
   * that is off the aircraft's network.
   */
  readonly wifiAvailable$ = input<Observable<boolean>>(of(false));
  readonly selfServableChoices = input<SelfServableInfo['selfServableChoices']>([]);

  /**
   * The outputs carry no value, because the parent already knows which trip it passed in.
   */
  readonly handleFlightDetailsClick = output();
  readonly handleCheckinClicked = output();
  readonly handleWatchlistClicked = output();
  readonly handleFlightChangeClick = output();
  readonly handleEditFlightClick = output();
  readonly handleBoardingPassClick = output();

  /**
   * The input isn't set yet when the fields are initialised, so it is followed as an observable,
   * and switchMap drops the old source if another is passed. Until a value arrives this is
   * undefined, and an unchanged trip with a boarding pass then has no button, which avoids showing
   * one that is replaced a moment later.
   */
  private readonly wifi = toSignal(toObservable(this.wifiAvailable$).pipe(switchMap((available$) => available$)));
  /** Why the guests can't travel as booked; empty if they can. */
  protected readonly lostText = computed(() => {
    const result = this.nextTripStatusResult();
    // Offline, null replaces the status, so the text rests on the journey alone and not on delays
    // that may be out of date.
    return lostFlightText(result.journey, this.isOffline() ? null : result);
  });
  /**
   * A single choice is enough to count as changed. For example, an unchanged trip that is
   * eligible, owed to the airline and off the aircraft's network gives Pay Now with the link Edit
   * Flight Options. If it becomes changed, it gives Check-in and Refund or Rebook, without a link.
   */
  protected readonly actions = computed(() =>
    cardActions({
      boardingPass: this.nextTripHasBoardingPass(),
      eligible: this.isNextTripEligibileForCheckIn(),
      watchlisted: this.isNextTripWatchlisted(),
      changed: this.selfServableChoices().length > 0,
      owedTo: this.owedTo(),
      lost: !!this.lostText(),
      wifi: this.wifi(),
    }),
  );
  protected readonly flights = computed(() => this.nextSegments().map((segment) => this.flight(segment)));
  /** Where the traveller may have only a mouse, which can't swipe. */
  protected readonly isWide = mediaQuery('(width >= 64rem)');
  /**
   * The thanks belong to the newer design, so being a cardholder isn't enough.
   */
  protected readonly hasFooter = computed(() => this.appHomeScreenUpdatesEnabled() && this.isCobrandCardHolder());

  protected readonly onboardExperience = MobileOnboardExperienceRoutes.Base;

  /**
   * Check-in and Action Required share a flag, because both open check-in. Pay Now, Flight Details
   * and the Wi-Fi button have none and give false.
   */
  protected isLoading(button: CardButton) {
    if (button === 'Boarding Pass') return this.boardingPassLoading();
    if (button === 'Refund or Rebook') return this.resolvingScheduleChange();
    return (button === 'Check-in' || button === 'Action Required') && this.checkinLoading();
  }

  /**
   * The Wi-Fi button is excluded by type because it has no output; its route is in
   * onboardExperience.
   */
  protected press(button: Exclude<CardButton, 'WiFi & Entertainment'> | 'Edit Flight Options') {
    // Pay Now and Edit Flight Options emit the same output, so the parent can't tell them apart.
    // Action Required has its own, because the notice must be acknowledged before check-in begins.
    const outputs = {
      'Boarding Pass': this.handleBoardingPassClick,
      'Pay Now': this.handleEditFlightClick,
      'Action Required': this.handleWatchlistClicked,
      'Check-in': this.handleCheckinClicked,
      'Refund or Rebook': this.handleFlightChangeClick,
      'Flight Details': this.handleFlightDetailsClick,
      'Edit Flight Options': this.handleEditFlightClick,
    };
    outputs[button].emit();
  }

  /**
   * Runs inside the flights computed, so reading the status here makes the entries follow a new
   * status as well as new segments.
   */
  private flight(segment: Segment) {
    const result = this.nextTripStatusResult();
    // Terminal and gate are those of the departure, so the first leg decides. A missing or empty
    // terminal becomes '--', while a missing gate stays undefined.
    const [leg] = segment.legs;
    return {
      segment,
      status: cardStatus(result.statusPacks[segment.segmentKey]),
      terminal: leg?.legInfo?.departureTerminal || '--',
      gate: result.departureDisplayGates[leg?.legKey ?? '']?.gate,
      times: cardTimes(segment, result),
    };
  }
}
