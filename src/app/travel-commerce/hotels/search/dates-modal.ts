import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import dayjs from 'dayjs';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import type { Day } from '../../../core/model/hotels/hotel-record';
import { mediaQuery } from '../../../platform/device/media-query';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { Calendar } from '../../../ui/calendar/calendar';
import type { RangeChoice } from '../../../ui/calendar/range-select';
import { rangeSelect } from '../../../ui/calendar/range-select';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';

export interface StayDates {
  startDate: Day;
  endDate: Day;
}

export interface DatesModalData extends StayDates {
  /** The first day that can be chosen. */
  today: Day;
}

/** The calendar has to end somewhere. */
const MOST_YEARS_AHEAD = 2;

/** A calendar for both days of a stay, with at least one night between them. */
@Component({
  selector: 'app-hotel-dates-modal',
  imports: [ButtonsPrimary, Calendar, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Select Dates" [extraClasses]="['md:w-[720px]']">
      <p class="mb-2 text-center text-sm text-muted" role="status">{{ hint() }}</p>
      <ui-calendar
        [columns]="isWide() ? 2 : 1"
        [showNeighbours]="!isWide()"
        [min]="today"
        [max]="lastDay"
        [value]="dates()"
        [endNames]="['Check-in', 'Check-out']"
        (dayPicked)="pick($event)"
      />
      <button type="button" sharedModalAction sharedButtonsPrimary [disabled]="dates().includes(null)" (click)="dialog.close()">
        Done
      </button>
    </shared-modal>
  `,
})
export class DatesModal {
  protected readonly dialog = inject<DialogRef>(DialogRef);
  private readonly data = inject<DatesModalData>(DIALOG_DATA);

  protected readonly isWide = mediaQuery('(width >= 48rem)');
  protected readonly today = this.data.today;
  protected readonly lastDay = dayjs(this.today).add(MOST_YEARS_AHEAD, 'year').format(ISO_DATE_FORMAT);

  private readonly choice = signal<RangeChoice>({ dates: [this.data.startDate, this.data.endDate], selectingDepart: true });
  /** One of them is null until the traveller has picked it. The opener reads both when the calendar closes. */
  readonly dates = computed(() => this.choice().dates.map((day) => day ?? null));
  protected readonly hint = computed(() => `Select your ${this.choice().selectingDepart ? 'check-in' : 'check-out'} day`);

  protected pick(day: Day) {
    const { dates, selectingDepart, isDone } = rangeSelect(this.choice(), day);
    const [arrival, departure] = dates;
    // Picking the same day twice leaves the check-out day open. Once both days are set, the next pick starts over with the first.
    this.choice.set(
      arrival === departure ? { dates: [arrival, null], selectingDepart: false } : { dates, selectingDepart: selectingDepart || isDone },
    );
  }
}
