/*
 * Shows seats, bags and fuel economy as a row of icons with short texts, and leaves out an entry
 * whose text is missing or empty. The bags are shortened by trimSuitcases first, while the other
 * two appear as given.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { BriefcaseIcon } from '../../../ui/icons/briefcase-icon';
import { SeatOutlineIcon } from '../../../ui/icons/seat-outline-icon';
import { trimSuitcases } from '../car-description';
import { GasTankIcon } from './gas-tank-icon';

/** How many people and bags a rental car takes, and its fuel economy. */
@Component({
  selector: 'shared-car-rental-features',
  imports: [BriefcaseIcon, GasTankIcon, SeatOutlineIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-wrap gap-x-3 gap-y-1 text-sm leading-5 *:flex *:items-center *:gap-1' },
  template: `
    @if (seats()) {
      <span><shared-seat-outline-icon height="16" fill="var(--color-primary)" />{{ seats() }}</span>
    }
    @if (bagCount()) {
      <span><shared-briefcase-icon width="16" height="16" />{{ bagCount() }}</span>
    }
    @if (mpg()) {
      <span><shared-gas-tank-icon width="16" height="16" />{{ mpg() }}</span>
    }
  `,
})
export class CarRentalFeatures {
  readonly seats = input<string>();
  /** In the company's words: "2 large suitcases, 1 small suitcase". */
  readonly bags = input<string>();
  readonly mpg = input<string>();

  /**
   * The template tests this shortened text and not the input, so the entry also disappears if
   * nothing is left after trimming.
   */
  protected readonly bagCount = computed(() => trimSuitcases(this.bags()));
}
