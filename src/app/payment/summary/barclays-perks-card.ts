import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PriorityBoardingIcon } from '../../ui/icons/priority-boarding-icon';
import { WifiIcon } from '../../ui/icons/wifi-icon';
import { BarclaysVisaCard } from './barclays-visa-card';

/** The free perks that the airline's credit card brings to this trip. */
@Component({
  selector: 'booking-mobile-barclays-perks-card',
  imports: [BarclaysVisaCard, PriorityBoardingIcon, WifiIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex min-h-13 items-center gap-3' },
  template: `
    <shared-ui-barclays-visa-card aria-hidden="true" [width]="24" [height]="16" />
    <div class="min-w-0 flex-1 py-2">
      <h3 class="font-sans text-sm leading-5 font-semibold text-ink">Your Tavro Easy<sup>®</sup> Visa Perks</h3>
      <ul class="flex flex-wrap gap-x-3 text-[0.8125rem] leading-4.5 text-muted">
        <li class="flex items-center gap-1"><shared-wifi-icon color="#ff527b" [width]="16" [height]="16" />Free Inflight Wifi</li>
        <li class="flex items-center gap-1">
          <shared-priority-boarding-icon color="#ff527b" [width]="16" [height]="16" />Priority Boarding
        </li>
      </ul>
    </div>
  `,
})
export class BarclaysPerksCard {}
