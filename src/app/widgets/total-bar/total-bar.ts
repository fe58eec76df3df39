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
 * page. Put the buttons inside, rows that belong above the price into `totalBarTop`, and what replaces the line below it into `totalBarNote`.
 */
@Component({
  selector: 'app-total-bar',
  imports: [AppPrice, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block @container' },
  template: `
    <ng-content select="[totalBarTop]" />
    <!-- A narrow column beside the page has its button below the price, a bar has it beside. -->
    <div
      class="flex items-center justify-between gap-3 @max-[17rem]:flex-col @max-[17rem]:items-stretch lg:@max-xl:flex-col lg:@max-xl:items-stretch lg:@max-xl:gap-4"
    >
      <div
        class="min-w-0 lg:@max-xl:flex lg:@max-xl:flex-wrap lg:@max-xl:items-baseline lg:@max-xl:justify-between lg:@max-xl:gap-x-4"
        aria-live="polite"
      >
        <!-- With guests, always one line high. Those that don't fit wrap and are hidden, but screen readers still read them. -->
        <h2
          class="overflow-hidden font-sans text-[0.6875rem] leading-4 font-semibold tracking-wide text-muted uppercase"
          [class.h-4]="guests()"
        >
          @for (part of heading(); track $index) {
            <span class="inline-block whitespace-pre">{{ part }}</span>
          }
        </h2>
        @if (isLoading()) {
          <app-skeleton width="96px" height="28px" label="Loading price" />
          <p class="h-4.5 lg:@max-xl:hidden"></p>
        } @else if (dollars() !== null) {
          <p class="flex flex-wrap items-center gap-x-1 font-heading leading-7 font-semibold text-ink-navy">
            <ng-content select="[totalBarHint]" />
            @if (points()) {
              <span class="text-lg leading-7 whitespace-nowrap">{{ pointsText() }} pts</span>
            }
            @if (!points() || dollars()) {
              <span class="whitespace-nowrap">
                @if (points()) {
                  <span class="me-1 text-sm">+</span>
                }
                <app-price semibold formatWithComma [amount]="dollars()" [size]="points() ? 'sm' : 'xl'" />
              </span>
            }
            @if (isDifference() && dollars()! < 0) {
              <span class="text-sm">{{ creditWord() }}</span>
            }
          </p>
          <p class="min-h-4.5 text-[0.8125rem] leading-4.5 text-muted lg:@max-xl:w-full">
            <ng-content select="[totalBarNote]">
              @if (note()) {
                {{ note() }}
              } @else if (added(); as here) {
                {{ here.label }}
                <b class="font-semibold tabular-nums" [class.text-success]="here.dollars > 0">{{ addedText() }}</b>
              } @else if (!isDifference()) {
                Taxes and fees included
              }
            </ng-content>
          </p>
        }
      </div>
      <div
        class="flex w-38 shrink-0 flex-col gap-2 max-[22.4375rem]:w-32 max-[22.4375rem]:*:min-w-0! @max-[17rem]:w-full! lg:@max-xl:w-full"
      >
        <ng-content />
      </div>
    </div>
  `,
})
export class TotalBar {
  readonly label = input('Trip Total');
  /** Such as "2 Guests". */
  readonly guests = input('');
  /** Null if the price couldn't be loaded. */
  readonly dollars = input<number | null>(0);
  readonly points = input(0);
  /** Takes the place of the line below the price. */
  readonly note = input('');
  /** Null on a page that adds nothing to the price. */
  readonly added = input<AddedHere | null>(null);
  /** For changes and check-ins, which show what the change costs or gives back. */
  readonly isDifference = input(false, { transform: booleanAttribute });
  /** Follows an amount that comes back. */
  readonly creditWord = input('Credit');
  readonly isLoading = input(false, { transform: booleanAttribute });

  /** The label, the guests and the infants. */
  protected readonly heading = computed(() =>
    [this.label(), this.guests()]
      .filter(Boolean)
      .join(' · ')
      .split(/(?= · | \+ )/),
  );
  protected readonly pointsText = computed(() => wholePoints(this.points()));
  protected readonly addedText = computed(() => {
    const { dollars } = this.added() ?? { dollars: 0 };
    const amount = Math.abs(dollars).toLocaleString('en-US', { minimumFractionDigits: dollars % 1 ? 2 : 0, maximumFractionDigits: 2 });
    return dollars ? `${dollars > 0 ? '+' : '−'}$${amount}` : '$0';
  });
}
