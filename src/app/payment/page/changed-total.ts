import { CurrencyPipe } from '@angular/common';
import { afterRenderEffect, ChangeDetectionStrategy, Component, ElementRef, inject, input, output } from '@angular/core';

/** What a promo code has done to the trip's total. */
export interface TotalChange {
  code: string;
  /** The code that applied until then, if any. */
  former: string;
  /** In dollars; negative if the trip has become cheaper. */
  difference: number;
}

/** Says which promo code applies now and how the total has changed, and offers the former code again if that one saved more. */
@Component({
  selector: 'app-changed-total',
  imports: [CurrencyPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-sm leading-5 empty:hidden', role: 'status' },
  template: `
    @if (change(); as change) {
      <p>
        <b class="font-semibold">{{ change.code }}</b>
        {{ change.former ? 'has replaced ' + change.former + '.' : 'has been applied.' }}
        @if (!change.difference) {
          Your total stays the same.
        } @else {
          You pay {{ abs(change.difference) | currency }} {{ change.difference > 0 ? 'more' : 'less' }}.
        }
      </p>
      @if (change.former && change.difference > 0) {
        <button type="button" class="min-h-11 rounded-sm font-semibold text-primary-dark" (click)="formerWanted.emit(change.former)">
          Use {{ change.former }} Again
        </button>
      }
    }
  `,
})
export class ChangedTotal {
  readonly change = input<TotalChange | null>(null);

  readonly formerWanted = output<string>();

  protected readonly abs = Math.abs;

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // On a phone, it would often appear behind the page's bar.
    afterRenderEffect(() => {
      if (this.change()) element.scrollIntoView({ block: 'nearest' });
    });
  }
}
