/*
 * Covers the day count and the town text on their own, then the whole card against a stubbed cart.
 * The helper show renders the card and returns handles: calls, events and told record what reached
 * the cart, the parent and the traveller, while removed and the add function let a test decide
 * when the cart answers. Unless a test gives the car times of its own, the rental runs three days
 * from June 14, so the expected daily prices are about a third of the totals.
 */
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { BehaviorSubject, NEVER, of, Subject, throwError } from 'rxjs';
import { describe } from 'vitest';
import { shownText } from '../../../../testing/shown-text';
import { StoreService } from '../../../core/state/store-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import type { CarAvailabilityItem } from '../../api/car-availability';
import { TravelCommerceAction } from '../../api/order-codes';
import type { Car, CarRentalOffer } from '../car-offers';
import { offerOfOrderItem } from '../car-offers';
import { TravelCommerceService } from '../travel-commerce-service';
import { getNumberOfDays } from './car-prices';
import { CarRentalCard } from './car-rental-card';
import { rentalCarAddress } from './rental-car-address';

// Hours are cut to whole ones before the remainder is tested. At 11:29 on June 17 it is 73 hours,
// so 73 % 24 = 1 adds nothing to the three days; at 11:30 it is 74, and the remainder 2 adds a
// fourth. A rental of one hour still costs a full day.
it.each([
  ['2025-06-17T09:30:00', 3],
  ['2025-06-17T10:30:00', 3],
  ['2025-06-17T11:29:00', 3],
  ['2025-06-17T11:30:00', 4],
  ['2025-06-15T10:30:00', 1],
  ['2025-06-15T11:30:00', 2],
  ['2025-06-14T10:30:00', 1],
])('charges a rental from June 14, 9:30, to %s as %i days', (dropOff, days) => {
  expect(getNumberOfDays('2025-06-14T09:30:00', dropOff)).toBe(days);
});

// Noon to 2 PM the next day is 26 hours on the wall clock, so one day and a remainder of 2 make
// two. Only 25 hours really pass, which would give one day if the device's time zone were used.
it('counts the days in local time, even when the device’s clock changes', () => {
  vi.stubEnv('TZ', 'America/New_York');
  // New York loses an hour that night.
  expect(getNumberOfDays('2026-03-07T12:00:00', '2026-03-08T14:00:00')).toBe(2);
  vi.unstubAllEnvs();
});

// A state of blanks counts as missing, so Nassau falls back to its country. Without a city nothing
// is written, even if the state is known.
it.each([
  [{ city: ' Tampa ', stateCode: 'FL', countryCode: 'US' }, 'Tampa, FL'],
  [{ city: 'Nassau', stateCode: ' ', countryCode: 'BS' }, 'Nassau, BS'],
  [{ city: 'Tampa' }, 'Tampa'],
  [{ stateCode: 'FL' }, ''],
  [null, ''],
])('formats the town of %o as "%s"', (town, text) => {
  expect(rentalCarAddress(town)).toBe(text);
});

/**
 * The provider code doubles as the key, by which the discounts are matched, and as the first half
 * of the item id.
 */
const aCar = (providerCode: string, maxPrice: number): CarAvailabilityItem => ({
  key: providerCode,
  itemId: `${providerCode}|ECAR`,
  providerCode,
  maxPrice,
});
/**
 * The odd cents make the rounding visible: 89.01 is shown as $90, and 89.01 / 3 = 29.67 as $30 a
 * day.
 */
const [budget, avis] = [aCar('ZD', 89.01), aCar('ZI', 1200)];
const offer: CarRentalOffer = { key: 'economy', category: 'ZD|ECAR', budgetAvailability: budget, avisAvailability: avis };

interface Cart {
  add?: (car: Car) => Observable<unknown>;
  /**
   * The car to remove before another is added, while selected is the one displayed as chosen. The
   * stub doesn't link the two, so a test sets just the one it needs.
   */
  inCart?: Car;
  selected?: Car;
}

async function show({ add = () => of(null), inCart, selected }: Cart = {}, inputs: Record<string, unknown> = {}) {
  const calls: string[] = [];
  // Stays silent until a test emits, so that the state during a removal can be observed.
  const removed = new Subject<null>();
  const cart = {
    selectedCar$: new BehaviorSubject<Car | null>(selected ?? null),
    rentalCarLoading$: new BehaviorSubject(false),
    carDriver$: of(null),
    carPersonalization$: of([{ title: 'GPS Navigation', code: '0-13', price: '$12.99' }]),
    carRentalLocationInfo$: of(null),
    carInCart: inCart,
    addCarToCart: (car: Car) => {
      calls.push(`add ${car.providerCode}`);
      return add(car);
    },
    removeCarFromCart: (car: Car) => {
      calls.push(`remove ${car.providerCode}`);
      return removed;
    },
  };
  const told: string[] = [];
  const events: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      { provide: TravelCommerceService, useValue: cart },
      { provide: NotificationService, useValue: { showNotification: (text: string) => told.push(text) } },
    ],
  });
  // A test's inputs come last, and replace the defaults of the same name.
  const all = { car: offer, startDate: '2025-06-14T09:30:00', endDate: '2025-06-17T09:30:00', ...inputs };
  const fixture = TestBed.createComponent(CarRentalCard, {
    bindings: [
      ...Object.entries(all).map(([name, value]) => inputBinding(name, () => value)),
      ...['carAdded', 'carRemoved'].map((name) => outputBinding(name, () => events.push(name))),
    ],
  });
  await fixture.whenStable();
  const root = fixture.nativeElement as HTMLElement;
  const buttons = () => [...root.querySelectorAll('button')];
  // Finds a button by part of its label for screen readers, and waits until the card has rendered
  // the effect of the click.
  const press = async (name: string) => {
    buttons()
      .find(({ ariaLabel }) => ariaLabel?.includes(name))!
      .click();
    await fixture.whenStable();
  };
  // Joins line breaks and indentation into single spaces, so that expected texts fit on one line.
  const text = () => root.textContent.replace(/\s+/g, ' ');
  return { fixture, cart, calls, told, events, removed, buttons, press, text };
}

describe('the card of a rental car', () => {
  it('rounds prices up, and strikes through the higher price unless it looks the same', async () => {
    const discounts = [
      { key: 'ZD', discount: 10.5 },
      { key: 'ZI', discount: 0 },
    ];
    const { text } = await show({}, { discounts });
    // 89.01 + 10.5 = 99.51 rounds up to $100, which differs from $90 and is struck through. Avis's
    // discount of 0 gives $1,200 twice, so no earlier price appears.
    expect(text()).toContain('$30 / Day Total: was $100, now $90');
    expect(text()).toContain('$400 / Day Total: $1,200 Select');
  });

  it('adds one car at a time, after removing the one in the cart', async () => {
    const added = new Subject<null>();
    const { press, calls, removed, events, told } = await show({ inCart: avis, add: () => added });
    await press('Select: Economy from Budget');
    // The removal is still pending, so a second press must not start another one.
    await press('Select: Economy from Budget');
    expect(calls).toEqual(['remove ZI']);

    // This emission starts the adding, but the success message has to wait for the add itself.
    removed.next(null);
    removed.complete();
    expect(calls).toEqual(['remove ZI', 'add ZD']);
    expect(told).toEqual([]);

    added.next(null);
    added.complete();
    expect(events).toEqual(['carRemoved', 'carAdded']);
    expect(told).toEqual(['Qira. Your car rental has been added.']);
  });

  it('shows an error when a car couldn’t be added, and offers both again', async () => {
    const { press, told, buttons, events } = await show({ add: () => throwError(() => new Error('no quote')) });
    await press('Avis');
    expect(told).toEqual(['An error occurred while adding your car. Please try again later.']);
    expect(events).toEqual([]);
    // An attempt narrows the card to the pressed company, so the return of both buttons shows that
    // the failure has ended it.
    expect(buttons().map(({ disabled }) => disabled)).toEqual([false, false]);
  });

  it('shows only the chosen company with the car’s details, and removes exactly that car', async () => {
    // The car has another key than the offer's, and the card must still recognise it as its own.
    const selected = { ...avis, key: 'in the order' };
    const { text, press, calls, buttons, fixture, cart } = await show({ selected });
    expect(text()).not.toContain('$30 / Day');
    expect(text()).toContain('*Required');
    expect(text()).toContain('GPS Navigation - $13');
    expect(buttons().some(({ ariaLabel }) => ariaLabel === 'Edit driver information')).toBe(true);
    await press('Remove From Booking');
    expect(calls).toEqual(['remove ZI']);

    // A booked car is paid for, and keeps its driver.
    expect(text()).toContain('Proceed to checkout');
    cart.selectedCar$.next({ ...selected, orderItemCommitAction: TravelCommerceAction.None, providerConfirmationNumber: 'A1' });
    await fixture.whenStable();
    expect(buttons().some(({ ariaLabel }) => ariaLabel === 'Edit driver information')).toBe(false);
    expect(text()).not.toContain('Proceed to checkout');
  });

  it.each<[string, Car]>([
    ['just now', { ...avis, maxPrice: 1500 }],
    ['before a reload', { ...avis, maxPrice: undefined, discountedListPrice: 1400, taxTotal: 60, feeTotal: 40 }],
  ])('shows the price at which the car was added %s, not the one that was offered', async (_, selected) => {
    // Copying through JSON drops the undefined maxPrice. The price then comes from the order's
    // parts, 1400 + 60 + 40 = 1500, which is $500 a day. The discount of 100 belongs to the
    // offered $1,200 and must not show.
    const { text } = await show({ selected: JSON.parse(JSON.stringify(selected)) as Car }, { discounts: [{ key: 'ZI', discount: 100 }] });
    expect(text()).toContain('$500 / Day Total: $1,500 Remove From Booking');
  });

  describe('for other times than those searched for', () => {
    const { None, Create } = TravelCommerceAction;
    const inOrder = (orderItemCommitAction: TravelCommerceAction, ...times: string[]) => ({
      ...avis,
      discountedListPrice: 1200,
      orderItemCommitAction,
      orderItemLocationList: times.map((usageDate) => ({ usageDate })),
    });
    // From June 10 to June 16 at the same hour is 144 hours, or six days, so $1,200 comes to $200
    // a day instead of $400 for the three days searched for.
    const week = ['2025-06-10T17:30:00', '2025-06-16T17:30:00'];

    // In the first case nothing is selected, and the times come from the offer made out of the
    // order item. The last car is still to be created in the order, so it reads Selected, not
    // Booked.
    it.each<[string, CarRentalOffer, Car | undefined, string]>([
      ['a paid car that can be taken back', offerOfOrderItem(inOrder(None, ...week)), undefined, 'Booked for Tue, Jun 10 - Mon, Jun 16'],
      ['a paid car', offer, inOrder(None, ...week), 'Booked for Tue, Jun 10 - Mon, Jun 16'],
      ['a new car', offer, inOrder(Create, ...week), 'Selected for Tue, Jun 10 - Mon, Jun 16'],
    ])('shows the days of %s, and its price per day for them', async (_, car, selected, days) => {
      const { text, buttons } = await show({ selected }, { car });
      expect(text()).toContain(`${days}$200 / Day Total: $1,200`);
      expect(buttons()[0]!.ariaLabel).toMatch(new RegExp(`Economy from Avis, ${days}$`));
    });

    // Both rentals run from June 14 to June 17, so the dates alone would read just like the
    // search.
    it('shows the hours too if the days are the same', async () => {
      const { text } = await show({ selected: inOrder(None, '2025-06-14T09:30:00', '2025-06-17T22:00:00') });
      expect(text()).toContain('Booked for Sat, Jun 14, 9:30 AM - Tue, Jun 17, 10:00 PM');
    });

    // One time lacks its seconds, the other has milliseconds and a Z. As raw text they differ from
    // the search, but once formatted they must read the same.
    it('says nothing about the times that the traveller has searched for, however the rental company writes them', async () => {
      const { text } = await show({ selected: inOrder(None, '2025-06-14T09:30', '2025-06-17T09:30:00.000Z') });
      expect(text()).not.toContain(' for ');
    });
  });

  it('shows which part of the chosen car’s price is paid with the trip, and which at the rental desk', async () => {
    const selected = { ...avis, discountedListPrice: 1100, taxTotal: 60, feeTotal: 40 };
    const { text, fixture } = await show({ selected });
    expect(text()).not.toContain('Due');
    // Only the order tells the parts: of 1100 + 60 + 40 = 1200, 1160 is charged now, which leaves
    // 40 for the desk.
    const order = { orderItemList: [{ ...selected, orderItemCommitAction: TravelCommerceAction.Create, totalNow: 1160 }] };
    TestBed.inject(StoreService).travelCommerceOrderSubject.next(order);
    await fixture.whenStable();
    expect(shownText(fixture.nativeElement as HTMLElement)).toContain(
      'Total: $1,200 Paid With Your Trip: $1,160.00 Due at the Rental Desk: $40.00',
    );
  });

  it('is disabled while the chosen car is on another card', async () => {
    // The company matches but the item id doesn't, so the card still shows both offers, yet
    // neither can be pressed.
    const { buttons } = await show({ selected: { ...avis, itemId: 'ZI|MVAR' } });
    expect(buttons().map(({ disabled }) => disabled)).toEqual([true, true]);
  });

  it('passes the car to the override instead of adding it', async () => {
    const clicked = vi.fn<(car: CarAvailabilityItem) => void>();
    // An add that never answers would still be recorded in calls, so the empty list proves that
    // the cart wasn't asked.
    const { press, calls, told } = await show({ add: () => NEVER }, { carClickedOverride: clicked });
    await press('Budget');
    expect(clicked).toHaveBeenCalledExactlyOnceWith(budget);
    expect([calls, told]).toEqual([[], []]);
  });
});
