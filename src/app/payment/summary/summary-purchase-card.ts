import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { PriceBreakdown } from '../amounts/price-breakdown';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';
import { EditButton } from './edit-button';
import type { PurchaseKind } from './purchase-icon';
import { PurchaseIcon } from './purchase-icon';

const texts: Readonly<Record<PurchaseKind, { title: string; subtitle: string; viewAll: string }>> = {
  bags: { title: 'Bags', subtitle: 'Additional Luggage', viewAll: 'See all added bags' },
  seats: { title: 'Seats', subtitle: 'Reserved Seats', viewAll: 'See all reserved seats' },
  extras: { title: 'Trip Extras', subtitle: 'Added Extras', viewAll: 'See all added extras' },
};

/** Sums up the purchases of one kind, and leads to their list and back to their page. */
@Component({
  selector: 'booking-mobile-summary-purchase-card',
  imports: [ButtonsTextLink, EditButton, PriceBreakdown, PurchaseIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    <div class="flex items-center gap-3">
      <app-purchase-icon [kind]="kind()" />
      <div class="min-w-0 flex-1">
        <h2 class="text-base leading-6">{{ text().title }}</h2>
        <p class="text-sm leading-5 text-muted">{{ text().subtitle }}</p>
      </div>
      @if (showEditButton()) {
        <button appEditButton [attr.aria-label]="'Edit ' + text().title" [isEmpty]="isEmpty()" (click)="editClicked.emit()"></button>
      }
    </div>
    <div class="mt-3 flex items-end justify-between gap-3 border-t border-line pt-3">
      <button type="button" class="min-h-9" sharedButtonsTextLink size="small" (click)="viewAllClicked.emit()">{{ text().viewAll }}</button>
      <app-price-breakdown
        priceLabel="Total price"
        [price]="totalPrice()"
        [showPlusNegativeSign]="isAdjustJourney()"
        (showBreakdown)="viewAllClicked.emit()"
      />
    </div>
  `,
})
export class SummaryPurchaseCard {
  readonly kind = input.required<PurchaseKind>();
  readonly totalCount = input(0);
  readonly totalPrice = input(0);
  /** The price is the difference to the price before the change. */
  readonly isAdjustJourney = input(false, { transform: booleanAttribute });
  readonly showEditButton = input(true, { transform: booleanAttribute });

  readonly editClicked = output();
  readonly viewAllClicked = output();

  /** Giving up a seat counts as a choice, too. */
  protected readonly isEmpty = computed(() => (this.kind() === 'seats' ? !this.totalCount() : this.totalCount() <= 0));
  protected readonly text = computed(() => texts[this.kind()]);
}
