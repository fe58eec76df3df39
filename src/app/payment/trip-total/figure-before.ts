import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The price before a discount, crossed out beside the current one. */
@Component({
  selector: 'app-figure-before',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'mr-1.5 text-sm font-normal text-muted' },
  template: `<span class="sr-only">was </span><s><ng-content /></s><span class="sr-only">, now </span>`,
})
export class FigureBefore {}
