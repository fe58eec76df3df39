import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, Subject, throwError } from 'rxjs';
import type { FlightForSale } from '../../../../testing/availability';
import { anAvailability } from '../../../../testing/availability';
import { recordEvents } from '../../../../testing/recorded-events';
import { shownText } from '../../../../testing/shown-text';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { journeysOf } from '../../../core/model/flights/offered-journeys';
import { SeatService } from '../../../core/seats/seat-service';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { CardholderService } from '../availability/cardholder-service';
import type { FlightFares, JourneyToReplace } from './availability-journey-card';
import { AvailabilityJourneyCard } from './availability-journey-card';

/**
 * The half dollar makes rounding visible: 79.5 is shown as $80. EZU is free, so the cheapest
 * bundled price is the branded fare of 95.
 */
const aFlight = { noFlex: 79.5, branded: 95, bundles: { EZU: 0, BZU: 40 }, points: 7900 };

/**
 * What varies besides the flight. Omitted values mean two guests paying in dollars, with no
 * booking to exchange.
 */
interface Situation {
  guests?: number;
  loyalty?: LoyaltyFilter;
  displayBundlesAsPoints?: boolean;
  replaced?: JourneyToReplace;
  /**
   * Takes the observable itself, so a test can delay the answer or let it fail.
   */
  seatMaps?: ReturnType<SeatService['getSeatMapsStateless']>;
}

/**
 * Mounts the card and waits until it has settled. The returned text and select are functions, so
 * they read the page as it is when called, even after later updates.
 */
async function show(
  flight: FlightForSale,
  { guests = 2, loyalty = LoyaltyFilter.MonetaryOnly, displayBundlesAsPoints = false, replaced, seatMaps = of({}) }: Situation = {},
) {
  const availability = anAvailability([flight]);
  // Holds the search state as signals, so the card reacts to changes as it would with the real
  // service.
  const search = {
    loyaltyType: signal(loyalty),
    displayBundlesAsPoints: signal(displayBundlesAsPoints),
    isLoading: signal(false),
    isRoundTrip: signal(false),
    paxNeedingSeatCount: signal(guests),
    hasSeveralPayers: signal(guests > 1),
    openSeatCounts: signal({}),
    // Stores the counts where the card can read them back. This closes the loop between counting
    // the seats and offering the flight.
    keepOpenSeats: (journeyKey: string, counts: object) => search.openSeatCounts.set({ [journeyKey]: counts }),
    availabilityRequest: signal({ origin: 'BOS', destination: 'DEN', beginDate: '2030-03-05', passengers: { types: [] } }),
  };
  const events = recordEvents();
  const getSeatMapsStateless = vi.fn(() => seatMaps);
  TestBed.configureTestingModule({
    providers: [
      events.provider,
      { provide: AvailabilityHelperService, useValue: search },
      { provide: CardholderService, useValue: { enrichFaresWithOriginalPrices: (fares: unknown) => fares } },
      { provide: SeatService, useValue: { getSeatMapsStateless } },
    ],
  });
  const buttonClicked = vi.fn<(flight: FlightFares) => void>();
  const fixture = TestBed.createComponent(AvailabilityJourneyCard, {
    bindings: [
      inputBinding('journey', () => journeysOf(availability)[0]),
      inputBinding('availability', () => availability),
      inputBinding('replaced', () => replaced ?? null),
      outputBinding('buttonClicked', buttonClicked),
    ],
  });
  await fixture.whenStable();
  const card = fixture.nativeElement as HTMLElement;
  const text = () => shownText(card);
  // Gives undefined if there is no such button, which is how tests see that a flight can't be
  // chosen yet.
  const select = () => [...card.querySelectorAll('button')].find(({ textContent }) => textContent.includes('Select Flight'));
  return { fixture, text, select, buttonClicked, events, search, getSeatMapsStateless };
}

it("shows the flight's times and lowest price, and emits all its fares", async () => {
  // Departs ten minutes before midnight, so the arrival needs the "+1 day" mark.
  const { text, select, buttonClicked } = await show({ ...aFlight, departure: '2030-03-05T23:50:00', arrival: '2030-03-06T02:10:00' });
  expect(text()).toMatch(/Q3100 .*11:50 pm BOS 2:10 am \+1 day DEN Nonstop Prices from \$80 /);
  select()!.click();
  const { availableFares, exchange } = buttonClicked.mock.lastCall![0];
  // The lowest price is on display, but the event carries the bare fare and both bundles for the
  // next step.
  expect([availableFares.map(({ bundleCode }) => bundleCode), exchange]).toEqual([['NO', 'EZU', 'BZU'], false]);
});

// Ten seats are shown without a hint, nine bring up the number left, and one is too few for two
// guests.
it.each([
  [10, 'Prices from $80 per guest Select Flight'],
  [9, '$80 per guest 9 seats left at this price Select Flight'],
  [1, 'Sold Out Not Available'],
])('with %d seats for two guests, shows "%s"', async (seats, says) => {
  expect((await show({ ...aFlight, seats })).text()).toContain(says);
});

it("doesn't say whom the price is for if there is only one guest", async () => {
  expect((await show(aFlight, { guests: 1 })).text()).toContain('Prices from $80 Select Flight');
});

it('stays on sale as long as one fare has seats for everybody', async () => {
  // Leaves out the bare fare. The card then starts from the branded one: 79.5 + 15.5 = 95.
  const { noFlex, ...bundled } = aFlight;
  expect((await show(bundled)).text()).toContain(`$${noFlex + 15.5} per guest Select Flight`);
});

// The bare fare costs 7,900 points and 5.6 dollars, shown as $6. If only the bundle is sold, its
// 23 dollars are added to the taxes, 5.6 + 23 = 28.6 or $29, or to the points, 7,900 + 2,300 =
// 10,200.
it.each([
  ['the taxes in dollars', { noFlex: 5.6 }, false, '7,900 +$6'],
  ['the only bundle in dollars', { noFlex: undefined }, false, '7,900 +$29'],
  ['the only bundle included', { noFlex: undefined }, true, '10,200 +$6'],
])('shows points with %s', async (_, sold, displayBundlesAsPoints, price) => {
  // The overrides come last, so that an undefined noFlex removes the fare taken from aFlight.
  const flight = { ...aFlight, branded: 5.6, bundles: { EZU: 23 }, ...sold };
  expect((await show(flight, { loyalty: LoyaltyFilter.PointsOnly, displayBundlesAsPoints })).text()).toContain(price);
});

describe('when the plane stops on the way', () => {
  // Two legs in one segment make this a through stop, where a free seat on one leg may be taken on
  // the next.
  const stopping = { ...aFlight, legs: [{}, {}] };

  it('counts the seats that are free on every leg before the flight can be chosen', async () => {
    // A subject stays silent until told otherwise, which keeps the card in its waiting state for
    // the first check.
    const answer = new Subject<object>();
    const { fixture, text, select, search } = await show(stopping, { seatMaps: answer });
    expect(select()).toBeUndefined();
    answer.next({ data: { seatMaps: [{ seatMap: { seatmapReference: 'flight 0 0', decks: [] } }] } });
    await fixture.whenStable();
    // A map without decks has no open seats, which brings BZU to 0. Infinity means no limit: a
    // first-class seat isn't counted on a leg without that cabin, and a bundle without a seat gets
    // the sum of all counts.
    expect(search.openSeatCounts()).toEqual({ 'flight 0': { EZU: Infinity, BZU: 0, AZU: Infinity } });
    expect(text()).toContain('Select Flight');
  });

  it("falls back to the seats listed for each leg when the seat maps can't be loaded", async () => {
    // The failed request neither blocks the flight nor changes its price.
    expect((await show(stopping, { seatMaps: throwError(() => new Error('offline')) })).text()).toContain('$80 per guest Select Flight');
  });
});

it('can be exchanged free of charge near the booked day, and shows which seat would be lost', async () => {
  const paid = { departure: '2030-03-01T10:00:00', fareAmount: 60, bundleAmount: 40, bundleCode: 'BZU' };
  // The booked fare and bundle cost 60 + 40 = 100, while the same bundle costs 95 + 40 = 135 here.
  // The $0 therefore isn't the difference between the two but comes with the allowed override.
  const replaced = { ...paid, allowFareOverride: true, hasFirstClassSeat: true, hasExtraLegroomSeat: true };
  const { text, select, buttonClicked } = await show(aFlight, { replaced });
  expect(text()).toContain('Exchange $0 Tavro Velmar seat unavailable');
  select()!.click();
  expect(buttonClicked.mock.lastCall![0].exchange).toBe(true);
});

it('reports its bare fare once it becomes visible', async () => {
  let see: (entries: { isIntersecting: boolean }[]) => void = () => undefined;
  // Must be in place before the card is created, so that the card builds this observer and the
  // test gets hold of its callback.
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe = vi.fn();
      disconnect = vi.fn();
      constructor(callback: typeof see) {
        see = callback;
      }
    },
  );
  const { fixture, events } = await show(aFlight);
  // Being rendered isn't enough; nothing is reported until the observer says the card is in view.
  expect(events.ecommerce()).toEqual([]);
  see([{ isIntersecting: true }]);
  await fixture.whenStable();
  // Expects exactly one event, with the bare fare rounded from 79.5 to 80 as on the card.
  expect(events.ecommerce()).toMatchObject([{ event: 'view_item', basis: 'currency', items: [{ price: 80 }] }]);
});
