import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { PRICE_COLORS, priceText } from './price-text';

/** In sixteenths of a rem: the size of normal parts, the size of raised parts, and how far those are raised. */
const sizes: Readonly<Partial<Record<string, readonly [number, number, number]>>> = {
  xs: [12, 8, 2.5],
  sm: [14, 10, 3],
  md: [16, 12, 3],
  lg: [24, 15, 6],
  xl: [28, 16, 8],
  xxl: [36, 20, 11],
};
const normalSize = [20, 14, 4] as const;

const colors: Readonly<Partial<Record<string, string>>> = {
  ...PRICE_COLORS,
  'sky-blue-40': '#3F96FF',
  medium: '#374151',
  black: 'black',
};

/** The size of a price's placeholder while the amount is loading, and its label for screen readers. */
export interface PriceLoadingConfig {
  label?: string;
  width?: string;
  height?: string;
}

/** An amount as shown on fare cards, in price breakdowns and totals, optionally with a plus or minus sign, a title or a line through it. */
@Component({
  selector: 'ui-price',
  imports: [Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './ui-price.html',
  styleUrl: './price.css',
})
export class UiPrice {
  readonly amount = input<number | null | undefined>(0);
  readonly bold = input<boolean | 'semibold' | 'bold'>();
  readonly color = input('black');
  readonly isRewardDisplay = input(false, { transform: booleanAttribute });
  readonly size = input<'xs' | 'sm' | 'md' | 'lg' | 'xl' | 'xxl'>();
  readonly signRaised = input(true, { transform: booleanAttribute });
  readonly signSize = input<string>();
  readonly signRaiseCustom = input<string>();
  readonly centsRaised = input(true, { transform: booleanAttribute });
  readonly showDifference = input(false, { transform: booleanAttribute });
  readonly raiseDifference = input(false, { transform: booleanAttribute });
  readonly titleText = input<string>();
  readonly hideCents = input(false, { transform: booleanAttribute });
  readonly showAsNegative = input(false, { transform: booleanAttribute });
  readonly strikethrough = input(false, { transform: booleanAttribute });
  readonly customSize = input<string>();
  readonly padding = input('');
  readonly hideSign = input(false, { transform: booleanAttribute });
  readonly formatWithComma = input(false, { transform: booleanAttribute });
  /** A change in points always has a plus or minus sign. */
  readonly hasLoyaltyPoints = input(false, { transform: booleanAttribute });
  readonly flexCentered = input(false, { transform: booleanAttribute });
  readonly fontFamily = input('font-heading');
  readonly isLoading = input(false, { transform: booleanAttribute });
  readonly loadingConfig = input<PriceLoadingConfig>();

  private readonly number = computed(() => this.amount() || 0);

  protected readonly text = computed(() => priceText(this.number(), this.formatWithComma()));
  protected readonly difference = computed(() => {
    const isSigned = this.hasLoyaltyPoints() || (this.showDifference() && !this.text().isZero);
    return isSigned ? (this.number() < 0 ? '-' : '+') : '';
  });
  protected readonly showsCents = computed(() => !this.hideCents() && !(this.isRewardDisplay() && this.text().isZero));
  protected readonly paint = computed(() => colors[this.color()]);
  protected readonly weight = computed(() => (this.bold() ? (this.bold() === 'semibold' ? 600 : 700) : null));
  protected readonly measures = computed(() => {
    const [full, small, lift] = sizes[this.size() ?? ''] ?? normalSize;
    return { full: full / 16, small: small / 16, lift: `${-lift / 16}rem` };
  });
  protected readonly signFont = computed(() => this.signSize() ?? this.customSize());
  protected readonly signLift = computed(() => {
    const custom = this.signRaiseCustom();
    if (custom) return `calc(-1 * ${custom})`;
    return this.signRaised() ? this.measures().lift : null;
  });
}
