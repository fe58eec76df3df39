import type { ElementRef } from '@angular/core';
import { afterNextRender, ChangeDetectionStrategy, Component, computed, inject, Injector, viewChild } from '@angular/core';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { mediaQuery } from '../../../platform/device/media-query';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { Calendar } from '../../../ui/calendar/calendar';
import { ClickoutDirective } from '../clickout-directive';
import { closeOnBack } from '../close-on-back';
import { AvailabilityDatePickerService } from './availability-date-picker-service';
import { DatePicker } from './date-picker';

/** A field whose face the host draws, and the calendar that pops up from it. */
@Component({
  selector: 'shared-availability-date-picker',
  imports: [Calendar, ClickoutDirective],
  providers: [AvailabilityDatePickerService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(keydown.escape)': 'closeByKey($event)' },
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
      @if (isShown()) {
        <div class="panel covers-page" role="dialog" [attr.aria-label]="header()" [class.at-bottom]="isAtBottom()">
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
          >
            <h2>{{ header() }}</h2>
          </ui-calendar>
        </div>
      }
    </div>
  `,
  styleUrl: './availability-date-picker.css',
})
export class AvailabilityDatePicker extends DatePicker {
  private readonly injector = inject(Injector);

  private readonly face = viewChild.required<ElementRef<HTMLElement>>('face');
  private readonly calendar = viewChild(Calendar);

  protected readonly isWide = mediaQuery('(width >= 768px)');
  protected readonly isAtBottom = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.BottomCalendar);
  protected readonly header = computed(() => {
    if (!this.isRange()) return 'Select Flight Date';
    return this.selectingDepart() ? 'Select Outbound Flight Date' : 'Select Return Flight Date';
  });

  constructor() {
    super();
    closeOnBack(this.isShown, () => this.close());
  }

  override show() {
    super.show();
    if (this.isShown()) afterNextRender(() => this.calendar()?.focus(), { injector: this.injector });
  }

  close() {
    if (!this.isShown()) return;
    this.isShown.set(false);
    const [departure, back] = this.values();
    if (this.isRange() && departure && !back) this.selectionChanged.emit([departure, departure]);
    this.isOpen.emit(false);
  }

  /** Here no field tells which date is meant: an earlier day begins the trip anew. */
  protected override pick(day: string) {
    if (day < (this.shown()[0] ?? '')) this.selectingDepart.set(true);
    super.pick(day);
  }

  protected closeByKey(event: Event) {
    if (!this.isShown()) return;
    event.preventDefault();
    this.close();
    this.face().nativeElement.focus();
  }
}
