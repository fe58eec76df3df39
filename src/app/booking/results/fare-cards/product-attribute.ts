/*
 * Lists a bundle's benefits as rows of an icon and a text. `benefitsOf` supplies the rows and is
 * asked again when an input changes, while one colour, taken from the bundle's theme, serves all
 * the icons. With no inputs set, it shows the bare fare in the usual wording.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, numberAttribute } from '@angular/core';
import { BundleCode } from '../../../core/model/booking/booking-codes';
import { FARE_COLORS } from '../../../ui/icons/fare-colors';
import { IconSwitchHelper } from '../../../ui/icons/icon-switch-helper';
import { benefitsOf } from './bundle-benefits';
import { bundleTheme } from './bundle-color-pipe';

/** Lists the benefits of a fare with a bundle. */
@Component({
  selector: 'shared-product-attribute',
  imports: [IconSwitchHelper],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', '[class]': 'fontSize() === "md" ? "text-base" : "text-sm"' },
  template: `
    @for (benefit of benefits(); track benefit.description) {
      <span class="flex min-h-6 items-center gap-2" [class.text-muted]="disabled()">
        <shared-icon-switch-helper
          class="flex size-4 flex-none justify-center"
          aria-hidden="true"
          [iconName]="benefit.iconName"
          [width]="16"
          [height]="16"
          [color]="iconColor()"
        />
        {{ benefit.description }}
      </span>
    }
  `,
})
export class ProductAttribute {
  /**
   * Accepts any string; a code that `benefitsOf` has no rows for leaves the list empty.
   */
  readonly bundleCode = input<string>(BundleCode.NO);
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly fontSize = input<'sm' | 'md'>('sm');
  readonly hasWifi = input(false, { transform: booleanAttribute });
  readonly isPointsLoyalty = input(false, { transform: booleanAttribute });
  readonly variant = input(0, { transform: numberAttribute });

  /**
   * The template tracks rows by description, so two benefits of one bundle must not have the same
   * text.
   */
  protected readonly benefits = computed(() =>
    benefitsOf(this.bundleCode(), { variant: this.variant(), isPointsLoyalty: this.isPointsLoyalty(), hasWifi: this.hasWifi() }),
  );
  /**
   * Being disabled takes precedence over the bundle's theme, by the same rule as the card's own
   * colour.
   */
  protected readonly iconColor = computed(() => FARE_COLORS[this.disabled() ? 'no-flex' : bundleTheme(this.bundleCode())]);
}
