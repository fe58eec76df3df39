/*
 * Renders a single fare card and checks what a traveller can read, hear and press. `show` starts
 * from a fare that can be chosen, applies the overrides of the test, and returns the radio button,
 * the shown text and a spy on `chosen`. The tables of cases then vary availability, seats left and
 * the way the price is paid.
 */
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { shownText } from '../../../../testing/shown-text';
import { BundleCode } from '../../../core/model/booking/booking-codes';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import type { AvailableFare } from '../fares/available-fares';
import { unavailableFare } from '../fares/available-fares';
import { FareFamilyCard } from './fare-family-card';

const { NO, QIRA, QIRER, QIREST } = BundleCode;

async function show(bundleCode: BundleCode, fare: Partial<AvailableFare> = {}, inputs: Record<string, unknown> = {}) {
  // The dollars add up: 95 for the fare and 35 for the bundle make 130. With 20 seats, no seat
  // note is due.
  const offer = { fareKey: 'key', farePrice: 95, farePoints: 12_000, bundleCost: 35, displayAmount: 130, finalAvailableCount: 20 };
  // Later spreads win: the unavailable fare fills in the remaining fields, the offer makes it
  // buyable, and the test's own values come last.
  const availableFare = { ...unavailableFare('journey', bundleCode), ...offer, ...fare };
  const chosen = vi.fn();
  const bindings = Object.entries({ availableFare, group: 'fares', ...inputs }).map(([name, value]) => inputBinding(name, () => value));
  const fixture = TestBed.createComponent(FareFamilyCard, { bindings: [...bindings, outputBinding('chosen', chosen)] });
  // The card must have rendered before its text and radio button are read.
  await fixture.whenStable();
  const card = fixture.nativeElement as HTMLElement;
  return { chosen, radio: card.querySelector('input')!, text: shownText(card) };
}

it('can be chosen by pressing anywhere on it, and is announced by name and price', async () => {
  const { radio, chosen } = await show(QIRER);
  radio.closest('label')!.click();
  expect(chosen).toHaveBeenCalledOnce();
  // The ids are announced in the order of this attribute, so the name has to come before the
  // price.
  const named = radio.getAttribute('aria-labelledby')!.split(' ');
  expect(named.map((id) => document.getElementById(id)?.textContent.trim())).toEqual(['Qirer', '$130']);
});

// The sold-out case also has one seat left and `lessThanNine` set, so the seat note would appear
// if being sold out didn't suppress it.
it.each([
  ['Sold Out', { soldOut: true, lessThanNine: true, finalAvailableCount: 1 }],
  ['Not Available', { fareKey: '' }],
])('shows only "%s"', async (reason, fare) => {
  const { radio, text, chosen } = await show(QIRER, fare);
  radio.closest('label')!.click();
  expect(chosen).not.toHaveBeenCalled();
  expect(text).toContain(reason);
  expect(text).not.toMatch(/Best Value|left at this price|\$/);
});

it.each([
  [QIRER, 5, '5 seats left at this price'],
  [QIREST, 1, '1 seat left at this price'],
  [QIRA, 5, ''],
  [NO, 5, ''],
])('shows the seats left only for bundles with their own seats: %s with %d', async (bundleCode, finalAvailableCount, note) => {
  const { text } = await show(bundleCode, { finalAvailableCount, lessThanNine: true });
  // A missing note becomes an empty string, so one comparison covers both outcomes.
  expect(/\d+ seats? left at this price/.exec(text)?.[0] ?? '').toBe(note);
});

it.each([
  ['dollars', {}, {}, '$130'],
  ['dollars, unaffected by rounding errors', { displayAmount: 80.00000000000001 }, {}, '$80'],
  ['dollars for one of several guests', {}, { isForOne: true }, '$130 per guest'],
  ['dollars as a difference', { displayAmount: 34.5, isDifference: true }, {}, '+$35'],
  [
    'dollars as a saving over the booked flight',
    { displayAmount: -12.5, isDifference: true },
    { isAdjustingJourney: true },
    '-$12 Difference Per Guest',
  ],
  ['points and dollars', {}, { loyaltyType: LoyaltyFilter.PointsOnly }, '12,000 +$130'],
  [
    'points including the bundle, next to the regular price',
    { originalTotalPoints: 17_500, farePrice: 5.6 },
    { loyaltyType: LoyaltyFilter.PointsOnly, displayBundlesAsPoints: true },
    'Instead of 17,500 15,500 +$6',
  ],
])('shows its price in %s', async (_, fare, inputs, price) => {
  // The surrounding spaces matter: without them, "$130" would also be found in "+$130".
  expect((await show(QIRER, fare, inputs)).text).toContain(` ${price} `);
});
