/*
 * Walks through one session with the older select: open it, choose, open again, choose again, then
 * click elsewhere. The selected card is bound to a fixed value, so a choice shows up only in the
 * emitted events, never in the button. The button that opens the list is always number 0, and the
 * options follow from 1.
 */
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { StoredPayment } from '../../core/model/account';
import { CardType } from '../../core/model/forms/card-types';
import { StoredPaymentSelect } from './stored-payment-select';

const cards: StoredPayment[] = ['VI', 'AX', 'VB'].map((code) => ({
  storedPaymentKey: code,
  accountName: 'Maya Kim',
  paymentMethodCode: code,
}));

it('offers the accepted cards with a new one last, and emits every choice', async () => {
  const chosen = vi.fn<(card: StoredPayment | null) => void>();
  const fixture = TestBed.createComponent(StoredPaymentSelect, {
    bindings: [
      inputBinding('storedPayments', () => cards),
      inputBinding('selectedPayment', () => cards[1]),
      inputBinding('acceptedPaymentOptions', () => [CardType.Visa, CardType.MasterCard]),
      outputBinding('selectedPaymentChange', chosen),
    ],
  });
  const element = fixture.nativeElement as HTMLElement;
  // Waits for rendering before it reads, so it also serves as the pause between two presses.
  const texts = async () => {
    await fixture.whenStable();
    return [...element.querySelectorAll('button')].map(({ textContent }) => textContent.replace(/\s+/g, ' ').trim());
  };
  const press = (index: number) => element.querySelectorAll('button')[index]!.click();

  // One button means that the list is closed. The selected card is displayed although its type
  // isn't among the accepted ones.
  expect(await texts()).toEqual(['American Express - Maya Kim']);
  press(0);
  expect(await texts()).toEqual(['American Express - Maya Kim', 'Visa - Maya Kim', 'Add New Card']);
  // Entry 2 is the new card, emitted as null. Entry 1, pressed later, is the first stored card.
  press(2);
  expect(await texts()).toHaveLength(1);
  press(0);
  await texts();
  press(1);
  expect(chosen.mock.calls).toEqual([[null], [cards[0]]]);

  press(0);
  await texts();
  // A click outside closes the list without a further event.
  document.body.click();
  expect(await texts()).toHaveLength(1);
});
