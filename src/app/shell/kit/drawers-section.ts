/*
 * Shows two drawers, each opened and closed through a template reference variable, so the class
 * holds no open state. The buttons call openDrawer and closeDrawer on the drawer instance itself.
 * One drawer has two stops, at 320 and 640 pixels; the other has a single stop at 211, no handle,
 * and leaves the background enabled.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { AppDrawer } from '../../widgets/drawer/app-drawer';
import { SharedDrawer } from '../../widgets/drawer/shared-drawer';
import { Sample } from './sample';

/** The two drawers. */
@Component({
  selector: 'app-drawers-section',
  imports: [AppDrawer, ButtonsPrimary, ButtonsSecondary, Sample, SharedDrawer],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="With two stops">
      <button type="button" sharedButtonsSecondary size="lg" (click)="breakdown.openDrawer()">Cost Breakdown</button>
    </app-sample>
    <app-sample name="Without a handle, over a page that stays usable">
      <button type="button" sharedButtonsSecondary size="lg" (click)="fares.openDrawer()">Fares</button>
    </app-sample>
    <shared-drawer #breakdown label="Cost Breakdown" [minHeight]="0" [stopPointsPixels]="[320, 640]">
      <div class="px-4 pb-4">
        <h2 class="mb-3 text-xl">Cost Breakdown</h2>
        @for (line of lines; track line) {
          <p class="flex justify-between border-b border-line py-3">{{ line }} <b>$79</b></p>
        }
        <button type="button" sharedButtonsPrimary class="mt-4 w-full" (click)="breakdown.closeDrawer()">Done</button>
      </div>
    </shared-drawer>
    <app-drawer #fares [minHeight]="0" [stopPointsPixels]="[211]" [disableBackground]="false" disableDrawerHandle>
      <div class="p-4">
        <h2 class="mb-3 text-xl">Flight Fare</h2>
        <p>Base fare $61, taxes and fees $18</p>
        <button type="button" sharedButtonsPrimary class="mt-4 w-full" (click)="fares.closeDrawer()">Close</button>
      </div>
    </app-drawer>
  `,
})
export class DrawersSection {
  /**
   * Gives the rows of the cost breakdown. The loop tracks each row by its text, so two equal lines
   * would clash as keys. The price beside them is fixed in the template and is the same for every
   * row, so adding a line here needs no amount.
   */
  protected readonly lines = [
    'Flight to San Diego',
    'Flight to Boston',
    'Checked bag',
    'Seat 4A',
    'Seat 11C',
    'Travel protection',
    'Taxes',
  ];
}
