import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A small label above a title. */
@Component({
  selector: 'shared-eyebrow-text',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-sm font-semibold tracking-[0.15em] text-primary-dark uppercase' },
  template: '<ng-content />',
})
export class EyebrowText {}
