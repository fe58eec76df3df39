import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';
import { PriceBreakdown } from '../amounts/price-breakdown';
import type { PurchaseKind } from './purchase-icon';
import { PurchaseIcon } from './purchase-icon';

const texts: Readonly<Record<PurchaseKind, { one: string; many: string; subtitle: string; priceLabel: string }>> = {
  bags: { one: 'Bag', many: 'Bags', subtitle: 'Bag Selections', priceLabel: 'Bags Total' },
  seats: { one: 'Seat', many: 'Seats', subtitle: 'Seat Selections', priceLabel: 'Seats Total' },
  extras: { one: 'Extras', many: 'Extras', subtitle: 'Extras Selections', priceLabel: 'Extras Total' },
};

/** Sums up the changes of one kind to a booked trip. */
@Component({
  selector: 'app-edits-summary-card',
  imports: [ButtonsTextLink, PriceBreakdown, PurchaseIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    <div class="flex items-center gap-3">
      <app-purchase-icon [kind]="kind()" />
      @if (changesCount(); as count) {
        <b class="font-heading text-2xl leading-8 font-semibold text-ink-navy">{{ count }}</b>
      }
      <div class="min-w-0 flex-1">
        <h2 class="text-base leading-6">{{ title() }}</h2>
        <p class="text-sm leading-5 text-muted">{{ subtitle() }}</p>
      </div>
    </div>
    <div class="mt-3 flex items-end justify-between gap-3 border-t border-line pt-3">
      <button type="button" class="min-h-9" sharedButtonsTextLink size="small" (click)="showModalClicked.emit()">
        View {{ changesCount() ? changesCount() + ' Edited' : '' }} {{ title() }}
      </button>
      @if (!hideCharges()) {
        <app-price-breakdown
          showPlusNegativeSign
          [price]="price()"
          [priceLabel]="text().priceLabel"
          (showBreakdown)="showModalClicked.emit()"
        />
      }
    </div>
  `,
})
export class EditsSummaryCard {
  readonly kind = input.required<PurchaseKind>();
  /** 0 if only the price has changed. */
  readonly changesCount = input.required<number>();
  readonly price = input(0);
  /** Guests keep what they paid for before, but get its price back, because their new bundle includes it. */
  readonly isNowIncluded = input(false);
  /** The price would be misleading. */
  readonly hideCharges = input(false, { transform: booleanAttribute });

  readonly showModalClicked = output();

  protected readonly text = computed(() => texts[this.kind()]);
  protected readonly title = computed(() => this.text()[this.changesCount() === 1 ? 'one' : 'many']);
  protected readonly subtitle = computed(() => (this.isNowIncluded() ? 'What You Paid Comes Back' : this.text().subtitle));
}
