/*
 * Offers one button per currency and passes the choice on to the search service, which owns the
 * current currency and loads the prices. A tap first moves the highlight, held in `shownType`, and
 * requests the prices only after the browser has painted it. While either the search or the parent
 * reports loading, the buttons are disabled and taps are ignored.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, linkedSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { GoogleAnalyticsSendService } from '../../../core/analytics/google-analytics-send-service';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { afterPaint } from '../../../ui/after-paint';
import { AvailabilityHelperService } from '../availability/availability-helper-service';

/** Switches fares between dollars and points. */
@Component({
  selector: 'shared-loyalty-toggle',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'group', 'aria-label': 'Show fares in', class: 'tab-row flex-wrap', '[class.tab-row-on-sky]': 'isDarkBackground()' },
  template: `
    @for (currency of currencies; track currency.type) {
      <button
        type="button"
        class="disabled:cursor-default"
        [class.animate-pulse]="isBusy()"
        [disabled]="isBusy()"
        [attr.aria-pressed]="currency.type === shownType()"
        (click)="setDisplayType(currency.type)"
      >
        {{ currency.name }}
      </button>
    }
  `,
})
export class LoyaltyToggle {
  protected readonly search = inject(AvailabilityHelperService);
  private readonly analytics = inject(GoogleAnalyticsSendService);
  private readonly message = failureMessage();
  private readonly destroyRef = inject(DestroyRef);

  readonly isDarkBackground = input(false, { transform: booleanAttribute });
  /** Also reloads the flights and the prices of nearby days in the other currency. */
  readonly updateLowFaresAndSimpleAvailability = input(false, { transform: booleanAttribute });
  /**
   * Lets the parent block the buttons for loading that the search service doesn't know of.
   */
  readonly isLoading = input(false, { transform: booleanAttribute });

  /**
   * The order here is the order of the buttons. `element` is the name that analytics gets for a
   * click.
   */
  protected readonly currencies = [
    { type: LoyaltyFilter.MonetaryOnly, name: 'Dollars', element: 'switch_to_dollars' },
    { type: LoyaltyFilter.PointsOnly, name: 'TavroPoints', element: 'switch_to_tavropoints' },
  ];
  /** Highlighted as soon as it is tapped, because updating the prices of sixty flights takes a moment. */
  protected readonly shownType = linkedSignal(this.search.loyaltyType);
  protected readonly isBusy = computed(() => this.search.isLoading() || this.isLoading());

  protected setDisplayType(type: LoyaltyFilter) {
    if (this.isBusy()) return;
    const { element } = this.currencies.find((currency) => currency.type === type)!;
    // Compares with the search's currency, not the highlighted one. A tap on the current currency
    // sends no event, but still requests prices below.
    if (type !== this.search.loyaltyType()) this.analytics.sendClickEvent(element, 'loyalty_toggle');
    // Writes to the local copy only. The linked signal takes the search's value again whenever
    // that changes.
    this.shownType.set(type);
    // Removes the error of an earlier attempt before the next one starts.
    this.message.close();
    afterPaint(() => this.changeLoyalty(type));
  }

  private changeLoyalty(type: LoyaltyFilter) {
    const refreshes = this.updateLowFaresAndSimpleAvailability();
    // The same flag answers both reload questions. `takeUntilDestroyed` needs the explicit
    // `destroyRef`, because this runs in a callback, outside an injection context.
    this.search
      .changeLoyalty(type, refreshes, refreshes)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        error: () => this.message.tell("Oops, we weren't able to find any flights. Please try again.", { timeout: 5000 }),
      });
  }
}
