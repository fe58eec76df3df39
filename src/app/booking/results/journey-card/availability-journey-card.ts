/*
 * Shows one flight of the search results as a card with a price, a note about seats and a way to
 * choose it. The values build on one another: the list of fares comes first, then the one fare
 * whose price is shown, and from it the heading, amounts and notes. For a journey with a through
 * stop, open seats are first counted from seat maps, and the list of fares stays empty until that
 * ends. The details receive the same stream of seat maps, so a loaded answer serves both. A view
 * is reported while the card is on screen and has a fare.
 */
import type { OnInit } from '@angular/core';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { defer, map, shareReplay } from 'rxjs';
import { ViewEvents } from '../../../core/analytics/views/view-events';
import { TIME_DISPLAY_FORMAT } from '../../../core/config/date-formats';
import { getStopsAndZuvedIdovsFromJourney } from '../../../core/flight-status/stop-count';
import { BundleCode } from '../../../core/model/booking/booking-codes';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import type { Availability, AvailabilityJourney } from '../../../core/model/flights/availability';
import { wholeDollars, wholePoints } from '../../../core/model/money/whole-prices';
import { formatDateTime } from '../../../core/model/time/station-time';
import { SeatType } from '../../../core/seats/seat-class';
import type { SeatMap } from '../../../core/seats/seat-map';
import { SeatService } from '../../../core/seats/seat-service';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { CardholderService } from '../availability/cardholder-service';
import { StrikethroughPointsPrice } from '../fare-cards/strikethrough-points-price';
import type { AvailableFare, ReplacedJourney } from '../fares/available-fares';
import { createAvailableFares, selectedFareOf } from '../fares/available-fares';
import { countOpenSeats, hasThroughStop } from '../fares/open-seats';
import { pricePerGuest } from '../fares/prices';
import { getRewardMultiplier } from '../fares/reward-multiplier';
import { JourneySummary } from './journey-summary';

/** The booked journey to be replaced, and the kinds of seats its guests have. */
export interface JourneyToReplace extends ReplacedJourney {
  /**
   * These two flags matter only for an exchange, where the card warns if the new flight has no
   * open seat of a kind the guests have now.
   */
  hasFirstClassSeat: boolean;
  hasExtraLegroomSeat: boolean;
}

/** A chosen flight and all its fares. */
export interface FlightFares {
  availableFares: readonly AvailableFare[];
  /** Whether the booked flight can be exchanged for this one free of charge. */
  exchange: boolean;
}

/** One flight in the results: its lowest price, and a button to choose it. */
@Component({
  selector: 'app-availability-journey',
  imports: [ButtonsPrimary, JourneySummary, Skeleton, StrikethroughPointsPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card @container block' },
  templateUrl: './availability-journey-card.html',
})
export class AvailabilityJourneyCard implements OnInit {
  protected readonly search = inject(AvailabilityHelperService);
  private readonly cardholder = inject(CardholderService);
  private readonly seats = inject(SeatService);
  private readonly analytics = inject(ViewEvents);
  private readonly destroyRef = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly journey = input.required<AvailabilityJourney>();
  readonly availability = input.required<Availability>();
  /** If set, prices are shown as the difference from the booked journey. */
  readonly replaced = input<JourneyToReplace | null>(null);

  readonly buttonClicked = output<FlightFares>();
  /**
   * Nothing is requested until somebody subscribes to the seat maps, unless the card has already
   * loaded them to count seats. A failed request isn't kept, so a later subscriber asks again.
   */
  readonly showFlightDetails = output<{ journey: AvailabilityJourney; seatMaps$: Observable<SeatMap[]> }>();

  /** Loaded only once, when first needed. */
  private readonly seatMaps$ = defer(() => this.seats.getSeatMapsStateless(this.journey().journeyKey)).pipe(
    map(({ data }) => (data?.seatMaps ?? []).map(({ seatMap }) => seatMap)),
    shareReplay(1),
  );
  /** Counting seats takes time, so the card reserves space for the note about seats left. */
  protected readonly countsSeats = computed(() => hasThroughStop(this.journey()));
  /**
   * Starts as false because the journey can't be read before Angular has set the inputs; ngOnInit
   * raises it before the template is first rendered.
   */
  private readonly isCountingSeats = signal(false);
  private readonly isInView = signal(false);

  protected readonly availableFares = computed(() => {
    // An empty list keeps a price from appearing that the seat count might change a moment later.
    if (this.isCountingSeats()) return [];
    const [journey, availability] = [this.journey(), this.availability()];
    const fares = createAvailableFares({
      availability,
      journey,
      guests: this.search.paxNeedingSeatCount(),
      openSeats: this.search.openSeatCounts()[journey.journeyKey],
      replaced: this.replaced(),
    });
    return this.cardholder.enrichFaresWithOriginalPrices(fares, journey, this.search.displayBundlesAsPoints());
  });
  /** The fare whose price is shown: the lowest with seats for everybody. */
  protected readonly fare = computed(() => {
    // Fares without a key never supply the shown price.
    const sold = this.availableFares().filter(({ fareKey }) => fareKey);
    // Takes the first match, so showing the lowest price relies on the list running from low to
    // high. If every fare with a key is sold out, the first of them is still returned, which lets
    // other values tell "sold out" from "no fare", where this is undefined.
    return sold.find(({ soldOut }) => !soldOut) ?? sold[0];
  });
  /** Whether to label the price "per guest". A single traveller doesn't need that, and a price difference already has it in its heading. */
  protected readonly isForOne = computed(() => this.search.hasSeveralPayers() && !this.replaced() && this.fare()?.soldOut === false);
  protected readonly isWaiting = computed(() => this.search.isLoading() || this.isCountingSeats());
  protected readonly heading = computed(() => {
    const fare = this.fare();
    // The heading is blank only once loading and counting are over. Until then a missing fare
    // falls through to one of the texts below.
    if (!this.isWaiting() && (!fare || fare.soldOut)) return '';
    // An exchange comes first, since such a fare also has a booked journey to replace and would
    // otherwise be headed as a difference.
    return fare?.exchange ? 'Exchange' : this.replaced() ? 'Difference Per Guest' : 'Prices from';
  });
  protected readonly inPoints = computed(() => this.search.loyaltyType() === LoyaltyFilter.PointsOnly);
  protected readonly points = computed(() => {
    const fare = this.fare();
    return wholePoints(pricePerGuest(fare && selectedFareOf(fare), this.search.displayBundlesAsPoints()).points);
  });
  protected readonly dollars = computed(() => {
    const fare = this.fare();
    // A flight sold only with a bundle may cost more points instead of more dollars.
    const amount = this.search.displayBundlesAsPoints() ? fare?.farePrice : fare?.displayAmount;
    return wholeDollars(amount, !!this.replaced() || this.inPoints());
  });

  /** The flight's name for screen readers. */
  protected readonly name = computed(() => {
    const { departure, arrival } = this.journey().designator;
    const [from, to] = [departure, arrival].map((time) => formatDateTime(time, TIME_DISPLAY_FORMAT));
    return `${from} to ${to}, ${getStopsAndZuvedIdovsFromJourney(this.journey(), true).toLowerCase()}`;
  });
  protected readonly price = computed(() => {
    const amount = this.inPoints() ? `${this.points()} points ${this.dollars()}` : this.dollars();
    return this.replaced() ? amount : `from ${amount}`;
  });

  /** Information about seats that matters before choosing the flight. */
  protected readonly seatNote = computed(() => {
    const fare = this.fare();
    if (!fare || fare.soldOut) return '';
    // For an exchange, the seats its guests would lose matter more than how many are left.
    if (fare.exchange) return this.missingSeat();
    if (!fare.lessThanNine) return '';
    // A count of 1 gives "1 seat left at this price", a count of 4 gives "4 seats left at this
    // price".
    return `${fare.finalAvailableCount} ${fare.finalAvailableCount === 1 ? 'seat' : 'seats'} left at this price`;
  });

  constructor() {
    // Waits for the first rendering in a browser, because a server has no IntersectionObserver.
    afterNextRender(() => {
      const observer = new IntersectionObserver(([entry]) => this.isInView.set(!!entry?.isIntersecting));
      observer.observe(this.host);
      this.destroyRef.onDestroy(() => observer.disconnect());
    });
    effect(() => {
      // Only visibility and the fare may trigger a report. Without untracked, the effect would
      // also depend on each signal that reportView reads, and a change in the search request alone
      // would report the view again.
      if (this.isInView() && this.fare()) untracked(() => this.reportView());
    });
  }

  /**
   * The count needs the journey's key, so it can't start in the constructor, where reading a
   * required input throws an error.
   */
  ngOnInit() {
    if (this.countsSeats()) this.countSeats();
  }

  protected choose() {
    const availableFares = this.availableFares();
    // The flag comes from the first fare in the whole list, which needn't be the one whose price
    // is shown. An empty list gives false.
    this.buttonClicked.emit({ availableFares, exchange: !!availableFares[0]?.exchange });
  }

  protected showDetails() {
    this.showFlightDetails.emit({ journey: this.journey(), seatMaps$: this.seatMaps$ });
  }

  private countSeats() {
    // Must be set before subscribing: replayed seat maps can arrive at once, and setting it
    // afterwards would leave the card waiting.
    this.isCountingSeats.set(true);
    // Destroying the card ends only this subscription. The shared request goes on, so open details
    // still get their seat maps.
    this.seatMaps$.pipe(takeUntilDestroyed(this.destroyRef)).subscribe({
      next: (seatMaps) => {
        // The count is stored before the flag drops, so that the fares are worked out with it.
        this.search.keepOpenSeats(this.journey().journeyKey, countOpenSeats(this.journey(), seatMaps));
        this.isCountingSeats.set(false);
      },
      // The card then uses the number of seats listed for each leg.
      error: () => this.isCountingSeats.set(false),
    });
  }

  private missingSeat() {
    // Relies on a fare being an exchange only when there is a booked journey to replace; seatNote
    // calls this for no other fare.
    const { hasFirstClassSeat, hasExtraLegroomSeat } = this.replaced()!;
    // A bundle that is listed but has no seats left counts as missing.
    const has = (code: BundleCode) => this.availableFares().some((fare) => fare.bundleCode === code && fare.finalAvailableCount > 0);
    // Only one note is shown, and first class goes first: if both kinds are missing, extra legroom
    // isn't mentioned.
    if (hasFirstClassSeat && !has(BundleCode.QIREST)) return `${SeatType.FirstClass} seat unavailable`;
    return hasExtraLegroomSeat && !has(BundleCode.QIRER) ? `${SeatType.ExtraLegroom} seat unavailable` : '';
  }

  private reportView() {
    const availabilityRequest = this.search.availabilityRequest();
    // Without a search request there is nothing to describe the view with, so no event is sent.
    if (!availabilityRequest) return;
    const { multiplier: pointValue, rateSource } = getRewardMultiplier(this.inPoints(), 0, 0);
    this.analytics.sendJourneyViewItemEvent(this.availableFares(), this.journey(), {
      availability: this.availability(),
      availabilityRequest,
      isRoundTrip: this.search.isRoundTrip(),
      onlyNoBundle: true,
      isPoints: this.inPoints(),
      pointValue,
      rateSource,
    });
  }
}
