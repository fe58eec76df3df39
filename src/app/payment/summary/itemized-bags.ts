import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { Passenger } from '../../core/model/booking/booking';
import { counted } from '../../core/model/wording';
import { PriceRow } from '../trip-total/price-row';
import type { BagCounts } from './bags-by-flight';
import { GuestHeading } from './guest-heading';

/** The bags of every guest on one journey. */
@Component({
  selector: 'shared-ui-itemized-bags',
  imports: [CurrencyPipe, GuestHeading, PriceRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    @for (guest of guests(); track guest.passenger.passengerKey) {
      <div class="border-line pb-3" [class.border-t]="!$first" [class.pt-3]="!$first">
        <app-guest-heading [passenger]="guest.passenger" [index]="$index" />
        @for (line of guest.lines; track line.text) {
          <app-price-row>
            {{ line.text }} <ng-container ngProjectAs="[amount]">{{ line.total | currency }}</ng-container>
          </app-price-row>
        } @empty {
          <app-price-row>No Bags <ng-container ngProjectAs="[amount]">$--.--</ng-container></app-price-row>
        }
      </div>
    }
    <p class="border-t border-line pt-3 text-sm leading-5">
      <b class="block text-[0.6875rem] leading-4 font-semibold tracking-wide text-muted">TOTAL</b>
      {{ total().checkedBags }}, {{ total().carryOn }}
    </p>
  `,
})
export class ItemizedBags {
  readonly passengers = input.required<readonly Passenger[]>();
  /** By passenger key. */
  readonly passengerBags = input.required<Partial<Record<string, BagCounts>>>();

  protected readonly guests = computed(() =>
    this.passengers().map((passenger) => {
      const { checkedBags, carryOn } = this.passengerBags()[passenger.passengerKey] ?? {};
      const lines = [
        { bags: checkedBags, name: 'Checked Bag' },
        { bags: carryOn, name: 'Carry-on Bag' },
      ].flatMap(({ bags, name }) => (bags?.count ? [{ text: counted(bags.count, name), total: bags.total ?? 0 }] : []));
      return { passenger, lines };
    }),
  );
  protected readonly total = computed(() => {
    const sumOf = (kind: keyof BagCounts) =>
      this.passengers().reduce((sum, { passengerKey }) => sum + (this.passengerBags()[passengerKey]?.[kind].count ?? 0), 0);
    return { checkedBags: counted(sumOf('checkedBags'), 'Checked Bag'), carryOn: counted(sumOf('carryOn'), 'Carry-on Bag') };
  });
}
