import type { ServiceCharge } from '../../core/model/booking/booking';
import { addAmounts } from '../../core/model/money/amounts';

/** The price of a change, as calculated by the airline. */
export interface PaymentSummary {
  lineItems: PaymentSummaryLineItem[];
  subtotal?: number | null;
  taxesAndFeesTotal?: number | null;
  taxesAndFeesCharges?: ServiceCharge[] | null;
  total?: number | null;
}

export interface PaymentSummaryLineItem {
  /** The airline uses two spellings, such as "fareDifference" and "fare_difference". */
  type: string;
  /** Missing if the line is for the whole booking. */
  journeyIndex?: number | null;
  isExchange?: boolean | null;
  perPassengerAmount?: number | null;
  totalAmount: number;
  details?: Record<'added' | 'removed', { title: string; breakdown?: string[] | null }[]> | null;
}

export type PaymentSummaryLineType =
  'fareDifference' | 'bundleDifference' | 'repriceAdjustment' | 'seatChanges' | 'bagChanges' | 'extrasChanges' | 'exchange';

export const isLineOfType = ({ type }: PaymentSummaryLineItem, wanted: PaymentSummaryLineType) =>
  type.replaceAll('_', '').toLowerCase() === wanted.toLowerCase();

export const sumLines = (lines: readonly PaymentSummaryLineItem[], ...types: PaymentSummaryLineType[]) =>
  addAmounts(...lines.filter((line) => types.some((type) => isLineOfType(line, type))).map(({ totalAmount }) => totalAmount));
