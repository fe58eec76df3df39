import type { ServiceCharge } from '../../core/model/booking/booking';
import { addAmounts } from '../../core/model/money/amounts';

/** What a change costs, as the airline has worked it out. */
export interface PaymentSummary {
  lineItems: PaymentSummaryLineItem[];
  subtotal?: number | null;
  taxesAndFeesTotal?: number | null;
  taxesAndFeesCharges?: ServiceCharge[] | null;
  total?: number | null;
}

export interface PaymentSummaryLineItem {
  /** Stands in either spelling, "fareDifference" or "fare_difference". */
  type: string;
  /** Absent for what concerns the whole booking. */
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
