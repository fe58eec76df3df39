import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { AppPrice } from '../../widgets/price/app-price';

/** One extra on offer: what it is, what it costs, and the button that takes it. What the traveller fills in for it comes below. */
@Component({
  selector: 'app-extra-card',
  imports: [AppPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'card block border transition-colors',
    role: 'region',
    '[class]': 'chosen() ? "border-primary" : "border-transparent"',
    '[attr.aria-label]': 'label()',
  },
  template: `
    <div class="flow-root">
      <img
        class="float-end ms-4 mb-1 size-20 lg:size-24"
        width="96"
        height="96"
        [src]="'assets/images/' + picture()"
        [alt]="pictureAlt()"
      />
      <h2 class="text-[17px] leading-6">{{ heading() }}</h2>
      <div class="mt-1 text-sm text-muted"><ng-content select="[description]" /></div>
    </div>
    <div class="mt-4 flex flex-wrap items-center justify-between gap-x-4 gap-y-3">
      <p class="text-sm text-ink-navy"><app-price size="xl" bold [amount]="price()" [hideCents]="isWhole()" />&nbsp;{{ priceNote() }}</p>
      <ng-content select="[action]" />
    </div>
    <ng-content />
  `,
})
export class ExtraCard {
  /** Names the card to a screen reader. */
  readonly label = input.required<string>();
  readonly heading = input.required<string>();
  readonly picture = input.required<string>();
  readonly pictureAlt = input.required<string>();
  /** In dollars. */
  readonly price = input.required<number>();
  /** For whom, and how far. */
  readonly priceNote = input('');
  readonly chosen = input(false, { transform: booleanAttribute });

  // Cut off, the cents would make it cheaper than it is.
  protected readonly isWhole = computed(() => Number.isInteger(this.price()));
}
