import type { Signal, TemplateRef } from '@angular/core';
import {
  booleanAttribute,
  ChangeDetectorRef,
  computed,
  contentChild,
  Directive,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import type { Dayjs } from 'dayjs';
import dayjs from 'dayjs';
import { ISO_DATE_FORMAT } from '../../core/config/date-formats';
import type { CalendarDay } from './weeks-of';

/** Passed to a page that draws the days itself. The page must put the tab index on the day's button. */
export interface DayContext {
  $implicit: CalendarDay;
  tabindex: number;
}

const keySteps: Record<string, ((day: Dayjs) => Dayjs) | undefined> = {
  ArrowLeft: (day) => day.subtract(1, 'day'),
  ArrowRight: (day) => day.add(1, 'day'),
  ArrowUp: (day) => day.subtract(7, 'day'),
  ArrowDown: (day) => day.add(7, 'day'),
  Home: (day) => day.startOf('week'),
  End: (day) => day.endOf('week'),
  PageUp: (day) => day.subtract(1, 'month'),
  PageDown: (day) => day.add(1, 'month'),
};

/** The first day of the month that is `count` months after the month of `day`. */
export const monthFrom = (day: string, count = 0) => dayjs(day).startOf('month').add(count, 'month').format(ISO_DATE_FORMAT);
export const lastDayOf = (month: string) => dayjs(month).endOf('month').format(ISO_DATE_FORMAT);

/**
 * What both calendars have in common. Days are "YYYY-MM-DD". A calendar only reports which day was picked; the page decides how that
 * changes the value.
 */
@Directive({ host: { class: 'block', '[attr.aria-busy]': 'isLoading()', '(keydown)': 'followKey($event)' } })
export abstract class DayPicker {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly changeDetector = inject(ChangeDetectorRef);

  /** The chosen day, or the first and the last day of a range. */
  readonly value = input<readonly (string | null)[]>([]);
  /** How screen readers announce the days of `value`, for example "depart date". */
  readonly endNames = input<readonly string[]>([]);
  readonly min = input.required<string>();
  readonly max = input.required<string>();
  /** Days that look unavailable. They can be picked all the same. */
  readonly isUnavailable = input<(date: string) => boolean>(() => false);
  readonly isLoading = input(false, { transform: booleanAttribute });

  readonly dayPicked = output<string>();
  /** The first and the last day of the months now shown, after the traveller has changed or scrolled the month. */
  readonly pageChanged = output<{ first: string; last: string }>();

  /** Lets the page draw each day itself: `<ng-template #day let-day let-tabindex="tabindex">`. */
  readonly dayTemplate = contentChild<TemplateRef<DayContext>>('day');

  /** The first day of each month that can be seen. */
  abstract readonly months: Signal<readonly string[]>;

  private readonly lastTouched = signal<string | null>(null);
  /** The only day that can be reached with Tab; the arrow keys move on from there. */
  readonly tabStop = computed(() => {
    const [first, last] = [this.months()[0]!, lastDayOf(this.months().at(-1)!)];
    return [this.lastTouched(), ...this.value(), this.min()].find((day) => day && day >= first && day <= last) ?? first;
  });

  /** Focuses the day that can be reached with Tab. */
  focus() {
    this.host.querySelector<HTMLElement>('[data-date] [tabindex="0"]')?.focus({ preventScroll: true });
  }

  pick(day: string) {
    this.lastTouched.set(day);
    this.dayPicked.emit(day);
  }

  protected followKey(event: KeyboardEvent) {
    const day = (event.target as HTMLElement).closest<HTMLElement>('[data-date]')?.dataset['date'];
    const step = keySteps[event.key];
    if (!day || !step || event.altKey || event.ctrlKey || event.metaKey) return;
    event.preventDefault();
    const next = step(dayjs(day)).format(ISO_DATE_FORMAT);
    this.focusDay(next < this.min() ? this.min() : next > this.max() ? this.max() : next);
  }

  /** Makes sure that the day is drawn. */
  protected abstract reveal(day: string): void;

  private focusDay(day: string) {
    this.reveal(day);
    this.lastTouched.set(day);
    // Draws at once, because the next key may come before the next frame.
    this.changeDetector.detectChanges();
    this.host.querySelector<HTMLElement>(`[data-date="${day}"] button`)?.focus();
  }
}
