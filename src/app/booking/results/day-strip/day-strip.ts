import { NgTemplateOutlet } from '@angular/common';
import type { ElementRef, TemplateRef } from '@angular/core';
import {
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import { dateOf, dayOf } from '../../../core/model/time/calendar-day';
import { Chevron } from '../../../ui/icons/chevron';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import type { FlightDay } from './flight-days';

/** The context for rendering a day. */
export interface DayCard {
  $implicit: FlightDay;
  isSelected: boolean;
  /** Only one of the days can be reached with the Tab key. */
  isTabStop: boolean;
}

/**
 * A row of days, centred on the chosen one. The host renders each day (`<ng-template let-day …>`) and calls `choose` when it is tapped. The
 * arrow keys move between the days.
 */
@Component({
  selector: 'app-day-strip',
  imports: [Chevron, NgTemplateOutlet, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'region', 'aria-label': 'flight dates', class: 'card flex overflow-hidden p-0!' },
  templateUrl: './day-strip.html',
  styles: `
    .day {
      flex: none;
      width: var(--day-width, max(20%, 4rem));
      /* Keeps large text from running into the next day. */
      min-width: max-content;
    }

    @media (width < 18rem) {
      .day {
        width: 4.5rem;
      }
    }

    @media (width >= 40rem) {
      .day {
        width: var(--day-width, 6rem);
      }
    }
  `,
})
export class DayStrip {
  readonly isOutbound = input(true);
  readonly days = input.required<readonly FlightDay[]>();
  readonly selectedDate = input.required<string | null>();
  readonly isLoading = input(false, { transform: booleanAttribute });

  /** The chosen day, as "YYYY-MM-DD". */
  readonly dateChanged = output<string>();

  protected readonly card = contentChild.required<TemplateRef<DayCard>>('day');
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');

  /** Highlighted as soon as it is tapped, before its flights arrive. */
  private readonly chosenDate = linkedSignal(this.selectedDate);
  protected readonly selectedIndex = computed(() => {
    const chosen = dayOf(this.chosenDate());
    return this.days().findIndex(({ date }) => dayOf(date) === chosen);
  });
  protected readonly placeholders = Array.from({ length: 9 }, (_, i) => i);

  constructor() {
    let shown: readonly FlightDay[] | undefined;
    afterRenderEffect(() => {
      const [list, days] = [this.list().nativeElement, this.days()];
      const card = list.children.item(this.selectedIndex()) as HTMLElement | null;
      if (!card || !days.length) return;
      const left = card.offsetLeft - list.offsetLeft - (list.clientWidth - card.offsetWidth) / 2;
      // Jumps without animation if the days themselves have changed.
      list.scrollTo({ left, behavior: shown === days ? 'auto' : 'instant' });
      shown = days;
    });
  }

  choose({ date }: FlightDay) {
    const day = dateOf(date);
    this.chosenDate.set(day);
    this.dateChanged.emit(day);
  }

  showSelectedDay() {
    this.chosenDate.set(this.selectedDate());
  }

  protected scroll(steps: number) {
    this.list().nativeElement.scrollBy({ left: steps * 564 });
  }

  protected moveFocus(event: Event, steps: 1 | -1) {
    const card = (event.target as HTMLElement).closest('li');
    const next = steps > 0 ? card?.nextElementSibling : card?.previousElementSibling;
    next?.querySelector('button')?.focus();
    event.preventDefault();
  }
}
