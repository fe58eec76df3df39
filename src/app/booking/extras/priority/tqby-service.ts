import { computed, effect, inject, Injectable } from '@angular/core';
import type { Booking } from '../../../core/model/booking/booking';
import { hasPriorityBoarding } from '../../../core/model/booking/bundles';
import { FeeCode } from '../../../core/model/booking/fee-codes';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import { getSsrs } from '../../../core/requests/booked-ssrs';
import { ChosenExtras } from '../../../travel-commerce/chosen-extras';
import { ExtraChoice } from '../extra-choice';

/** The guests who gain or lose priority boarding: all or none. */
export type TqbyChanges = Record<'add' | 'remove', { paxKey: string; initial: boolean; original: boolean }[]>;

/** Whether the booking has paid for it. Benefits and charges for another kind of priority boarding don't count. */
const isTqbyIncludedInBooking = (booking: Booking | null) =>
  getSsrs(booking, { ssrCodes: [SsrCode.TavroBy] }).length > 0 &&
  !!booking?.breakdown?.passengerTotals?.specialServices?.charges?.some(
    ({ code, amount }) => code === FeeCode.PriorityBoarding && amount > 0,
  );

/** Remembers whether the traveller wants priority boarding. */
@Injectable({ providedIn: 'root' })
export class TqbyService extends ExtraChoice {
  protected readonly code = SsrCode.TavroBy;
  protected override readonly isInBundle = hasPriorityBoarding;
  readonly individualPrice = computed(() => this.prices()[0] ?? 0);
  readonly quantityInBooking = computed(() => this.prices().length);
  /** Whether it is wanted, or booked and left unchanged. */
  readonly isTqbyinBooking = computed(() => this.wanted() ?? isTqbyIncludedInBooking(this.booking()));

  constructor() {
    super();
    const chosen = inject(ChosenExtras);
    effect(() => chosen.tqby.set(this.isTqbyinBooking() && { price: this.individualPrice(), quantity: this.quantityInBooking() }));
  }

  setTqbyChanges({ add }: TqbyChanges) {
    this.wanted.set(add.length > 0);
  }
}
