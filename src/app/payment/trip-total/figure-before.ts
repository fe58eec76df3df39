import { ChangeDetectionStrategy, Component } from '@angular/core';

/** What something cost before a discount, crossed out beside what it costs now. */
@Component({
  selector: 'app-figure-before',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'mr-1.5 text-sm font-normal text-muted' },
  template: `<span class="sr-only">was </span><s><ng-content /></s><span class="sr-only">, now </span>`,
})
export class FigureBefore {}
