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
import { StationClock } from '../../../core/stations/station-clock';
import { afterPaint } from '../../../ui/after-paint';
import type { DateRange } from '../../../ui/calendar/range-select';
import { rangeSelect } from '../../../ui/calendar/range-select';
import { closeOnBack } from '../../../ui/modal/close-on-back';
import { AvailabilityDatePickerService } from './availability-date-picker-service';
import { DatePickerState } from './date-picker-state';

/**
 * The common base of the pop-up calendar and the one in a drawer. The dates belong to the host, which is told about every tap and passes
 * them back in.
 */
@Directive({ host: { '(keydown.escape)': 'closeByKey($event)' } })
export abstract class DatePicker {
  protected readonly flights = inject(AvailabilityDatePickerService);
  private readonly clock = inject(StationClock);

  /** Whether to choose a departure and a return, or only one day. */
  readonly isRange = input(true, { transform: booleanAttribute });
  readonly origin = input<string | null>();
  readonly destination = input<string | null>();
  readonly passengers = input<PaxTypeCriteria>({ types: [] });
  readonly values = input<DateRange>([]);
  /** The first and last day on offer. The default is a year from today, which is the day at the origin. */
  readonly min = input<string | null>();
  readonly max = input<string | null>();
  readonly interactive = input(true, { transform: booleanAttribute });
  /** The dates chosen for the previous route. They are suggested until there are new ones. */
  readonly lastSearchedDepartureDate = input<string | null>();
  readonly lastSearchedReturnDate = input<string | null>();

  /** Set when a booked flight is being changed. */
  readonly isAdjustJourney = input(false, { transform: booleanAttribute });
  readonly previousDeparture = input<string | null>();
  readonly previousArrival = input<string | null>();
  readonly paxNeedingSeatsCount = input(1, { transform: numberAttribute });

  readonly selectionChanged = output<DateRange>();
  readonly stateChanged = output<DatePickerState>();

  readonly isOpen = signal(false);
  protected readonly isDrawn = signal(false);
  /** Whether the next tap sets the departure. */
  readonly selectingDepart = signal(true);
  private readonly today = linkedSignal(() => this.clock.today(this.origin()));
  protected readonly minDate = computed(() => this.min() || this.today());
  protected readonly maxDate = computed(() => this.max() || dayjs(this.today()).add(1, 'year').format(ISO_DATE_FORMAT));

  /** The host's dates. A tap updates them immediately, because the next one may come before the host passes them back. */
  protected readonly chosen = linkedSignal(() => this.values());
  /** The days marked in the calendar. While none are chosen, these are the previous route's dates or the earliest day. */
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
  /** Names the date that the next tap sets. */
  protected readonly header = computed(() => {
    if (!this.isRange()) return 'Select Flight Date';
    return this.selectingDepart() ? 'Select Outbound Flight Date' : 'Select Return Flight Date';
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
    // The app may have been open since yesterday.
    this.today.set(this.clock.today(this.origin()));
    this.selectingDepart.set(selectingDepart);
    this.isOpen.set(true);
    // Responds to the tap first, then renders the calendar, and then loads its days.
    afterPaint(() => {
      this.isDrawn.set(this.isOpen());
      afterPaint(() => this.loadFrom(this.shown()[0] ?? this.minDate()));
    });
  }

  abstract close(): void;

  /** Closes the calendar in a way that suits keyboard users. */
  protected leave() {
    this.close();
  }

  /** Escape closes only the calendar, not a dialog around it. */
  protected closeByKey(event: Event) {
    if (!this.isOpen()) return;
    event.preventDefault();
    this.leave();
  }

  protected loadFrom(day: string) {
    this.flights.loadAndDisplayLowFares(day, this.passengers());
  }

  /** Returns whether all dates are chosen. */
  protected pick(day: string) {
    const { dates, selectingDepart, isDone } = this.isRange()
      ? rangeSelect({ dates: this.shown(), selectingDepart: this.selectingDepart() }, day)
      : { dates: [day], selectingDepart: true, isDone: true };
    this.selectingDepart.set(selectingDepart);
    this.choose(dates);
    return isDone;
  }

  /** Accepts the marked days, even if they were only suggested. */
  protected takeShown() {
    const [departure = null, back = null] = this.shown();
    if (departure || back) this.choose(this.isRange() ? [departure, back] : [departure]);
  }

  protected choose(dates: DateRange) {
    this.chosen.set(dates);
    this.selectionChanged.emit(dates);
  }
}
