import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Callout } from '../../widgets/callout/callout';
import { AdjustJourneyService } from './adjust-journey-service';

/** Warns travellers before they pay for a change that may be free of charge. Empty if the airline has said what applies. */
@Component({
  selector: 'app-waiver-notice',
  imports: [Callout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block empty:hidden' },
  template: `
    @if (adjust.mayBeFree()) {
      <shared-callout variant="warning">
        We can't check right now whether your change is free of charge. If bad weather affects your flight, please try again later.
      </shared-callout>
    }
  `,
})
export class WaiverNotice {
  protected readonly adjust = inject(AdjustJourneyService);
}
