import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { wholePoints } from '../../core/model/money/whole-prices';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { AppPrice } from '../price/app-price';

/** What the current page adds to the trip, or takes off. */
export interface AddedHere {
  label: string;
  dollars: number;
}

/**
 * The price in a page's bar, beside the buttons: what the whole trip costs, and below it what this page adds. It has the same height on every
 * page. Put the buttons inside, and rows that belong above the price into `totalBarTop`.
 */
@Component({
  selector: 'app-total-bar',
  imports: [AppPrice, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <ng-content select="[totalBarTop]" />
    <div class="flex items-center justify-between gap-3 lg:flex-col lg:items-stretch lg:gap-4">
      <div class="min-w-0 lg:flex lg:flex-wrap lg:items-baseline lg:justify-between lg:gap-x-4" aria-live="polite">
        <h2 class="font-sans text-[0.6875rem] leading-4 font-semibold tracking-wide text-muted uppercase">{{ heading() }}</h2>
        @if (isLoading()) {
          <app-skeleton width="96px" height="28px" label="Loading price" />
          <p class="h-4.5 lg:hidden"></p>
        } @else {
          <p class="flex flex-wrap items-baseline gap-x-1 font-heading leading-7 font-semibold text-ink-navy">
            @if (points()) {
              <span class="text-xl whitespace-nowrap">{{ pointsText() }} pts</span>
              @if (dollars()) {
                <span class="text-sm">+</span>
              }
            }
            @if (!points() || dollars()) {
              <app-price
                semibold
                formatWithComma
                [amount]="dollars()"
                [size]="points() ? 'sm' : 'xl'"
                [showDifference]="isDifference() && dollars() !== 0"
              />
            }
          </p>
          <p class="min-h-4.5 truncate text-[0.8125rem] leading-4.5 text-muted lg:w-full">
            @if (added(); as here) {
              {{ here.label }}
              <b class="font-semibold tabular-nums" [class.text-success]="here.dollars > 0">{{ addedText() }}</b>
            } @else if (!isDifference()) {
              Taxes and fees included
            }
          </p>
        }
      </div>
      <div class="flex w-38 shrink-0 flex-col gap-2 lg:w-full"><ng-content /></div>
    </div>
  `,
})
export class TotalBar {
  readonly label = input('Trip Total');
  /** Such as "2 Guests". */
  readonly guests = input('');
  readonly dollars = input(0);
  readonly points = input(0);
  /** Null on a page that adds nothing to the price. */
  readonly added = input<AddedHere | null>(null);
  /** For changes and check-ins, which show what the change costs or gives back. */
  readonly isDifference = input(false, { transform: booleanAttribute });
  readonly isLoading = input(false, { transform: booleanAttribute });

  protected readonly heading = computed(() => [this.label(), this.guests()].filter(Boolean).join(' · '));
  protected readonly pointsText = computed(() => wholePoints(this.points()));
  protected readonly addedText = computed(() => {
    const { dollars } = this.added() ?? { dollars: 0 };
    const amount = Math.abs(dollars).toLocaleString('en-US', { minimumFractionDigits: dollars % 1 ? 2 : 0, maximumFractionDigits: 2 });
    return dollars ? `${dollars > 0 ? '+' : '−'}$${amount}` : '$0';
  });
}
