import { DIALOG_DATA } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { SeatMapUnit } from '../../../core/seats/seat-map';
import { Modal } from '../../../ui/modal/modal';
import { SeatOptions } from './seat-options';

export interface SeatOptionsData {
  /** Missing for a flight without a seat map. */
  units?: readonly SeatMapUnit[] | null;
  equipmentType?: string | null;
  isNonVelmarA220?: boolean;
}

/** Compares the kinds of seats on a flight. */
@Component({
  selector: 'shared-seat-options-dialog',
  imports: [Modal, SeatOptions],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Seat Options" titleClass="text-center" [extraClasses]="['md:w-[754px]', 'md:max-w-none']">
      <shared-seat-options
        class="mt-4"
        [units]="data.units"
        [equipmentType]="data.equipmentType"
        [isNonVelmarA220]="!!data.isNonVelmarA220"
      />
    </shared-modal>
  `,
})
export class SeatOptionsDialog {
  protected readonly data = inject<SeatOptionsData>(DIALOG_DATA);
}
