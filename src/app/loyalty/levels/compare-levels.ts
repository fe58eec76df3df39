/*
 * Hands the fixed tables of levels and benefits to the template. The host scrolls sideways and can
 * take the focus, so the keyboard can scroll it too, while the first column stays in place.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { CheckmarkIcon } from '../icons/checkmark-icon';
import type { LevelValue } from './level-features';
import { comparedLevels, levelFeatures } from './level-features';

/** Compares the levels side by side, benefit by benefit. */
@Component({
  selector: 'shared-compare-levels',
  imports: [CheckmarkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block overflow-x-auto border-y border-line', tabindex: '0', role: 'region', 'aria-label': 'Levels' },
  templateUrl: './compare-levels.html',
  styles: `
    th:first-child {
      position: sticky;
      left: 0;
      z-index: 1;
      background: inherit;
      box-shadow: 4px 0 8px -4px rgb(0 40 89 / 14%);
    }

    tr {
      background: #fff;
    }

    tbody tr:nth-child(odd) {
      background: var(--color-tint);
    }

    @media (width >= 64rem) {
      th:first-child {
        box-shadow: none;
      }
    }
  `,
})
export class CompareLevels {
  protected readonly levels = comparedLevels;
  protected readonly features = levelFeatures;

  /**
   * Only a list of choices has the type 'object', as the other values are booleans or strings. So
   * '25%', true and false all give null.
   */
  protected choicesIn(value: LevelValue) {
    return typeof value === 'object' ? value : null;
  }
}
