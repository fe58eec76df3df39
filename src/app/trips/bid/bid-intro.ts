import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ExclamationTriangle } from '../../ui/icons/exclamation-triangle';

/** Introduces each choice of a bid: the original flight stays booked for now, and this is what to do on the page. */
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
  /** Only needed if there is no bar above with the same title. */
  readonly heading = input<string | false>(false);
  readonly instruction = input('');
}
