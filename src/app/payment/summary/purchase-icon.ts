import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroBriefcase, heroSparkles, heroUsers } from '@ng-icons/heroicons/outline';
import { SeatOutlineIcon } from '../../ui/icons/seat-outline-icon';

export type PurchaseKind = 'bags' | 'seats' | 'extras';

/** The icon for a kind of purchase, or for the guests. */
@Component({
  selector: 'app-purchase-icon',
  imports: [NgIcon, SeatOutlineIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid size-6 flex-none place-items-center text-primary' },
  template: `
    @if (kind() === 'seats') {
      <shared-seat-outline-icon fill="var(--color-primary)" [height]="24" />
    } @else {
      <ng-icon size="24px" [svg]="drawing()" />
    }
  `,
})
export class PurchaseIcon {
  readonly kind = input.required<PurchaseKind | 'guests'>();

  protected readonly drawing = computed(() => ({ bags: heroBriefcase, extras: heroSparkles, guests: heroUsers, seats: '' })[this.kind()]);
}
