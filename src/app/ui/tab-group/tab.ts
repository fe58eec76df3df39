import { ChangeDetectionStrategy, Component, contentChild, input, TemplateRef, viewChild } from '@angular/core';
import { TabLabel } from './tab-label';

/** One tab of a `shared-tab-group`, which renders the label and the content. */
@Component({
  selector: 'shared-tab',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-template><ng-content /></ng-template>`,
})
export class Tab {
  readonly label = input('');
  /** Identifies the tab for the page. Defaults to the label. */
  readonly value = input<unknown>();

  readonly customLabel = contentChild(TabLabel);
  readonly content = viewChild.required(TemplateRef);
}
