/*
 * Renders the end of a summary with a prepared payment and compares its whole visible text with
 * one string. Each case supplies the payment's amounts, whether it is a cancellation and whether
 * the credit's calculation is shown. Cases that give something back start from the same payment
 * and override what they vary.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aBooking } from '../../../testing/bookings';
import { aPayment } from '../../../testing/payments';
import { shownText } from '../../../testing/shown-text';
import { Overview } from './overview';

/**
 * The flags and the amounts are set separately because different parts read them: the list for a
 * cancellation goes by the amounts, the lines after a change by the flags. That is why the
 * cancellation without a refund clears both, while the change clears just the flag.
 */
const back = {
  booking: aBooking({ guests: [{}] }),
  refundsAndCredits: [{ description: 'Flight Credit', amount: '$40.00' }],
  receivingCredit: true,
  creditAmount: 40,
  creditAccount: 'your Tavry Rewards® account',
  receivingRefund: true,
  refundAmount: 80.5,
};

// In the last case, -146.79 - 48.21 + 20 gives -175, which is shown as a credit of $175.00.
it.each([
  [
    'first of all what a cancellation gives back, and where to',
    { ...back, isCancellation: true },
    false,
    'Overview · 1 GUEST Subtotal What you get back Flight credit $ 40 .00 your Tavry Rewards® account Refund $ 80 .50 Original form of payment',
  ],
  [
    'where to ask about the credit of a traveller without an account',
    { ...back, receivingRefund: false, refundAmount: 0, creditHelp: 'Ask us.', isCancellation: true },
    false,
    'Overview · 1 GUEST Subtotal What you get back Flight credit $ 40 .00 Ask us.',
  ],
  [
    'the same after a change',
    { ...back, receivingRefund: false, creditHelp: 'Ask us.' },
    false,
    'Overview 1 GUEST Subtotal $ 40 .00 credit Ask us.',
  ],
  ['refunds and credits instead of the amount', back, false, 'Overview 1 GUEST Subtotal $ 40 .00 credit $ 80 .50 refund'],
  ['the amount if there is no refund', { booking: back.booking }, false, 'Overview 1 GUEST Subtotal $ 35 .00'],
  [
    'the amount and the points that come back',
    { booking: back.booking, totalAmount: 35, pointsRefundAmount: 1100 },
    false,
    'Overview 1 GUEST Subtotal $ 35 .00 1,100 TavroPoints',
  ],
  [
    'how the credit for a cancelled fare is calculated',
    { ...back, baseFareAmount: -146.79, taxesAndFeesTotal: -48.21, totalAmount: -195 },
    true,
    'What you get back Base Fare $146.79 Add-Ons $0.00 Taxes and Carrier Fees $48.21 No-Flex Partial Credit $0.00 Total Credit $195.00 Flight Credit $40.00',
  ],
  [
    'the same for a trip that isn’t fully paid',
    { ...back, baseFareAmount: -146.79, taxesAndFeesTotal: -48.21, owedBefore: 20, totalAmount: -175 },
    true,
    'What you get back Base Fare $146.79 Add-Ons $0.00 Taxes and Carrier Fees $48.21 No-Flex Partial Credit $0.00 Not paid yet -$20.00 Total Credit $175.00 Flight Credit $40.00',
  ],
])(
  'shows %s',
  async (
    _,
    { isCancellation = false, ...amounts }: Parameters<typeof aPayment>[0] & { isCancellation?: boolean },
    isCancelNoFlexFlow,
    expected,
  ) => {
    TestBed.configureTestingModule({ providers: [aPayment(amounts).provider] });
    // The amount of 35 is passed in each case, so its absence from an expected text shows that
    // something else has replaced it.
    const fixture = TestBed.createComponent(Overview, {
      bindings: [
        inputBinding('headerText', () => 'Subtotal'),
        inputBinding('amount', () => 35),
        inputBinding('isCancellation', () => isCancellation),
        inputBinding('isCancelNoFlexFlow', () => isCancelNoFlexFlow),
      ],
    });
    await fixture.whenStable();
    // Compares for equality, so a line that should be hidden fails the test too. Dollars and cents
    // are separate pieces of text, hence "$ 40 .00".
    expect(shownText(fixture.nativeElement as HTMLElement)).toBe(expected);
  },
);
