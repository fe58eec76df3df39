/*
 * Tests the phone field as a traveller and a page use it: stored numbers, typing, pasting,
 * choosing a country, and forms that change underneath it. open creates the component with a list
 * of countries and a parent form, and returns the elements and helpers that the tests work with.
 * Most checks compare the text in the field with the value in the form, because the component has
 * to keep the two in step.
 */
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { chooseOption } from '../../../testing/choose-option';
import { insert, typeKeys } from '../../../testing/type-keys';
import type { Country } from '../../core/model/resources';
import { PhoneNumberInput } from './phone-number-input';

/**
 * Nowhere has an unsupported code, so it never becomes an option. Great Britain is absent on
 * purpose of no option, yet its numbers can still be typed.
 */
const airline: Country[] = [
  { countryCode: 'AU', name: 'Australia' },
  { countryCode: 'US', name: 'United States of America' },
  { countryCode: 'GR', name: 'Greece' },
  { countryCode: 'TT', name: 'Trinidad and Tobago' },
  { countryCode: 'JE', name: 'Jersey' },
  { countryCode: 'XX', name: 'Nowhere' },
];

async function open(inputs: Record<string, unknown> = {}) {
  // The form already holds a control of another shape under the same name. It has no
  // nationalNumber, so the component must start from its own input instead.
  const form = new FormGroup({ phoneNumber: new FormControl('of an earlier visit') as never });
  const countries = signal(airline);
  const given = { parentForm: form, ...inputs };
  // Only the list of countries is a signal that a test can change later. The other inputs keep the
  // value they were given, and an entry in inputs can replace the default form.
  const fixture = TestBed.createComponent(PhoneNumberInput, {
    bindings: [inputBinding('countries', countries), ...Object.entries(given).map(([name, value]) => inputBinding(name, () => value))],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const number = element.querySelector('input')!;
  return {
    fixture,
    form: form as FormGroup,
    countries,
    number,
    country: element.querySelector<HTMLElement>('[role=combobox]')!,
    error: () => element.querySelector('[error-text]')?.textContent.trim(),
    // Replaces the whole text at once, unlike typeKeys and insert, and then leaves the field so
    // that an error may show.
    async type(text: string) {
      number.value = text;
      number.dispatchEvent(new Event('input'));
      number.dispatchEvent(new Event('blur'));
      await fixture.whenStable();
    },
  };
}

// Without a calling code, the number is read as one from the United States. A "+" in the stored
// code makes no difference, and a code without a number still selects the country.
it.each([
  { countryCode: '', nationalNumber: '3055550123', country: 'US', code: '1', shown: '(305) 555-0123' },
  { countryCode: '+1', nationalNumber: '3055550123', country: 'US', code: '1', shown: '(305) 555-0123' },
  { countryCode: '30', nationalNumber: '6912345678', country: 'GR', code: '30', shown: '691 234 5678' },
  { countryCode: '1', nationalNumber: '', country: 'US', code: '1', shown: '' },
])('starts with the stored number "$countryCode" "$nationalNumber"', async ({ countryCode, nationalNumber, country, code, shown }) => {
  const page = await open({ phoneNumber: { countryCode, nationalNumber } });
  expect(page.country.textContent.trim()).toBe(country);
  expect(page.number.value).toBe(shown);
  // The form holds the formatted text that the field shows, not the bare digits.
  expect(page.form.value).toEqual({ phoneNumber: { countryCallingCode: code, nationalNumber: shown } });
  expect(page.error()).toBeUndefined();
});

it('shows at once that a stored number is invalid', async () => {
  // Ten digits are a possible length, but this number doesn't exist. The error appears without a
  // visit to the field, because a stored number marks the group as touched.
  const { form, error } = await open({ phoneNumber: { countryCode: '1', nationalNumber: '5555555555' } });
  expect(error()).toBe('Please enter a valid phone number');
  expect(form.valid).toBe(false);
});

// Ten digits pass when a possible length is enough, but (555) 555-55 has only eight and fails both
// ways. An empty number is rejected by the required rule alone.
it.each([
  { number: '(555) 555-5555', optionalField: false, required: false, message: 'Please enter a valid phone number' },
  { number: '(555) 555-5555', optionalField: true, required: false, message: undefined },
  { number: '(555) 555-55', optionalField: true, required: false, message: 'Please enter a valid phone number' },
  { number: '', optionalField: false, required: false, message: undefined },
  { number: '', optionalField: false, required: true, message: 'This field is required' },
])('for "$number" (possible length is enough: $optionalField, required: $required), the error is $message', async (each) => {
  const { form, error, type } = await open({ optionalField: each.optionalField, required: each.required });
  await type(each.number);
  expect(error()).toBe(each.message);
  expect(form.valid).toBe(!each.message);
});

it('keeps the country and the number when the list of countries arrives', async () => {
  const { fixture, countries, country, number, type } = await open();
  // With an empty list there is no matching option, so the country must come from the number and
  // not from the list.
  countries.set([]);
  await type('(305) 555-0123');
  expect(country.textContent.trim()).toBe('US');
  countries.set(airline);
  await fixture.whenStable();
  expect(country.textContent.trim()).toBe('US');
  expect(number.value).toBe('(305) 555-0123');
});

it.each([
  ['+30 691 234 5678', 'GR', '30', '691 234 5678'],
  ['+1 201 555 0123', 'US', '1', '(201) 555-0123'],
])('switches to the country of the pasted number %s and replaces the old number', async (data, shown, code, digits) => {
  const { fixture, form, country, number, type } = await open();
  // Leaves an unfinished number behind. If the paste were added to it, the digits 3055 would end
  // up in the result.
  await type('(305) 5');
  insert(number, data);
  await fixture.whenStable();
  expect(country.textContent.trim()).toBe(shown);
  expect(form.value).toEqual({ phoneNumber: { countryCallingCode: code, nationalNumber: digits } });
});

// Trinidad and Tobago shares the code 1 with the United States, and Jersey shares 44 with Great
// Britain. No digit may move the choice to the first country of the code.
it.each([
  ['United States', '2015550123', '(201) 555-0123'],
  ['Trinidad', '8682911234', '(868) 291-1234'],
  ['Jersey', '7797712345', '7797 712345'],
])('accepts a number from %s that is typed digit by digit', async (name, digits, shown) => {
  const { fixture, form, number, country } = await open();
  await chooseOption(fixture, country, ({ textContent }) => textContent.trim().startsWith(name));
  typeKeys(number, digits);
  await fixture.whenStable();
  expect(number.value).toBe(shown);
  expect(form.valid).toBe(true);
});

it('finds a country by its code, although the letters are also in the name of another', async () => {
  // Starts with Greece, so that finding US at the end proves that the search changed the country.
  const { fixture, country } = await open({ searchable: true, phoneNumber: { countryCode: '30', nationalNumber: '6912345678' } });
  country.click();
  const box = await vi.waitUntil(() => document.querySelector<HTMLInputElement>('.kit-panel input'));
  // These letters are also in "Australia", which comes earlier in the list.
  typeKeys(box, 'us');
  await fixture.whenStable();
  box.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }));
  await fixture.whenStable();
  expect(country.textContent.trim()).toBe('US');
});

it.each(['+447911123456', '00447911123456'])('recognises another calling code while %s is typed', async (keys) => {
  const { fixture, form, number } = await open();
  for (const data of keys) {
    insert(number, data);
    // Each key builds on the text and country left by the previous one. The keys 00, for example,
    // have turned into "+" before the first 4 arrives.
    await fixture.whenStable();
  }
  expect(form.value).toEqual({ phoneNumber: { countryCallingCode: '44', nationalNumber: '7911 123456' } });
  expect(form.valid).toBe(true);
});

it('doesn\'t read existing digits as a calling code when a "+" is typed before them', async () => {
  const { form, number, type } = await open();
  await type('(791) 112-3456');
  // Puts the caret before the existing digits. An accepted "+" would give +7911123456, which reads
  // as a number with the calling code 7.
  number.setSelectionRange(0, 0);
  insert(number, '+');
  expect(form.value).toEqual({ phoneNumber: { countryCallingCode: '1', nationalNumber: '(791) 112-3456' } });
});

it('keeps a digit too many, and shows that the number is invalid', async () => {
  const { form, error, type } = await open();
  // The layout leaves room for digits beyond the example, so the eleventh one is neither cut off
  // nor moves the others.
  await type('(305) 555-01234');
  expect(form.value).toEqual({ phoneNumber: { countryCallingCode: '1', nationalNumber: '(305) 555-01234' } });
  expect(error()).toBe('Please enter a valid phone number');
});

it('moves on to a rebuilt form, and leaves the typed number in the old one', async () => {
  // Has the same two controls as the component's own group but no validators, so it is valid with
  // any text.
  const phone = () => new FormGroup({ countryCallingCode: new FormControl('1'), nationalNumber: new FormControl('') });
  const [first, second] = [new FormGroup({ phoneNumber: phone() }), new FormGroup({ phoneNumber: phone() })];
  const parentForm = signal(first);
  const fixture = TestBed.createComponent(PhoneNumberInput, {
    bindings: [inputBinding('countries', () => airline), inputBinding('parentForm', parentForm)],
  });
  await fixture.whenStable();
  const number = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  const type = async (text: string) => {
    number.value = text;
    number.dispatchEvent(new Event('input'));
    await fixture.whenStable();
  };
  await type('(305) 55');
  // The component's group sits in the first form for now, and its validator rejects the unfinished
  // number.
  expect(first.valid).toBe(false);
  parentForm.set(second);
  await fixture.whenStable();
  expect(number.value).toBe('');
  // The first form has its own group back, which has no rule for phone numbers.
  expect(first.valid).toBe(true);
  await type('(201) 555-0123');
  // Destroying the field hands the typed number to the second form's own group, just as changing
  // the form did for the first.
  fixture.destroy();
  expect([first, second].map(({ value }) => value.phoneNumber?.nationalNumber)).toEqual(['(305) 55', '(201) 555-0123']);
});

it('shows the country of a number that the page sets, and the default country after a reset', async () => {
  const { fixture, form, country, number } = await open();
  const shown = async () => {
    await fixture.whenStable();
    return [country.textContent.trim(), number.value];
  };
  // The page sets bare digits with another calling code. The field has to pick the country from
  // the code and format the number itself.
  form.patchValue({ phoneNumber: { countryCallingCode: '30', nationalNumber: '6912345678' } });
  expect(await shown()).toEqual(['GR', '691 234 5678']);
  // The controls are non-nullable, so they return to "1" and an empty text. The code then differs
  // from Greece's 30 and is read as "+1", which gives the United States.
  form.reset();
  expect(await shown()).toEqual(['US', '']);
});
