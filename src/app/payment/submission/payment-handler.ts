import type { Observable } from 'rxjs';
import { ApiErrorCode } from '../../core/model/api-errors';
import type { Booking } from '../../core/model/booking/booking';
import type { PaymentMeans } from '../purchase/payment-means';

/** How a payment ended. */
export type Outcome =
  | { is: 'booked'; recordLocator: string; booking?: Booking }
  /**
   * Nothing was charged, unless there is a `halfPaid` booking: the airline has made it but charged only a part of its price. `words` is the
   * text for the traveller where the code has none.
   */
  | { is: 'refused'; code: string; words?: string; halfPaid?: Booking }
  /** The payment may have gone through: the traveller must not pay again. */
  | { is: 'unknown' };

/** Whether the traveller can pay again on the same page. An alert tells of a sold-out fare, and leads to other flights. */
export const canPayAgain = (outcome?: Outcome) => outcome?.is === 'refused' && outcome.code !== ApiErrorCode.FareSoldOut;

/** Handles one way to pay, from the press on its button. */
export interface PaymentHandler {
  /** Shows the traveller what still has to be filled in, and returns whether there is anything. */
  showMissing(): boolean;
  /**
   * Emits what to pay with, or completes without it when the traveller closes the sheet. A wallet must open its sheet before this returns.
   */
  authorise(): Observable<PaymentMeans>;
  /** Called once after `authorise` has emitted. Without an outcome, a later check has stopped the payment. */
  finish?(outcome?: Outcome): void;
}
