import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';

/** Shown on a page that confirms a change if there was none, for example when a traveller opens the page's address later. */
@Component({
  selector: 'app-no-change',
  imports: [ButtonsPrimary],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <section class="card flex flex-col items-center gap-4 py-8 text-center">
      <h1 class="text-xl">Your trips are in My Trips</h1>
      <p>There is no change to confirm here.</p>
      <button type="button" sharedButtonsPrimary (click)="toMyTrips.emit()">Go to My Trips</button>
    </section>
  `,
})
export class NoChange {
  readonly toMyTrips = output();
}
