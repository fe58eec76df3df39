import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { AppPrice } from '../../widgets/price/app-price';

/** One extra on offer: a description, the price, and a button to add or remove it. Projects the form for its details below. */
@Component({
  selector: 'app-extra-card',
  imports: [AppPrice, ButtonsSecondary],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'card block border-2 transition-colors',
    role: 'region',
    '[class]': 'chosen() ? "border-primary" : "border-transparent"',
    '[attr.aria-label]': 'label()',
  },
  template: `
    <div class="flex items-start justify-between gap-3 large-letters:flex-col-reverse">
      <div class="min-w-0">
        <h2 class="text-[1.0625rem] leading-5.5">{{ heading() }}</h2>
        <div class="mt-1 text-[0.8125rem] leading-4.5 text-muted">
          <ng-content select="[description]" />
        </div>
      </div>
      <img class="size-[64px] shrink-0" width="64" height="64" [src]="'assets/images/' + picture()" [alt]="pictureAlt()" />
    </div>
    <div class="mt-3 flex flex-wrap items-center justify-between gap-x-3 gap-y-2">
      <p class="min-w-20 flex-1 text-xs text-muted">
        <app-price class="block text-ink-navy" size="lg" semibold [amount]="price()" [hideCents]="isWhole()" /> {{ priceNote() }}
      </p>
      <button
        type="button"
        sharedButtonsSecondary
        size="lg"
        [disabled]="!chosen() && !!unavailable()"
        [attr.aria-label]="actionText() + ': ' + actionLabel()"
        [attr.aria-expanded]="opens() && (chosen() || !unavailable()) ? chosen() : null"
        (click)="toggled.emit()"
      >
        {{ actionText() }}
      </button>
    </div>
    <ng-content />
  `,
})
export class ExtraCard {
  /** The card's name for screen readers. */
  readonly label = input.required<string>();
  readonly heading = input.required<string>();
  readonly picture = input.required<string>();
  readonly pictureAlt = input.required<string>();
  /** In dollars. */
  readonly price = input.required<number>();
  /** The guests and journeys the price is for. */
  readonly priceNote = input('');
  readonly chosen = input(false, { transform: booleanAttribute });
  /** The button's label while the extra isn't chosen. */
  readonly addText = input.required<string>();
  /** The product's name in the button's label for screen readers. */
  readonly product = input.required<string>();
  /** Why the extra isn't available; empty if it is. */
  readonly unavailable = input('');
  /** Whether details have to be filled in below once the extra is chosen. */
  readonly opens = input(false, { transform: booleanAttribute });

  readonly toggled = output();

  protected readonly actionText = computed(() => (this.chosen() ? 'Remove From Booking' : this.addText()));
  protected readonly actionLabel = computed(() => {
    if (this.chosen()) return `Remove ${this.product()} from booking`;
    return this.unavailable() || `Add ${this.product()} to booking`;
  });

  // Without its cents, a price would look lower than it is.
  protected readonly isWhole = computed(() => Number.isInteger(this.price()));
}
