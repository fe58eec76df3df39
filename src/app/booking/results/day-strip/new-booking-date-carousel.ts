import {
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
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { DateCarouselCard } from './date-carousel-card';
import { DayStrip } from './day-strip';
import { getFlightAvailability } from './flight-days';

/** Shows the lowest prices of the days around the chosen one, and lets the traveller choose another day. */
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
  /** The date of the other flight, which limits the days on offer. */
  readonly otherDate = input.required<string | null>();
  /** Whether prices are loading. The displayed prices can still be used, unless they are in another currency. */
  readonly isLoading = input(false, { transform: booleanAttribute });
  readonly loyaltyFareType = input(LoyaltyFilter.MonetaryOnly);
  readonly isCardholderIncentive = input(false, { transform: booleanAttribute });

  /** The chosen day, as "YYYY-MM-DD". */
  readonly dateChanged = output<string>();

  private readonly strip = viewChild.required(DayStrip);

  protected readonly days = computed(() => getFlightAvailability(this.lowFares(), this.isOutbound(), this.otherDate()));

  /** While new prices are loading, the displayed ones are still in the previous currency. */
  private readonly pricedIn = linkedSignal<[boolean, LoyaltyFilter], LoyaltyFilter>({
    source: () => [this.isLoading(), this.loyaltyFareType()],
    computation: ([isLoading, currency], before) => (isLoading && before ? before.value : currency),
  });
  protected readonly hidesPrices = computed(() => this.pricedIn() !== this.loyaltyFareType());
  protected readonly inPoints = computed(() => this.loyaltyFareType() === LoyaltyFilter.PointsOnly);
  protected readonly explainsConstraint = this.flags.isEnabledSignal(FeatureFlag.DisabledDateTooltip);

  /** Takes back a choice that the page can't follow. */
  showSelectedDay() {
    this.strip().showSelectedDay();
  }
}
