/*
 * Shows a fixed text in a modal about when a changed flight costs nothing extra, and exports its
 * key sentence so that other code can use the same wording.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Modal } from '../../../ui/modal/modal';

/**
 * This is wording only. The adjust journey page decides with isWithinExchangeWindow and
 * EXCHANGE_DAYS, so a change to the 14 days there has to be made here too, and in the template
 * below, which repeats the number.
 */
export const FREE_EXCHANGE =
  'You can move to the next available flight, or anytime within two weeks (14 days) of the original departure date, with no additional charges or fare increase.';

/** Explains when another flight is free of charge. */
@Component({
  selector: 'booking-mobile-exchange-disclaimer',
  imports: [Modal],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Flight Schedule Change">
      <div class="flex flex-col gap-3 text-start">
        <p>No additional fees or charges are applied when:</p>
        <ul class="-mt-2 list-disc pl-5">
          <li>your flight time, arrival or departure, changes by more than two hours</li>
          <li>your original flight has been moved to a different day</li>
          <li>your flight is canceled</li>
        </ul>
        <p>{{ freeExchange }}</p>
        <p>If you select a flight more than two weeks (14 days) from the original departure date, a difference in fare may apply.</p>
        <p>Your original seat type may not be available on your updated flight selection.</p>
      </div>
    </shared-modal>
  `,
})
export class ExchangeDisclaimer {
  /**
   * Templates can read only members of their component, so the constant needs this field.
   */
  protected readonly freeExchange = FREE_EXCHANGE;
}
