import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PriorityBoardingIcon } from '../../ui/icons/priority-boarding-icon';
import { WifiIcon } from '../../ui/icons/wifi-icon';
import { PriceBreakdown } from '../amounts/price-breakdown';
import { BarclaysVisaCard } from './barclays-visa-card';

/** The free perks that the airline's credit card brings to this trip. */
@Component({
  selector: 'booking-mobile-barclays-perks-card',
  imports: [BarclaysVisaCard, PriceBreakdown, PriorityBoardingIcon, WifiIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    <h2 class="flex items-center gap-2 text-base leading-6">
      <shared-ui-barclays-visa-card aria-hidden="true" [width]="70" [height]="50" />
      <span>Your Tavro Easy<sup>®</sup> Visa Perks</span>
    </h2>
    <ul class="mt-3 grid gap-2 border-t border-line pt-3 text-sm leading-6">
      <li class="flex items-center gap-2"><shared-wifi-icon color="#ff527b" [width]="24" [height]="24" />Free Inflight Wifi</li>
      <li class="flex items-center gap-2"><shared-priority-boarding-icon color="#ff527b" [width]="24" [height]="24" />Priority Boarding</li>
    </ul>
    <app-price-breakdown
      class="mt-3 flex justify-end border-t border-dashed border-line pt-3"
      priceLabel="Total price"
      [hasBreakdown]="false"
      [price]="0"
    />
  `,
})
export class BarclaysPerksCard {}
