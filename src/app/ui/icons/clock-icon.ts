import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroClockMicro } from '@ng-icons/heroicons/micro';
import { heroClockMini } from '@ng-icons/heroicons/mini';
import { heroClock } from '@ng-icons/heroicons/outline';
import { heroClockSolid } from '@ng-icons/heroicons/solid';

const drawings: Readonly<Partial<Record<string, { svg: string; size: number }>>> = {
  solid: { svg: heroClockSolid, size: 24 },
  mini: { svg: heroClockMini, size: 20 },
  micro: { svg: heroClockMicro, size: 16 },
};

/** A clock in the colour of the text around it: in outline, or filled in one of three sizes. */
@Component({
  selector: 'shared-clock-icon',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex', '[style.width.px]': 'drawing().size', '[style.height.px]': 'drawing().size' },
  template: `<ng-icon size="100%" [svg]="drawing().svg" />`,
})
export class ClockIcon {
  readonly variant = input('default');

  protected readonly drawing = computed(() => drawings[this.variant()] ?? { svg: heroClock, size: 24 });
}
