import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import type { Country } from '../../core/model/resources';
import { PhoneNumberInput } from './phone-number-input';

const airline: Country[] = [
  { countryCode: 'US', name: 'United States of America' },
  { countryCode: 'GR', name: 'Greece' },
  { countryCode: 'XX', name: 'Nowhere' },
];

async function open(inputs: Record<string, unknown> = {}) {
  const form = new FormGroup({ phoneNumber: new FormControl('of an earlier visit') as never });
  const countries = signal(airline);
  const given = { parentForm: form, ...inputs };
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
    error: () => element.querySelector('[role=alert]')?.textContent.trim(),
    async type(text: string) {
      number.value = text;
      number.dispatchEvent(new Event('input'));
      number.dispatchEvent(new Event('blur'));
      await fixture.whenStable();
    },
  };
}

it.each([
  { countryCode: '', nationalNumber: '3055550123', country: 'US', code: '1', shown: '(305) 555-0123' },
  { countryCode: '+1', nationalNumber: '3055550123', country: 'US', code: '1', shown: '(305) 555-0123' },
  { countryCode: '30', nationalNumber: '6912345678', country: 'GR', code: '30', shown: '691 234 5678' },
  { countryCode: '1', nationalNumber: '', country: 'US', code: '1', shown: '' },
])('begins with the stored number "$countryCode" "$nationalNumber"', async ({ countryCode, nationalNumber, country, code, shown }) => {
  const page = await open({ phoneNumber: { countryCode, nationalNumber } });
  expect(page.country.textContent.trim()).toBe(country);
  expect(page.number.value).toBe(shown);
  expect(page.form.value).toEqual({ phoneNumber: { countryCallingCode: code, nationalNumber: shown } });
  expect(page.error()).toBeUndefined();
});

it('says at once that a stored number is wrong', async () => {
  const { form, error } = await open({ phoneNumber: { countryCode: '1', nationalNumber: '5555555555' } });
  expect(error()).toBe('*Please enter a valid phone number');
  expect(form.valid).toBe(false);
});

it.each([
  { number: '(555) 555-5555', optionalField: false, required: false, message: '*Please enter a valid phone number' },
  { number: '(555) 555-5555', optionalField: true, required: false, message: undefined },
  { number: '(555) 555-55', optionalField: true, required: false, message: '*Please enter a valid phone number' },
  { number: '', optionalField: false, required: false, message: undefined },
  { number: '', optionalField: false, required: true, message: '*This field is required' },
])('answers "$number" (possible length is enough: $optionalField, required: $required) with $message', async (each) => {
  const { form, error, type } = await open({ optionalField: each.optionalField, required: each.required });
  await type(each.number);
  expect(error()).toBe(each.message);
  expect(form.valid).toBe(!each.message);
});

it('keeps country and number while the list of countries arrives', async () => {
  const { fixture, countries, country, number, type } = await open();
  countries.set([]);
  await type('(305) 555-0123');
  expect(country.textContent.trim()).toBe('US');
  countries.set(airline);
  await fixture.whenStable();
  expect(country.textContent.trim()).toBe('US');
  expect(number.value).toBe('(305) 555-0123');
});

it('takes the country of a pasted number along', async () => {
  const { fixture, form, country, number } = await open();
  const paste = Object.assign(new Event('paste', { cancelable: true }), { clipboardData: { getData: () => '+30 691 234 5678' } });
  number.dispatchEvent(paste);
  await fixture.whenStable();
  expect(country.textContent.trim()).toBe('GR');
  expect(form.value).toEqual({ phoneNumber: { countryCallingCode: '30', nationalNumber: '691 234 5678' } });
});

it('shows the country of what the page fills in, and its first one when the page starts anew', async () => {
  const { fixture, form, country, number } = await open();
  const shown = async () => {
    await fixture.whenStable();
    return [country.textContent.trim(), number.value];
  };
  form.patchValue({ phoneNumber: { countryCallingCode: '30', nationalNumber: '6912345678' } });
  expect(await shown()).toEqual(['GR', '691 234 5678']);
  form.reset();
  expect(await shown()).toEqual(['US', '']);
});
