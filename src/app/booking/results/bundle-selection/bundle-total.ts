import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { LoyaltyFilter } from '../../../core/model/request-codes';
import { FARE_COLORS } from '../../../ui/icons/fare-colors';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { bundleTheme } from '../fare-cards/bundle-color-pipe';
import { wholeDollars, wholePoints } from '../fare-cards/whole-prices';

/** What the bundle chosen costs all guests, for the way in hand. */
@Component({
  selector: 'app-bundle-total',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', '[style.--tier]': 'color()' },
  template: `
    <p class="text-xs leading-4 text-muted">TOTAL · {{ guests() }}</p>
    <p class="font-heading text-2xl leading-7 font-semibold text-(--tier)">{{ inPoints() ? points() : dollars() }}</p>
  `,
})
export class BundleTotal {
  private readonly search = inject(AvailabilityHelperService);

  readonly isOutbound = input.required<boolean>();
  readonly bundleCode = input<string>();

  protected readonly color = computed(() => FARE_COLORS[bundleTheme(this.bundleCode())]);
  protected readonly inPoints = computed(() => this.search.loyaltyType() === LoyaltyFilter.PointsOnly);
  private readonly total = computed(() => this.search.direction(this.isOutbound()).total());
  protected readonly points = computed(() => wholePoints(this.total().points));
  protected readonly dollars = computed(() => wholeDollars(this.total().dollars, this.inPoints()));
  protected readonly guests = computed(() => {
    const count = this.search.paxNeedingSeatCount();
    return `${count} ${count === 1 ? 'GUEST' : 'GUESTS'}`;
  });
}
