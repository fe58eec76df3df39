import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormArray, FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { finalize } from 'rxjs';
import { failureMessage } from '../../platform/notifications/failure-message';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { ExclamationCircleV3 } from '../../ui/icons/exclamation-circle-v3';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';
import { CheckInDataAccessService } from './check-in-data-access-service';
import { MSG_UNABLE_TO_CHECKIN } from './unable-to-check-in';

/**
 * Asks a party that misbehaved on an earlier trip to acknowledge the rules of conduct. Closes with `true` once the airline has recorded
 * that.
 */
@Component({
  selector: 'shared-feature-my-trips-action-required-modal',
  imports: [ButtonsLoading, ButtonsPrimary, ButtonsSecondary, CheckboxInput, ExclamationCircleV3, Modal, ModalAction, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Past Behavior Acknowledgement">
      <shared-exclamation-circle-v3 sharedModalIcon class="mx-auto size-10 text-danger" aria-hidden="true" />
      <p>To to proceed with check-in, please review and confirm your understanding of the following:</p>
      <div class="mt-4 grid gap-4 text-start text-sm">
        @for (acknowledgement of acknowledgements; track $index) {
          <label class="flex gap-3" [class.font-semibold]="acknowledgement.emphasized">
            <input type="checkbox" sharedCheckbox class="mt-0.5 shrink-0" [formControl]="acknowledgementsForm.controls[$index]!" />
            <span>{{ acknowledgement.text }}</span>
          </label>
        }
      </div>
      <button
        type="button"
        sharedModalAction
        sharedButtonsPrimary
        [disabled]="status() !== 'VALID'"
        [sharedButtonsLoading]="loading()"
        (click)="continueWithCheckin()"
      >
        Continue with Check-in
      </button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="dialog.close()">Close</button>
    </shared-modal>
  `,
})
export class ActionRequiredModal {
  private readonly data = inject<{ recordLocator: string }>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<true>>(DialogRef);
  private readonly api = inject(CheckInDataAccessService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly refusal = failureMessage(this.destroyRef);

  protected readonly acknowledgements = [
    {
      text: 'During a past travel experience on Tavro Airways, you or a member of your party behaved in an unacceptable manner. Reminder: After the unacceptable behavior event, additional details were sent to the email addresses listed on the reservation.',
    },
    {
      text: 'You acknowledge and agree that all party members must behave in a manner consistent with the Tavro Airways Contract of Carriage, applicable law, and Team Member instructions in order to ensure safe and comfortable travel.',
    },
    { text: 'Any further instance of unacceptable behavior may result in a ban on future travel with Tavro Airways.', emphasized: true },
    { text: 'Additional acknowledgments may be required at the airport.' },
  ];
  protected readonly acknowledgementsForm = new FormArray(
    this.acknowledgements.map(() => new FormControl(false, { nonNullable: true, validators: [Validators.requiredTrue] })),
  );
  protected readonly status = toSignal(this.acknowledgementsForm.statusChanges, { initialValue: this.acknowledgementsForm.status });
  protected readonly loading = signal(false);

  protected continueWithCheckin() {
    if (this.loading()) return;
    this.loading.set(true);
    this.refusal.close();
    this.api
      .removeBookingFromWatchlist(this.data.recordLocator)
      .pipe(
        finalize(() => this.loading.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        // Not on completion: the request also completes when the traveller closes the dialog first, with nothing acknowledged.
        next: () => this.dialog.close(true),
        error: (failure: unknown) => this.refusal.tell(MSG_UNABLE_TO_CHECKIN, { failure }),
      });
  }
}
