import { signal } from '@angular/core';
import type { FlightForSale } from '../../../../testing/availability';
import { anAvailability } from '../../../../testing/availability';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { journeysOf } from '../../../core/model/flights/offered-journeys';
import { getSelectedFare } from '../fares/available-fares';
import { TripDirection } from './trip-direction';

const { MonetaryOnly, PointsOnly } = LoyaltyFilter;
const noon: FlightForSale = { key: 'noon', noFlex: 80, branded: 95, bundles: { EZU: 0, BZU: 40 } };

/** Two guests who haven't chosen a flight yet. */
function begin(currency = signal(MonetaryOnly)) {
  const terms = {
    guests: signal(2),
    currency,
    bundlesAsPoints: signal(false),
    openSeats: signal({}),
    cardholder: { getOriginalFare: () => null },
    infantTaxesOn: () => 0,
  };
  const direction = new TripDirection(terms);
  const show = (...flights: FlightForSale[]) => {
    const availability = anAvailability(flights);
    direction.show(availability, journeysOf(availability), () => true);
    return availability;
  };
  return { direction, show, currency };
}

/** They have chosen the flight at noon with the bundle BZU, for $270. */
function start() {
  const { direction, show, currency } = begin();
  const availability = show(noon);
  const [journey] = direction.journeys();
  direction.choose(journey, getSelectedFare({ availability, journey: journey!, guests: 1 }, 'BZU'));
  return { direction, show, currency };
}

it.each<{ why: string; flight: FlightForSale; isGone?: boolean; now?: number }>([
  { why: 'the same price', flight: noon },
  { why: 'a lower price', flight: { ...noon, branded: 70 } },
  { why: 'a higher price', flight: { ...noon, branded: 195 }, now: 470 },
  { why: 'another flight', flight: { ...noon, key: 'late' }, isGone: true },
  { why: 'the flight without its bundle', flight: { key: 'noon', noFlex: 80 }, isGone: true },
  { why: 'a seat for only one of the guests', flight: { ...noon, seats: 1 }, isGone: true },
])('says what has become of the choice after an answer with $why', ({ flight, isGone = false, now }) => {
  const { direction, show } = start();
  show(flight);
  expect(direction.isGone()).toBe(isGone);
  // A further answer must not hide the new price.
  show(flight);
  expect(direction.priceRise()).toEqual(now ? { before: { dollars: 270, points: 0 }, now: { dollars: now, points: 0 } } : null);
});

it('forgets the old price once the traveller chooses again', () => {
  const { direction, show } = start();
  show({ ...noon, branded: 195 });
  direction.choose(direction.selectedJourney(), direction.selectedFare());
  expect(direction.priceRise()).toBeNull();
});

it.each([
  ['', MonetaryOnly],
  [', whichever currency another search was in', PointsOnly],
])('knows after a restart that the flight is gone%s', (_, currencyNow) => {
  const { direction, show, currency } = start();
  direction.clear();
  currency.set(currencyNow);
  direction.preselectedFare = { journeyKey: 'noon', bundleCode: 'BZU' };
  show({ ...noon, key: 'late' });
  expect(direction.isGone()).toBe(true);
});

it.each([
  ['compares the new price with the agreed one', MonetaryOnly, { dollars: 270, points: 0 }],
  ["doesn't compare points with dollars", PointsOnly, undefined],
])('%s after a restart', (_, currencyNow, before) => {
  const agreedFare = start().direction.agreedFare();
  const { direction, show } = begin(signal(currencyNow));
  direction.preselectedFare = { journeyKey: 'noon', bundleCode: 'BZU', agreedFare };
  show({ ...noon, branded: 195, points: currencyNow === PointsOnly ? 9000 : 0 });
  expect(direction.selectedFare()?.bundleCode).toBe('BZU');
  expect(direction.priceRise()?.before).toEqual(before);
});

it('neither misses a flight nor compares prices after a switch to points, or after the traveller has picked another day', () => {
  const { direction, show, currency } = start();
  currency.set(PointsOnly);
  show({ ...noon, points: 9000 });
  expect([direction.isGone(), direction.priceRise()]).toEqual([false, null]);
  currency.set(MonetaryOnly);
  show({ ...noon, key: 'late' });
  expect(direction.isGone()).toBe(false);
  direction.clear();
  show({ ...noon, key: 'next day' });
  expect(direction.isGone()).toBe(false);
});
