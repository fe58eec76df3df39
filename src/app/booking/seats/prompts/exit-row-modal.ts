import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LEAST_AGE_IN_EXIT_ROW } from '../../../core/seats/exit-rows';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';

/** Asks whether a guest is able to help at the emergency exit. */
@Component({
  selector: 'shared-exit-row-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal alignment="start" title="Exit Row Requirement">
      <p>
        Per FAA regulations, a Guest sitting in the exit row needs to meet certain requirements. Please confirm you meet the below criteria:
      </p>
      <ul class="mt-3 flex list-disc flex-col gap-2 pl-5">
        <li>You are at least {{ leastAge }} years old</li>
        <li>You are not traveling with a child under {{ leastAge }} years old</li>
        <li>
          You are physically able to quickly locate and open the emergency exit (including lifting and stowing a window exit door) and help
          others use the evacuation slide
        </li>
        <li>
          You understand and speak English enough to be able to follow verbal instructions and hand signals given by the airline crew,
          without a condition that might cause you harm if you were called on to perform an exit row evacuation
        </li>
      </ul>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="confirm()">Confirm Exit Row Seat</button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="cancel()">Change seat</button>
    </shared-modal>
  `,
})
export class ExitRowModal {
  private readonly dialog = inject<DialogRef<boolean>>(DialogRef);
  protected readonly leastAge = LEAST_AGE_IN_EXIT_ROW;

  protected confirm() {
    this.dialog.close(true);
  }

  protected cancel() {
    this.dialog.close(false);
  }
}
