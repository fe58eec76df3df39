/*
 * Shows the invitation with a button to accept and one to decline. The title and the reaction to
 * accepting come from whoever opens the dialog, so nothing here touches the bid or the router.
 * Accepting passes the dialog's reference to that callback and leaves the closing to it, while
 * declining closes the dialog directly.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { StoreService } from '../../core/state/store-service';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { MoneyCoinIcon } from '../../ui/icons/money-coin-icon';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';
import { ModalIcon } from '../../ui/modal/modal-icon';

export interface Invitation {
  title: string;
  /** Closes the dialog itself. */
  beginBid: (dialog: DialogRef) => void;
}

/** Invites guests of an oversold flight to take a later one for compensation. */
@Component({
  selector: 'shared-overcapacity-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, Modal, ModalAction, ModalIcon, MoneyCoinIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal titleClass="text-center" [title]="data.title">
      <shared-money-coin-icon sharedModalIcon class="mx-auto size-12 text-primary" />
      <p class="text-center">Volunteer to change your flight, and <b>earn flight credits for future trips!</b></p>
      <ul class="mt-4 flex list-disc flex-col gap-2 ps-5 text-start">
        <li>Plan to arrive for your original flight. Volunteers are selected at the gate.</li>
        <li>If selected, we'll rebook you and provide your flight credits.</li>
      </ul>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="data.beginBid(dialog)">View Options</button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="dialog.close()">Decline and Continue Check-In</button>
    </shared-modal>
  `,
})
export class OvercapacityModal {
  protected readonly data = inject<Invitation>(DIALOG_DATA);
  /**
   * OvercapacityService subscribes to this reference's closed stream before closing it, so that
   * the flight selection opens only once the dialog is gone.
   */
  protected readonly dialog = inject<DialogRef>(DialogRef);

  constructor() {
    // The callback holds the booking it was created with, so the invitation must not outlast a
    // reset. Called without an argument, takeUntilDestroyed needs the constructor's injection
    // context.
    inject(StoreService)
      .bookingReset$.pipe(takeUntilDestroyed())
      .subscribe(() => this.dialog.close());
  }
}
