import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { AbstractControl, ValidationErrors } from '@angular/forms';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import type { Observable } from 'rxjs';
import { catchError, finalize, map, merge, tap, throwError } from 'rxjs';
import { MyTripsApiService } from '../../../core/booking/my-trips-api-service';
import type { Journey, Segment } from '../../../core/model/booking/booking';
import { formatFlightDesignator } from '../../../core/model/flights/flight-number';
import type { StationInformationMap } from '../../../core/model/resources';
import { NotificationService, NotificationType } from '../../../platform/notifications/notification-service';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { CheckboxInput } from '../../../ui/checkbox/checkbox-input';
import { FieldLabel } from '../../../ui/form-field/field-label';
import { FormField } from '../../../ui/form-field/form-field';
import { TextInput } from '../../../ui/form-field/text-input';
import { PlaneComponent } from '../../../ui/icons/plane-component';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ModalIcon } from '../../../ui/modal/modal-icon';
import { FormatDateTimePipe, FormatFlightNumberPipe } from '../../../widgets/journey/journey-pipes';
import { Bell } from './bell';

export interface ReceiveUpdatesData {
  journey: Journey;
  stationInformation: StationInformationMap;
}

/** The service's numbers for the kinds of delays. */
enum DelayType {
  Departure = 0,
  Arrival = 1,
}

/** The traveller must choose at least one kind of update. */
export const notificationTypeValidator = ({ value }: AbstractControl<{ departure: boolean; arrival: boolean }>): ValidationErrors | null =>
  value.departure || value.arrival ? null : { notificationType: true };

/** Signs up an email address for updates about delays of all flights of a journey. */
@Component({
  selector: 'shared-receive-updates-modal',
  imports: [
    Bell,
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsSecondary,
    CheckboxInput,
    FieldLabel,
    FormatDateTimePipe,
    FormatFlightNumberPipe,
    FormField,
    Modal,
    ModalAction,
    ModalIcon,
    PlaneComponent,
    ReactiveFormsModule,
    TextInput,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Receive Updates">
      <shared-bell sharedModalIcon class="text-primary" />
      <p class="text-muted">{{ data.journey.designator.departure | formatDateTime: 'dddd, MMMM D' }}</p>
      @for (segment of data.journey.segments; track segment.segmentKey) {
        <p class="mt-3 flex items-center justify-center gap-2 font-semibold text-ink-navy">
          {{ segment.identifier | formatFlightNumber }}: {{ segment.designator.origin }}
          <shared-plane class="size-4 text-primary" aria-hidden="true" />{{ segment.designator.destination }}
        </p>
        <p class="text-sm text-muted">{{ nameOf(segment.designator.origin) }} to {{ nameOf(segment.designator.destination) }}</p>
      }
      <form id="receive-updates" class="mt-5 text-left" [formGroup]="form" (ngSubmit)="receiveUpdates()">
        <fieldset>
          <legend class="font-semibold">Notify me of:</legend>
          <label sharedLabel><input type="checkbox" sharedCheckbox formControlName="departure" />Departure Delays</label>
          <label sharedLabel><input type="checkbox" sharedCheckbox formControlName="arrival" />Arrival Delays</label>
        </fieldset>
        @if (lacksType()) {
          <p class="text-sm text-danger" role="alert">You must select at least one notification type</p>
        }
        <shared-form-field class="mt-3 block">
          <label sharedLabel indicator="required">Email</label>
          <input sharedInput type="email" formControlName="email" placeholder="name@example.com" autocomplete="email" inputmode="email" />
        </shared-form-field>
      </form>
      <button type="submit" form="receive-updates" sharedModalAction sharedButtonsPrimary [sharedButtonsLoading]="loading()">Submit</button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="dialog.close()">Cancel</button>
    </shared-modal>
  `,
})
export class ReceiveUpdatesModal {
  private readonly trips = inject(MyTripsApiService);
  private readonly notifications = inject(NotificationService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly dialog = inject(DialogRef);
  protected readonly data = inject<ReceiveUpdatesData>(DIALOG_DATA);

  protected readonly form = new FormGroup(
    {
      departure: new FormControl(false, { nonNullable: true }),
      arrival: new FormControl(false, { nonNullable: true }),
      email: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.email] }),
    },
    { validators: notificationTypeValidator },
  );
  private readonly boxes = [this.form.controls.departure, this.form.controls.arrival];
  protected readonly lacksType = toSignal(
    // The form's own events report only the first touch.
    merge(this.form.events, ...this.boxes.map((box) => box.events)).pipe(
      map(() => this.form.hasError('notificationType') && this.boxes.every(({ touched }) => touched)),
    ),
  );
  protected readonly loading = signal(false);

  protected receiveUpdates() {
    this.form.markAllAsTouched();
    if (this.form.invalid || this.loading()) return;
    this.loading.set(true);
    const { text, delayTypes } = this.noticiationTypeInfo();
    const { email } = this.form.getRawValue();
    merge(...this.data.journey.segments.map((segment) => this.enroll(segment, email, text, delayTypes)))
      .pipe(
        finalize(() => {
          this.form.reset();
          this.loading.set(false);
        }),
        takeUntilDestroyed(this.destroyRef),
      )
      // The traveller has been told of the failure, and may try again.
      .subscribe({ complete: () => this.dialog.close(), error: () => undefined });
  }

  protected nameOf(code: string) {
    return this.data.stationInformation[code]?.locationName ?? code;
  }

  private noticiationTypeInfo() {
    const { departure, arrival } = this.form.getRawValue();
    if (departure && arrival) return { text: 'departure & arrival', delayTypes: [DelayType.Departure, DelayType.Arrival] };
    return departure ? { text: 'departure', delayTypes: [DelayType.Departure] } : { text: 'arrival', delayTypes: [DelayType.Arrival] };
  }

  private enroll({ designator, identifier }: Segment, deliveryEmail: string, text: string, delayTypes: DelayType[]): Observable<unknown> {
    const { departure: departureDate, origin, destination } = designator;
    const flight = `${text} updates for Flight ${formatFlightDesignator(identifier)}`;
    const input = { delayTypes, deliveryEmail, departureDate, origin, destination, flightNumber: identifier?.identifier ?? '' };
    return this.trips.enrollOneTimeTravelNotification(input).pipe(
      tap(() => this.tell(`You've subscribed to ${flight}. Check your inbox for a confirmation email.`, NotificationType.Success)),
      catchError((failure: unknown) => {
        this.tell(`Unable to subscribe to ${flight} at this time.`, NotificationType.Error);
        return throwError(() => failure);
      }),
    );
  }

  private tell(text: string, type: NotificationType) {
    void this.notifications.showNotification(text, { type });
  }
}
