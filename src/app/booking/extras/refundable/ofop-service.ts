import { computed, effect, inject, Injectable } from '@angular/core';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import { getSsrs } from '../../../core/requests/booked-ssrs';
import { ChosenExtras } from '../../../travel-commerce/chosen-extras';
import { ExtraChoice } from '../extra-choice';

/** Remembers whether the traveller wants a refundable booking. */
@Injectable({ providedIn: 'root' })
export class OfopService extends ExtraChoice {
  protected readonly code = SsrCode.RefundableToOriginalFormOfPayment;
  readonly ofopPrice = this.price;
  /** Whether it is wanted, or booked and left unchanged. */
  readonly isOfopinBooking = computed(() => this.wanted() ?? getSsrs(this.booking(), { ssrCodes: [this.code] }).length > 0);

  constructor() {
    super();
    const chosen = inject(ChosenExtras);
    effect(() => chosen.ofopPrice.set(this.isOfopinBooking() && this.ofopPrice()));
  }

  /** When the flights of a booked trip change, it is part of their price. */
  override total() {
    return this.committed() ? 0 : super.total();
  }

  addOfop() {
    this.wanted.set(true);
  }

  removeOfop() {
    this.wanted.set(false);
  }
}
