/*
 * Drives the rendered card form through its input fields and checks what the traveller sees
 * together with the state of the form group behind it. Each test opens the form with stubbed
 * inputs, types or autofills, and waits until the view is stable before it looks. The last test
 * covers the life of the form inside its parent: taking the place of an older form, and leaving
 * again on destruction.
 */
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { of } from 'rxjs';
import { autofill } from '../../../testing/autofill';
import { TravelProService } from '../../core/booking/travel-pro-service';
import type { StoredPayment } from '../../core/model/account';
import { CardType } from '../../core/model/forms/card-types';
import { ControlAddedFormGroup } from './control-added-form-group';
import { CreditCardFormV2 } from './credit-card-form-v2';

const VISA = '4111 1111 1111 1111';
const MASTERCARD = '5555 5555 5555 4444';

/**
 * The stored card and the hotel flag are signals, so that a test can change them while the form is
 * open. The accepted cards are fixed to Visa, which matters only once a hotel is selected.
 */
async function open({ parent = new ControlAddedFormGroup({}) as FormGroup, isTravelPro = false, onlyCvv = false } = {}) {
  // The stub has to emit at once, because the component reads this stream with requireSync and
  // would throw otherwise.
  TestBed.configureTestingModule({ providers: [{ provide: TravelProService, useValue: { isTravelPro$: of(isTravelPro) } }] });
  const stored = signal<StoredPayment | null>(null);
  const isHotelSelected = signal(false);
  const fixture = TestBed.createComponent(CreditCardFormV2, {
    bindings: [
      inputBinding('parentForm', () => parent),
      inputBinding('selectedStoredPayment', stored),
      inputBinding('isHotelSelected', isHotelSelected),
      inputBinding('acceptedPaymentOptions', () => [CardType.Visa]),
      inputBinding('onlyCvv', () => onlyCvv),
    ],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // Gives null for a field that isn't rendered, in spite of the assertion; the test for the
  // security code alone relies on that.
  const field = (id: string) => element.querySelector<HTMLInputElement>(`#${id}`)!;
  return {
    element,
    fixture,
    parent,
    stored,
    isHotelSelected,
    field,
    form: fixture.componentInstance.creditCardForm,
    text: () => element.textContent,
    // The input event carries the text into the control, and blur marks the field as touched, as
    // leaving it would.
    async type(id: string, text: string) {
      field(id).value = text;
      field(id).dispatchEvent(new Event('input'));
      field(id).dispatchEvent(new Event('blur'));
      await fixture.whenStable();
    },
  };
}

it.each([
  ['378282246310005', '3782 822463 10005', 'AX', '1234', 'CVV must be 4 digits'],
  ['4111111111111111', VISA, 'VI', '123', 'CVV must be 3 digits'],
  ['1', '1', 'TP', '123', 'CVV must be 3 digits'],
  ['', '', '', '123', 'CVV must be 3 digits'],
])('adapts number, type and security code to the card %s', async (typed, shown, code, placeholder, message) => {
  const { type, field, form, text } = await open();
  // Starts as a card with a four-digit code, so that the other rows also prove that an earlier
  // kind is forgotten. The empty row must end with no kind at all and fall back to three digits.
  await type('account-number', '34');
  await type('account-number', typed);
  // Two digits are too few for either length, so the error text shows which length is in force.
  await type('cvv', '12');
  expect([field('account-number').value, form.value.paymentMethodCode, field('cvv').placeholder]).toEqual([shown, code, placeholder]);
  expect(text()).toContain(message);
});

it("doesn't require a security code for the airline's own card or from a travel agent, but refuses half of one", async () => {
  const { type, form } = await open();
  // The first six digits are enough to recognise this card, so the code becomes optional before
  // the number is complete.
  await type('account-number', '427091');
  expect(form.controls.cvv.valid).toBe(true);
  await type('account-number', VISA);
  expect(form.controls.cvv.valid).toBe(false);
  // The test module can't be configured again once a component has been created from it, so the
  // second form needs a reset.
  TestBed.resetTestingModule();
  const agent = await open({ isTravelPro: true });
  expect(agent.form.controls.cvv.valid).toBe(true);
  await agent.type('cvv', '12');
  expect(agent.form.controls.cvv.valid).toBe(false);
});

it('finds a typo in the card number, and keeps the number so that it can be corrected', async () => {
  const { type, field, text } = await open();
  // The changed last digit raises the Luhn sum from 30 to 31, which is no longer a multiple of 10.
  await type('account-number', '4111 1111 1111 1112');
  expect(text()).toContain('Please enter a valid card number');
  expect(field('account-number').value).toBe('4111 1111 1111 1112');
});

it("refuses a card that the hotel doesn't accept, but only while there is a hotel", async () => {
  const { type, fixture, form, isHotelSelected, text } = await open();
  await type('account-number', MASTERCARD);
  expect(form.controls.accountNumber.valid).toBe(true);
  // The number isn't typed again: the changed input alone must bring in the additional rule, and
  // take it away afterwards.
  isHotelSelected.set(true);
  await fixture.whenStable();
  expect(text()).toContain('This card type is not accepted for this purchase.');
  isHotelSelected.set(false);
  await fixture.whenStable();
  expect(form.controls.accountNumber.valid).toBe(true);
});

it.each([
  ['a Visa beside a stored American Express', 'AX', '1234', '4111111111111111', VISA, '123'],
  ['an American Express beside a stored Visa', 'VI', '123', '378282246310005', '3782 822463 10005', '1234'],
])('takes the whole number and security code of %s', async (_, paymentMethodCode, before, typed, shown, after) => {
  const { type, fixture, stored, field } = await open();
  // The masked number has sixteen characters even for 'AX', so its placeholder is in groups of
  // four, unlike the 4-6-5 grouping of a typed number.
  stored.set({ storedPaymentKey: 'stored', accountNumber: 'XXXXXXXXXXXX0005', paymentMethodCode });
  await fixture.whenStable();
  expect([field('account-number').placeholder, field('cvv').placeholder]).toEqual(['XXXX XXXX XXXX 0005', before]);
  // From here on the typed number decides the kind of card, and the stored one no longer counts.
  await type('account-number', typed);
  expect([field('account-number').value, field('cvv').placeholder]).toEqual([shown, after]);
});

it.each([
  ['number', 'code', ['account-number', 'cvv']],
  ['code', 'number', ['cvv', 'account-number']],
])('keeps the whole code of an American Express when a browser fills in first the %s and then the %s', async (_first, _then, order) => {
  const { field, fixture, form } = await open();
  // Nothing is awaited between the two fields. When the code comes first, its four digits arrive
  // before any number has shown that they are allowed, and must not be cut to three.
  for (const id of order) autofill(field(id), id === 'cvv' ? '1234' : '378282246310005');
  await fixture.whenStable();
  expect([field('cvv').value, form.controls.cvv.valid]).toEqual(['1234', true]);
});

it('names each accepted card to a screen reader', async () => {
  const { element } = await open();
  const marks = element.querySelector('[aria-label="Credit Cards We Accept"]')!;
  expect(marks.role).toBe('group');
  // The airline's own card is listed although only Visa was passed in, because either code accepts
  // it.
  expect([...marks.querySelectorAll<HTMLImageElement>('img:not([aria-hidden])')].map(({ alt }) => alt)).toEqual(['Barclays', 'Visa']);
});

it('can ask for the security code alone', async () => {
  const { type, form, field } = await open({ onlyCvv: true });
  expect(field('account-number')).toBeNull();
  // The name, number and expiry date stay empty, so the form can be valid only if their rules were
  // dropped.
  await type('cvv', '123');
  expect(form.valid).toBe(true);
});

it('replaces an older form in the parent and takes over its state, and removes only itself', async () => {
  const older = new FormGroup({ cvv: new FormControl('') });
  older.disable();
  const parent = new ControlAddedFormGroup({ creditCardForm: older });
  const added: string[] = [];
  parent.controlAdded$.subscribe((name) => added.push(name));
  const { fixture, form } = await open({ parent });
  // The replacement is reported once, and the new form is disabled because the older one was.
  expect([parent.get('creditCardForm') === form, form.disabled, added]).toEqual([true, true, ['creditCardForm']]);

  const newer = new FormGroup({});
  // setControl swaps the form behind the component's back, so the cleanup on destruction finds a
  // different form under the name and must leave it alone.
  parent.setControl('creditCardForm', newer);
  fixture.destroy();
  expect(parent.get('creditCardForm')).toBe(newer);

  TestBed.resetTestingModule();
  const last = await open({ parent });
  // A disabled form has to be removed as well.
  last.form.disable();
  last.fixture.destroy();
  expect(parent.get('creditCardForm')).toBeNull();
});
