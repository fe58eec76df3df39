/*
 * Renders the bag pickers against a real `BagsService` and works them as a traveller would, by
 * finding texts and pressing buttons. `start` fills the service before a component is created,
 * `handsOn` presses and reads, and the counts are then checked in the service itself. Flag
 * variants 1 and 2 are tested with the view by journey, variant 0 with the view by guest. The last
 * two tables check the formatting of ordinals and guest titles without rendering anything.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { aBooking, aJourney } from '../../../testing/bookings';
import { shownText } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { Flows } from '../../core/model/booking/booking-codes';
import { FeatureFlag } from '../../core/model/feature-flag';
import { getBagsToShow } from './bag-offers';
import { BagsService } from './bags-service';
import { BagsByGuest } from './by-guest/bags-by-guest';
import { BaggageSelectV2Component } from './by-journey/baggage-select-v2';
import { BagsBreakdownComponent } from './by-journey/bags-breakdown';
import { guestTitle } from './by-journey/guest-title-pipe';
import { ordinal } from './by-journey/ordinal-pipe';

/**
 * Prices per guest and journey. Both checked bags cost 40 + 50 = 90 for one guest and 180 for two,
 * which is where the expected totals come from.
 */
const PRICES = { COB: 0, CB1: 40, CB2: 50 };

/** Two guests on a round trip with a carry-on included; the third checked bag isn't for sale. */
function start(variant = 1, prices: Record<string, number> = PRICES) {
  const guests = ['Ada', 'Ben'].map((first) => ({ name: { first, last: 'Kline' } }));
  const booking = aBooking({ guests, journeys: ['out', 'back'].map((journeyKey) => aJourney({ journeyKey })) });
  const passengers = booking.passengers.map(({ value }) => value);
  // Offers every bag to each guest at the same price. The key combines code, journey and guest, so
  // no two offers share one.
  const ssrsOn = (journeyKey: string) =>
    Object.entries(prices).map(([ssrCode, price]) => ({
      ssrCode,
      passengersAvailability: passengers.map(({ passengerKey }) => ({
        key: passengerKey,
        value: { passengerKey, price, ssrKey: `${ssrCode} ${journeyKey} ${passengerKey}` },
      })),
    }));
  const ssrAvailability = { journeySsrs: ['out', 'back'].map((journeyKey) => ({ journeyKey, ssrs: ssrsOn(journeyKey) })), segmentSsrs: [] };
  // Must come before the first `inject`, since the test module can't be configured once it has
  // been instantiated.
  TestBed.configureTestingModule({
    providers: [BagsService, new TestFlags({ [FeatureFlag.BagsRedesign]: variant }).provider, provideRouter([])],
  });
  const bags = TestBed.inject(BagsService);
  // Using one booking for both states means that nothing has been changed since it was committed.
  const bookings = { stateBooking: booking, committedBooking: booking };
  const journeyPaxBags = getBagsToShow({
    ...bookings,
    offers: ssrAvailability,
    factors: {},
    journeyKeys: ['out', 'back'],
    canRemove: () => true,
    isTravelPro: false,
  });
  bags.setupBags({
    ...bookings,
    flow: Flows.NewBooking,
    guests: passengers,
    ssrAvailability,
    factors: {},
    journeyPaxBags,
    oldBagFees: 0,
  });
  // Counts for the outbound and return journeys, over all guests: `[4, 0]` is two bags for each of
  // two guests on the way out.
  const checked = () => ['out', 'back'].map((journeyKey) => bags.getCheckedSelectedCount(journeyKey));
  return { bags, booking, passengers, checked };
}

/** Finds elements by their text and presses them. */
const handsOn = (fixture: { nativeElement: unknown; whenStable(): Promise<unknown> }) => {
  const element = fixture.nativeElement as HTMLElement;
  // Waits until the view has settled, so that the next check sees the result. A missing target
  // makes the test fail here with a TypeError.
  const press = async (target: Element | null | undefined) => {
    (target as HTMLElement).click();
    await fixture.whenStable();
  };
  // Matches the whole aria-label or a part of the text and takes the first hit. Returns undefined
  // if there is none, which a test below uses to show that a button is absent.
  const button = (text: string, within: Element = element) =>
    [...within.querySelectorAll('button')].find((each) => each.ariaLabel === text || shownText(each).includes(text));
  // Needs the exact label text, and throws if no label has it.
  const switchOf = (label: string, within: Element = element) =>
    [...within.querySelectorAll('label')].find((each) => shownText(each) === label)!.querySelector('input')!;
  return { element, press, button, switchOf, text: () => shownText(element) };
};

describe('bags by journey', () => {
  // The cards follow the page: carry-on and checked bags of the outbound journey come first, so
  // index 1 is its checked bags and index 3 those of the return journey.
  async function open(variant?: number, prices?: Record<string, number>) {
    const started = start(variant, prices);
    const fixture = TestBed.createComponent(BaggageSelectV2Component, {
      bindings: [inputBinding('journeys', () => started.booking.journeys), inputBinding('passengers', () => started.passengers)],
    });
    await fixture.whenStable();
    const hands = handsOn(fixture);
    return { ...started, ...hands, cards: [...hands.element.querySelectorAll<HTMLElement>('shared-baggage-card')] };
  }

  it('lets all guests together choose up to the bags on sale, and offers no choice of included ones', async () => {
    const { cards, press, button, checked, text } = await open();
    expect(shownText(cards[0]!)).toMatch(/^Carry-on Bag · Included \S+ x \S+ x \S+$/);
    expect(text()).not.toContain('Total');
    // Each press adds a bag for both guests. The third changes nothing, because only two bags are
    // on sale: 2 guests × 2 bags = 4.
    for (let i = 0; i < 3; i++) await press(button('Increase', cards[1]));
    expect(checked()).toEqual([4, 0]);
    expect(text()).toMatch(/3rd Bag Not Available 2 .* Checked Bags: 4 Total: \$180 Apply .* 1st Bag \$40 per Guest 0/);
  });

  it('says how many bags are free beside those that cost something', async () => {
    // With the first bag at 0, one press leads to the second: 2 × $50 = $100 to pay, beside two
    // free ones.
    const { cards, press, button, text, booking } = await open(1, { ...PRICES, CB1: 0 });
    await press(button('Increase', cards[1]));
    expect(text()).toContain('Checked Bags: 2 + 2 Free Total: $100');
    // A separate component shows the same choice, because both share the service of this test
    // module.
    const total = TestBed.createComponent(BagsBreakdownComponent, { bindings: [inputBinding('journeys', () => booking.journeys)] });
    await total.whenStable();
    expect(shownText(total.nativeElement as HTMLElement)).toBe('Depart: 2 Checked + 2 Free $100');
  });

  it('lets each guest choose separately, and can give all guests the same bags as the one with the most', async () => {
    const { cards, press, button, switchOf, checked } = await open();
    const all = () => switchOf('Apply bag selection for all Guests', cards[1]);
    // Turns the common choice off, after which the card lists the guests by name.
    await press(all());
    expect(shownText(cards[1]!)).toMatch(/Ada Kline .* Ben Kline/);
    await press(button('Increase', cards[1]!.querySelector('[aria-label="Ben Kline"]')!));
    expect([checked(), all().checked]).toEqual([[1, 0], false]);
    // Ben has one bag and Ada none, so matching raises Ada to one instead of taking Ben's away.
    await press(all());
    expect([checked(), all().checked]).toEqual([[2, 0], true]);
  });

  it('copies outbound bags to the return journey, but never the other way round', async () => {
    const { cards, press, button, switchOf, checked } = await open();
    await press(switchOf('Apply selection to return flight'));
    await press(button('Increase', cards[1]));
    expect(checked()).toEqual([2, 2]);
    // Changes the return journey directly: its count rises from 2 to 4 while the outbound one
    // stays at 2.
    await press(button('Increase', cards[3]));
    expect(checked()).toEqual([2, 4]);
  });

  it('shows a separate button for each bag in variant 2', async () => {
    const { cards, press, button, checked } = await open(2);
    expect(shownText(cards[1]!)).toMatch(/1st Bag \$40 2nd Bag \$50 3rd Bag Not Available/);
    // The included carry-on has no button at all, whereas the bag that isn't for sale has a
    // disabled one.
    expect([button('1st Bag', cards[0]), button('3rd Bag', cards[1])!.disabled]).toEqual([undefined, true]);
    // Choosing the second bag includes the first, so two guests get four bags.
    await press(button('2nd Bag', cards[1]));
    expect(checked()).toEqual([4, 0]);
  });
});

it('shows one guest at a time, whose return journey copies the outbound bags until changed directly', async () => {
  const { booking, passengers, checked } = start(0);
  let journey = booking.journeys[0]!;
  const fixture = TestBed.createComponent(BagsByGuest);
  // Sets the inputs again on each call, because reassigning `journey` alone wouldn't reach the
  // component.
  const show = async () => {
    fixture.componentRef.setInput('booking', booking);
    fixture.componentRef.setInput('passengers', passengers);
    fixture.componentRef.setInput('journey', journey);
    await fixture.whenStable();
  };
  await show();
  const { press, button, switchOf, text, element } = handsOn(fixture);
  const match = () => switchOf('Apply Bag Selections to Return Flight').checked;
  expect(text()).toMatch(/Carry-On Bag · Included .* Checked Bag .* Add 1st Bag - \$40 .* 3rd Bag Not Available/);
  // Ada gets both bags on both journeys: 2 × (40 + 50) = 180.
  await press(button('Add 2nd Bag'));
  expect(checked()).toEqual([2, 2]);
  expect(text()).toContain('Total added (2x Roundtrip): $180');
  journey = booking.journeys[1]!;
  await show();
  // The first bag is already chosen here, so pressing it removes it together with the second,
  // which depends on it. The outbound bags stay, and the switch goes off.
  await press(button('Add 1st Bag'));
  expect([checked(), match()]).toEqual([[2, 0], false]);

  const picker = element.querySelector('select')!;
  // Setting the value from code fires no event, so the change has to be dispatched by hand.
  picker.value = 'guest 1';
  picker.dispatchEvent(new Event('change'));
  await fixture.whenStable();
  expect(text()).toMatch(/^Ben Kline Guest 2/);
  // The switch belongs to each guest: Ben's is still on although Ada's has gone off.
  expect(match()).toBe(true);
});

it('begins with the guest whose bags the traveller wants to change', async () => {
  const { booking, passengers } = start(0);
  const fixture = TestBed.createComponent(BagsByGuest);
  const inputs = { booking, passengers, journey: booking.journeys[0], firstGuest: 'guest 1' };
  // All inputs are set before the first rendering, so the picker starts with Ben, whose key counts
  // from 0.
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  expect(handsOn(fixture).text()).toMatch(/^Ben Kline Guest 2/);
});

// Numbers ending in 11 or 13 take "th" although 21 takes "st", and what isn't a number comes back
// unchanged.
it.each([
  [1, '1st'],
  [2, '2nd'],
  [3, '3rd'],
  [11, '11th'],
  [13, '13th'],
  [21, '21st'],
  [111, '111th'],
  [0, '0th'],
  ['x', 'x'],
])('formats %s as %s', (number, text) => expect(ordinal(number)).toBe(text));

// The key holds a position counted from 0 and a type, so `1!CHD` becomes "Child Guest 2". An
// unknown type leaves only the number, and a key without this form gives an empty title.
it.each([
  ['0!ADT', 'Adult Guest 1'],
  ['1!CHD', 'Child Guest 2'],
  ['2!XYZ', 'Guest 3'],
  ['nobody', ''],
])('derives the title of an unnamed guest from the key: %s becomes "%s"', (key, title) =>
  expect(guestTitle(btoa(key).replaceAll('=', '-'), [])).toBe(title),
);
