import { CurrencyPipe, NgTemplateOutlet, TitleCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { addAmounts } from '../../core/model/money/amounts';
import { Collapse } from '../../ui/collapse/collapse';
import { Tooltip } from '../../ui/tooltip/tooltip';
import { TooltipV2 } from '../../ui/tooltip/tooltip-v2';
import { DUE_AT_DESK, getHotelDueAtProperty } from './add-on-category';
import { FigureBefore } from './figure-before';
import { HOTEL_TAXES_NOTE } from './hotel-taxes-note';
import { InfoButton } from './info-button';
import { PriceRow } from './price-row';
import { getActiveAddOnPromos } from './promo-lines';
import { PromoRow } from './promo-row';
import { ToggleRow } from './toggle-row';
import type { AddOnCategory } from './trip-total';
import type { TripTotalData } from './trip-total-data';

/** The extras that are bought with the flights, by kind and with their parts. */
@Component({
  selector: 'shared-trip-total-addons',
  imports: [
    Collapse,
    CurrencyPipe,
    FigureBefore,
    InfoButton,
    NgTemplateOutlet,
    PriceRow,
    PromoRow,
    TitleCasePipe,
    ToggleRow,
    Tooltip,
    TooltipV2,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './trip-total-addons-section.html',
})
export class TripTotalAddonsSection {
  readonly data = input.required<TripTotalData>();
  readonly expanded = input.required<boolean>();
  readonly expandedCategories = input.required<ReadonlySet<AddOnCategory>>();

  readonly toggled = output();
  readonly categoryToggle = output<AddOnCategory>();

  protected readonly activeAddOnPromos = computed(() => getActiveAddOnPromos(this.data().addOnPromos));
  /** The subtotal already includes the promotions. */
  protected readonly before = computed(() => {
    const discounts = this.activeAddOnPromos().map(({ discountAmount }) => discountAmount);
    return discounts.length ? addAmounts(this.data().addOnsSubtotal, ...discounts) : null;
  });
  /** With so few add-ons, all of them are always open. */
  protected readonly hasFewAddOns = computed(() => this.data().addOns.length <= 2);
  protected readonly entries = computed(() =>
    this.data().addOns.map((addOn) => {
      const promo = this.data().addOnPromos[addOn.category];
      return {
        addOn,
        promo,
        before: promo && addAmounts(addOn.amount, promo.discountAmount),
        canClose: !!addOn.details && !this.hasFewAddOns(),
        isOpen: this.hasFewAddOns() || this.expandedCategories().has(addOn.category),
      };
    }),
  );
  protected readonly dueAtProperty = computed(() => getHotelDueAtProperty(this.data().addOns));
  protected readonly dueAtDesk = DUE_AT_DESK;
  protected readonly hotelNote = HOTEL_TAXES_NOTE;
}
