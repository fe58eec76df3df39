import { DIALOG_DATA } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Modal } from '../../../ui/modal/modal';

/** The terms of a rental car, either in the cart or booked. */
export interface RentalTermsData {
  termsAndConditions: readonly { description?: string | null; terms?: string | null }[] | null | undefined;
}

/** Lists a rental's terms in a dialog. */
@Component({
  selector: 'shared-terms-and-conditions',
  imports: [Modal],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Rental Car Terms & Conditions" alignment="start">
      @for (entry of data.termsAndConditions; track $index) {
        <p class="mt-3 break-words">
          <strong>{{ entry.description }}:</strong> {{ entry.terms }}
        </p>
      }
    </shared-modal>
  `,
})
export class TermsAndConditions {
  protected readonly data = inject<RentalTermsData>(DIALOG_DATA);
}
