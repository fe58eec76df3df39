import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { finalize } from 'rxjs';
import { CustomValidators } from '../../../core/model/forms/custom-validators';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../../platform/notifications/notification-service';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { FieldLabel } from '../../../ui/form-field/field-label';
import { FormField } from '../../../ui/form-field/form-field';
import { TextInput } from '../../../ui/form-field/text-input';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ReceiptRequests } from './receipt-requests';

/** Emails the trip's itinerary and receipt. */
@Component({
  selector: 'shared-share-receipt-modal',
  imports: [ButtonsLoading, ButtonsPrimary, FieldLabel, FormField, Modal, ModalAction, ReactiveFormsModule, TextInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form [formGroup]="form" (ngSubmit)="sendEmail()">
      <shared-modal title="Share Trip Receipt">
        <shared-form-field class="mt-4">
          <label sharedLabel indicator="required">Email</label>
          <input
            sharedInput
            type="email"
            inputmode="email"
            autocomplete="off"
            autocapitalize="off"
            placeholder="name@example.com"
            formControlName="email"
          />
        </shared-form-field>
        <button type="submit" sharedModalAction sharedButtonsPrimary [disabled]="form.invalid" [sharedButtonsLoading]="isSending()">
          Share
        </button>
      </shared-modal>
    </form>
  `,
})
export class ShareReceiptModal {
  private readonly dialog = inject<DialogRef>(DialogRef);
  private readonly recordLocator = inject<{ recordLocator: string }>(DIALOG_DATA).recordLocator;
  private readonly requests = inject(ReceiptRequests);
  private readonly notifications = inject(NotificationService);
  private readonly lifetime = inject(DestroyRef);
  private readonly message = failureMessage(this.lifetime);

  protected readonly isSending = signal(false);
  protected readonly form = inject(NonNullableFormBuilder).group({
    email: ['', [Validators.required, CustomValidators.email, Validators.email]],
  });

  protected sendEmail() {
    if (this.form.invalid || this.isSending()) return;
    this.isSending.set(true);
    this.message.close();
    this.requests
      .emailItinerary(this.form.getRawValue().email, this.recordLocator)
      .pipe(
        finalize(() => this.isSending.set(false)),
        takeUntilDestroyed(this.lifetime),
      )
      .subscribe({
        next: () => {
          void this.notifications.showNotification('Email sent', { type: NotificationType.Success });
          this.dialog.close();
        },
        error: (failure: unknown) => this.message.tell('Something went wrong', { failure }),
      });
  }
}
