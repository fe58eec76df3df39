import { formatNumber } from '@angular/common';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { inDollars } from '../../core/model/money/whole-prices';

/** An amount in points and dollars, either of which may be 0. */
export interface ReceiptAmount {
  pointAmount: number;
  amount: number;
}

export interface ReceiptTotal extends ReceiptAmount {
  /** Whether to show a plus sign between points and dollars. */
  displayPlus: boolean;
}

export interface ReceiptLine extends ReceiptTotal {
  label: string;
  /** 1 is the heading of a group, 2 a line in it, and 3 a detail of that line. */
  level: number;
}

export interface ReceiptTransaction extends ReceiptAmount {
  label: string;
}

/** A trip's receipt as calculated by the airline. */
export interface TripReceiptData {
  paymentBreakdown?: ReceiptLine[] | null;
  totalPaid?: ReceiptTotal | null;
  transactions?: ReceiptTransaction[] | null;
}

/** The amount in a row, or an empty string if there is none. */
export function amountDisplay(points: number, displayPlus: boolean, dollars: number) {
  return [
    points ? `${formatNumber(points, 'en-US', '1.0-3')} ${LOYALTY_REWARD_NAME}` : '',
    displayPlus ? ' + ' : '',
    dollars ? inDollars(dollars) : '',
  ].join('');
}
