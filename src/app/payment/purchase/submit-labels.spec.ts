/*
 * Pins the label for the combinations of what is owed, what is left to pay and how money comes
 * back, for both versions of the button.
 */
import { ctaLabel, submitButtonText } from './submit-labels';

// Row four owes 100 but has nothing left to pay, so it books without paying. In the last row the
// 900 points due win over the refund of 10.
it.each([
  [true, 0, 0, 0, false, false, 'Book Now'],
  [false, 0, 0, 0, false, false, 'Confirm Change'],
  [true, 100, 0, 100, false, false, 'Pay Now'],
  [true, 100, 0, 0, false, false, 'Book Now'],
  [false, -10, 0, 0, true, true, 'Credit and Refund Payment'],
  [false, -10, 0, 0, false, true, 'Refund Payment'],
  [false, -10, 0, 0, true, false, 'Get Flight Credit'],
  [false, -10, 0, 0, false, false, 'Confirm Change'],
  [false, 0, 900, 0, false, false, 'Pay Now'],
  [false, -10, 900, 0, false, true, 'Pay Now'],
])(
  'labels the button for what it does (new booking: %s, %d and %d points due, %d left to pay)',
  (isNewBooking, balanceDue, pointsDue, totalDue, receivingCredit, receivingRefund, text) => {
    expect(submitButtonText({ isNewBooking, balanceDue, pointsDue, totalDue, receivingCredit, receivingRefund })).toBe(text);
  },
);

// For UPLIFT the method decides the label, whatever the amount.
it.each([
  ['UPLIFT', 100, 'Complete Booking'],
  ['CREDIT_CARD', 100, 'Pay Now'],
  [null, 0, 'Save Booking'],
])('labels the button of the redesigned page (%s)', (method, totalDue, text) => {
  expect(ctaLabel(method, totalDue)).toBe(text);
});
