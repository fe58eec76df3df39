import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { shownText } from '../../../testing/shown-text';
import { aHotelInTheTotal, aTripTotal } from '../../../testing/trip-totals';
import type { TripTotalData } from './trip-total-data';
import { TripTotalV2 } from './trip-total-v2';

async function open(given: Partial<TripTotalData> = {}, mobileApp = false) {
  const data = signal(aTripTotal(given));
  const fixture = TestBed.createComponent(TripTotalV2, {
    bindings: [inputBinding('data', data), inputBinding('mobileApp', () => mobileApp)],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const buttons = () => [...element.querySelectorAll<HTMLButtonElement>('button[aria-expanded]')];
  return {
    data,
    settle: () => fixture.whenStable(),
    /** The text outside closed parts. */
    text() {
      const shown = element.cloneNode(true) as HTMLElement;
      shown.querySelectorAll('shared-collapse:not(.expanded)').forEach((part) => part.remove());
      return shownText(shown);
    },
    names: () => buttons().map(({ textContent }) => textContent.trim()),
    async press(name: string) {
      buttons()
        .find(({ textContent }) => textContent.trim() === name)!
        .click();
      await fixture.whenStable();
    },
  };
}

it('shows the total and the discounts while it is closed, and the breakdown when it is opened', async () => {
  const { text, press } = await open();
  expect(text()).toBe('Trip Total $634.20 SUN10 Applied -$10.00');
  await press('Trip Total');
  // The subtotal already includes the promotion.
  expect(text()).toBe(
    'Trip Total $634.20 Flights $515.20 Flight Taxes and Carrier Fees $61.20 ' +
      'Add-Ons was $129.00 , now $119.00 Bags, Seats SUN10 -$10.00 Total Due Now $634.20',
  );
  await press('Flights');
  expect(text()).toContain('BOS → SAN $178.00 2 Guests Base Fare $118.00 Qira Bundles $60.00 SAN → BOS $276.00');
  await press('Add-Ons');
  expect(text()).toContain('Bags was $45.00 , now $35.00 BOS → SAN: 1 Checked $35.00');
});

it('shows the whole price and what is still due when the airline has taken only a part', async () => {
  const { text, press } = await open({ totalDueNow: 317.1, settled: [{ label: 'Paid', amount: 317.1 }] });
  expect(text()).toBe('Trip Total $634.20 SUN10 Applied -$10.00 Paid -$317.10 Total Due Now $317.10');
  await press('Trip Total');
  expect(text()).toMatch(/^Trip Total \$634\.20 Flights \$515\.20 .* Paid -\$317\.10 Total Due Now \$317\.10$/);
});

it('keeps the flights open if there is nothing else to pay for', async () => {
  const { text, press, names } = await open({ addOns: [], addOnsSubtotal: 0, addOnPromos: {} });
  await press('Trip Total');
  expect(names()).toEqual(['Trip Total', 'Flight Taxes and Carrier Fees']);
  expect(text()).toMatch(/^Trip Total \$634\.20 BOS → SAN \$178\.00/);
});

it('lets the traveller open many add-ons one by one, and closes those that were removed', async () => {
  const { addOns } = aTripTotal();
  const { data, text, press, settle } = await open({ addOns: [aHotelInTheTotal, ...addOns] });
  await press('Trip Total');
  await press('Add-Ons');
  expect(text()).toContain('Hotel ($175.00 Total) $150.00 Bags');
  expect(text()).not.toContain('1 Checked');
  await press('Bags');
  expect(text()).toContain('1 Checked');
  const seats = { ...addOns[1]! };
  const boarding = { category: 'boarding' as const, label: 'TavroBy Priority Boarding', amount: 10 };
  data.set(aTripTotal({ addOns: [aHotelInTheTotal, seats, boarding] }));
  await settle();
  expect(text()).toContain('TavroBy Priority Boarding $10.00');
  data.set(aTripTotal({ addOns: [aHotelInTheTotal, ...addOns] }));
  await settle();
  expect(text()).not.toContain('1 Checked');
  expect(text()).toMatch(/Due at Property \$25\.00$/);
});

it('shows points for fares that are priced in points', async () => {
  const { flights } = aTripTotal();
  const priced = { ...flights.flights[0]!, fareAmount: 0, farePoints: 9000, bundlePoints: 3000 };
  const { text, press } = await open({
    totalDueNow: 45.6,
    useTavroPointsCurrency: true,
    tavroPointsApplied: { label: 'TavroPoints Applied', pointsAmount: 12_000 },
    flights: { ...flights, flights: [priced], pointsTotal: 12_000 },
  });
  expect(text()).toMatch(/^Trip Total 12,000 pts \+ \$45\.60/);
  await press('Trip Total');
  await press('Flights');
  expect(text()).toContain('Flights 12,000 Pts BOS → SAN 12,000 pts 2 Guests Base Fare 9,000 pts Qira Bundles 3,000 pts');
  expect(text()).toContain('12,000 TavroPoints will be applied to this booking');
});

it('is always open in a drawer, which shows total and points itself', async () => {
  const { text, names } = await open({ tavroPointsEarned: { totalPoints: 2270, breakdown: [] } }, true);
  expect(names()).toEqual(['Flights', 'Flight Taxes and Carrier Fees', 'Add-Ons']);
  expect(text()).not.toMatch(/Total Due Now|You will earn|Applied/);
});
