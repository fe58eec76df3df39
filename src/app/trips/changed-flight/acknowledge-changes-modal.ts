import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { firstValueFrom } from 'rxjs';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';
import { SelfServableReason } from '../self-service/self-servable-info';

export interface AcknowledgeChangesModalData {
  /** The booking has a rental car, which stays as it is. */
  hasAddOns: boolean;
  selfServableReason: SelfServableReason | null;
  /** Starts the acceptance. It tells of a failure by itself. */
  handleAcceptChanges: () => Observable<unknown>;
}

/** Asks once more before new times are accepted. It closes with `true` once they are. */
@Component({
  selector: 'shared-acknowledge-changes-modal',
  imports: [ButtonsLoading, ButtonsPrimary, ButtonsSecondary, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal [title]="'Acknowledging ' + (isScheduleChange ? 'Schedule Change' : 'Delay') + 's'" [closeButton]="false">
      <div class="flex flex-col gap-3">
        @if (data.hasAddOns) {
          <p>{{ consequence }}</p>
          <p>
            Your rental car Pick Up and Drop Off time will not be modified. If you need to edit your rental car to better match your flight,
            you can edit your rental car in My Trips.
          </p>
          <p>{{ question }}</p>
        } @else {
          <p>{{ consequence }} {{ question }}</p>
        }
      </div>
      <button type="button" sharedModalAction sharedButtonsPrimary [sharedButtonsLoading]="isProcessing()" (click)="acceptChanges()">
        Yes, I'm Sure
      </button>
      <button type="button" sharedModalAction sharedButtonsSecondary [disabled]="isProcessing()" (click)="dialog.close(false)">
        No, Go Back
      </button>
    </shared-modal>
  `,
})
export class AcknowledgeChangesModal {
  protected readonly data = inject<AcknowledgeChangesModalData>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<boolean>>(DialogRef);

  protected readonly isProcessing = signal(false);
  protected readonly isScheduleChange = this.data.selfServableReason === SelfServableReason.ScheduleChanged;
  protected readonly consequence = `Once the ${this.isScheduleChange ? 'schedule change' : 'delay'} is accepted, you'll no longer have the ability to change or cancel your booking with the previous options.`;
  protected readonly question = "Are you sure you're ready to accept these changes?";

  protected acceptChanges() {
    this.setProcessing(true);
    firstValueFrom(this.data.handleAcceptChanges()).then(
      () => this.dialog.close(true),
      () => this.setProcessing(false),
    );
  }

  private setProcessing(isProcessing: boolean) {
    this.isProcessing.set(isProcessing);
    this.dialog.disableClose = isProcessing;
  }
}
