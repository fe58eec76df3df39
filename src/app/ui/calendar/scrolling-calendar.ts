import type { ElementRef } from '@angular/core';
import { afterNextRender, ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import dayjs from 'dayjs';
import { debounceTime, fromEvent } from 'rxjs';
import { CalendarMonth } from './calendar-month';
import { DayPicker, lastDayOf, monthFrom } from './day-picker';
import { weekCountOf, weeksBefore } from './weeks-of';

/** A calendar with all months below one another in a scrolling list. It fills the height of its container. */
@Component({
  selector: 'ui-scrolling-calendar',
  imports: [CalendarMonth],
  providers: [{ provide: DayPicker, useExisting: ScrollingCalendar }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './scrolling-calendar.html',
  styleUrls: ['./weekdays.css', './scrolling-calendar.css'],
})
export class ScrollingCalendar extends DayPicker {
  private readonly destroyRef = inject(DestroyRef);

  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');

  readonly months = computed(() => {
    const first = monthFrom(this.min());
    return Array.from({ length: dayjs(this.max()).diff(first, 'month') + 1 }, (_, i) => monthFrom(first, i));
  });
  protected readonly sections = computed(() =>
    this.months().map((first, i) => {
      // Leaves out the weeks that are already over.
      const skippedWeeks = i ? 0 : weeksBefore(first, this.min());
      return { first, title: dayjs(first).format('MMMM YYYY'), skippedWeeks, weekCount: weekCountOf(first) - skippedWeeks };
    }),
  );

  /** The position of the month that is shown first. */
  private readonly start = computed(() => this.months().indexOf(monthFrom(this.value().find(Boolean) ?? this.min())));
  /**
   * How many months before and after that one are drawn already. Drawing the whole year at once would delay the reaction to the tap that
   * opens it.
   */
  private readonly reach = signal(0);

  constructor() {
    super();
    afterNextRender(() => {
      const scroller = this.scroller().nativeElement;
      scroller.scrollTop = this.topOf(this.start());
      fromEvent(scroller, 'scroll')
        .pipe(debounceTime(100), takeUntilDestroyed(this.destroyRef))
        .subscribe(() => this.tellPage(scroller.scrollTop));
      this.drawFurther();
    });
  }

  protected isDrawn(index: number) {
    return Math.abs(index - this.start()) <= this.reach();
  }

  protected reveal() {
    this.reach.set(this.months().length);
  }

  private drawFurther() {
    const drawing = setInterval(() => {
      this.reach.update((reach) => reach + 1);
      if (this.reach() >= this.months().length) clearInterval(drawing);
    });
    this.destroyRef.onDestroy(() => clearInterval(drawing));
  }

  private tellPage(top: number) {
    const first = this.months().findLast((_, index) => this.topOf(index) <= top + 100);
    if (first) this.pageChanged.emit({ first, last: lastDayOf(first) });
  }

  private topOf(index: number) {
    return (this.scroller().nativeElement.children[index] as HTMLElement | undefined)?.offsetTop ?? 0;
  }
}
