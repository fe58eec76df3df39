/*
 * Renders a Heroicons drawing through ng-icon, with size and colour bound as inline styles.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroExclamationCircle } from '@ng-icons/heroicons/outline';
import type { IconLength } from './icon-length';

/** A warning in amber. */
@Component({
  selector: 'ui-alert-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-icon strokeWidth="2.4" [style.width.px]="width()" [style.height.px]="height()" [style.color]="color()" [svg]="drawing" />`,
})
export class AlertIcon {
  /**
   * The template adds the px unit, so 24 becomes 24px. Width and height are independent; set both
   * to resize the icon evenly.
   */
  readonly width = input<IconLength>(24);
  readonly height = input<IconLength>(24);
  readonly color = input('#F0B700');
  protected readonly drawing = heroExclamationCircle;
}
