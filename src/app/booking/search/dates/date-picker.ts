import {
  booleanAttribute,
  computed,
  Directive,
  effect,
  inject,
  input,
  linkedSignal,
  numberAttribute,
  output,
  signal,
  untracked,
} from '@angular/core';
import dayjs from 'dayjs';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import type { PaxTypeCriteria } from '../../../core/model/flights/availability-request';
import { afterPaint } from '../../../ui/after-paint';
import { closeOnBack } from '../../../ui/modal/close-on-back';
import { AvailabilityDatePickerService } from './availability-date-picker-service';
import { DatePickerState } from './date-picker-state';
import type { DateRange } from '../../../ui/calendar/range-select';
import { rangeSelect } from '../../../ui/calendar/range-select';

const today = () => dayjs().format(ISO_DATE_FORMAT);

/**
 * What the calendar that pops up and the one in a drawer share. The dates belong to the host: it hears of every tap and
 * hands back what it holds.
 */
@Directive({ host: { '(keydown.escape)': 'closeByKey($event)' } })
export abstract class DatePicker {
  protected readonly flights = inject(AvailabilityDatePickerService);

  /** Asks for a departure and a return, not for one day. */
  readonly isRange = input(true, { transform: booleanAttribute });
  readonly origin = input<string | null>();
  readonly destination = input<string | null>();
  readonly passengers = input<PaxTypeCriteria>({ types: [] });
  readonly values = input<DateRange>([]);
  /** The first and the last day to choose; without them, a year from today. */
  readonly min = input<string | null>();
  readonly max = input<string | null>();
  readonly interactive = input(true, { transform: booleanAttribute });
  /** The dates chosen for the last route. They are marked until there are new ones. */
  readonly lastSearchedDepartureDate = input<string | null>();
  readonly lastSearchedReturnDate = input<string | null>();

  /** The flight that is being changed for another. */
  readonly isAdjustJourney = input(false, { transform: booleanAttribute });
  readonly previousDeparture = input<string | null>();
  readonly previousArrival = input<string | null>();
  readonly paxNeedingSeatsCount = input(1, { transform: numberAttribute });

  readonly selectionChanged = output<DateRange>();
  readonly stateChanged = output<DatePickerState>();

  readonly isOpen = signal(false);
  protected readonly isDrawn = signal(false);
  /** Which date the next tap is for. */
  readonly selectingDepart = signal(true);
  private readonly today = signal(today());
  protected readonly minDate = computed(() => this.min() || this.today());
  protected readonly maxDate = computed(() => this.max() || dayjs(this.today()).add(1, 'year').format(ISO_DATE_FORMAT));

  /** The host's dates. A tap counts at once: the next one may come before the host hands them back. */
  protected readonly chosen = linkedSignal(() => this.values());
  /** What the calendar marks: the soonest day as long as nothing is chosen. */
  protected readonly shown = computed<(string | null)[]>(() => {
    const [departure = null, back = null] = this.chosen();
    if (departure || back) return this.isRange() ? [departure, back] : [departure];
    const [lastDeparture, lastReturn] = [this.lastSearchedDepartureDate(), this.lastSearchedReturnDate()];
    if (lastDeparture && lastDeparture >= this.minDate() && this.flights.isFlown(lastDeparture, 'outbound')) {
      if (!this.isRange()) return [lastDeparture];
      return [lastDeparture, lastReturn && this.flights.isFlown(lastReturn, 'inbound') ? lastReturn : null];
    }
    const soonest = this.flights.firstValidDate();
    return [soonest && soonest >= this.minDate() ? soonest : null];
  });
  protected readonly isUnavailable = computed(() => this.flights.isUnavailable[this.selectingDepart() ? 'outbound' : 'inbound']());

  constructor() {
    closeOnBack(this.isOpen, () => this.leave());
    effect(() => {
      const route = { origin: this.origin() ?? '', destination: this.destination() ?? '', isRange: this.isRange() };
      untracked(() => {
        this.flights.handleSearchChanges({
          ...route,
          passengers: this.passengers(),
          paxNeedingSeatsCount: this.paxNeedingSeatsCount(),
          previousDeparture: this.previousDeparture(),
          previousArrival: this.previousArrival(),
        });
        if (!this.isAdjustJourney()) this.flights.findFirstDays();
      });
    });
    effect(() => {
      const state = this.flights.state();
      untracked(() => {
        if (state === DatePickerState.NoFlights) this.close();
        this.stateChanged.emit(state);
      });
    });
  }

  show(selectingDepart = true) {
    if (!this.interactive() || this.flights.state() !== DatePickerState.Closed) return;
    // The app may have stood open since yesterday.
    this.today.set(today());
    this.selectingDepart.set(selectingDepart);
    this.isOpen.set(true);
    // The tap is answered first. Then the calendar is drawn, and then its days are asked for.
    afterPaint(() => {
      this.isDrawn.set(this.isOpen());
      afterPaint(() => this.loadFrom(this.shown()[0] ?? this.minDate()));
    });
  }

  abstract close(): void;

  /** Closes the calendar for somebody who goes on by keyboard. */
  protected leave() {
    this.close();
  }

  /** A dialog around the calendar stays open. */
  protected closeByKey(event: Event) {
    if (!this.isOpen()) return;
    event.preventDefault();
    this.leave();
  }

  protected loadFrom(day: string) {
    this.flights.loadAndDisplayLowFares(day, this.passengers());
  }

  /** Tells whether nothing is left to pick. */
  protected pick(day: string) {
    const { dates, selectingDepart, isDone } = this.isRange()
      ? rangeSelect({ dates: this.shown(), selectingDepart: this.selectingDepart() }, day)
      : { dates: [day], selectingDepart: true, isDone: true };
    this.selectingDepart.set(selectingDepart);
    this.choose(dates);
    return isDone;
  }

  /** Takes what is marked, which may be days that were only proposed. */
  protected takeShown() {
    const [departure = null, back = null] = this.shown();
    if (departure || back) this.choose(this.isRange() ? [departure, back] : [departure]);
  }

  protected choose(dates: DateRange) {
    this.chosen.set(dates);
    this.selectionChanged.emit(dates);
  }
}
