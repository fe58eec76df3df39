import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import dayjs from 'dayjs';
import { formatDateTime } from '../../../core/model/time/station-time';
import { UiPencil } from '../../../ui/icons/ui-pencil';

/** A date, or a text with a local time. Time zones shift neither. */
type Moment = Date | string | null | undefined;

const format = (moment: Moment) =>
  formatDateTime(moment instanceof Date ? dayjs(moment).format('YYYY-MM-DDTHH:mm:ss') : moment, 'ddd, MMM DD');

/** Shows the days for which cars are offered, and lets the traveller change them. */
@Component({
  selector: 'shared-datepicker-button',
  imports: [UiPencil],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <button
      type="button"
      class="-my-2 flex min-h-11 items-center gap-2 text-primary-dark"
      [class]="fontSize() === 'lg' ? 'text-xl max-[22.4375rem]:text-base' : 'text-base'"
      (click)="editDatesClicked.emit()"
    >
      <span class="underline underline-offset-4">{{ dates() }}</span>
      <shared-ui-pencil class="size-[18px]" />
    </button>
  `,
})
export class DatepickerButton {
  readonly startDate = input<Moment>();
  readonly endDate = input<Moment>();
  readonly fontSize = input<'default' | 'lg'>('default');

  readonly editDatesClicked = output();

  protected readonly dates = computed(() => `${format(this.startDate())} - ${format(this.endDate())}`);
}
