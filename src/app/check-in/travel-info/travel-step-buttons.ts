import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { TrackClick } from '../../ui/track-click/track-click';
import { StillNeeded } from './still-needed';
import type { AfterSave } from './travel-step';

/** The two buttons that save a step, and what is still missing. They belong inside its form, so that Enter continues. */
@Component({
  selector: 'app-travel-step-buttons',
  imports: [ButtonsLoading, ButtonsPrimary, ButtonsSecondary, StillNeeded, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: '@container block' },
  template: `
    <div
      class="flex flex-col-reverse gap-3 [reading-flow:flex-visual] @min-[36rem]:min-h-15 @min-[36rem]:flex-row @min-[36rem]:items-center @min-[36rem]:justify-end"
    >
      <app-still-needed class="text-center @min-[36rem]:flex-1 @min-[36rem]:text-start" />
      <button
        type="button"
        sharedButtonsSecondary
        [sharedTrackClick]="returnEvent()"
        [eventDetail]="eventDetail()"
        [disabled]="disabled() || busy() === 'continue'"
        [sharedButtonsLoading]="busy() === 'return'"
        (click)="save.emit('return')"
      >
        Save and Return
      </button>
      <button
        type="submit"
        sharedButtonsPrimary
        [sharedTrackClick]="continueEvent()"
        [eventDetail]="eventDetail()"
        [disabled]="disabled() || busy() === 'return'"
        [sharedButtonsLoading]="busy() === 'continue'"
        (click)="save.emit('continue')"
      >
        Save and Continue
      </button>
    </div>
  `,
})
export class TravelStepButtons {
  /** True while the form is invalid. */
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly busy = input<AfterSave | null>(null);
  /** The analytics names of the two buttons. */
  readonly returnEvent = input.required<string>();
  readonly continueEvent = input.required<string>();
  readonly eventDetail = input('');

  readonly save = output<AfterSave>();
}
