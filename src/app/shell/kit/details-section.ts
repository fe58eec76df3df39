/*
 * Shows tooltips, a collapsible section and slides, mostly from the template alone. A loop makes
 * one tooltip button per side, and a further tooltip takes its content from an ng-template instead
 * of a string. The only state that changes in this class is the signal for the collapsible
 * section; its button flips it and the section follows.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Collapse } from '../../ui/collapse/collapse';
import { CustomSlide } from '../../ui/slides/custom-slide';
import { CustomSlides } from '../../ui/slides/custom-slides';
import { Tooltip } from '../../ui/tooltip/tooltip';
import { TooltipV2 } from '../../ui/tooltip/tooltip-v2';
import { Sample } from './sample';

/** Controls that show more on demand: tooltips, sections that open, and slides. */
@Component({
  selector: 'app-details-section',
  imports: [ButtonsSecondary, Collapse, CustomSlide, CustomSlides, Sample, Tooltip, TooltipV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="Tooltips on each side">
      <div class="flex flex-wrap justify-between gap-3">
        @for (side of sides; track side) {
          <button type="button" sharedButtonsSecondary size="sm" [sharedTooltip]="text" [position]="side">{{ side }}</button>
        }
        <button type="button" sharedButtonsSecondary size="sm" [sharedTooltipV2]="taxes" position="top">breakdown</button>
      </div>
      <ng-template #taxes>
        <p class="w-40 text-sm">Airport fee <b class="float-right">$12.40</b></p>
        <p class="text-sm">Security <b class="float-right">$5.60</b></p>
      </ng-template>
    </app-sample>
    <app-sample name="A section that opens">
      <button type="button" sharedButtonsSecondary size="lg" [attr.aria-expanded]="isOpen()" (click)="isOpen.set(!isOpen())">
        Fare Rules
      </button>
      <shared-collapse [expanded]="isOpen()">
        <p class="pt-3">{{ text }} {{ text }}</p>
      </shared-collapse>
    </app-sample>
    <app-sample name="Slides, as high as what is in view">
      <shared-custom-slides showNavigation>
        <shared-custom-slide><p class="mx-px rounded-card bg-tint px-16 py-8">Boarding pass of Maya</p></shared-custom-slide>
        <shared-custom-slide
          ><p class="mx-px rounded-card bg-tint px-16 py-16">Boarding pass of Liam, with a lap infant</p></shared-custom-slide
        >
        <shared-custom-slide><p class="mx-px rounded-card bg-tint px-16 py-8">Boarding pass of Noor</p></shared-custom-slide>
      </shared-custom-slides>
    </app-sample>
    <app-sample name="White dots on dark ground">
      <shared-custom-slides class="rounded-card bg-navy text-white" whiteDots>
        <shared-custom-slide><p class="p-8">Boston to San Diego</p></shared-custom-slide>
        <shared-custom-slide><p class="p-8">San Diego to Boston</p></shared-custom-slide>
      </shared-custom-slides>
    </app-sample>
  `,
})
export class DetailsSection {
  /**
   * The as const keeps the four literal types, where a plain array would widen to string and no
   * longer fit an input that takes certain words. Each entry is the tooltip position, the button's
   * label and the track key of the loop, so entries must be distinct.
   */
  protected readonly sides = ['bottom', 'top', 'left', 'right'] as const;
  /**
   * Serves as the tooltip of all four side buttons, and is printed twice in the collapsible
   * section to give it some height.
   */
  protected readonly text = 'The fare can be changed until 60 days before the flight; after that only the difference is paid.';
  /**
   * Feeds both aria-expanded on the button and expanded on the section, so what is announced and
   * what is shown come from one value. It starts closed.
   */
  protected readonly isOpen = signal(false);
}
