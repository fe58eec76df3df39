import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TestFlags } from '../../../../testing/test-flags';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { LowFareEstimate } from '../../../core/model/flights/low-fares';
import { NewBookingDateCarousel } from './new-booking-date-carousel';

const aDay = (date: string, day: Partial<LowFareEstimate> = {}): LowFareEstimate => ({
  date,
  available: 4,
  price: 48.01,
  pointsPrice: 10_001,
  taxesAndFees: 5.6,
  ...day,
});

async function show(lowFares: LowFareEstimate[], inputs: Record<string, unknown> = {}) {
  vi.stubEnv('TZ', 'America/Los_Angeles');
  TestBed.configureTestingModule({ providers: [new TestFlags({ [FeatureFlag.DisabledDateTooltip]: true }).provider] });
  const dateChanged = vi.fn<(day: string) => void>();
  const all = { lowFares, selectedDate: '2030-03-12', otherDate: '2030-03-13', ...inputs };
  const bindings = Object.entries(all).map(([name, value]) => inputBinding(name, typeof value === 'function' ? value : () => value));
  const fixture = TestBed.createComponent(NewBookingDateCarousel, {
    bindings: [...bindings, outputBinding('dateChanged', dateChanged)],
  });
  await fixture.whenStable();
  const buttons = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('li button')];
  const texts = () => buttons().map((button) => [...button.children].map(({ textContent }) => textContent.replaceAll('\u00a0', ' ')));
  return { fixture, dateChanged, buttons, texts };
}

it("shows each day's lowest price in whole dollars, or why it has none", async () => {
  const { texts } = await show([
    aDay('2030-03-11T00:00:00'),
    aDay('2030-03-12', { available: 0, noFlights: true }),
    aDay('2030-03-13', { available: 0, soldOut: true }),
  ]);
  expect(texts()).toEqual([
    ['Mon, Mar 11', '$49'],
    ['Tue, Mar 12', 'No Flights'],
    ['Wed, Mar 13', 'Sold Out'],
  ]);
});

it.each([
  [false, '10,001'],
  [true, '9,001'],
])('shows points and the taxes, for a card holder: %s', async (isCardholderIncentive, points) => {
  const { texts } = await show([aDay('2030-03-11')], { loyaltyFareType: LoyaltyFilter.PointsOnly, isCardholderIncentive });
  expect(texts()).toEqual([['Mon, Mar 11', points, '+$6']]);
});

it('emits another available day when it is tapped, and highlights it at once', async () => {
  const { fixture, buttons, dateChanged } = await show(['2030-03-11T00:00:00', '2030-03-12', '2030-03-14'].map((date) => aDay(date)));
  buttons()[1]!.click();
  buttons()[2]!.click();
  expect(dateChanged).not.toHaveBeenCalled();
  buttons()[0]!.click();
  await fixture.whenStable();
  expect(dateChanged).toHaveBeenCalledExactlyOnceWith('2030-03-11');
  expect(buttons().map((button) => button.ariaCurrent)).toEqual(['date', null, null]);
});

it("explains why a day on the wrong side of the other flight's date can't be chosen", async () => {
  const { buttons } = await show([aDay('2030-03-14')]);
  buttons()[0]!.dispatchEvent(new Event('mouseenter'));
  expect(document.body.textContent).toContain('Your departure flight must be before your selected return flight.');
});

it('hides prices in the previous currency until the new ones arrive, and accepts no choice until then', async () => {
  const [isLoading, loyaltyFareType] = [signal(false), signal(LoyaltyFilter.MonetaryOnly)];
  const { fixture, texts, buttons, dateChanged } = await show([aDay('2030-03-11')], { isLoading, loyaltyFareType });
  isLoading.set(true);
  await fixture.whenStable();
  expect(texts()[0]).toContain('$49');
  loyaltyFareType.set(LoyaltyFilter.PointsOnly);
  await fixture.whenStable();
  expect(texts()[0]).toEqual(['Mon, Mar 11', '---', '---']);
  buttons()[0]!.click();
  expect(dateChanged).not.toHaveBeenCalled();
  isLoading.set(false);
  await fixture.whenStable();
  expect(texts()[0]).toContain('10,001');
});

it('has one tab stop, and moves between days with the arrow keys', async () => {
  const { buttons } = await show(['2030-03-11', '2030-03-12', '2030-03-13'].map((date) => aDay(date)));
  expect(buttons().map(({ tabIndex }) => tabIndex)).toEqual([-1, 0, -1]);
  buttons()[1]!.focus();
  buttons()[1]!.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowRight', bubbles: true }));
  expect(document.activeElement).toBe(buttons()[2]);
});
