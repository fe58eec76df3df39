/*
 * Draws the calendar in a dialog below the projected fields and adds toggling, focus and scrolling
 * to what DatePicker does. The host calls show, the base class draws the panel after a paint, and
 * the constructor's effect then moves focus into the calendar. Day taps go through pick, which
 * leaves once all dates are chosen, while month changes go to loadFrom. Every way of closing ends
 * in close, which also reports the marked days to the host.
 */
import { ChangeDetectionStrategy, Component, effect, ElementRef, inject, untracked, viewChild } from '@angular/core';
import { PREFERS_REDUCED_MOTION } from '../../../core/config/prefers-reduced-motion';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { mediaQuery } from '../../../platform/device/media-query';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';
import { Calendar } from '../../../ui/calendar/calendar';
import { ignoreSecondTap } from '../../../ui/double-tap';
import { ClickoutDirective } from '../clickout-directive';
import { AvailabilityDatePickerService } from './availability-date-picker-service';
import { DatePicker } from './date-picker';

/** The calendar for a trip in a pop-up below the host's own fields, which open it. */
@Component({
  selector: 'shared-availability-date-picker',
  imports: [ButtonsTextLink, Calendar, ClickoutDirective],
  providers: [AvailabilityDatePickerService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="relative" sharedClickout (onClickout)="close()">
      <div #fields><ng-content /></div>
      @if (isDrawn()) {
        <div #panel class="panel covers-page" role="dialog" [attr.aria-label]="header()" [class.at-bottom]="isAtBottom()">
          <h2 aria-live="polite">{{ header() }}</h2>
          <ui-calendar
            [columns]="isWide() ? 2 : 1"
            [showNeighbours]="!isWide()"
            [min]="minDate()"
            [max]="maxDate()"
            [value]="shown()"
            [endNames]="isRange() ? ['Depart', 'Return'] : []"
            [isUnavailable]="isUnavailable()"
            [isLoading]="flights.calendarIsLoading()"
            (dayPicked)="pick($event)"
            (pageChanged)="loadFrom($event.first)"
          />
          <button type="button" sharedButtonsTextLink class="done" (click)="leave()">Done</button>
        </div>
      }
    </div>
  `,
  styleUrl: './availability-date-picker.css',
})
export class AvailabilityDatePicker extends DatePicker {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly fields = viewChild.required<ElementRef<HTMLElement>>('fields');
  /**
   * Undefined until isDrawn is true, like calendar below, so both are read with optional chaining.
   */
  private readonly panel = viewChild<ElementRef<HTMLElement>>('panel');
  private readonly calendar = viewChild(Calendar);

  protected readonly isWide = mediaQuery('(width >= 48rem)');
  protected readonly isAtBottom = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.BottomCalendar);

  constructor() {
    super();
    const behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';
    // Only the calendar query is tracked, so this runs when the calendar appears or goes, not when
    // something read by focus changes. On closing, both queries are empty and nothing happens.
    effect(() => {
      const calendar = this.calendar();
      untracked(() => {
        calendar?.focus();
        this.panel()?.nativeElement.scrollIntoView({ block: 'nearest', behavior });
      });
    });
  }

  /** The fields stay visible. Pressing the other field switches to its date; pressing the same one again closes the calendar. */
  override show(selectingDepart = true) {
    ignoreSecondTap(this.host);
    // This must come before the next line, which handles any open calendar and would turn a second
    // press on the same field into a switch to itself.
    if (this.isOpen() && selectingDepart === this.selectingDepart()) return this.close();
    if (this.isOpen()) return this.selectingDepart.set(selectingDepart);
    super.show(selectingDepart);
  }

  close() {
    // Without this check, a close while already closed, as when the base class reports a route
    // without flights, would send the suggested days to the host.
    if (!this.isOpen()) return;
    this.isOpen.set(false);
    this.isDrawn.set(false);
    this.takeShown();
  }

  protected override pick(day: string) {
    // The base class stores and emits the dates first, so the close that follows finds them in
    // shown and emits them once more.
    const isDone = super.pick(day);
    if (isDone) this.leave();
    return isDone;
  }

  protected override leave() {
    const fields = [...this.fields().nativeElement.querySelectorAll('button')];
    this.close();
    // The departure's button is taken to be the first and the return's the last. With a single
    // button, both indexes give that one, and with none, focus isn't moved.
    fields.at(this.selectingDepart() ? 0 : -1)?.focus();
  }
}
