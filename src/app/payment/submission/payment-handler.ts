import type { Observable } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import type { PaymentMeans } from '../purchase/payment-means';

/** How a payment ended. */
export type Outcome =
  | { is: 'booked'; recordLocator: string; booking?: Booking }
  /** Nothing is charged. `words` stand where the code has none for the traveller. */
  | { is: 'refused'; code: string; words?: string }
  /** Nobody knows yet: the traveller must not pay again. */
  | { is: 'unknown' };

/** One way to pay, from the press on its button. */
export interface PaymentHandler {
  /** Shows what the traveller still has to fill in, and tells whether there is anything. */
  showMissing(): boolean;
  /** Gives with what is paid; empty when the traveller closes the sheet. Whatever opens a sheet does so before this returns. */
  authorise(): Observable<PaymentMeans>;
  /** Called once after `authorise` gave its means; without an outcome a later check has stopped the payment. */
  finish?(outcome?: Outcome): void;
}
