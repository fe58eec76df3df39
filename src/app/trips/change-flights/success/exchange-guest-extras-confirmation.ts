import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Says that the guests' extras are transferred to the new flight. */
@Component({
  selector: 'shared-exchange-guest-extras-confirmation',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block text-center' },
  template: `
    <h2 class="mb-1 text-lg">Guest Extras are now on your updated reservation.</h2>
    <p>If applicable, bundles, bags, pets, and any other Guest Extras have been transferred to your updated flight.</p>
  `,
})
export class ExchangeGuestExtrasConfirmation {}
