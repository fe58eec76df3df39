/*
 * Draws a button for each flight that can be viewed and keeps the current one scrolled into view.
 * The choice itself stays in the seat service: a click is passed on to it, its index signal comes
 * back as `current`, and an effect then moves the strip.
 */
import type { ElementRef } from '@angular/core';
import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, inject, viewChild } from '@angular/core';
import { afterPaint } from '../../ui/after-paint';
import { SeatSelectionService } from './seat-selection-service';

/** The flights whose seats can be chosen, in a strip that scrolls to the current one. */
@Component({
  selector: 'shared-seat-segment-header',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <nav #strip aria-label="Flights">
      @for (tab of tabs(); track tab.index) {
        <button type="button" [attr.aria-current]="tab.index === current() || null" (click)="selectSeatMapSegment(tab.index)">
          <span class="route">{{ tab.origin }} - {{ tab.destination }}</span>
          <span class="duration">{{ tab.duration }}</span>
        </button>
      }
    </nav>
  `,
  styleUrl: './seat-segment-header.css',
})
export class SeatSegmentHeader {
  private readonly seats = inject(SeatSelectionService);

  private readonly strip = viewChild.required<ElementRef<HTMLElement>>('strip');

  protected readonly current = this.seats.seatMapIndex;
  /**
   * The index is taken before hidden flights are dropped, so it stays a position in the full
   * `flights` list. Of three flights whose second can't be viewed, the tabs keep 0 and 2.
   */
  protected readonly tabs = computed(() => {
    const durations = this.seats.flightDurations();
    return this.seats.flights().flatMap(({ canView, segment: { designator } }, index) => {
      const { origin, destination } = designator;
      return canView ? [{ index, origin, destination, duration: durations[index] }] : [];
    });
  });

  constructor() {
    // Scrolling needs the position among the buttons instead: flight 2 above is child 1. Without a
    // matching tab this is -1, no child is found and nothing scrolls.
    afterRenderEffect(() => this.autoScrollToFlightSegment(this.tabs().findIndex(({ index }) => index === this.current())));
  }

  protected selectSeatMapSegment(index: number) {
    this.seats.selectSeatMap(index);
  }

  private autoScrollToFlightSegment(position: number) {
    const strip = this.strip().nativeElement;
    const [first, tab] = [strip.children[0], strip.children[position]] as (HTMLElement | undefined)[];
    // After the next frame, the tab's position is known without forcing a layout.
    if (first && tab) afterPaint(() => strip.scrollTo?.({ left: tab.offsetLeft - first.offsetLeft, behavior: 'smooth' }));
  }
}
