import type { OnInit } from '@angular/core';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { formatDateTime } from '../../../core/model/time/station-time';
import { StationClock } from '../../../core/stations/station-clock';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { DateTimePicker } from '../../../ui/calendar/date-time-picker';
import { ErrorMessages } from '../../../ui/form-field/error-messages';
import { Chevron } from '../../../ui/icons/chevron';

/** When a car is picked up and dropped off, as "YYYY-MM-DDTHH:mm:ss" in local time. */
export interface CarRentalDatesValue {
  pickupDateTime: string;
  dropOffDateTime: string;
}

type Field = keyof CarRentalDatesValue;

/** Asks when the traveller needs a car. The page does the search. */
@Component({
  selector: 'shared-edit-dates-and-guest-form',
  imports: [ButtonsLoading, ButtonsPrimary, Chevron, DateTimePicker, ErrorMessages],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-start', '[class.card]': 'isCarAvailabilityFinder()' },
  templateUrl: './edit-dates-and-guest-form.html',
})
export class EditDatesAndGuestForm implements OnInit {
  private readonly clock = inject(StationClock);

  /** Where the car is picked up, whose time may differ from the device's. */
  readonly stationCode = input<string | null>();
  /** Both are read only once, so that the fields keep the traveller's choice. */
  readonly startDate = input<string | null>();
  readonly endDate = input<string | null>();
  readonly loading = input(false, { transform: booleanAttribute });
  /** Whether the form is part of the page, because there are no cars for the dates. */
  readonly isCarAvailabilityFinder = input(false, { transform: booleanAttribute });

  readonly formSubmitEmitter = output<CarRentalDatesValue>();

  private readonly created = computed(() => `${this.clock.now(this.stationCode())}:00`);
  private readonly value = signal<CarRentalDatesValue>({ pickupDateTime: '', dropOffDateTime: '' });
  protected readonly open = signal<Field | null>(null);

  protected readonly fields = computed(() => {
    const { pickupDateTime, dropOffDateTime } = this.value();
    const text = (moment: string) => formatDateTime(moment, 'MM/DD/YYYY h:mm A');
    return [
      {
        name: 'pickupDateTime' as const,
        label: 'Pick Up',
        purpose: 'pick up',
        value: pickupDateTime,
        text: text(pickupDateTime),
        after: this.created(),
      },
      {
        name: 'dropOffDateTime' as const,
        label: 'Drop Off',
        purpose: 'drop off',
        value: dropOffDateTime,
        text: text(dropOffDateTime),
        after: pickupDateTime,
      },
    ];
  });

  /** A pick-up can be moved past the drop-off. Searching for these dates would remove the chosen car from the order and find no other. */
  protected readonly mistakes = computed(() => {
    const { pickupDateTime, dropOffDateTime } = this.value();
    return dropOffDateTime > pickupDateTime ? [] : ['Choose a drop-off that is after the pick-up.'];
  });

  ngOnInit() {
    const pickupDateTime = this.startDate() || this.created();
    this.value.set({ pickupDateTime, dropOffDateTime: this.endDate() || this.created() });
  }

  protected toggle(field: Field) {
    this.open.update((open) => (open === field ? null : field));
  }

  protected choose(field: Field, moment: string) {
    this.value.update((value) => ({ ...value, [field]: moment }));
  }

  onNewAvailabilitySearch() {
    this.formSubmitEmitter.emit(this.value());
  }
}
