import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroClock } from '@ng-icons/heroicons/outline';
import { SharedLinks } from '../../core/config/shared-links';

/** Says that a new booking can be cancelled within a day, and links to more information. */
@Component({
  selector: 'shared-risk-free-cancelation',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <a class="inline-flex min-h-11 items-center gap-2 font-semibold text-primary-dark" target="_blank" rel="noopener" [href]="address">
      <ng-icon class="flex-none text-primary" size="28px" [svg]="clock" />
      <span>24 Hour Risk-Free <br class="max-lg:hidden" />Cancellation</span>
    </a>
  `,
})
export class RiskFreeCancelation {
  protected readonly address = `${SharedLinks.BaseFlytavroLink}${SharedLinks.RiskFreeCancellationLink}`;
  protected readonly clock = heroClock;
}
