import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { LowFareEstimate } from '../../../core/model/flights/low-fares';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { DateCarouselCard } from './date-carousel-card';
import { DayStrip } from './day-strip';
import { getFlightAvailability } from './flight-days';

/** The days around the chosen one with their lowest prices. Another day is a tap away. */
@Component({
  selector: 'shared-availability-carousel-new-booking',
  imports: [DateCarouselCard, DayStrip],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <app-day-strip
      #strip
      [isOutbound]="isOutbound()"
      [days]="days()"
      [selectedDate]="selectedDate()"
      [isLoading]="isLoading()"
      (dateChanged)="dateChanged.emit($event)"
    >
      <ng-template #day let-day let-isSelected="isSelected" let-isTabStop="isTabStop">
        <shared-availability-carousel-new-booking-card
          class="h-full"
          [flightDay]="day"
          [isCurrentlySelected]="isSelected"
          [isTabStop]="isTabStop"
          [isOutbound]="isOutbound()"
          [inPoints]="inPoints()"
          [hidesPrices]="hidesPrices()"
          [isCardholderIncentive]="isCardholderIncentive()"
          [explainsConstraint]="explainsConstraint()"
          (clicked)="hidesPrices() || strip.choose(day)"
        />
      </ng-template>
    </app-day-strip>
  `,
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

  protected readonly days = computed(() => getFlightAvailability(this.lowFares(), this.isOutbound(), this.otherDate()));

  /** While prices of another currency are loaded, those at hand are still in the one before. */
  private readonly pricedIn = linkedSignal<[boolean, LoyaltyFilter], LoyaltyFilter>({
    source: () => [this.isLoading(), this.loyaltyFareType()],
    computation: ([isLoading, currency], before) => (isLoading && before ? before.value : currency),
  });
  protected readonly hidesPrices = computed(() => this.pricedIn() !== this.loyaltyFareType());
  protected readonly inPoints = computed(() => this.loyaltyFareType() === LoyaltyFilter.PointsOnly);
  protected readonly explainsConstraint = this.flags.isEnabledSignal(FeatureFlag.DisabledDateTooltip);
}
