import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { BundleCode } from '../../../core/model/booking/booking-codes';
import { guestCountText } from '../../../core/model/booking/guest-count-text';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { wholePoints } from '../../../core/model/money/whole-prices';
import { FARE_COLORS } from '../../../ui/icons/fare-colors';
import { Info } from '../../../ui/icons/info';
import { TooltipV2 } from '../../../ui/tooltip/tooltip-v2';
import { TotalBar } from '../../../widgets/total-bar/total-bar';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { bundleTheme } from '../fare-cards/bundle-color-pipe';
import { StrikethroughPointsPrice } from '../fare-cards/strikethrough-points-price';
import { InfantFeesTooltip } from './infant-fees-tooltip';
import { InfantTaxQuote } from './infant-tax-quote';

/**
 * The price of the chosen bundle in one direction for all guests. The return page, which sells the trip, also shows its total. Between the
 * two, the list of return flights shows the outbound flight and its price.
 */
@Component({
  selector: 'app-bundle-total',
  imports: [InfantFeesTooltip, Info, StrikethroughPointsPrice, TooltipV2, TotalBar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', role: 'group', 'aria-label': 'Overview', '[style.--tier]': 'color()' },
  templateUrl: './bundle-total.html',
})
export class BundleTotal {
  protected readonly search = inject(AvailabilityHelperService);
  protected readonly quote = inject(InfantTaxQuote);

  readonly isOutbound = input.required<boolean>();
  readonly bundleCode = input<string>();
  /** The outbound flight's day and times, where the return flight is chosen. */
  readonly outbound = input('');
  readonly isLoading = input(false);

  protected readonly color = computed(() => FARE_COLORS[bundleTheme(this.bundleCode())]);
  protected readonly guests = computed(() =>
    guestCountText(this.search.paxNeedingSeatCount(), this.search.availabilityRequest()?.infantCount ?? 0),
  );
  protected readonly direction = computed(() => this.search.direction(this.isOutbound()));
  protected readonly inPoints = computed(() => this.search.loyaltyType() === LoyaltyFilter.PointsOnly);
  protected readonly here = computed(() => (this.bundleCode() ? this.direction().total() : { dollars: 0, points: 0 }));
  /** Whether there is a price to show. */
  protected readonly isChosen = computed(() => !this.isOutbound() || !!this.bundleCode());
  /** The whole trip, as far as it is chosen. */
  protected readonly sum = computed(() => {
    if (this.isOutbound()) return this.here();
    return this.bundleCode() ? this.search.total() : this.search.outbound.total();
  });
  /** What the same flights cost in points without the airline's credit card; null if the card changes nothing. */
  protected readonly originalPoints = computed(() => {
    const flights = this.isOutbound() ? [this.search.outbound] : [this.search.outbound, this.search.inbound];
    if (flights.every((flight) => flight.originalTotalPoints() === null)) return null;
    return flights.reduce((sum, flight) => sum + (flight.originalTotalPoints() ?? flight.total().points), 0);
  });
  protected readonly directionLabel = computed(() => {
    const { origin = '', destination = '' } = this.search.availabilityRequest() ?? {};
    return `${this.isOutbound() ? `${origin} to ${destination}` : `${destination} to ${origin}`} TOTAL`;
  });
  protected readonly note = computed(() => {
    if (this.isChosen() && this.lacksInfantTaxes()) return 'Taxes for lap infants are added.';
    if (!this.bundleCode()) return 'Select an option above.';
    if (this.outbound()) return `Out: ${this.outbound()}`;
    return this.inPoints() ? `${this.directionLabel()} ${wholePoints(this.here().points)} pts` : '';
  });
  /** One No Flex fare applies its rules to the whole trip, so the other flight loses the flexibility that was paid for. */
  protected readonly losesFlexibility = computed(() => {
    const bundles = [this.search.outbound, this.search.inbound].map((flight) => flight.selectedFare()?.bundleCode);
    return !this.isOutbound() && bundles.every(Boolean) && bundles.filter((code) => code === BundleCode.NO).length === 1;
  });
  protected readonly lacksInfantTaxes = computed(
    () => (!!this.bundleCode() && this.direction().lacksInfantTaxes()) || (!this.isOutbound() && this.search.outbound.lacksInfantTaxes()),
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
