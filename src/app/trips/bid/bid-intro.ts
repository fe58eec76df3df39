import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ExclamationTriangle } from '../../ui/icons/exclamation-triangle';

/** What stands above each choice of a bid: that nothing is given up yet, and what to do here. */
@Component({
  selector: 'app-bid-intro',
  imports: [ExclamationTriangle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (heading()) {
      <h2 class="mb-3 text-xl">{{ heading() }}</h2>
    }
    <p class="card flex items-center gap-3 py-3! text-sm">
      <shared-exclamation-triangle class="size-6 shrink-0 text-warning" />
      Your original flight stays booked until you're selected at the gate.
    </p>
    @if (instruction()) {
      <hr class="my-4 border-line" />
      <p>{{ instruction() }}</p>
    }
  `,
})
export class BidIntro {
  /** Only where no bar above has it. */
  readonly heading = input<string | false>(false);
  readonly instruction = input('');
}
