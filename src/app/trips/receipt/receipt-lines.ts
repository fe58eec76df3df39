import { formatCurrency, formatNumber } from '@angular/common';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';

/** What was paid, in points and dollars; 0 stands for none. */
export interface ReceiptAmount {
  pointAmount: number;
  amount: number;
}

export interface ReceiptTotal extends ReceiptAmount {
  /** Joins points and dollars. */
  displayPlus: boolean;
}

export interface ReceiptLine extends ReceiptTotal {
  label: string;
  /** 1 heads a group, 2 is a line of it, and 3 a detail of that. */
  level: number;
}

export interface ReceiptTransaction extends ReceiptAmount {
  label: string;
}

/** A trip's receipt as the airline has worked it out. */
export interface TripReceiptData {
  paymentBreakdown?: ReceiptLine[] | null;
  totalPaid?: ReceiptTotal | null;
  transactions?: ReceiptTransaction[] | null;
}

/** The text at the right of a row; nothing when nothing was paid. */
export function amountDisplay(points: number, displayPlus: boolean, dollars: number) {
  return [
    points ? `${formatNumber(points, 'en-US', '1.0-3')} ${LOYALTY_REWARD_NAME}` : '',
    displayPlus ? ' + ' : '',
    dollars ? formatCurrency(dollars, 'en-US', '$', 'USD', '1.2-2') : '',
  ].join('');
}
