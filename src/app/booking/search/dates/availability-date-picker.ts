import type { ElementRef } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked, viewChild } from '@angular/core';
import { PREFERS_REDUCED_MOTION } from '../../../core/config/prefers-reduced-motion';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { mediaQuery } from '../../../platform/device/media-query';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { Calendar } from '../../../ui/calendar/calendar';
import { ClickoutDirective } from '../clickout-directive';
import { AvailabilityDatePickerService } from './availability-date-picker-service';
import { DatePicker } from './date-picker';

/** A field whose face the host draws, and the calendar that pops up from it. */
@Component({
  selector: 'shared-availability-date-picker',
  imports: [Calendar, ClickoutDirective],
  providers: [AvailabilityDatePickerService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="relative" sharedClickout (onClickout)="close()">
      <button
        #face
        type="button"
        class="face"
        aria-haspopup="dialog"
        [attr.aria-expanded]="isShown()"
        [attr.aria-disabled]="!interactive()"
        (click)="isShown() ? close() : show()"
      >
        <ng-content />
      </button>
      @if (isDrawn()) {
        <div #panel class="panel covers-page" role="dialog" [attr.aria-label]="header()" [class.at-bottom]="isAtBottom()">
          <h2>{{ header() }}</h2>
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
        </div>
      }
    </div>
  `,
  styleUrl: './availability-date-picker.css',
})
export class AvailabilityDatePicker extends DatePicker {
  private readonly face = viewChild.required<ElementRef<HTMLElement>>('face');
  private readonly panel = viewChild<ElementRef<HTMLElement>>('panel');
  private readonly calendar = viewChild(Calendar);

  protected readonly isWide = mediaQuery('(width >= 768px)');
  protected readonly isAtBottom = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.BottomCalendar);
  protected readonly header = computed(() => {
    if (!this.isRange()) return 'Select Flight Date';
    return this.selectingDepart() ? 'Select Outbound Flight Date' : 'Select Return Flight Date';
  });

  private beginsAnew = false;

  constructor() {
    super();
    const behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';
    effect(() => {
      const calendar = this.calendar();
      untracked(() => {
        calendar?.focus();
        this.panel()?.nativeElement.scrollIntoView({ block: 'nearest', behavior });
      });
    });
  }

  override show() {
    super.show();
    this.beginsAnew = false;
  }

  close() {
    if (!this.isShown()) return;
    this.isShown.set(false);
    this.isDrawn.set(false);
    const [departure, back] = this.chosen();
    // Whoever picks a departure and no more comes back the same day. Whoever only looks has picked nothing.
    const hasPicked = !this.selectingDepart();
    if (this.isRange() && hasPicked && departure && !back) this.choose([departure, departure]);
    this.isOpen.emit(false);
  }

  /** Here no field tells which date is meant: an earlier day, or a third one, is a new departure. */
  protected override pick(day: string) {
    if (this.beginsAnew || day < (this.shown()[0] ?? '')) this.selectingDepart.set(true);
    this.beginsAnew = !this.selectingDepart();
    super.pick(day);
    if (!this.isRange()) this.leave();
  }

  protected override leave() {
    this.close();
    this.face().nativeElement.focus();
  }
}
