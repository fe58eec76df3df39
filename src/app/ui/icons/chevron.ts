/*
 * Rotates one Heroicons chevron by an angle looked up from its direction.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroChevronDown } from '@ng-icons/heroicons/outline';
import type { Direction } from './turn';

/**
 * The satisfies check demands an angle for each Direction, while the wider type allows a lookup
 * with any string.
 */
const turns: Readonly<Partial<Record<string, number>>> = { down: 0, left: 90, up: 180, right: 270 } satisfies Record<Direction, number>;

/** A chevron that opens and closes sections, or points onward. */
@Component({
  selector: 'shared-chevron',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `<ng-icon size="100%" [svg]="drawing" [style.rotate.deg]="turn()" [style.transition]="transition() ? 'rotate 0.3s' : null" />`,
})
export class Chevron {
  readonly direction = input('right');
  readonly transition = input(false, { transform: booleanAttribute });

  protected readonly drawing = heroChevronDown;
  /**
   * The drawing points down, so 'right' turns it 270 degrees clockwise. An unknown direction gives
   * 0 and leaves it pointing down.
   */
  protected readonly turn = computed(() => turns[this.direction()] ?? 0);
}
