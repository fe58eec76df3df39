import { NgComponentOutlet } from '@angular/common';
import type { Type } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { CheckCircleSolid } from '../../ui/icons/check-circle-solid';
import { CheckMarkIcon } from '../../ui/icons/check-mark-icon';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { DestinationAddress } from '../../ui/icons/destination-address';
import { EmergencyContact } from '../../ui/icons/emergency-contact';
import { GlobeAltIcon } from '../../ui/icons/globe-alt-icon';
import { IdentificationIcon } from '../../ui/icons/identification-icon';
import { TrackClick } from '../../ui/track-click/track-click';
import type { InternationalInfo, TravelStep } from '../travel-info/travel-info';
import { hasCompleted, isComplete, STEP_NAMES, TRAVEL_STEPS } from '../travel-info/travel-info';

const ICONS: Readonly<Record<TravelStep, Type<unknown>>> = {
  NR: GlobeAltIcon,
  P: IdentificationIcon,
  EC: EmergencyContact,
  DA: DestinationAddress,
};

/** Shows which steps one guest has completed. Each step can be opened once those above it are complete. */
@Component({
  selector: 'shared-international-info-card',
  imports: [CheckCircleSolid, CheckMarkIcon, ChevronIcon, NgComponentOutlet, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', role: 'group', '[attr.aria-label]': 'info().name + " international info"' },
  template: `
    <div class="card py-2! outline-danger" [class.outline]="showRedOutline() && !complete()">
      <div class="flex min-h-11 items-center justify-between gap-3">
        <h2 class="min-w-0 text-base leading-6 break-words">{{ info().name }}</h2>
        @if (complete()) {
          <span class="flex shrink-0 items-center gap-1 text-sm font-semibold text-success">
            <shared-check-circle-solid class="size-6" /><span class="max-md:sr-only">Ready for Travel</span>
          </span>
        }
      </div>
      @for (row of rows(); track row.step) {
        <button
          type="button"
          sharedTrackClick="intl_hub_link"
          class="flex min-h-13 w-full items-center gap-3 border-t border-line text-start text-sm disabled:cursor-default disabled:text-muted"
          [eventDetail]="row.text"
          [disabled]="!row.isEnabled"
          (click)="stepPressed.emit(row.step)"
        >
          <span class="size-6 shrink-0" [class]="row.isEnabled ? 'text-primary-dark' : 'text-gray-400'" aria-hidden="true">
            <ng-container *ngComponentOutlet="row.icon" />
          </span>
          <span class="flex min-w-0 grow flex-wrap items-center justify-between gap-x-3 py-1">
            <span class="font-semibold">{{ row.text }}</span>
            @if (row.isEnabled) {
              <span class="flex items-center gap-1 font-semibold" [class]="row.isDone ? 'text-success' : 'text-primary'">
                @if (row.isDone) {
                  <shared-check-mark-icon [width]="12" [height]="12" color="currentColor" />Complete
                } @else {
                  Needs Completion
                }
              </span>
            }
          </span>
          <shared-chevron-icon
            variant="mini"
            [class]="row.isEnabled ? (row.isDone ? 'text-success' : 'text-primary') : 'text-gray-400'"
            aria-hidden="true"
          />
        </button>
      }
    </div>
  `,
})
export class InternationalInfoCard {
  readonly info = input.required<InternationalInfo>();
  readonly showRedOutline = input.required<boolean>();

  readonly stepPressed = output<TravelStep>();

  protected readonly complete = computed(() => isComplete(this.info()));
  protected readonly rows = computed(() => {
    const isDone = (step: TravelStep) => hasCompleted(this.info(), step);
    return TRAVEL_STEPS.map((step, i) => ({
      step,
      text: STEP_NAMES[step],
      icon: ICONS[step],
      isDone: isDone(step),
      isEnabled: TRAVEL_STEPS.slice(0, i).every(isDone),
    }));
  });
}
