import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ButtonsPrimary } from '../buttons/buttons-primary';

/** Says that a page, or a part of it, couldn't be loaded, and lets the traveller try again. */
@Component({
  selector: 'app-load-failure',
  imports: [ButtonsPrimary],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <section class="card flex flex-col items-center gap-4 py-8 text-center" role="alert">
      <p class="text-balance">{{ text() }}</p>
      <button type="button" sharedButtonsPrimary (click)="again.emit()">Try Again</button>
    </section>
  `,
  // Inside another card, this is only a part of it.
  styles: `
    :host-context(.card) .card {
      padding-block: 16px;
      box-shadow: none;
    }
  `,
})
export class LoadFailure {
  readonly text = input('Something went wrong while loading this page.');
  readonly again = output();
}
