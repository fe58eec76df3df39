import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { Booking, Journey } from '../../../core/model/booking/booking';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import { wholeDollars } from '../../../core/model/money/whole-prices';
import { BagsService } from '../bags-service';
import { getPaidBags } from '../paid-bags';
import { alsoFree } from './free-bags';

/** The height in pixels for the bags that a booking is charged for; 0 if there are none. */
export function getBreakdownHeight(booking: Booking | null) {
  const heights = (booking?.journeys.slice(0, 2) ?? []).map((journey) => {
    const kinds = new Set(getPaidBags(booking!, journey, {}).map(({ ssrCode }) => ssrCode === (SsrCode.CarryOn as string)));
    return kinds.size && 24 + 24 * kinds.size;
  });
  return heights.reduce((sum, height) => sum + (sum && height && 12) + height, 0);
}

/** Shows how many bags are chosen for each direction, and their price. Leaves out what costs nothing. */
@Component({
  selector: 'shared-bags-breakdown',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3 text-sm leading-6' },
  template: `
    @for (block of blocks(); track block.descriptor) {
      <div>
        <p class="font-semibold text-ink-navy">{{ block.descriptor }}:</p>
        @for (line of block.lines; track line.name) {
          <p class="flex justify-between gap-3 text-muted">
            <span>{{ line.count }} {{ line.name }}{{ line.free }}</span>
            <span>{{ line.price }}</span>
          </p>
        }
      </div>
    }
  `,
})
export class BagsBreakdownComponent {
  private readonly bags = inject(BagsService);

  readonly journeys = input.required<readonly Journey[]>();

  protected readonly blocks = computed(() =>
    this.journeys()
      .slice(0, 2)
      .map(({ journeyKey }, i) => ({
        descriptor: i ? 'Return' : 'Depart',
        lines: this.bags.getPaidKinds(journeyKey).map((kind) => ({
          ...kind,
          free: alsoFree(this.bags, kind, journeyKey),
          price: wholeDollars(kind.total),
        })),
      }))
      .filter(({ lines }) => lines.length),
  );
}
