import { DIALOG_DATA } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { ExclamationTriangle } from '../../../ui/icons/exclamation-triangle';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ModalIcon } from '../../../ui/modal/modal-icon';

/** The actions close the dialog themselves. */
export interface SearchWarningData {
  onContinue: () => void;
  onCancel: () => void;
}

/** Warns the traveller that a search for other nights or guests drops the reserved room. */
@Component({
  selector: 'shared-search-warning-modal',
  imports: [ButtonsSecondary, ExclamationTriangle, Modal, ModalAction, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Starting a new search will remove your hotel" [closeButton]="false">
      <shared-exclamation-triangle sharedModalIcon class="text-warning" />
      <p>If you continue, the hotel you’ve added will be removed from your reservation.</p>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="data.onContinue()">Remove Hotel and Continue</button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="data.onCancel()">Cancel</button>
    </shared-modal>
  `,
})
export class SearchWarningModal {
  protected readonly data = inject<SearchWarningData>(DIALOG_DATA);
}
