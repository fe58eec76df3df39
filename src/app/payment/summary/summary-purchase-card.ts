import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { UiPrice } from '../../widgets/price/ui-price';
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
  imports: [EditButton, PurchaseIcon, UiPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex min-h-13 items-center gap-3 large-letters:flex-wrap' },
  template: `
    <app-purchase-icon class="large-letters:hidden" [kind]="kind()" />
    <div class="min-w-0 flex-1 py-1 large-letters:basis-full">
      <div class="flex flex-wrap items-baseline gap-x-2">
        <h3 class="font-sans text-sm leading-5 font-semibold text-ink">{{ text().title }}</h3>
        <p class="text-[0.8125rem] leading-4.5 text-muted">{{ text().subtitle }}</p>
      </div>
      <button
        type="button"
        class="relative rounded-sm text-left text-[0.8125rem] leading-4.5 font-semibold text-primary-dark after:absolute after:-inset-x-2 after:-inset-y-3"
        (click)="viewAllClicked.emit()"
      >
        {{ text().viewAll }}
      </button>
    </div>
    @if (hasPrice()) {
      <p class="text-ink-navy">
        <span class="sr-only">Total price</span>
        <ui-price size="md" bold="semibold" formatWithComma color="" [amount]="totalPrice()" [showDifference]="isAdjustJourney()" />
      </p>
    }
    @if (showEditButton()) {
      <!-- The negative margin puts the price below those of the lines that fold. -->
      <button
        appEditButton
        class="-ml-2.5"
        [attr.aria-label]="'Edit ' + text().title"
        [isEmpty]="isEmpty()"
        (click)="editClicked.emit()"
      ></button>
    }
  `,
})
export class SummaryPurchaseCard {
  readonly kind = input.required<PurchaseKind>();
  readonly totalCount = input(0);
  readonly totalPrice = input(0);
  readonly hasPrice = input(true);
  /** The price is the difference to the price before the change. */
  readonly isAdjustJourney = input(false, { transform: booleanAttribute });
  readonly showEditButton = input(true, { transform: booleanAttribute });

  readonly editClicked = output();
  readonly viewAllClicked = output();

  /** Giving up a seat counts as a choice, too. */
  protected readonly isEmpty = computed(() => (this.kind() === 'seats' ? !this.totalCount() : this.totalCount() <= 0));
  protected readonly text = computed(() => texts[this.kind()]);
}
