/*
 * Draws a fixed strip with a shield and a word of thanks. It has no inputs and doesn't check who
 * sees it, so whoever places it must know that the traveller holds the card.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroShieldCheck } from '@ng-icons/heroicons/outline';

/** Thanks holders of the airline's card at the bottom of their next trip. */
@Component({
  selector: 'booking-mobile-next-trip-card-footer',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-center gap-3 bg-tint px-4 py-2.5 text-[0.8125rem] leading-4.5 text-ink-navy lg:px-6' },
  template: `
    <ng-icon class="flex-none text-primary" size="20px" aria-hidden="true" [svg]="shield" />
    <p>
      <b class="block font-semibold lg:inline">Thanks for being a cardmember.</b>
      Enjoy your priority boarding!
    </p>
  `,
})
export class NextTripCardFooter {
  /**
   * A template can reach only members of its class, so the imported icon needs a field.
   */
  protected readonly shield = heroShieldCheck;
}
