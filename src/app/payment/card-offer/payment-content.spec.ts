/*
 * Renders the payment content from CMS entries and checks the price after the credit, the handling
 * of the editors' markup, what a placement state shows, and the order of events on a press. `show`
 * configures the TestBed anew, so a test that calls it twice has to reset the TestBed in between.
 */
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import type { CobrandPaymentPageContent } from '../../core/cms/cms-content';
import { CheckoutPlacementState } from './offer-model';
import { PaymentContent } from './payment-content';

/**
 * The markup and the link contain code on purpose, to show that none of it gets into the page. The
 * credit of 100 is the amount that the price cases deduct.
 */
const ENTRY = {
  contentState: 'APPLY',
  offerId: 'checkout',
  bonusTavroPoints: 50_000,
  statementCredit: 100,
  inputPriceLabel: 'Your trip',
  finalPriceLabel: 'After credit',
  iconsAndBenefits1st: '**Free bag** <script>alert(1)</script><img src="x" onerror="alert(1)">',
  ctaText: 'Apply now',
  termsApplyText: 'Terms apply',
  termsApplyUrl: 'javascript:alert(1)',
} as CobrandPaymentPageContent;

async function show(bookingAmount: number, state = CheckoutPlacementState.APPLY, entry = ENTRY) {
  // Both the analytics spy and the button output write to this one list, which makes their order
  // comparable.
  const order: string[] = [];
  const sendBarclaysApplicationEvent = vi.fn(() => void order.push('told'));
  TestBed.configureTestingModule({ providers: [{ provide: GoogleAnalyticsSendService, useValue: { sendBarclaysApplicationEvent } }] });
  const fixture = TestBed.createComponent(PaymentContent, {
    bindings: [
      inputBinding('data', () => [entry, { ...entry, contentState: 'APPROVED' }]),
      inputBinding('placementState', () => state),
      inputBinding('bookingAmount', () => bookingAmount),
      outputBinding('buttonClick', () => order.push('pressed')),
    ],
  });
  await fixture.whenStable();
  return { element: fixture.nativeElement as HTMLElement, order, sendBarclaysApplicationEvent };
}

// For a trip of 80 the credit leaves 80 - 100 = -20, so the price stops at $0 and the remaining
// $20 goes into the note. A trip of 250 uses up the credit and has no note. At zero or below,
// neither appears.
it.each([
  [80, '$0', 'Additional $20 added to statement credit'],
  [250, '$150', undefined],
  // Points may have paid for everything.
  [0, undefined, undefined],
  [-5, undefined, undefined],
])('deducts the credit from a trip of %s dollars', async (amount, rest, note) => {
  const { element } = await show(amount);
  expect(element.querySelector('dd:last-child')?.textContent.trim()).toBe(rest);
  expect(element.querySelector('dl + p')?.textContent.trim()).toBe(note);
});

it('shows the editors’ markup without anything that could run, and follows no unsafe link', async () => {
  const { element } = await show(250);
  // The selector includes `a`, because a link with a `javascript:` address must not be rendered at
  // all.
  expect(element.querySelector('script, [onerror], a')).toBeNull();
  expect(element.textContent).toContain('Free bag');
});

it('shows nothing without an entry for the state, and no bonus to a card holder', async () => {
  // `show` supplies entries for APPLY and APPROVED only, so EARN finds none.
  expect((await show(250, CheckoutPlacementState.EARN)).element.textContent).toBe('');
  TestBed.resetTestingModule();
  expect((await show(250, CheckoutPlacementState.APPROVED)).element.textContent).not.toContain('50,000');
});

it('can’t be opened while there is nothing more to read', async () => {
  // Has a header and a price label but no benefits, terms or button text, so there is nothing to
  // unfold.
  const onlyPrices = { contentState: 'APPLY', normalHeader: 'Welcome', inputPriceLabel: 'Your trip' } as CobrandPaymentPageContent;
  const { element } = await show(250, CheckoutPlacementState.APPLY, onlyPrices);
  expect(element.textContent).toContain('Welcome');
  expect(element.querySelector('button')).toBeNull();
});

it('reports a press to analytics before the page learns of it', async () => {
  const { element, order, sendBarclaysApplicationEvent } = await show(250);
  element.querySelector('button')!.click();
  expect(order).toEqual(['told', 'pressed']);
  expect(sendBarclaysApplicationEvent).toHaveBeenCalledWith('INSTANT_CREDIT', 'FALSE', 'checkout', 'STARTED');
});
