import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { wholePoints } from '../../core/model/money/whole-prices';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { AppPrice } from '../price/app-price';

/** What the current page adds to the trip, or takes off. */
export interface AddedHere {
  label: string;
  dollars: number;
  /** Follows an amount that a change gives back. */
  creditWord?: string;
}

/**
 * The price in a page's bar, beside the buttons: what the whole trip or its change costs, and below it what this page adds. It has the same
 * height on every page. Put the buttons inside, rows that belong above the price into `totalBarTop`, and what replaces the line below it
 * into `totalBarNote`.
 */
@Component({
  selector: 'app-total-bar',
  imports: [AppPrice, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block @container' },
  template: `
    <ng-content select="[totalBarTop]" />
    <!-- In a narrow column beside the page, the button is below the price. In a bar, it is beside the price. -->
    <div
      class="flex items-center justify-between gap-3 @3xl:justify-end @3xl:gap-6 @max-[17rem]:flex-col @max-[17rem]:items-stretch lg:@max-xl:flex-col lg:@max-xl:items-stretch lg:@max-xl:gap-4"
    >
      <div
        class="min-h-17.25 min-w-0 @max-[17rem]:flex @max-[17rem]:min-h-11 @max-[17rem]:flex-wrap @max-[17rem]:items-baseline @max-[17rem]:justify-between @max-[17rem]:gap-x-4 lg:@max-xl:flex lg:@max-xl:flex-wrap lg:@max-xl:items-baseline lg:@max-xl:justify-between lg:@max-xl:gap-x-4"
        aria-live="polite"
        aria-atomic="true"
      >
        <!-- With guests, the heading is always one line high. Guests that don't fit are hidden, but screen readers still read them. -->
        <h2
          class="overflow-hidden font-sans text-[0.6875rem] leading-4 font-semibold tracking-wide text-muted uppercase @max-[17rem]:w-full"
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
              <span class="text-lg leading-7 whitespace-nowrap" translate="no">{{ pointsText() }} pts</span>
            }
            @if (!points() || dollars()) {
              <span class="whitespace-nowrap">
                @if (points() && !isSigned()) {
                  <span class="me-1 text-sm">+</span>
                }
                <app-price
                  semibold
                  formatWithComma
                  [amount]="dollars()"
                  [size]="points() ? 'sm' : 'xl'"
                  [signRaised]="!isChange()"
                  [showDifference]="isSigned()"
                  [hideCents]="isChange() && dollars()! % 1 === 0"
                />
              </span>
            }
            @if (isAllBack()) {
              <span class="text-sm">Credit</span>
            }
          </p>
          <p class="min-h-4.5 text-[0.8125rem] leading-4.5 text-muted lg:@max-xl:w-full">
            <ng-content select="[totalBarNote]">
              @if (note()) {
                {{ note() }}
              } @else if (added(); as here) {
                {{ here.label }}
                <b class="font-semibold tabular-nums" translate="no" [class.text-success]="here.dollars < 0">{{ addedText() }}</b>
              } @else {
                Taxes and fees included
              }
            </ng-content>
          </p>
        } @else if (note()) {
          <p class="text-sm leading-6 text-muted">{{ note() }}</p>
        }
      </div>
      <div
        class="flex w-38 shrink-0 flex-col gap-2 empty:hidden max-[22.4375rem]:w-32 max-[22.4375rem]:*:min-w-0! @max-[17rem]:w-full! lg:@max-xl:w-full @3xl:w-auto @3xl:min-w-38 @3xl:whitespace-nowrap"
      >
        <ng-content />
      </div>
    </div>
  `,
})
export class TotalBar {
  /** If empty, it says whether this is the price of a trip or of a change. */
  readonly label = input('');
  /** Such as "2 Guests". */
  readonly guests = input('');
  /** Null if the price couldn't be loaded, or if nothing is chosen yet. */
  readonly dollars = input<number | null>(0);
  readonly points = input(0);
  /** Takes the place of the line below the price, or of both if there is no price. */
  readonly note = input('');
  /** Null on a page that adds nothing to the price. */
  readonly added = input<AddedHere | null>(null);
  /** The price is that of a change to a booked trip, which may also give money or points back. */
  readonly isChange = input(false, { transform: booleanAttribute });
  /** The traveller still owes money or points for the booked trip, so a change that lowers the price gives nothing back. */
  readonly isUnpaid = input(false, { transform: booleanAttribute });
  readonly isLoading = input(false, { transform: booleanAttribute });

  /** The label, the guests and the infants. */
  protected readonly heading = computed(() =>
    [this.label() || (this.isChange() ? 'Change so far' : 'Trip Total'), this.guests()]
      .filter(Boolean)
      .join(' · ')
      .split(/(?= · | \+ )/),
  );
  private readonly givesBack = computed(() => this.isChange() && !this.isUnpaid());
  protected readonly isAllBack = computed(() => {
    const amounts = [this.dollars() ?? 0, this.points()];
    return this.givesBack() && Math.min(...amounts) < 0 && Math.max(...amounts) <= 0;
  });
  protected readonly isSigned = computed(() => this.isChange() && !this.isAllBack());
  protected readonly pointsText = computed(() => {
    const sign = this.points() < 0 ? '-' : '+';
    return `${this.isSigned() ? sign : ''}${wholePoints(this.points())}`;
  });
  protected readonly addedText = computed(() => {
    const { dollars, creditWord = 'Credit' } = this.added() ?? { dollars: 0 };
    const amount = Math.abs(dollars).toLocaleString('en-US', { minimumFractionDigits: dollars % 1 ? 2 : 0, maximumFractionDigits: 2 });
    if (dollars < 0 && this.givesBack()) return `$${amount} ${creditWord}`;
    return dollars ? `${dollars > 0 ? '+' : '−'}$${amount}` : '$0';
  });
}
