import type { Provider, Signal, WritableSignal } from '@angular/core';
import { computed, signal } from '@angular/core';
import { of } from 'rxjs';
import { PromoCodeService } from '../app/core/booking/promo-code-service';
import { addAmounts, subtractAmounts } from '../app/core/model/money/amounts';
import { StoreService } from '../app/core/state/store-service';
import { PaymentService } from '../app/payment/purchase/payment-service';

type SignalsOf<T> = {
  [Key in keyof T as T[Key] extends Signal<unknown> ? Key : never]: T[Key] extends Signal<infer Value> ? Value : never;
};
type Amounts = SignalsOf<PaymentService>;

const NOTHING = { price: 0, points: 0 };
const NOTHING_YET: Partial<Amounts> = {
  booking: null,
  committedBooking: null,
  originalBooking: null,
  isNewBooking: true,
  order: null,
  stationInformation: {},
  passengerCount: 1,
  infantCount: 0,
  totalAmount: 0,
  totalDue: 0,
  amountPaid: 0,
  owedBefore: 0,
  subtotal: 0,
  isPurchasingInsurance: false,
  buddyDiscount: null,
  discountAmount: 0,
  baseFareAmount: 0,
  bookingAncillariesAmount: NOTHING,
  farePointsInServiceChargesNewBooking: false,
  noFlexPartialCredit: 0,
  taxesAndFeesTotal: 0,
  dueAtDesk: 0,
  regPaxTaxesAndFeesCharges: [],
  infantTaxesAndFeesCharges: [],
  carTaxesAndFeesCharges: [],
  refundsAndCredits: [],
  receivingRefund: false,
  receivingCredit: false,
  refundAmount: 0,
  creditAmount: 0,
  creditAccount: '',
  creditHelp: '',
  pointsRefundAmount: 0,
  pointsAccount: '',
  maxPoints: 0,
  maxCredits: 0,
  appliedPoints: 0,
  appliedPointsMonetized: 0,
  appliedFlightCredits: 0,
  areBalancesMissing: false,
  areBalancesLoading: false,
};

/** The values that payment displays read, without the service that calculates them. Points and credits lower the amount due. */
export function aPayment(given: Partial<Amounts> = {}) {
  const values = { ...NOTHING_YET, ...given };
  const cells = Object.fromEntries(Object.entries(values).map(([name, value]) => [name, signal(value)])) as unknown as {
    [Name in keyof Amounts]: WritableSignal<Amounts[Name]>;
  };
  const settle = () =>
    cells.totalDue.set(subtractAmounts(cells.totalAmount(), addAmounts(cells.appliedPointsMonetized(), cells.appliedFlightCredits())));
  const payment = {
    ...cells,
    wholePrice: computed(() => addAmounts(cells.totalAmount(), cells.amountPaid())),
    updatePointsAndTotal(points: number) {
      cells.appliedPoints.set(points);
      cells.appliedPointsMonetized.set(points / 100);
      settle();
    },
    updateFlightCreditsAndTotal(dollars: number) {
      cells.appliedFlightCredits.set(dollars);
      settle();
    },
  };
  return { ...payment, provider: { provide: PaymentService, useValue: payment } satisfies Provider };
}

/** Replaces the promo code service, with a promotion that the traveller has applied. */
export const aPromotion = ({ code = '', total = 0, baseFare = 0, partial = '' } = {}): Provider => ({
  provide: PromoCodeService,
  useValue: {
    userAppliedPromoCode$: of(code),
    partialPromoCode$: of(!!partial),
    getPartialPromoMessage: () => of(partial),
    totalDiscountAmount: signal(total),
    baseFareDiscountAmount: signal(baseFare),
  } satisfies Partial<PromoCodeService>,
});

/** Replaces the store, with the balances in the traveller's account. */
export const anAccount = ({ points = -1, credits = -1, isCardHolder = false } = {}): Provider => ({
  provide: StoreService,
  useValue: {
    loyaltyPoints$: of(points),
    creditShell$: of(credits),
    isCardHolder$: of(isCardHolder),
  } satisfies Partial<Record<keyof StoreService, unknown>>,
});
