/*
 * Renders both price components with TestBed and compares their text to the expected price, while
 * the rounding function is called directly. The show helper creates a component, waits until it is
 * stable and strips whitespace, so line breaks in a template don't matter.
 */
import type { Type } from '@angular/core';
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AppPrice } from './app-price';
import { roundUpValue } from './round-up';
import { UiPrice } from './ui-price';

async function show(price: Type<unknown>, inputs: Record<string, unknown>) {
  // A function is bound as it is, so a signal stays live and a test can change it after rendering.
  const bindings = Object.entries(inputs).map(([name, value]) =>
    inputBinding(name, typeof value === 'function' ? (value as () => unknown) : () => value),
  );
  const fixture = TestBed.createComponent(price, { bindings });
  await fixture.whenStable();
  return { fixture, text: () => (fixture.nativeElement as HTMLElement).textContent.replaceAll(/\s/g, '') };
}

// The sign depends on the rounded amount: -0.004 becomes 0.00, so it gets no minus. Rounding also
// comes before the cents are hidden, so 19.999 gives $20.
it.each([
  [1234.5, {}, '$1234.50'],
  [1234567.891, { formatWithComma: true }, '$1,234,567.89'],
  [-20, {}, '$20.00'],
  [-20, { showNegatives: true }, '-$20.00'],
  [20, { showNegatives: true }, '$20.00'],
  [15.5, { showDifference: true }, '+$15.50'],
  [-15.5, { showDifference: true }, '-$15.50'],
  [0.004, { showDifference: true }, '$0.00'],
  [-0.004, { showNegatives: true }, '$0.00'],
  [19.999, { hideCents: true }, '$20'],
  [0, { isRewardDisplay: true }, '$0'],
  [0.5, { isRewardDisplay: true }, '$0.50'],
  [1500, { hideSign: true, hideCents: true, formatWithComma: true }, '1,500'],
  ['12.5', {}, '$12.50'],
  [null, {}, '$0.00'],
])('shows %s with %o as %s', async (amount, options, written) => {
  expect((await show(AppPrice, { amount, ...options })).text()).toBe(written);
});

it('keeps the last price if it gets a text without a number', async () => {
  const amount = signal<number | string>(12);
  const price = await show(AppPrice, { amount });
  amount.set('soon');
  await price.fixture.whenStable();
  expect(price.text()).toBe('$12.00');
});

// A zero normally has no plus, but loyalty points skip that check.
it.each([
  [12.5, {}, '$12.50'],
  [1234.567, { formatWithComma: true }, '$1,234.57'],
  [-20, {}, '$20.00'],
  [-20, { showDifference: true }, '-$20.00'],
  [20, { showAsNegative: true }, '-$20.00'],
  [0, { hasLoyaltyPoints: true }, '+$0.00'],
  [NaN, {}, '$0.00'],
  [undefined, {}, '$0.00'],
])('shows %s on a fare card with %o as %s', async (amount, options, written) => {
  expect((await show(UiPrice, { amount, ...options })).text()).toBe(written);
});

// Null counts as 0, but undefined becomes NaN because only texts without a number are returned
// unchanged.
it.each([
  [12.01, 13],
  [-12.5, -12],
  ['7.2 miles', 8],
  ['free', 'free'],
  ['', ''],
  [null, 0],
  [undefined, NaN],
])('rounds %s up to %s', (value, rounded) => {
  expect(roundUpValue(value)).toBe(rounded);
});
