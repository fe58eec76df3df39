import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';

/** Tells families where they can sit together free of charge. */
@Component({
  selector: 'shared-family-seating-modal',
  imports: [ButtonsPrimary, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal alignment="start" title="Family Seating">
      <p>{{ data.message }}</p>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="close()">OK</button>
    </shared-modal>
  `,
})
export class FamilySeatingModal {
  private readonly dialog = inject(DialogRef);
  protected readonly data = inject<{ message: string }>(DIALOG_DATA);

  protected close() {
    this.dialog.close();
  }
}
