import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { CircleWithMinusIcon } from '../../../ui/icons/circle-with-minus-icon';
import { CircleWithPlusIcon } from '../../../ui/icons/circle-with-plus-icon';

/** Minus, a count and plus. At its limit a button is dimmed and does nothing, but keeps the keyboard. */
@Component({
  selector: 'shared-add-subtract',
  imports: [CircleWithMinusIcon, CircleWithPlusIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-center', role: 'group', '[attr.aria-label]': 'label()' },
  template: `
    <button type="button" aria-label="Decrease" [attr.aria-disabled]="isLowest()" (click)="decrement()">
      <shared-circle-with-minus-icon />
    </button>
    <output class="min-w-8 text-center font-heading text-xl font-semibold text-ink-navy">{{ count() }}</output>
    <button type="button" aria-label="Increase" [attr.aria-disabled]="isHighest()" (click)="increment()">
      <shared-circle-with-plus-icon />
    </button>
  `,
  styles: `
    button {
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      border-radius: 999px;
      color: var(--color-primary);
      touch-action: manipulation;
    }

    [aria-disabled='true'] {
      opacity: 0.4;
      cursor: default;
    }
  `,
})
export class AddSubtract {
  readonly label = input<string>();
  readonly count = input.required<number>();
  readonly maxCount = input.required<number>();
  readonly minCount = input(0);

  readonly incremented = output<number>();
  readonly decremented = output<number>();

  protected readonly isLowest = computed(() => this.count() <= Math.max(0, this.minCount()));
  protected readonly isHighest = computed(() => this.count() >= this.maxCount());

  protected decrement() {
    if (!this.isLowest()) this.decremented.emit(this.count() - 1);
  }

  protected increment() {
    if (!this.isHighest()) this.incremented.emit(this.count() + 1);
  }
}
