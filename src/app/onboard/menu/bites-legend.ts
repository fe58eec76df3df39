/*
 * Lists every diet code with its label, both taken from dietLabels, so a code added there appears
 * here too. The visible label is hidden from screen readers because app-diet-codes already
 * contains it as hidden text.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DietCodes } from './diet-codes';
import type { DietCode } from './menu-lists';
import { dietLabels } from './menu-lists';

/** Explains the symbols after the snacks. */
@Component({
  selector: 'shared-bites-legend',
  imports: [DietCodes],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul class="flex flex-wrap gap-x-5 gap-y-1">
      @for (code of codes; track code) {
        <li class="flex items-baseline gap-1.5">
          <app-diet-codes class="-ml-1.5 flex-none" [codes]="[code]" /> <span class="text-sm" aria-hidden="true">{{ labels[code] }}</span>
        </li>
      }
    </ul>
  `,
})
export class BitesLegend {
  protected readonly labels = dietLabels;
  /**
   * Object.keys returns plain strings, hence the cast; its order is the order of the list.
   */
  protected readonly codes = Object.keys(dietLabels) as DietCode[];
}
