/*
 * Names the two ends of the route and offers the switch between dollars and points. Station names
 * come from AvailabilityHelperService, with placeholders until loading ends or a name is known. A
 * press on the switch waits for the next frame, then may start a flight search in points to learn
 * the cardholder discount. FlexibleSearchService reads the currency and the discount from the same
 * helper service, so the fares follow both.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NgIcon } from '@ng-icons/core';
import { heroArrowLongLeft, heroArrowLongRight } from '@ng-icons/heroicons/outline';
import { catchError, EMPTY } from 'rxjs';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { StoreService } from '../../../core/state/store-service';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { afterPaint } from '../../../ui/after-paint';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import { AvailabilityHelperService } from '../../results/availability/availability-helper-service';
import { LoyaltyToggle } from '../../results/points/loyalty-toggle';
import { FlexibleSearchValueLegend } from './flexible-search-value-legend';

/** The route of the fare calendar and the currency of its prices. */
@Component({
  selector: 'shared-flexible-search-header',
  imports: [FlexibleSearchValueLegend, LoyaltyToggle, NgIcon, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card pt-3! pb-2! lg:flex lg:items-center lg:gap-5' },
  template: `
    <div class="flex flex-1 items-center justify-center gap-4 lg:justify-start large-letters:flex-col large-letters:gap-2">
      @for (station of stations(); track $index) {
        @if (!$first) {
          <span class="grid w-6 flex-none text-primary large-letters:rotate-90">
            @if (isNamed()) {
              <ng-icon size="24px" [svg]="icons.there" />
              @if (availabilityRequest().endDate) {
                <ng-icon class="-mt-3" size="24px" [svg]="icons.back" />
              }
            }
          </span>
        }
        <p class="min-w-0 flex-1 first:text-right lg:flex-none large-letters:text-center!">
          @if (isNamed()) {
            <b class="block font-heading leading-5 font-semibold text-ink-navy">{{ station.name ?? station.code }}</b>
            <span class="block text-[0.8125rem] leading-4 text-muted">{{ station.code }}</span>
          } @else {
            <app-skeleton class="inline-block align-top" width="120px" height="36px" />
          }
        </p>
      }
    </div>
    <shared-flexible-search-value-legend class="max-lg:hidden" />
    <shared-loyalty-toggle class="lg:w-60" (click)="currencyPressed()" />
  `,
})
export class FlexibleSearchHeader {
  private readonly search = inject(AvailabilityHelperService);
  private readonly store = inject(StoreService);
  private readonly flags = inject(FeatureFlagService);
  /**
   * Held as a field because lookForDiscount runs after a paint, outside the injection context that
   * takeUntilDestroyed() would need to find it by itself.
   */
  private readonly destroyRef = inject(DestroyRef);

  readonly availabilityRequest = input.required<AvailabilityRequest>();

  protected readonly icons = { there: heroArrowLongRight, back: heroArrowLongLeft };
  /**
   * Origin first, as the template puts the arrows before the second entry. The ?. leaves the name
   * undefined for a code without station information, and the template then shows the code in its
   * place.
   */
  protected readonly stations = computed(() => {
    const { origin, destination } = this.availabilityRequest();
    return [origin, destination].map((code) => ({ code, name: this.search.stationInformation()[code]?.locationName }));
  });
  /** If the names can't be loaded, the codes are shown instead. */
  protected readonly isNamed = computed(() => !this.search.isLoadingAvailability() || this.stations().some(({ name }) => name));

  /**
   * Runs on a click anywhere inside the toggle, even one that leaves the currency as it was;
   * lookForDiscount decides whether there is anything to do.
   */
  protected currencyPressed() {
    // The currency changes only after the next frame.
    afterPaint(() => this.lookForDiscount());
  }

  /** The card holder discount is only known after a flight search in points. */
  private lookForDiscount() {
    // Read after the frame, so loyaltyType() is the currency just chosen. In dollars, or once the
    // discount is set, this is false and no search is sent.
    const isMissing = this.search.loyaltyType() === LoyaltyFilter.PointsOnly && !this.search.isCardholderDiscount();
    // The extra search is sent for cardholders alone, and only while the feature is switched on.
    // The subject's value is read at this moment, so a later change to it doesn't start the search
    // by itself.
    if (!isMissing || !this.store.isCardHolderSubject.value || !this.flags.isEnabledSync(FeatureFlag.CardholderIncentivePricing)) return;
    // If this fails, the regular prices stay.
    this.search
      .getData(false)
      .pipe(
        catchError(() => EMPTY),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe();
  }
}
