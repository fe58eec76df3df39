/*
 * Warns that leaving discards unconfirmed picks and offers two ways on, each of which calls a
 * callback from the dialog data. The component neither clears picks nor closes itself, so whoever
 * opens it has to do both in those callbacks.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { ExclamationTriangle } from '../../../ui/icons/exclamation-triangle';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ModalIcon } from '../../../ui/modal/modal-icon';

export interface CancelData {
  /**
   * A plain number fixed when the dialog opens, so the wording doesn't follow later changes. With
   * 2 the text speaks of all unconfirmed benefits, with 1 of a single one.
   */
  selectedBenefitCount: number;
  onExitClicked: () => void;
  /**
   * Has to close the dialog, because the button does nothing beyond this call.
   */
  onReturnClicked: () => void;
}

/** Asks before the member loses picks that aren't confirmed yet. */
@Component({
  selector: 'shared-select-benefits-cancel-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, ExclamationTriangle, Modal, ModalAction, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Starting over?">
      <shared-exclamation-triangle sharedModalIcon class="text-danger" />
      <p>
        Leaving this page now will
        {{ data.selectedBenefitCount > 1 ? 'discard all unconfirmed benefits' : 'discard your unconfirmed benefit' }}. Are you sure you want
        to exit?
      </p>
      <button type="button" sharedModalAction sharedButtonsPrimary danger (click)="data.onExitClicked()">Yes, Exit Without Saving</button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="data.onReturnClicked()">No, Return to Previous Page</button>
    </shared-modal>
  `,
})
export class SelectBenefitsCancelModal {
  protected readonly data = inject<CancelData>(DIALOG_DATA);
}
