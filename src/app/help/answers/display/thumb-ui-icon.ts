/*
 * Shows one small thumb and turns it with a style on the host, so a second drawing isn't needed.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroHandThumbUpMicro } from '@ng-icons/heroicons/micro';

/** A small thumbs-up, which can be turned into a thumbs-down. */
@Component({
  selector: 'shared-thumb-ui-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex flex-none', '[style.rotate.deg]': 'direction() === "down" ? 180 : null' },
  template: `<ng-icon size="16" [svg]="drawing" />`,
})
export class ThumbUiIcon {
  /**
   * Only the exact text down turns the icon by 180 degrees. Other values leave it upright.
   */
  readonly direction = input('up');
  protected readonly drawing = heroHandThumbUpMicro;
}
