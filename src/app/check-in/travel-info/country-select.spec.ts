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

it.each([
  ['US', 'US'],
  ['us ', 'US'],
  ['India', 'IN'],
  ['austri', 'AT'],
  ['united states ', 'US'],
])('chooses the country that is meant by "%s" and Enter, although another one was chosen before', async (keys, code) => {
  const control = new FormControl('RU', { nonNullable: true });
  const fixture = TestBed.createComponent(CountrySelect, {
    bindings: Object.entries({ label: 'Nationality', placeholder: 'Nationality', control, countries }).map(([name, value]) =>
      inputBinding(name, () => value),
    ),
  });
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  await fixture.whenStable();
  element.querySelector<HTMLElement>('[role=combobox]')!.click();
  const box = await vi.waitUntil(() => document.querySelector<HTMLInputElement>('.kit-panel input'));
  for (const key of keys) {
    typeKeys(box, key);
    await fixture.whenStable();
  }
  box.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }));
  expect(control.value).toBe(code);
});
