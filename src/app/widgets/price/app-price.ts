import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { PRICE_COLORS, priceText } from './price-text';

export type PriceSize = 'xs' | 'sm' | 'md' | 'lg' | 'xl' | 'xxl';

/** In sixteenths of a rem: the size of the dollars, the size of a raised sign or cents, and how far those are raised. */
const sizes: Readonly<Record<PriceSize, readonly [number, number, number]>> = {
  xs: [12, 8, 2.5],
  sm: [14, 10, 3],
  md: [16, 12, 3],
  lg: [20, 14, 4],
  xl: [28, 16, 8],
  xxl: [36, 20, 11],
};

const brandColors: Readonly<Partial<Record<string, string>>> = {
  'text-brand-skyblue': 'var(--color-primary)',
  'text-brand-gray': '#6B6B6B',
  'text-brand-lightgray': '#949494',
};
const colors: Readonly<Partial<Record<string, string>>> = {
  ...PRICE_COLORS,
  ...brandColors,
  'text-danger': '#AC0000',
  'text-disabled': '#949494',
};

const isEmpty = (value: unknown) => value === null || value === undefined || value === '' || Number.isNaN(value);

/** An amount that looks like a printed price tag: large dollars, with the sign and the cents small and raised. */
@Component({
  selector: 'app-price',
  imports: [Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './app-price.html',
  styleUrl: './price.css',
})
export class AppPrice {
  readonly amount = input<number | string | null>(0);
  readonly size = input<PriceSize>('lg');
  readonly bold = input(false, { transform: booleanAttribute });
  readonly semibold = input(false, { transform: booleanAttribute });
  readonly color = input('');
  readonly signRaised = input(true, { transform: booleanAttribute });
  readonly centsRaised = input(true, { transform: booleanAttribute });
  readonly showDifference = input(false, { transform: booleanAttribute });
  readonly showNegatives = input(false, { transform: booleanAttribute });
  readonly hideCents = input(false, { transform: booleanAttribute });
  readonly hideSign = input(false, { transform: booleanAttribute });
  /** For reward money: a zero amount has no cents. */
  readonly isRewardDisplay = input(false, { transform: booleanAttribute });
  /** Additional classes for the whole price. */
  readonly padding = input('');
  /** For a price in a line of plain text, where nothing is raised. */
  readonly openSans = input(false, { transform: booleanAttribute });
  readonly formatWithComma = input(false, { transform: booleanAttribute });
  readonly isLoading = input(false, { transform: booleanAttribute });

  /** A text without a number leaves the last price in place. */
  private readonly number = linkedSignal<number | string | null, number>({
    source: this.amount,
    computation: (amount, previous) => {
      if (isEmpty(amount)) return 0;
      return Number.isNaN(Number(amount)) ? (previous?.value ?? 0) : Number(amount);
    },
  });

  protected readonly text = computed(() => priceText(this.number(), this.formatWithComma()));
  protected readonly sign = computed(() => {
    if (this.text().isZero) return '$';
    if (this.number() < 0) return this.showDifference() || this.showNegatives() ? '-$' : '$';
    return this.showDifference() ? '+$' : '$';
  });
  protected readonly showsCents = computed(() => !this.hideCents() && !(this.isRewardDisplay() && this.text().isZero));
  protected readonly paint = computed(() => colors[this.color()]);
  protected readonly weight = computed(() => {
    if (this.bold() || brandColors[this.color()]) return 700;
    return this.semibold() ? 600 : null;
  });
  protected readonly measures = computed(() => {
    const [full, small, lift] = sizes[this.size()] ?? sizes.lg;
    return { full: full / 16, small: small / 16, lift: -lift / 16 };
  });
}
