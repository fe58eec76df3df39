/*
 * Renders the Heroicons briefcase with inline size and colour. The host's contents class removes
 * its own box, so the icon itself takes part in the parent's layout.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroBriefcase } from '@ng-icons/heroicons/outline';
import type { IconLength } from './icon-length';

@Component({
  selector: 'shared-briefcase-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  template: `<ng-icon [style.width.px]="width()" [style.height.px]="height()" [style.color]="color()" [svg]="drawing" />`,
})
export class BriefcaseIcon {
  readonly width = input<IconLength>(12);
  readonly height = input<IconLength>(12);
  /**
   * A CSS variable, so the default follows the theme in force where the icon stands.
   */
  readonly color = input('var(--color-primary)');
  protected readonly drawing = heroBriefcase;
}
