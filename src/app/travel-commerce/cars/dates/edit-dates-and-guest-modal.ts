import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { Modal } from '../../../ui/modal/modal';
import type { CarRentalDatesValue } from './edit-dates-and-guest-form';
import { EditDatesAndGuestForm } from './edit-dates-and-guest-form';

export interface CarRentalDatesDialogData {
  /** Where the car is picked up. */
  stationCode?: string | null;
  startDate?: string | null;
  endDate?: string | null;
  /** Whether a search for cars is running. */
  loading$: Observable<boolean>;
}

/** A dialog that asks when the traveller needs a car, and closes with the answer. */
@Component({
  selector: 'shared-tc-edit-dates-and-guest-modal',
  imports: [EditDatesAndGuestForm, Modal],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Pick Up/Drop Off Details" [extraClasses]="['sm:w-[710px]', 'sm:max-w-full']">
      <shared-edit-dates-and-guest-form
        class="mt-4"
        [stationCode]="data.stationCode"
        [startDate]="data.startDate"
        [endDate]="data.endDate"
        [loading]="isLoading()"
        (formSubmitEmitter)="dialog.close($event)"
      />
    </shared-modal>
  `,
})
export class EditDatesAndGuestModal {
  protected readonly dialog = inject<DialogRef<CarRentalDatesValue>>(DialogRef);
  protected readonly data = inject<CarRentalDatesDialogData>(DIALOG_DATA);
  protected readonly isLoading = toSignal(this.data.loading$, { initialValue: false });
}
