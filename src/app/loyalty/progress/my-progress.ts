import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { failureOf } from '../../core/api/failure';
import { loadAtOnce } from '../../ui/page/load-each-visit';
import { LoadFailure } from '../../ui/page/load-failure';
import { LoyaltyProgramTracker } from '../levels/loyalty-program-tracker';
import { EarnProgress } from './earn-progress';

/** Shows the member's progress this year as a gauge and on the ladder of levels. */
@Component({
  selector: 'shared-my-progress',
  imports: [EarnProgress, LoadFailure, LoyaltyProgramTracker],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (load.state() === 'failed') {
      <app-load-failure text="We couldn't load your progress." (again)="load.again()" />
    } @else {
      <div class="card grid grid-cols-1 divide-line p-0! max-md:divide-y md:grid-cols-2 md:divide-x">
        <shared-earn-progress class="p-4" />
        <shared-loyalty-program-tracker class="p-4" />
      </div>
    }
  `,
})
export class MyProgress {
  private readonly loyalty = inject(LoyaltyService);

  /** Until the answer arrives, the progress as of the last visit or the sign-in stays on screen. */
  protected readonly load = loadAtOnce(() =>
    this.loyalty.getLoyaltyEarn().pipe(
      map(({ loyaltyEarn }) => {
        if (loyaltyEarn.qualifyingPoints < 0) throw failureOf({ message: 'The points could not be read.' });
        return loyaltyEarn;
      }),
    ),
  );
}
