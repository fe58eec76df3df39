import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { typeKeys } from '../../../testing/type-keys';
import { CountrySelect } from './country-select';

const countries = [
  ['AU', 'Australia'],
  ['AT', 'Austria'],
  ['IO', 'British Indian Ocean Territory'],
  ['FR', 'France'],
  ['IN', 'India'],
  ['RU', 'Russian Federation'],
  ['US', 'United States of America'],
].map(([countryCode, name]) => ({ countryCode: countryCode!, name: name! }));

async function open() {
  const control = new FormControl('RU', { nonNullable: true });
  const fixture = TestBed.createComponent(CountrySelect, {
    bindings: Object.entries({ label: 'Nationality', placeholder: 'Nationality', control, countries }).map(([name, value]) =>
      inputBinding(name, () => value),
    ),
  });
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  await fixture.whenStable();
  return { control, fixture, field: element.querySelector<HTMLElement>('[role=combobox]')! };
}

const press = (field: HTMLElement, key: string) =>
  field.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));

it.each([
  ['US', 'US'],
  ['us ', 'US'],
  ['India', 'IN'],
  ['austri', 'AT'],
  ['united states ', 'US'],
])('chooses the country that is meant by "%s" and Enter, although another one was chosen before', async (keys, code) => {
  const { control, fixture, field } = await open();
  field.click();
  const box = await vi.waitUntil(() => document.querySelector<HTMLInputElement>('.kit-panel input'));
  for (const key of keys) {
    typeKeys(box, key);
    await fixture.whenStable();
  }
  press(box, 'Enter');
  expect(control.value).toBe(code);
});

it.each(['Enter', 'Tab'])('finds a country whose name is typed while the list opens, and chooses it with %s', async (last) => {
  const { control, field } = await open();
  for (const key of ['Enter', ...'united st', last]) press(field, key);
  expect(control.value).toBe('US');
});

it.each(['Enter', 'Tab'])('finds a country whose name is typed faster than the list is drawn, and chooses it with %s', async (last) => {
  const { control, field } = await open();
  field.click();
  const box = await vi.waitUntil(() => document.querySelector<HTMLInputElement>('.kit-panel input'));
  typeKeys(box, 'india');
  press(box, last);
  expect(control.value).toBe('IN');
});
