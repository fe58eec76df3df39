import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { counted } from '../../../core/model/wording';
import { FARE_COLORS } from '../../../ui/icons/fare-colors';
import { Info } from '../../../ui/icons/info';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import { TooltipV2 } from '../../../ui/tooltip/tooltip-v2';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { bundleTheme } from '../fare-cards/bundle-color-pipe';
import { StrikethroughPointsPrice } from '../fare-cards/strikethrough-points-price';
import { wholeDollars, wholePoints } from '../../../core/model/money/whole-prices';
import { InfantFeesTooltip } from './infant-fees-tooltip';

/** The price of the chosen bundle in one direction for all guests. The return page also shows the total for the trip, which is sold next. */
@Component({
  selector: 'app-bundle-total',
  imports: [InfantFeesTooltip, Info, NgTemplateOutlet, Skeleton, StrikethroughPointsPrice, TooltipV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', role: 'group', 'aria-label': 'Overview', '[style.--tier]': 'color()' },
  templateUrl: './bundle-total.html',
})
export class BundleTotal {
  protected readonly search = inject(AvailabilityHelperService);

  readonly isOutbound = input.required<boolean>();
  readonly bundleCode = input<string>();
  readonly isLoading = input(false);

  protected readonly color = computed(() => FARE_COLORS[bundleTheme(this.bundleCode())]);
  protected readonly guests = computed(() => {
    const infants = this.search.availabilityRequest()?.infantCount ?? 0;
    const guests = counted(this.search.paxNeedingSeatCount(), 'Guest').toUpperCase();
    return infants ? `${guests} + ${counted(infants, 'Infant')}` : guests;
  });
  protected readonly direction = computed(() => this.search.direction(this.isOutbound()));
  protected readonly inPoints = computed(() => this.search.loyaltyType() === LoyaltyFilter.PointsOnly);
  private readonly total = computed(() => (this.bundleCode() ? this.direction().total() : { dollars: 0, points: 0 }));
  protected readonly points = computed(() => wholePoints(this.total().points));
  protected readonly dollars = computed(() => wholeDollars(this.total().dollars, this.inPoints()));
  protected readonly tripTotal = computed(() => {
    if (this.isOutbound() || !this.bundleCode()) return '';
    const { points, dollars } = this.search.total();
    return `${this.inPoints() ? `${wholePoints(points)} ` : ''}${wholeDollars(dollars, this.inPoints())}`;
  });
  protected readonly lacksInfantTaxes = computed(
    () => this.direction().lacksInfantTaxes() || (!this.isOutbound() && this.search.outbound.lacksInfantTaxes()),
  );
  protected readonly hasInfantTaxes = computed(
    () =>
      !!this.search.availabilityRequest()?.infantCount &&
      this.search.isInternationalAvailability() &&
      this.search.outbound.infantTaxesAmount() + this.search.inbound.infantTaxesAmount() > 0,
  );
  protected readonly taxesId = computed(
    () =>
      `${this.isOutbound() ? 'outbound' : 'inbound'}-${this.inPoints() ? 'points-fare-infant-fees-tooltip' : 'monetary-infant-fees-total'}`,
  );
}
