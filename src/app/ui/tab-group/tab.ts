import { ChangeDetectionStrategy, Component, contentChild, input, TemplateRef, viewChild } from '@angular/core';
import { TabLabel } from './tab-label';

/** One tab of a group, which draws its label and its content. */
@Component({
  selector: 'shared-tab',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-template><ng-content /></ng-template>`,
})
export class Tab {
  readonly label = input('');
  /** Names the tab to the page; the label does where none is given. */
  readonly value = input<unknown>();

  readonly customLabel = contentChild(TabLabel);
  readonly content = viewChild.required(TemplateRef);
}
