/*
 * Shows a dialog with a one-field form that links a loyalty account to a booking. The opener
 * passes in the record locator and the numbers already linked, and the form's validator rejects
 * those numbers before a request is sent. A valid submit goes to the trips API. Success closes the
 * dialog with the number as its result, while a failure leaves it open with an emptied field. The
 * loading signal spans the request, so it blocks a second submit and disables Cancel.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { finalize } from 'rxjs';
import { refuseErrors } from '../../../../core/booking/changed-booking';
import { MyTripsApiService } from '../../../../core/booking/my-trips-api-service';
import { LOYALTY_REWARD_NAME } from '../../../../core/config/shared-texts';
import { failureMessage } from '../../../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../../../platform/notifications/notification-service';
import { ButtonsLoading } from '../../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../../ui/buttons/buttons-secondary';
import { FieldLabel } from '../../../../ui/form-field/field-label';
import { FormField } from '../../../../ui/form-field/form-field';
import { TextInput } from '../../../../ui/form-field/text-input';
import { Modal } from '../../../../ui/modal/modal';
import { ModalAction } from '../../../../ui/modal/modal-action';

export interface LinkGuestData {
  recordLocator: string;
  /** The loyalty numbers that are already on the booking. */
  accountNumbersInBooking: readonly string[];
}

/** Asks for a guest's loyalty number. It closes with the number once the trip earns points for that account. */
@Component({
  selector: 'shared-link-guest-modal',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsSecondary,
    FieldLabel,
    FormField,
    MaskitoDirective,
    Modal,
    ModalAction,
    ReactiveFormsModule,
    TextInput,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Link a Tavry Rewards® account" alignment="start">
      <p>Add your account number and start earning {{ reward }} when you travel.</p>
      <form id="link-guest-form" class="mt-4" [formGroup]="form" (ngSubmit)="linkGuest()">
        <shared-form-field [errorMap]="errorMap">
          <label sharedLabel indicator="required">Account Number</label>
          <input
            sharedInput
            type="text"
            inputmode="numeric"
            autocorrect="off"
            autocomplete="off"
            placeholder="Account Number"
            formControlName="accountNumber"
            [maskito]="digitsOnly"
          />
        </shared-form-field>
      </form>
      <button type="submit" form="link-guest-form" sharedModalAction sharedButtonsPrimary [sharedButtonsLoading]="loading()">
        Add Account Number
      </button>
      <button type="button" sharedModalAction sharedButtonsSecondary [disabled]="loading()" (click)="dialog.close()">Cancel</button>
    </shared-modal>
  `,
})
export class LinkGuestModal {
  /**
   * The result is the linked number. Cancel closes without a value, so the opener gets undefined
   * and can tell the two endings apart.
   */
  protected readonly dialog = inject<DialogRef<string>>(DialogRef);
  private readonly api = inject(MyTripsApiService);
  private readonly notifications = inject(NotificationService);
  private readonly destroyRef = inject(DestroyRef);
  /**
   * Has to stay below destroyRef, because field initializers run from top to bottom.
   */
  private readonly message = failureMessage(this.destroyRef);
  private readonly data = inject<LinkGuestData>(DIALOG_DATA);

  protected readonly loading = signal(false);
  /**
   * A FormControl runs its validators once while it is being constructed, and the second one reads
   * this.data, so data must be initialized above this field. Being nonNullable, the control
   * returns to its initial text on reset instead of null, which keeps accountNumber a string.
   */
  protected readonly form = new FormGroup({
    accountNumber: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, (control: AbstractControl<string>) => this.isAccountNumberAlreadyAdded(control)],
    }),
  });
  protected readonly reward = LOYALTY_REWARD_NAME;
  /**
   * The pattern also matches an empty text, so the field can be cleared again. It sets no limit on
   * the length.
   */
  protected readonly digitsOnly = { mask: /^\d*$/ };
  /**
   * The key must equal the one that isAccountNumberAlreadyAdded returns, or the text has no error
   * to belong to.
   */
  protected readonly errorMap = { accountNumberAlreadyAdded: 'Account number already present on the booking.' };

  protected linkGuest() {
    this.form.markAllAsTouched();
    // The form can also be submitted with Enter, so a request that is still running is checked for
    // here and not just at the button.
    if (this.form.invalid || this.loading()) return;
    const { accountNumber } = this.form.getRawValue();
    this.loading.set(true);
    this.message.close();
    // If the modal is destroyed before the answer arrives, neither handler below runs, but
    // finalize still sets loading back.
    this.api
      .linkLoyalGuestToBooking(accountNumber, this.data.recordLocator)
      .pipe(
        refuseErrors(),
        finalize(() => this.loading.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: () => {
          // Closing may destroy the modal, but this handler still runs to its end, so the success
          // notification appears.
          this.dialog.close(accountNumber);
          const text = 'Tavry Rewards® account successfully linked!';
          void this.notifications.showNotification(text, { type: NotificationType.Success });
        },
        error: (failure: unknown) => {
          this.message.tell('Unable to link Tavry Rewards® account at this time.', { failure });
          // The field also becomes untouched again, and the number has to be typed anew for
          // another attempt.
          this.form.reset();
        },
      });
  }

  /**
   * Compares whole texts: with "123" on the booking, "123" is refused and "1234" passes.
   */
  private isAccountNumberAlreadyAdded({ value }: AbstractControl<string>) {
    return this.data.accountNumbersInBooking.includes(value) ? { accountNumberAlreadyAdded: true } : null;
  }
}
