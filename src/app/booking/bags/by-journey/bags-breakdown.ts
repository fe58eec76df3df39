import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { Journey } from '../../../core/model/booking/booking';
import { wholeDollars } from '../../../core/model/money/whole-prices';
import { BagsService } from '../bags-service';

/** Shows how many bags are chosen for each direction, and their price. */
@Component({
  selector: 'shared-bags-breakdown',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3 text-sm leading-6' },
  template: `
    @for (block of blocks(); track $index) {
      <div>
        <p>
          <b class="font-semibold text-ink-navy">{{ block.descriptor }}:&nbsp;&nbsp;</b>
        </p>
        @for (line of block.lines; track line.name) {
          <p class="flex justify-between gap-3 text-muted">
            <span>{{ line.count }} {{ line.name }}</span>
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
      .map(({ journeyKey }, i) => {
        const line = (name: string, count: number, price: number) => ({ name, count, price: count ? wholeDollars(price) : '-' });
        return {
          descriptor: i ? 'Return' : 'Depart',
          lines: [
            line('Carry-on', this.bags.getCarryOnSelectedCount(journeyKey), this.bags.getCarryOnTotalPrice(journeyKey)),
            line('Checked', this.bags.getCheckedSelectedCount(journeyKey), this.bags.getCheckedTotalPrice(journeyKey)),
          ],
        };
      }),
  );
}
