import { ctaLabel, submitButtonText } from './submit-labels';

it.each([
  [0, 0, false, false, 'Continue'],
  [100, 100, false, false, 'Pay Now'],
  [100, 0, false, false, 'Book Now'],
  [-10, 0, true, true, 'Credit and Refund Payment'],
  [-10, 0, false, true, 'Refund Payment'],
  [-10, 0, true, false, 'Get Flight Credit'],
  [-10, 0, false, false, 'Confirm Change'],
])('labels the button for what it does, with %d due and %d left to pay', (balanceDue, totalDue, receivingCredit, receivingRefund, text) => {
  expect(submitButtonText({ balanceDue, totalDue, receivingCredit, receivingRefund })).toBe(text);
});

it.each([
  ['UPLIFT', 100, 'Complete Booking'],
  ['CREDIT_CARD', 100, 'Pay Now'],
  [null, 0, 'Save Booking'],
])('labels the button of the redesigned page (%s)', (method, totalDue, text) => {
  expect(ctaLabel(method, totalDue)).toBe(text);
});
