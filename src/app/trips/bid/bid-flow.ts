import { BidCompensationPaths, CheckInPaths } from '../../core/navigation/paths';

/** The differences between a bid from My Trips and one from check-in. Both use the same pages. */
export interface BidFlow {
  flightSelect: string;
  compensation: string;
  confirm: string;
  success: string;
  exitText: string;
  successText: string;
  /** The element and detail that are reported to analytics when guests leave the bid. */
  exitClick: [string, string];
  failureText: string;
  failureConfirmText: string;
}

const fromTrips: BidFlow = {
  flightSelect: BidCompensationPaths.BidFlightSelect,
  compensation: BidCompensationPaths.BidCompensation,
  confirm: BidCompensationPaths.BidConfirm,
  success: BidCompensationPaths.BidSuccess,
  exitText: 'Cancel Bid',
  successText: 'Okay',
  exitClick: ['cancelBid', 'Exit bid flow'],
  failureText: 'We had an issue saving your bid. Please try again later.',
  failureConfirmText: 'Okay',
};

const fromCheckIn: BidFlow = {
  flightSelect: CheckInPaths.BidFlightSelect,
  compensation: CheckInPaths.BidCompensation,
  confirm: CheckInPaths.BidConfirm,
  success: CheckInPaths.BidSuccess,
  exitText: 'Decline and Continue Check-In',
  successText: 'Continue to Check-In',
  exitClick: ['continueCheckIn', 'Exit bid flow and return to check-in'],
  failureText: 'We had an issue saving your bid. Please try again or continue checking in.',
  failureConfirmText: 'Continue Check-In',
};

export const isAmongTrips = (url: string) => url.includes('my-trips');

/** Undefined if the address belongs to neither flow. */
export const bidFlowOf = (url: string) => (isAmongTrips(url) ? fromTrips : url.includes('check-in') ? fromCheckIn : undefined);
