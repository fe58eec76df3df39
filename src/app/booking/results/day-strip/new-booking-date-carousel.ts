import type { ElementRef } from '@angular/core';
import {
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { LowFareEstimate } from '../../../core/model/flights/low-fares';
import { dayOf } from '../../../core/model/time/calendar-day';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { Chevron } from '../../../ui/icons/chevron';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import { DateCarouselCard } from './date-carousel-card';
import { getFlightAvailability } from './flight-days';

/** The days around the chosen one with their lowest prices. Another day is a tap away; the arrow keys walk through them. */
@Component({
  selector: 'shared-availability-carousel-new-booking',
  imports: [Chevron, DateCarouselCard, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'region', 'aria-label': 'flight dates', class: 'card flex overflow-hidden p-0!' },
  templateUrl: './new-booking-date-carousel.html',
})
export class NewBookingDateCarousel {
  private readonly flags = inject(FeatureFlagService);

  readonly isOutbound = input(true);
  readonly lowFares = input<readonly LowFareEstimate[]>([]);
  readonly selectedDate = input.required<string | null>();
  /** The day of the other way, which this one must not overtake. */
  readonly otherDate = input.required<string | null>();
  /** Prices are on their way. Those at hand can be gone by, unless they are in another currency. */
  readonly isLoading = input(false, { transform: booleanAttribute });
  readonly loyaltyFareType = input(LoyaltyFilter.MonetaryOnly);
  readonly isCardholderIncentive = input(false, { transform: booleanAttribute });

  /** The day tapped, as "YYYY-MM-DD". */
  readonly dateChanged = output<string>();

  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');

  /** Marked at the tap, before its flights are there. */
  private readonly chosenDate = linkedSignal(this.selectedDate);
  protected readonly days = computed(() => getFlightAvailability(this.lowFares(), this.isOutbound(), this.otherDate()));
  protected readonly selectedIndex = computed(() => {
    const chosen = dayOf(this.chosenDate());
    return this.days().findIndex(({ date }) => dayOf(date) === chosen);
  });

  /** While prices of another currency are loaded, those at hand are still in the one before. */
  private readonly pricedIn = linkedSignal<[boolean, LoyaltyFilter], LoyaltyFilter>({
    source: () => [this.isLoading(), this.loyaltyFareType()],
    computation: ([isLoading, currency], before) => (isLoading && before ? before.value : currency),
  });
  protected readonly hidesPrices = computed(() => this.pricedIn() !== this.loyaltyFareType());
  protected readonly inPoints = computed(() => this.loyaltyFareType() === LoyaltyFilter.PointsOnly);
  protected readonly explainsConstraint = this.flags.isEnabledSignal(FeatureFlag.DisabledDateTooltip);
  protected readonly placeholders = Array.from({ length: 9 }, (_, i) => i);

  constructor() {
    let isShown = false;
    afterRenderEffect(() => {
      const list = this.list().nativeElement;
      const card = list.children.item(this.selectedIndex()) as HTMLElement | null;
      if (!card || !this.days().length) return;
      const left = card.offsetLeft - list.offsetLeft - (list.clientWidth - card.offsetWidth) / 2;
      list.scrollTo({ left, behavior: isShown ? 'auto' : 'instant' });
      isShown = true;
    });
  }

  protected choose(date: string) {
    if (this.hidesPrices()) return;
    const day = date.slice(0, 'YYYY-MM-DD'.length);
    this.chosenDate.set(day);
    this.dateChanged.emit(day);
  }

  protected scroll(steps: number) {
    this.list().nativeElement.scrollBy({ left: steps * 564 });
  }

  protected moveFocus(event: Event, steps: 1 | -1) {
    const card = (event.target as HTMLElement).closest('li');
    const next = steps > 0 ? card?.nextElementSibling : card?.previousElementSibling;
    next?.querySelector('button')?.focus();
    event.preventDefault();
  }
}
