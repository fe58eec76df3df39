/*
 * Runs the select in a real fixture and checks its list, its displayed choice, the security code
 * field and the approval note. The open function binds the inputs once and returns small helpers
 * that work through the page as a traveller would, by clicking and reading texts. The selected
 * signal is bound in both directions, so the tests can see what the component writes back.
 */
import { inputBinding, signal, twoWayBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, Validators } from '@angular/forms';
import { chooseOption } from '../../../testing/choose-option';
import type { StoredPayment } from '../../core/model/account';
import { CardType } from '../../core/model/forms/card-types';
import { StoredPaymentSelectV2 } from './stored-payment-select-v2';

/**
 * The key equals the payment method code, so a test can tell the chosen card by "AX" or "VB". The
 * name is JSON, which the row has to turn into "Maya Kim".
 */
const card = (paymentMethodCode: string, expiration = '2099-08-31'): StoredPayment => ({
  storedPaymentKey: paymentMethodCode,
  accountName: '{"first":"Maya","last":"Kim"}',
  accountNumber: 'XXXXXXXXXXXX1111',
  expiration,
  paymentMethodCode,
});

async function open(accepted: CardType[] | null = null) {
  // Null at first, so each test starts with the entry for a new card.
  const selected = signal<StoredPayment | null | undefined>(null);
  const cvv = new FormControl('', { nonNullable: true, validators: Validators.required });
  const fixture = TestBed.createComponent(StoredPaymentSelectV2, {
    bindings: [
      twoWayBinding('selectedPayment', selected),
      inputBinding('storedPayments', () => [card('VI'), card('VB'), card('AX', '2020-01-31')]),
      inputBinding('acceptedPaymentOptions', () => accepted),
      inputBinding('showCardApprovalMessage', () => true),
      inputBinding('showCvv', () => true),
      inputBinding('cvvControl', () => cvv),
    ],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const button = element.querySelector<HTMLElement>('[role=combobox]')!;
  // Joins line breaks, indentation and the non-breaking space before the digits into single
  // spaces, so that texts can be compared exactly.
  const textOf = (each: Element) => each.textContent.trim().replace(/\s+/g, ' ');
  // Looks in the whole document, so the options are found even if the list is rendered outside the
  // component.
  const options = () => [...document.querySelectorAll<HTMLElement>('[role=option]')];
  const toggle = async () => {
    button.click();
    await fixture.whenStable();
  };
  return {
    selected,
    shown: () => textOf(button),
    text: () => textOf(element),
    code: () => element.querySelector<HTMLInputElement>('#cvvInputV2')!,
    async list() {
      await toggle();
      // An empty list gives 0, which is falsy, so this waits until there are options and then
      // returns their texts.
      const texts = await vi.waitUntil(() => options().length && options().map(textOf));
      await toggle();
      return texts;
    },
    // Compares the beginning of the text, because one card's title can occur within another's.
    choose: (name: string) => chooseOption(fixture, button, (option) => textOf(option).startsWith(name)),
  };
}

// Null means no limit. With only CardType.Visa, the "VB" card is offered too. An expired card
// stays in the list with its mark, and an empty list of accepted types leaves just the new card.
it.each([
  [
    null,
    ['Visa - Maya Kim ****1111', 'Tavro Easy® Visa - Maya Kim ****1111', 'American Express - Maya Kim ****1111 Expired', 'Add New Card'],
  ],
  [[CardType.Visa], ['Visa - Maya Kim ****1111', 'Tavro Easy® Visa - Maya Kim ****1111', 'Add New Card']],
  [[CardType.Amex], ['American Express - Maya Kim ****1111 Expired', 'Add New Card']],
  [[], ['Add New Card']],
])('offers the accepted cards, and a new one (%j)', async (accepted, expected) => {
  const { list, shown } = await open(accepted);
  expect(shown()).toBe('Add New Card');
  expect(await list()).toEqual(expected);
});

it('shows the chosen card and asks for its security code', async () => {
  const { choose, selected, shown, text, code } = await open();
  await choose('American Express');
  // An expired card can still be chosen here. Its placeholder has four digits, while the next
  // card's has three.
  expect([selected()?.storedPaymentKey, shown(), code().placeholder]).toEqual([
    'AX',
    'American Express - Maya Kim ****1111 Expired',
    '1234',
  ]);
  // The approval message is switched on for the whole test, so its absence here shows that it also
  // depends on the card.
  expect(text()).not.toContain('has been saved');
  await choose('Tavro Easy');
  expect(code().placeholder).toBe('123');
  expect(text()).toContain('It is now your default form of payment.');
  await choose('Add New Card');
  expect([selected(), shown()]).toEqual([null, 'Add New Card']);
});
