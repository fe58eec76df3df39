/*
 * Renders an outline glyph over the whole host and has no inputs, so a size or colour can only
 * reach it through the surrounding styles.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroCurrencyDollar } from '@ng-icons/heroicons/outline';

/** A coin with a dollar sign. */
@Component({
  selector: 'shared-money-coin-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class MoneyCoinIcon {
  protected readonly drawing = heroCurrencyDollar;
}
