import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Three cards in a row, or below one another on a phone. */
@Component({
  selector: 'shared-three-across-content',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col justify-center gap-4 md:flex-row md:items-start lg:gap-6' },
  template: `
    <ng-content select="[slot-1]" />
    <ng-content select="[slot-2]" />
    <ng-content select="[slot-3]" />
  `,
})
export class ThreeAcrossContent {}
