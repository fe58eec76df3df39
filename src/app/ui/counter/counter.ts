import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output } from '@angular/core';
import { CircleWithMinusIcon } from '../icons/circle-with-minus-icon';
import { CircleWithPlusIcon } from '../icons/circle-with-plus-icon';

/** Minus, a count and plus. At the limit a button is dimmed and does nothing, but keeps the keyboard focus. */
@Component({
  selector: 'shared-add-subtract',
  imports: [CircleWithMinusIcon, CircleWithPlusIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-center', '[attr.role]': 'label() ? "group" : null', '[attr.aria-label]': 'label()' },
  template: `
    <button type="button" [attr.aria-label]="('Decrease ' + what()).trim()" [attr.aria-disabled]="isLowest()" (click)="decrement()">
      <shared-circle-with-minus-icon />
    </button>
    <output class="min-w-8 flex-1 text-center font-heading text-xl font-semibold text-ink-navy" translate="no">{{ number() }}</output>
    <button type="button" [attr.aria-label]="('Increase ' + what()).trim()" [attr.aria-disabled]="isHighest()" (click)="increment()">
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
export class Counter {
  readonly count = input.required<number>();
  /** Names the group for screen readers, if nothing around it does. */
  readonly label = input<string>();
  /** What the buttons increase or decrease, for screen readers, if the label doesn't say it. */
  readonly what = input('');
  readonly minCount = input(0);
  readonly maxCount = input(9);

  readonly numberChanged = output<number>();

  /** The traveller may press faster than the page updates `count`, and each press counts. */
  protected readonly number = linkedSignal(() => this.count());
  protected readonly isLowest = computed(() => this.number() <= Math.max(0, this.minCount()));
  protected readonly isHighest = computed(() => this.number() >= this.maxCount());

  protected decrement() {
    if (!this.isLowest()) this.change(-1);
  }

  protected increment() {
    if (!this.isHighest()) this.change(1);
  }

  private change(step: number) {
    this.number.update((number) => number + step);
    this.numberChanged.emit(this.number());
  }
}
