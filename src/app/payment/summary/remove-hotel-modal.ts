import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { HotelBedIcon } from '../../ui/icons/hotel-bed-icon';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';
import { ModalIcon } from '../../ui/modal/modal-icon';

/** Asks for confirmation before the chosen hotel is removed. It closes with `true` if the traveller agrees. */
@Component({
  selector: 'shared-remove-hotel-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, HotelBedIcon, Modal, ModalAction, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Would you like to remove your hotel from this trip?">
      <shared-hotel-bed-icon sharedModalIcon class="mx-auto size-12 text-primary" />
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="dialog.close()">Keep My Hotel</button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="dialog.close(true)">Remove My Hotel</button>
    </shared-modal>
  `,
})
export class RemoveHotelModal {
  protected readonly dialog = inject<DialogRef<boolean>>(DialogRef);
}
