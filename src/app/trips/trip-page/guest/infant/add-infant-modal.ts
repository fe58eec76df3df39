import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ValidatorFn } from '@angular/forms';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { areSomeSegmentsCheckedIn } from '../../../../check-in/flow/journey-to-check-in';
import type { Passenger } from '../../../../core/model/booking/booking';
import { CustomValidators } from '../../../../core/model/forms/custom-validators';
import { LEGAL_NAME_RULES } from '../../../../core/model/forms/name-rules';
import { personOfInfant, personToForm } from '../../../../core/model/forms/person-fields';
import { typedName } from '../../../../core/model/forms/typed-name';
import { NotificationService, NotificationType } from '../../../../platform/notifications/notification-service';
import { ButtonsLoading } from '../../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../../ui/buttons/buttons-secondary';
import { ButtonsTextLink } from '../../../../ui/buttons/buttons-text-link';
import { ScrollToInvalidControl } from '../../../../ui/form-field/scroll-to-invalid-control';
import { DollarIcon } from '../../../../ui/icons/dollar-icon';
import { TrashIcon } from '../../../../ui/icons/trash-icon';
import { Modal } from '../../../../ui/modal/modal';
import { ModalAction } from '../../../../ui/modal/modal-action';
import { Callout } from '../../../../widgets/callout/callout';
import type { IdentityControls } from '../../../../widgets/identity-fields/identity-fields';
import { IdentityFields } from '../../../../widgets/identity-fields/identity-fields';
import { ManageTripService } from '../../manage-trip-service';
import type { InfantChangeRequest } from './infant-changes';
import { InfantChanges } from './infant-changes';

export interface AddInfantData {
  title: string;
  subTitle: string;
  /** The save button's label, which names the next step. */
  ctaText: string;
  /** HTML to show below the subtitle. */
  content?: string;
  /** Infants pay taxes on an international trip. */
  international: boolean;
  secondaryButton?: boolean;
  /** The guest who carries the infant. */
  passenger: Passenger;
}

const { date, infantAge, maxDate } = CustomValidators;

const textControl = (value: string, ...validators: ValidatorFn[]) => new FormControl(value, { nonNullable: true, validators });

/** Asks for the details of a guest's lap infant, and can remove the infant again. */
@Component({
  selector: 'shared-add-infant-modal',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsSecondary,
    ButtonsTextLink,
    Callout,
    DollarIcon,
    IdentityFields,
    Modal,
    ModalAction,
    ReactiveFormsModule,
    ScrollToInvalidControl,
    TrashIcon,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './add-infant-modal.html',
})
export class AddInfantModal {
  private readonly dialog = inject<DialogRef>(DialogRef);
  private readonly changes = inject(InfantChanges);
  private readonly notifications = inject(NotificationService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly data = inject<AddInfantData>(DIALOG_DATA);
  private readonly trip = inject(ManageTripService).trip();

  /** Whether the flight has no room for another lap infant. */
  protected readonly infantAvailabilityError = signal(false);
  /** Whether the guest sits in an exit row, where infants aren't allowed. */
  protected readonly isInExitRow = signal(false);
  protected readonly processingInfantChanges = signal(false);
  /** An infant changes the whole trip, so guests who are checked in for any of its flights have to check in again. */
  protected readonly isCheckedIn = !!this.trip && areSomeSegmentsCheckedIn(this.trip.booking);
  protected readonly hasInfant = !!this.data.passenger.infant;
  protected readonly infantForm = this.initPassengerForm();

  protected readonly identity: IdentityControls = {
    firstName: this.infantForm.controls.infantFirstName,
    lastName: this.infantForm.controls.infantLastName,
    gender: this.infantForm.controls.infantGender,
    dateOfBirth: this.infantForm.controls.infantDob,
  };

  protected onSaveClicked() {
    this.infantForm.markAllAsTouched();
    if (this.infantForm.valid) this.saveInfantChanges(this.buildInfantRequest());
  }

  protected onRemoveInfantClicked() {
    this.saveInfantChanges({ addRequests: [], modifyRequests: [], removeRequests: [this.data.passenger.passengerKey] });
  }

  protected changeSeat() {
    this.dialog.close();
    this.changes.changeSeat();
  }

  protected onCancelClick() {
    this.dialog.close();
  }

  /** The infant must be under two on the day of the last flight. Older children need a seat of their own. */
  private initPassengerForm() {
    const { infant } = this.data.passenger;
    const known = personToForm(infant ? personOfInfant(infant) : {});
    const endDate = this.trip?.booking.journeys.at(-1)?.designator.departure;
    return new FormGroup({
      infantFirstName: textControl(known.firstName, Validators.required, ...LEGAL_NAME_RULES),
      infantLastName: textControl(known.lastName, Validators.required, ...LEGAL_NAME_RULES),
      infantGender: textControl(known.gender, Validators.required),
      infantDob: textControl(known.dateOfBirth, Validators.required, date, infantAge(endDate), maxDate(new Date())),
    });
  }

  private buildInfantRequest(): InfantChangeRequest {
    const { passengerKey, ...passengerInfant } = this.parseFormData();
    return this.hasInfant
      ? { addRequests: [], modifyRequests: [{ passengerKey, ...passengerInfant }], removeRequests: [] }
      : { addRequests: [{ passengerKey, passengerInfant }], modifyRequests: [], removeRequests: [] };
  }

  private parseFormData() {
    const { infantFirstName, infantLastName, infantGender, infantDob } = this.infantForm.getRawValue();
    return {
      passengerKey: this.data.passenger.passengerKey,
      name: { first: typedName(infantFirstName), last: typedName(infantLastName) },
      gender: infantGender,
      dateOfBirth: infantDob,
    };
  }

  private saveInfantChanges(request: InfantChangeRequest) {
    if (this.processingInfantChanges()) return;
    this.processingInfantChanges.set(true);
    this.infantForm.disable();
    this.changes
      .saveInfantChanges(request, this.trip)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        this.processingInfantChanges.set(false);
        this.infantForm.enable();
        if (outcome === 'full') this.infantAvailabilityError.set(true);
        this.isInExitRow.set(outcome === 'exitRow');
        if (outcome === 'full' || outcome === 'refused' || outcome === 'exitRow') return;
        if (outcome === 'saved') void this.notifications.showNotification('Infant changes saved', { type: NotificationType.Success });
        this.dialog.close();
      });
  }
}
