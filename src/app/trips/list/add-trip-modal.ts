import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { MaskitoDirective } from '@maskito/angular';
import type { MaskitoOptions } from '@maskito/core';
import type { Observable } from 'rxjs';
import { finalize, lastValueFrom, take } from 'rxjs';
import { errorCodeOf } from '../../core/api/failure';
import { MobileProfileRoutes } from '../../core/navigation/routes';
import { ErrorService } from '../../platform/errors/error-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { Collapse } from '../../ui/collapse/collapse';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { ScrollToInvalidControl } from '../../ui/form-field/scroll-to-invalid-control';
import { TextInput } from '../../ui/form-field/text-input';
import { BoardingIcon } from '../../ui/icons/boarding-icon';
import { BaseModal } from '../../ui/modal/base-modal';

export interface AddTripDialogData {
  subtitle?: string;
  /** The codes of the trips that are already listed. */
  currentTrips?: readonly string[];
  /** Adds the trip with this code or ticket number. Any emitted value means success. */
  addTripRequest: (code: string) => Observable<unknown>;
  /** Runs once the dialog has closed. */
  onSuccess: () => void;
}

/** The airline's codes for a trip that doesn't exist or isn't the member's. */
const NO_MATCH = ['MT6', 'MT7', 'MT8'];

/** Allows the beginning of a code or a ticket number. Tickets are printed with spaces and dashes. */
const CODE_MASK: MaskitoOptions = {
  mask: /^(?:[a-zA-Z0-9]{0,6}|\d{0,13})$/,
  preprocessors: [({ elementState, data }) => ({ elementState, data: data.replaceAll(/[\s-]/g, '') })],
};

/** Asks a member for the code of a trip that was booked elsewhere, to add it to the member's trips. */
@Component({
  selector: 'shared-add-trip-modal',
  imports: [
    BaseModal,
    BoardingIcon,
    ButtonsLoading,
    ButtonsPrimary,
    Collapse,
    FieldLabel,
    FormField,
    Hyperlink,
    MaskitoDirective,
    ReactiveFormsModule,
    ScrollToInvalidControl,
    TextInput,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-base-modal mobile="full" [disableClose]="loading()">
      <div class="text-start">
        <shared-boarding-icon class="mb-3 size-8 text-primary" aria-hidden="true" />
        <h3 [id]="titleId" class="pe-8 text-xl">Add Trip</h3>
        <p class="mt-1 text-muted">Enter Trip Confirmation Below</p>
        @if (data.subtitle) {
          <p class="mt-2">{{ data.subtitle }}</p>
        }
        <form class="mt-5 grid" bookingMobileScrollToInvalidControl [formGroup]="addTripForm" (ngSubmit)="formOnSubmit()">
          <shared-form-field [errorMap]="texts">
            <label sharedLabel>Confirmation Number</label>
            <input
              sharedInput
              class="uppercase placeholder:normal-case"
              type="text"
              autocomplete="off"
              autocapitalize="characters"
              autocorrect="off"
              spellcheck="false"
              placeholder="Booking Identifier"
              formControlName="confirmationNumber"
              [maskito]="mask"
            />
          </shared-form-field>
          <div aria-live="polite">
            <shared-collapse [expanded]="hasError()">
              @if (hasError()) {
                <p class="pt-3 text-sm text-danger">
                  We were unable to find a matching reservation. Please ensure the confirmation number you entered is correct and your
                  <button type="button" sharedHyperlink class="text-danger!" (click)="updateProfile()">profile details</button>
                  match those used to make your booking.
                </p>
              }
            </shared-collapse>
          </div>
          <button type="submit" sharedButtonsPrimary class="mt-5 w-full" [sharedButtonsLoading]="loading()">Find Trip</button>
        </form>
      </div>
    </shared-base-modal>
  `,
  styles: `
    :host {
      --collapse-time: 0.2s;
    }
  `,
})
export class AddTripModal {
  private readonly dialog = inject<DialogRef>(DialogRef);
  protected readonly data = inject<AddTripDialogData>(DIALOG_DATA);
  private readonly navigation = inject(NavController);
  private readonly errors = inject(ErrorService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly message = failureMessage(this.destroyRef);

  protected readonly titleId = this.dialog.config.ariaLabelledBy;
  protected readonly mask = CODE_MASK;
  protected readonly texts = { pattern: 'Should be a valid record locator or e-ticket number.' };
  protected readonly addTripForm = new FormGroup({
    confirmationNumber: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.pattern(/^(?:[a-zA-Z0-9]{6}|\d{13})$/)],
    }),
  });
  protected readonly loading = signal(false);
  protected readonly hasError = signal(false);

  protected formOnSubmit() {
    if (this.loading()) return;
    if (this.addTripForm.invalid) return this.addTripForm.markAllAsTouched();
    const code = this.addTripForm.getRawValue().confirmationNumber;
    this.message.close();
    if (this.data.currentTrips?.includes(code)) return this.message.tell('Booking already exists', { timeout: 5000 });
    this.loading.set(true);
    this.hasError.set(false);
    this.data
      .addTripRequest(code)
      .pipe(
        take(1),
        finalize(() => this.loading.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: () => this.close(this.data.onSuccess),
        error: (failure: unknown) => {
          this.errors.processError(failure);
          if (NO_MATCH.includes(errorCodeOf(failure))) this.hasError.set(true);
          else this.message.tell("We couldn't add your trip. Please try again.");
        },
      });
  }

  protected updateProfile() {
    this.close(() => void this.navigation.navigateForward(MobileProfileRoutes.PersonalDetails));
  }

  private close(andThen: () => void) {
    void lastValueFrom(this.dialog.closed, { defaultValue: null }).then(andThen);
    this.dialog.close();
  }
}
