/*
 * Asks the traveller to confirm new flight times and runs the acceptance while the dialog stays
 * open. The caller passes in the booking's circumstances and the function that does the work. The
 * circumstances choose the texts, which are set once when the dialog is created, and the template
 * picks among them by car and hotel. A success closes the dialog with true, "No, Go Back" closes
 * it with false, and a failure leaves it open for another attempt.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { firstValueFrom } from 'rxjs';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { HOTEL_SUPPORT_PHONE } from '../../travel-commerce/hotels/support-phones';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';
import { ModalIcon } from '../../ui/modal/modal-icon';
import { CancelCarIcon } from '../warnings/cancel-car-icon';

export interface AcknowledgeChangesModalData {
  /** The booking has a rental car. */
  hasAddOns: boolean;
  /** The car doesn't fit the new times, and is cancelled when the traveller accepts them. */
  autoCancelCar: boolean;
  /** The booking has a hotel, and the flights move to another day. */
  hasHotel: boolean;
  /** In dollars. */
  carRentalPrice: number;
  /**
   * Decides between the wording for a schedule change and the one for a delay. Null, like any
   * reason other than ScheduleChanged, gives the wording for a delay.
   */
  selfServableReason: SelfServableReason | null;
  /** Starts the acceptance, which reports failures itself. */
  handleAcceptChanges: () => Observable<unknown>;
}

/** Asks for confirmation before new times are accepted. It closes with `true` once they are. */
@Component({
  selector: 'shared-acknowledge-changes-modal',
  imports: [ButtonsLoading, ButtonsPrimary, ButtonsSecondary, CancelCarIcon, CurrencyPipe, Modal, ModalAction, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal [title]="title" [closeButton]="false">
      @if (data.autoCancelCar) {
        <shared-cancel-car-icon sharedModalIcon class="text-primary" />
      }
      <div class="flex flex-col gap-3">
        @if (data.autoCancelCar) {
          <p>{{ consequenceWithCar }}</p>
          <p>
            This will cancel your rental car, but new selections will show before checkout. Any difference in the price will be refunded to
            the original form of payment used to book the reservation or charged at checkout.
          </p>
          <p>No longer need your rental car? {{ data.carRentalPrice | currency }} will be refunded to your original form of payment.</p>
        } @else if (data.hasAddOns) {
          <p>{{ consequence }}</p>
          <p>
            Your rental car Pick Up and Drop Off time will not be modified. If you need to edit your rental car to better match your flight,
            you can edit your rental car in My Trips.
          </p>
          <p>{{ question }}</p>
        } @else {
          <p>{{ consequence }} {{ data.hasHotel ? '' : question }}</p>
        }
        @if (data.hasHotel) {
          <p>
            Changing your flight booking won't adjust your hotel booking. To change your hotel stay, call the hotel support team at
            <b class="whitespace-nowrap">{{ hotelSupportPhone }}</b> (available 24/7).
          </p>
          @if (!data.autoCancelCar) {
            <p>{{ question }}</p>
          }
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
  /**
   * Has to stay above the texts, because their initializers read it and fields are set from top to
   * bottom.
   */
  protected readonly data = inject<AcknowledgeChangesModalData>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<boolean>>(DialogRef);

  protected readonly hotelSupportPhone = HOTEL_SUPPORT_PHONE;
  /**
   * True from the first tap until the acceptance fails. It also disables the way back, so the
   * dialog can't be answered with "no" while the acceptance is running. After a success it stays
   * true, because the dialog closes.
   */
  protected readonly isProcessing = signal(false);
  private readonly isScheduleChange = this.data.selfServableReason === SelfServableReason.ScheduleChanged;
  /**
   * Written in the singular and lower case for use within a sentence. The title with a car adds
   * the plural "s".
   */
  private readonly kind = this.isScheduleChange ? 'schedule change' : 'delay';
  /**
   * A schedule change with a car that is cancelled gives "Acknowledging schedule changes will also
   * cancel your car rental." Without that it gives "Acknowledging Schedule Changes", in capitals
   * and therefore not built from kind.
   */
  protected readonly title = this.data.autoCancelCar
    ? `Acknowledging ${this.kind}s will also cancel your car rental.`
    : `Acknowledging ${this.isScheduleChange ? 'Schedule Change' : 'Delay'}s`;
  protected readonly consequence = `Once the ${this.kind} is accepted, you'll no longer have the ability to change or cancel your booking with the previous options.`;
  /**
   * Shown in place of the other consequence when the car is cancelled. Only a schedule change
   * mentions being rescheduled on the new flight.
   */
  protected readonly consequenceWithCar = this.isScheduleChange
    ? "You'll be rescheduled on the new flight, and previous change or cancel options will not be available."
    : 'Previous change or cancel options will no longer be available.';
  protected readonly question = "Are you sure you're ready to accept these changes?";

  protected acceptChanges() {
    // The signal changes at once, but the button is drawn later. A second tap in between would
    // otherwise start another acceptance.
    if (this.isProcessing()) return;
    this.isProcessing.set(true);
    // The first value counts as success, and the dialog doesn't wait for completion. An acceptance
    // that completes without a value is rejected by firstValueFrom and handled like a failure: the
    // buttons work again and the dialog stays open. The error isn't shown here, because the
    // handler reports it.
    firstValueFrom(this.data.handleAcceptChanges()).then(
      () => this.dialog.close(true),
      () => this.isProcessing.set(false),
    );
  }
}
