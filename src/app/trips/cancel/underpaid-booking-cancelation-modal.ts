import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';

export interface UnderpaidCancelationData {
  /** False if some flights can't be cancelled any more. */
  isWholeTrip: boolean;
  /** Never rejects. Resolves with whether another page has opened. */
  cancelAll: () => Promise<boolean>;
}

/** Asks for confirmation before a trip for which nothing was paid is cancelled as a whole. */
@Component({
  selector: 'shared-manage-trip-underpaid-booking-cancelation-modal',
  imports: [ButtonsLoading, ButtonsPrimary, ButtonsSecondary, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Cancel Reservation">
      <p>Your reservation is not paid. {{ data.isWholeTrip ? 'All flights' : 'Your remaining flights' }} will be canceled.</p>
      <button type="button" sharedModalAction sharedButtonsPrimary [sharedButtonsLoading]="isCanceling()" (click)="cancelJourneys()">
        Cancel Reservation
      </button>
      <button type="button" sharedModalAction sharedButtonsSecondary [disabled]="isCanceling()" (click)="dialog.close()">Never mind</button>
    </shared-modal>
  `,
})
export class UnderpaidBookingCancelationModal {
  protected readonly data = inject<UnderpaidCancelationData>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef>(DialogRef);
  protected readonly isCanceling = signal(false);

  protected async cancelJourneys() {
    if (this.isCanceling()) return;
    this.isCanceling.set(true);
    const hasLeft = await this.data.cancelAll().finally(() => this.isCanceling.set(false));
    if (hasLeft) this.dialog.close();
  }
}
