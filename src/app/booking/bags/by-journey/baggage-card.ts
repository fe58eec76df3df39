import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import type { Passenger } from '../../../core/model/booking/booking';
import { BagLine } from '../bag-line';
import type { BagSlot } from '../bag-slots';
import { CHECKED_SLOTS } from '../bag-slots';
import { BagsService } from '../bags-service';
import { BagsSelectorComponent } from './bags-selector';

const CHECKED = {
  name: 'Checked Bags',
  about: '62 linear inches or under & 50 lbs max',
  allowance: 'Up to 3 per Guest',
  slots: CHECKED_SLOTS,
};
const CARRY_ON: typeof CHECKED = {
  name: 'Carry-on Bag',
  about: '22”H x 14”W x 9”D',
  allowance: '1 per Guest',
  slots: ['cob'] satisfies BagSlot[],
};

/** One kind of bag on one journey. If the fare includes it for every guest, there is nothing to choose. */
@Component({
  selector: 'shared-baggage-card',
  imports: [BagLine, BagsSelectorComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <app-bag-line
      class="py-2.5"
      [name]="kind().name"
      [note]="isIncluded() ? 'Included' : kind().allowance"
      [about]="kind().about"
      [isIncluded]="isIncluded()"
    />
    @if (!isIncluded()) {
      <shared-bags-selector
        [isCarryOn]="isCarryOn()"
        [journeyKey]="journeyKey()"
        [passengers]="passengers()"
        (bagsChanged)="bagsChanged.emit()"
      />
    }
  `,
})
export class BaggageCardComponent {
  private readonly bags = inject(BagsService);

  readonly isCarryOn = input(false, { transform: booleanAttribute });
  readonly journeyKey = input.required<string>();
  readonly passengers = input.required<readonly Passenger[]>();

  readonly bagsChanged = output();

  protected readonly kind = computed(() => (this.isCarryOn() ? CARRY_ON : CHECKED));
  protected readonly isIncluded = computed(() => {
    const guests = Object.values(this.bags.journeyPaxBags()[this.journeyKey()] ?? {});
    return guests.every((guestBags) => this.kind().slots.every((slot) => guestBags[slot].included));
  });
}
