/*
 * Tests renting a car alongside a flight booking, with the app's real services from TestBed
 * running against a simulated airline. Each test begins with start(), which sells a trip, names
 * its guests and initialises the car service; tests about paid cars go on through buyWithCar(),
 * which syncs, commits and reopens the booking. The state lives in the store's subjects and in the
 * injected services, so tests imitate a reload, a new session or a discarded trip by overwriting
 * or clearing parts of it. A changed car reaches the booking's balance only after a sync followed
 * by a fresh read of the booking, and many tests repeat that order.
 */
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { filter, firstValueFrom, lastValueFrom, of, take, tap, throwError, toArray } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { nameGuests } from '../../../testing/name-guests';
import { sellTrip } from '../../../testing/sell-trip';
import { signIn, signOut } from '../../../testing/sign-in';
import { NavApiService } from '../../core/api/nav-api-service';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { OrderItemType } from '../../core/model/booking/purchase';
import { addAmounts } from '../../core/model/money/amounts';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import type { CarAvailability, CarAvailabilityItem } from '../api/car-availability';
import { TravelCommerceAction } from '../api/order-codes';
import { TcItemsService } from '../api/tc-items-service';
import { TcOrderService } from '../api/tc-order-service';
import type { TcAnswer } from '../api/tc-request';
import { CarCancelService } from './car-cancel-service';
import { CarCart } from './car-cart';
import type { CarRentalOffer } from './car-offers';
import { CarState } from './car-state';
import { TravelCommerceService } from './travel-commerce-service';

/**
 * An offer carries its car under one of two properties, and the first wins if both are filled. The
 * assertion only quiets the compiler: an offer with neither would yield undefined.
 */
const carOf = ({ budgetAvailability, avisAvailability }: CarRentalOffer) => (budgetAvailability ?? avisAvailability)!;

/** A trip for two from Denver to Las Vegas by default, with the cars on offer there. */
async function start(wish: Parameters<typeof sellTrip>[0] = {}) {
  const airline = new TestAirline();
  // Lets commit() finish quickly: polling starts without a delay, repeats every 20 ms and may go
  // on for 5 seconds.
  airline.environment.kvqConfig.bookingCommitPollSettings = {
    maxPollDurationMilliseconds: 5000,
    startPollDelayMilliseconds: 0,
    pollIntervalMilliseconds: 20,
  };
  const toasts: string[] = [];
  // Plain notifications are recorded so that tests can compare the whole list, which also proves
  // that nothing else was said. Sticky ones are not recorded. The void operator discards the new
  // length that push returns, so the promise resolves to undefined.
  const notifications = {
    showNotification: (text: string) => Promise.resolve(void toasts.push(text)),
    showSticky: () => Promise.resolve({ toastId: 1 }),
    dismiss: vi.fn(),
  };
  // Has to come before the first inject(), because TestBed can't be configured once its injector
  // exists. With this stub, every feature flag is off.
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      { provide: FeatureFlagService, useValue: { isEnabledSync: () => false } },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: notifications },
    ],
  });
  const [cars, store] = [TestBed.inject(TravelCommerceService), TestBed.inject(StoreService)];
  let offers: CarRentalOffer[] = [];
  let isSupported = false;
  // These subscriptions stay open for the whole test and overwrite the two locals. They start
  // before the trip is sold, so no later result is missed.
  cars.tcAvailability$.subscribe((found) => (offers = found));
  cars.isTcCarsSupported$.subscribe((is) => (isSupported = is));
  await sellTrip(wish);
  await nameGuests();
  // serviceInitialized$ must be read after the call to initialize(): each run has its own stream,
  // and one taken earlier would report the previous run.
  const initialize = async () => {
    cars.initialize();
    return firstValueFrom(cars.serviceInitialized$);
  };
  await initialize();
  return {
    airline,
    cars,
    store,
    toasts,
    initialize,
    // Functions rather than values, because the locals are replaced with each new result; a plain
    // property would freeze what was known when start() returned.
    offers: () => offers,
    isSupported: () => isSupported,
    // The default is evaluated at each call, so it takes the first offer of that moment. Without
    // offers it throws, and a test that expects none has to pass a car.
    add: (car: CarAvailabilityItem = carOf(offers[0]!)) => firstValueFrom(cars.addCarToCart(car)),
    // An order that isn't known counts as one without cars. The filter looks only at the type, so
    // cancelled cars are included, too.
    carsInOrder: () =>
      (store.travelCommerceOrderSubject.value?.orderItemList ?? []).filter((item) => item.itemTypeCode === OrderItemType.CAR),
    chosen: () => firstValueFrom(cars.selectedCar$),
    // Counts over the whole test, not since the last look, so an empty list means that nothing has
    // been deleted at all.
    deletions: async () => (await airline.calls()).filter(({ method }) => method === 'DELETE'),
  };
}

/**
 * Derived from start(), so that the helpers below follow whatever it returns.
 */
type Start = Awaited<ReturnType<typeof start>>;

/** Buys the trip with the first car, and opens it again for a change. */
async function buyWithCar(trip: Start) {
  await trip.add();
  // The booking has to take over the car before it is committed, or the balance paid in commit()
  // would lack the car's price.
  await firstValueFrom(trip.cars.syncTravelCommerceOrder());
  await commit();
  // Drops the local order, so that takeUp() has to read the paid car again instead of reusing the
  // object from before the purchase.
  await firstValueFrom(trip.cars.clearOrderData());
  return takeUp(trip);
}

/**
 * Pays exactly what is due after a fresh read of the booking. A balance of 250 gives one payment
 * of 250; a balance of 0 or of -80, as after cancelling a car, gives an empty list, and the commit
 * goes through without a payment.
 */
async function commit() {
  const { data } = await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
  const { balanceDue: amount } = data!.booking!.breakdown!;
  const payment = { paymentMethodCode: 'VI', amount, currencyCode: 'USD', installments: 1, paymentFields: { ACCTNO: '4111111111111111' } };
  await firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed(amount > 0 ? [payment] : []));
}

/**
 * Opens the committed booking as a returning traveller would. It needs a booking with a record
 * locator in the store, and it looks it up by the last name that the guests have by default, so it
 * doesn't suit a trip whose guests were renamed.
 */
async function takeUp(trip: Start) {
  const { recordLocator } = trip.store.snapshot().booking!;
  const request = { recordLocator: recordLocator!, lastName: 'Kline' };
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking(request));
  const { data } = await firstValueFrom(TestBed.inject(BookingDataService).getBooking(request));
  const committed = data!.booking!;
  // The cancel service and the price baseline get the committed booking before the cars are
  // initialised. From then on an untouched paid car makes a difference of 0, not its full price.
  await firstValueFrom(TestBed.inject(CarCancelService).initializeService(committed));
  trip.cars.setPreviousCarPrice(committed);
  await trip.initialize();
  return committed;
}

it('rents a car to a guest, and adds its price to the booking', async () => {
  const { airline, cars, store, add, carsInOrder, chosen, offers } = await start();
  // The balance before there is any car, to which the sums below are compared.
  const flight = store.snapshot().booking!.breakdown!.balanceDue;
  const car = carOf(offers()[0]!);
  await add(car);
  // Compares identity: if the quote confirms the price, the chosen car is the very object from the
  // offers. The next test shows that a changed price yields a copy.
  expect(await chosen()).toBe(car);
  const [item] = carsInOrder();
  expect(item!.orderItemParticipantList).toMatchObject([{ firstName: 'Ada', lastName: 'Kline', birthDate: '1990-04-01', isPrimary: true }]);
  expect(store.travelCommerceOrderSubject.value!.orderCustomer).toMatchObject({ emailAddress: 'ada@example.com', countryCode: 'US' });
  // The flight sent along is the last segment of the outbound journey, the one that lands where
  // the car is picked up. With two segments it is the second one's number, not the first's.
  const [parameters] = await airline.calls('v1/order/parameters');
  const { segments } = store.snapshot().booking!.journeys[0]!;
  expect(parameters!.body).toMatchObject([
    { parameterValueRequestList: [{ value: 'Q3' }, { value: segments.at(-1)!.identifier!.identifier }] },
  ]);
  expect(await firstValueFrom(cars.carPersonalization$)).toEqual([
    { code: '0-13', title: 'GPS Navigation', price: '$12.99' },
    { code: '0-109', title: 'Additional Driver', price: '$13.00' },
    { code: '0-110', title: 'Roadside Assistance', price: '$6.99' },
  ]);

  // The order is ahead from the moment a car changes until the booking has taken over the change.
  // Here that means true after adding, false after the sync, and true again after the removal
  // further down.
  expect(cars.isOrderAhead).toBe(true);
  await firstValueFrom(cars.syncTravelCommerceOrder());
  expect(cars.isOrderAhead).toBe(false);
  await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
  // toBe allows no rounding difference, so the sum is made with the app's own addition: a plain +
  // turns 0.1 and 0.2 into 0.30000000000000004.
  expect(store.snapshot().booking!.breakdown!.balanceDue).toBe(addAmounts(flight, car.maxPrice!));
  expect(cars.totalDue()).toBe(car.maxPrice);

  // If the traveller goes back and removes the car, the booking still charges for it until it takes over the change.
  await firstValueFrom(cars.removeCarFromCart(car));
  expect([await chosen(), cars.isOrderAhead]).toEqual([null, true]);
  await firstValueFrom(cars.syncTravelCommerceOrder());
  await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
  expect(store.snapshot().booking!.breakdown!.balanceDue).toBe(flight);
});

it('says the new price of a car that has become more expensive since the search, and charges that', async () => {
  const { store, toasts, offers, add, chosen } = await start();
  // The test airline quotes this car at more than its search price, and the first expectation
  // makes sure of that before the message is checked.
  const car = carOf(offers().find(({ category }) => category?.endsWith('STAR'))!);
  await add(car);
  const { totalNow: price } = store.travelCommerceOrderSubject.value!;
  expect(price).toBeGreaterThan(car.maxPrice!);
  expect(toasts).toEqual([`Your rental car now costs $${price!.toFixed(2)} instead of $${car.maxPrice!.toFixed(2)}.`]);
  // The offer itself keeps its old price; the chosen car is a copy that differs only in maxPrice.
  // That is why the message can still name both amounts.
  expect(await chosen()).toEqual({ ...car, maxPrice: price });
});

it.each([
  ['a new booking', false],
  ['a paid one', true],
])('knows what the car of %s adds before the order has been read', async (_, isPaid) => {
  const trip = await start();
  const { cars, store, add, offers } = trip;
  if (isPaid) await buyWithCar(trip);
  else await add();
  await firstValueFrom(cars.syncTravelCommerceOrder());
  await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
  // Without the order, the difference has to come from the booking and the price paid before. For
  // a car at 100, a new booking gives 100, while a paid one gives 100 - 100 = 0.
  store.travelCommerceOrderSubject.next(null);
  expect(await firstValueFrom(cars.carPriceDifference$)).toBe(isPaid ? 0 : carOf(offers()[0]!).maxPrice);
});

it('reports how each initialisation ended, even to late subscribers', async () => {
  const { airline, cars } = await start();
  // Kept from the first run on purpose: it must still end with true after the second run has
  // failed, so a new run may not reuse the old stream.
  const first$ = cars.serviceInitialized$;
  await airline.trouble({ operation: 'v1/items/available', status: 500 });
  cars.initialize();
  // lastValueFrom waits for the stream to complete, so this also proves that a finished run closes
  // its stream.
  expect(await lastValueFrom(first$)).toBe(true);
  const second$ = cars.serviceInitialized$;
  // Both reads subscribe separately, and the second one comes after the result is known, so the
  // stream has to replay it. A failed run emits false and doesn't raise an error.
  expect([await firstValueFrom(second$), await firstValueFrom(second$)]).toEqual([false, false]);
});

it('offers no cars where there are none, and still finishes', async () => {
  const { initialize, isSupported, store } = await start();
  expect(isSupported()).toBe(true);
  const booking = store.snapshot().booking!;
  const [journey] = booking.journeys;
  // Two ways to have no cars: a single journey to a destination where none are rented, and a
  // return that starts from another city than the one flown to, so that the car couldn't be
  // brought back in time for it.
  const elsewhere = { ...journey!, designator: { ...journey!.designator, destination: 'KIN' } };
  const [there, back] = [journey!, { ...journey!, designator: { ...journey!.designator, origin: 'SEA' } }];
  for (const journeys of [[elsewhere], [there, back]]) {
    // This test is about the store's contents, not how they got there.

    store.bookingSubject.next({ ...booking, journeys });
    // Having no cars is a regular result: the initialisation still reports true, and only
    // isSupported() turns false.
    expect([await initialize(), isSupported()]).toEqual([true, false]);
  }
});

describe('a car that can’t be added', () => {
  // The last column is the number of DELETE calls expected. The quote comes before the car is put
  // into the order, so its failure leaves nothing to undo; the driver comes after it, so the car
  // has to be taken out again with one call.
  it.each([
    ['the driver is refused', { operation: 'v1/order/parameters', status: 500 }, 1],
    ['it is no longer available', { operation: 'v1/items/quote', status: 500 }, 0],
  ])('leaves nothing behind when %s', async (_, trouble, deleted) => {
    const { airline, add, carsInOrder, chosen, deletions, cars } = await start();
    await airline.trouble(trouble);
    await expect(add()).rejects.toThrow();
    expect([carsInOrder(), await chosen(), (await deletions()).length]).toEqual([[], null, deleted]);
    // The loading flag has to be reset on failure as well, or the page would stay busy.
    expect(await firstValueFrom(cars.rentalCarLoading$)).toBe(false);
  });

  it('doesn’t remove the paid car with it', async () => {
    const trip = await start();
    await buyWithCar(trip);
    const { airline, carsInOrder, deletions, offers, add, chosen } = trip;
    // Must differ from the paid car, because adding that one again means taking it back, not
    // choosing a new one.
    const other = offers()
      .map(carOf)
      .find(({ itemId }) => itemId !== carsInOrder()[0]!.itemId)!;
    await airline.trouble({ operation: 'v1/items/quote', status: 500 });
    await expect(add(other)).rejects.toThrow();
    // Cleaning up after the failed car must not reach the paid one, which sits in the same order.
    expect(await deletions()).toEqual([]);
    expect(await chosen()).toBe(carsInOrder()[0]);
  });
});

it('adds a car once, even if the answer is lost and the button is pressed twice', async () => {
  const { airline, add, carsInOrder } = await start();
  // The car does arrive in the order, but the app doesn't get the answer. A blind second attempt
  // would therefore add it twice.
  await airline.trouble({ operation: 'v1/order/items', lost: true });
  // Both calls start before either has finished. The second must join the first: both resolve, yet
  // there is a single quote and a single car.
  await Promise.all([add(), add()]);
  expect(carsInOrder()).toHaveLength(1);
  expect(await airline.calls('v1/items/quote')).toHaveLength(1);
});

// Both cases follow the driver through several cars. In the second one the driver is also dropped
// from memory, so it has to come back from the order.
it.each(['', 'after a reload'])('rents the next car to the driver whom the traveller has named, too %s', async (reloaded) => {
  const { cars, add, carsInOrder, initialize, offers, store } = await start();
  const [first, second] = offers().map(carOf);
  const driver = async () => (await firstValueFrom(cars.carDriver$))?.firstName;
  // Adding and removing a car leaves a driver chosen by the app, here the first guest. The driver
  // named below has to replace that choice.
  const choose = async (car: CarAvailabilityItem) => {
    await add(car);
    await firstValueFrom(cars.removeCarFromCart(car));
  };
  await choose(first!);
  await initialize();
  expect(await driver()).toBe('Ada');
  cars.setCarDriver({ firstName: 'Zoe', lastName: 'Lind', birthDate: '1980-01-01', emailAddress: 'zoe@lind.example' });
  // A log-out that was refused leaves the traveller signed in, so the named driver has to survive
  // it. An event without this value, as in the test about two accounts, makes the service forget
  // the driver.
  store.onLogOutSubject.next('refused');
  await add(second);
  // Imitates the reload while the second car is still in the order, since that is where the name
  // can be read from. Once that car is removed, the driver must already be known again.
  if (reloaded) TestBed.inject(CarState).forgetDriver();
  await initialize();
  await firstValueFrom(cars.removeCarFromCart(second!));
  await initialize();
  await add(first);
  expect([await driver(), carsInOrder()[0]!.orderItemParticipantList![0]!.firstName]).toEqual(['Zoe', 'Zoe']);
  // The driver belongs to the booking, so a reset has to drop it along with the rest.
  await firstValueFrom(TestBed.inject(BookingResetService).resetBooking());
  expect(await driver()).toBeUndefined();
});

/**
 * Isn't one of the guests. The test below compares with this object by identity, so its table has
 * to pass the constant itself and not a copy.
 */
const ZOE = { firstName: 'Zoe', lastName: 'Lind', birthDate: '1980-01-01', emailAddress: 'zoe@lind.example' };

// The guests' last name changes from Kline to Klein. A driver who matches a guest must follow the
// correction but keep the email address entered for the car; a driver who isn't flying must stay
// untouched.
it.each([
  ['the guest whom the app chose', undefined, 'Ada Klein', 'ada@example.com'],
  [
    'another guest, whom the traveller named',
    { ...ZOE, firstName: 'Ben', lastName: 'Kline', birthDate: '1990-04-01' },
    'Ben Klein',
    ZOE.emailAddress,
  ],
  ['somebody who isn’t flying', ZOE, 'Zoe Lind', ZOE.emailAddress],
])('still rents the car to %s after the guests’ names are corrected and the page is reloaded', async (_, named, name, emailAddress) => {
  const { cars, add, initialize, store } = await start();
  if (named) cars.setCarDriver(named);
  await add();
  await firstValueFrom(cars.syncTravelCommerceOrder());
  // Forgotten before the names change, so that the driver can be matched with a guest only through
  // what was saved.
  TestBed.inject(CarState).forgetDriver();
  // The booking with the old names is needed for the update: the driver still bears the old name,
  // so the guest can be found only there.
  const { booking: before } = store.snapshot();
  await nameGuests('Klein');
  await firstValueFrom(TestBed.inject(CarCart).updateDriver(before!));
  // Changing the driver changes the order, which then has to be synced again. For somebody who
  // isn't a guest nothing is sent, so the order stays level with the booking.
  expect(cars.isOrderAhead).toBe(named !== ZOE);
  // Forgotten once more, so that the final check sees the driver as saved and not the one left in
  // memory.
  TestBed.inject(CarState).forgetDriver();
  await initialize();
  const driver = await firstValueFrom(cars.carDriver$);
  expect([`${driver!.firstName} ${driver!.lastName}`, driver!.emailAddress]).toEqual([name, emailAddress]);
});

it('says that a new car stays if the rental company doesn’t answer', async () => {
  const { airline, add, initialize, toasts } = await start();
  await add();
  // The order can't be read, which must not be taken for an order without a car. The traveller
  // gets exactly one message, saying that the car stays.
  await airline.trouble({ operation: 'v1/order', status: 503 });
  await initialize();
  expect(toasts).toEqual([expect.stringContaining('it stays as it is')]);
});

it('waits for the rental company only if a guest has changed', async () => {
  const { airline, add, cars, store } = await start();
  await add();
  const { booking: before } = store.snapshot();
  // Lasts through both rejected attempts below and is used up before the third, which goes
  // through.
  await airline.trouble({ operation: 'v1/order', status: 503, times: 3 });
  const update = () => firstValueFrom(TestBed.inject(CarCart).updateDriver(before!));
  // The guests are the same as before, so this returns null without reading the order; otherwise
  // the trouble set above would make it fail.
  expect(await update()).toBeNull();
  await nameGuests('Klein');
  await expect(update()).rejects.toThrow();

  // The payment page tries again.
  await expect(firstValueFrom(cars.catchUpDriver())).rejects.toThrow();
  // The update that failed must have been remembered, for this call is given no booking to compare
  // with. Afterwards nothing is pending, so a further call sends no request.
  await firstValueFrom(cars.catchUpDriver());
  const drivers = (await airline.calls()).filter(({ operation }) => operation.endsWith('/participants'));
  expect(JSON.stringify(drivers.at(-1)!.body)).toContain('Klein');
  const asked = (await airline.calls()).length;
  await firstValueFrom(cars.catchUpDriver());
  expect(await airline.calls()).toHaveLength(asked);
});

it('rents the car to the traveller who is signed in now', async () => {
  const { airline, cars, add, store } = await start();
  await signIn(airline);
  // A driver named under the first account, who must not show up in anything sent for the second
  // one.
  cars.setCarDriver({ firstName: 'Maya', lastName: 'Before', birthDate: '1990-01-01', emailAddress: 'maya@tavro.example' });
  signOut();
  // The log-out event has no value here, which marks a real log-out, and the named driver has to
  // go with it.
  store.onLogOutSubject.next();
  const { profile } = await signIn(airline, 'noah@tavro.example');
  await sellTrip();
  await nameGuests();
  cars.initialize();
  await firstValueFrom(cars.serviceInitialized$);
  await add();
  const [customer] = await airline.calls('v1/order/customer');
  const { firstName, lastName, emails } = profile;
  // For a signed-in traveller the customer comes from the profile and not from the first guest.
  expect(customer!.body).toMatchObject({ firstName, lastName, emailAddress: emails![0]!.address });
  // Looks through all driver requests of the test, not just the last one, so even a passing use of
  // the former driver would show.
  const drivers = await airline.calls();
  expect(JSON.stringify(drivers.filter(({ operation }) => operation.endsWith('/participants')))).not.toContain('Maya');
});

describe('the car of a paid booking', () => {
  it('is only marked when it is removed, and cancelled with the change', async () => {
    const trip = await start();
    const committed = await buyWithCar(trip);
    const { cars, carsInOrder, chosen, deletions, toasts } = trip;
    const cancel = TestBed.inject(CarCancelService);
    const [paid] = carsInOrder();
    expect([await chosen(), cars.carPriceDifference]).toEqual([paid, 0]);

    // Removing a paid car only marks it. The mark shows as a credit: with a total of 120, carPrice
    // becomes -120 while the order keeps the car. Taking the car back below lifts the mark, and
    // the credit returns to 0.
    await firstValueFrom(cars.removeCarFromCart(paid!));
    expect([await chosen(), cancel.carPrice, toasts.at(-1)]).toEqual([
      null,
      -committed.addOns![0]!.value.summary!.total!,
      'Your rental car was removed. To cancel it, you need to log in at checkout.',
    ]);
    await firstValueFrom(cars.addCarToCart(paid!));
    expect([await chosen(), cancel.carPrice]).toEqual([paid, 0]);

    await firstValueFrom(cars.removeCarFromCart(paid!));
    // The message depends on whether the traveller is signed in, so the car is removed again under
    // an account to get the other wording.
    await signIn(trip.airline);
    await takeUp(trip);
    await firstValueFrom(cars.removeCarFromCart(paid!));
    expect(toasts.at(-1)).toBe('Your rental car was removed. Check out to cancel it.');
    // Saves the mark: the item in the order gets the cancel action instead of being deleted. The
    // credit moves from cancel.carPrice, which falls back to 0, to cars.carPriceDifference, so
    // that it isn't counted twice.
    await firstValueFrom(cancel.cancelExistingCarRental(committed));
    expect(carsInOrder()[0]!.orderItemCommitAction).toBe(TravelCommerceAction.Cancel);
    // The refund is the same before and after saving.
    expect([cars.carPriceDifference, cancel.carPrice]).toEqual([-committed.addOns![0]!.value.summary!.total!, 0]);
    expect(await deletions()).toEqual([]);
  });

  it('stays if the flight leaves too soon to cancel it, and the traveller is told', async () => {
    const trip = await start();
    await buyWithCar(trip);
    const { cars, carsInOrder, chosen, toasts } = trip;
    const cancel = TestBed.inject(CarCancelService);
    const [first] = trip.store.snapshot().booking!.journeys;
    const { departureTimeUtc } = first!.segments[0]!.legs[0]!.legInfo!;
    // Sets the clock to ten minutes before departure. The time is in UTC but may lack its Z, and
    // Date.parse would then read it as local time; the pattern adds a missing Z and keeps an
    // existing one. Only Date is faked, so timers that the services wait for still run.
    vi.useFakeTimers({ toFake: ['Date'], now: Date.parse(departureTimeUtc!.replace(/Z?$/, 'Z')) - 10 * 60_000 });
    await expect(firstValueFrom(cars.removeCarFromCart(carsInOrder()[0]!))).rejects.toThrow('too late');
    // The refusal has to leave no mark behind, or the car would count as removed although it can't
    // be cancelled.
    expect([cancel.carToCancel, await chosen()]).toEqual([null, carsInOrder()[0]]);
    expect(toasts).toEqual([expect.stringContaining('can no longer be canceled')]);
  });

  it('is found in a session that doesn’t know it yet', async () => {
    const trip = await start();
    const committed = await buyWithCar(trip);
    // A new session starts without the order, so the paid car has to be found through the
    // reference that the booking's add-on holds.
    const { data: session } = await firstValueFrom(TestBed.inject(NavApiService).getNewToken());
    trip.store.tokenSubject.next(session!);
    await takeUp(trip);
    const { externalReference } = committed.addOns![0]!.value.summary!;
    expect(await trip.chosen()).toMatchObject({ providerConfirmationNumber: externalReference });
  });

  it('isn’t said to stay while the rental company doesn’t answer, if the traveller has removed it', async () => {
    const trip = await start();
    await buyWithCar(trip);
    await takeUp(trip);
    await firstValueFrom(trip.cars.removeCarFromCart(trip.carsInOrder()[0]!));
    const { data: session } = await firstValueFrom(TestBed.inject(NavApiService).getNewToken());
    trip.store.tokenSubject.next(session!);
    await trip.airline.trouble({ operation: 'v1/orders/singleton', status: 503 });
    await trip.initialize();
    // There is a single message, the one from the removal. Saying that the car stays would
    // contradict the traveller's own choice.
    expect([!!TestBed.inject(CarCancelService).carToCancel, trip.toasts]).toEqual([true, [expect.stringContaining('was removed')]]);
  });

  // In the second case the old session ended with another car chosen. That must not make the paid
  // one look replaced in the new session.
  it.each([
    ['', false],
    [' after a session in which another one was chosen', true],
  ])('stays without a credit while the rental company doesn’t answer%s, and the traveller is told', async (_, hadOther) => {
    const trip = await start();
    await buyWithCar(trip);
    if (hadOther) await trip.add(carOf(trip.offers()[1]!));
    const { data: session } = await firstValueFrom(TestBed.inject(NavApiService).getNewToken());
    trip.store.tokenSubject.next(session!);
    await trip.airline.trouble({ operation: 'v1/orders/singleton', status: 503 });
    await takeUp(trip);
    // An order that can't be read must not look like a removed car, which would give a credit of
    // the whole price. Hence the difference of 0.
    expect([trip.cars.carPriceDifference, trip.toasts]).toEqual([0, [expect.stringContaining('it stays as it is')]]);
  });

  it('stays removed after a reload when another one has replaced it', async () => {
    const trip = await start();
    await buyWithCar(trip);
    const { add, cars, carsInOrder, chosen, initialize, offers } = trip;
    const [paid] = carsInOrder();
    await firstValueFrom(cars.removeCarFromCart(paid!));
    const other = offers()
      .map(carOf)
      .find(({ itemId }) => itemId !== paid!.itemId)!;
    await add(other);
    const cancel = TestBed.inject(CarCancelService);
    // Drops the mark as a reload would. The initialisation has to work it out again from the
    // order, where a new car stands beside the paid one.
    cancel.clearCancelData();
    await initialize();
    expect([cancel.carToCancel?.itemId, (await chosen())?.itemId]).toEqual([paid!.itemId, other.itemId]);
  });

  it('stays removed after a reload or a login, until its trip is left', async () => {
    const trip = await start();
    const committed = await buyWithCar(trip);
    const { cars, carsInOrder, chosen, initialize } = trip;
    const [paid] = carsInOrder();
    await firstValueFrom(cars.removeCarFromCart(paid!));
    const cancel = TestBed.inject(CarCancelService);
    // Makes the cancel service forget its state by giving it another booking first and then the
    // right one again, so the mark can't simply come from memory.
    const reload = async () => {
      // Only a fresh service knows no booking.
      await firstValueFrom(cancel.initializeService({ ...committed, recordLocator: 'OTHERX', addOns: [] }));
      await firstValueFrom(cancel.initializeService(committed));
      await initialize();
      return [cancel.carToCancel?.itemId, await chosen()];
    };
    expect(await reload()).toEqual([paid!.itemId, null]);
    const { booking } = trip.store.snapshot();
    // Leaving the trip ends the mark. The booking was captured before, so that the same one can be
    // put back and shows its paid car as chosen again.
    TestBed.inject(BookingResetService).forget();
    trip.store.bookingSubject.next(booking);
    expect(await reload()).toEqual([undefined, paid]);
  });

  // The last column lists the status of each add-on after the second commit. If the new car is
  // given up as well, only the cancelled one remains.
  it.each([
    ['makes way for the new one', true, ['Cancelled', 'Active']],
    ['stays removed after a reload, like the new one,', false, ['Cancelled']],
  ])('%s when the traveller goes back after the checkout', async (_, keepsOther, statuses) => {
    const trip = await start();
    const committed = await buyWithCar(trip);
    await signIn(trip.airline);
    await takeUp(trip);
    const { add, cars, carsInOrder, chosen, initialize, offers } = trip;
    const [paid] = carsInOrder();
    await firstValueFrom(cars.removeCarFromCart(paid!));
    const other = offers()
      .map(carOf)
      .find(({ itemId }) => itemId !== paid!.itemId)!;
    await add(other);
    // The checkout saves the cancellation and the new car in the booking, and then the traveller
    // goes back without paying.
    await firstValueFrom(TestBed.inject(CarCancelService).cancelExistingCarRental(committed));
    await firstValueFrom(cars.syncTravelCommerceOrder());
    await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
    await initialize();
    expect((await chosen())?.itemId).toBe(other.itemId);
    if (!keepsOther) {
      // Giving up the new car must not bring the paid one back: nothing is chosen, and the full
      // credit remains.
      await firstValueFrom(cars.removeCarFromCart((await chosen())!));
      await initialize();
      expect([await chosen(), cars.carPriceDifference]).toEqual([null, -committed.addOns![0]!.value.summary!.total!]);
      await firstValueFrom(cars.syncTravelCommerceOrder());
    }
    await commit();
    expect((await takeUp(trip)).addOns!.map(({ value }) => value.status)).toEqual(statuses);
  });

  it('can be rented again for the same times after its cancellation, and removed again', async () => {
    const trip = await start();
    const committed = await buyWithCar(trip);
    await signIn(trip.airline);
    await takeUp(trip);
    const { add, cars, carsInOrder, chosen } = trip;
    await firstValueFrom(cars.removeCarFromCart(carsInOrder()[0]!));
    await firstValueFrom(TestBed.inject(CarCancelService).cancelExistingCarRental(committed));
    await commit();
    await takeUp(trip);
    // The cancelled car stays in the order after the commit, and the new rental has the same
    // itemId.
    const [cancelled] = carsInOrder();

    await add();
    // The two entries differ only in cancelledDate, so code that looks for a car by itemId alone
    // could pick the wrong one.
    expect(carsInOrder().map(({ itemId, cancelledDate }) => [itemId, !!cancelledDate])).toEqual([
      [cancelled!.itemId, true],
      [cancelled!.itemId, false],
    ]);
    // Has to take out the active entry and leave the cancelled one, although both have the same
    // id.
    await firstValueFrom(cars.removeCarFromCart((await chosen())!));
    expect([carsInOrder(), await chosen()]).toEqual([[cancelled], null]);
  });

  // An error and an empty result have to end alike for the paid car and differ only in the
  // message. Both observables are cold, so they can be created with the table and emit once the
  // service subscribes.
  it.each<[string, Observable<TcAnswer<CarAvailability>>, RegExp]>([
    ['fails', throwError(() => new Error('No answer')), /^We couldn't search for cars/],
    ['finds none', of({ data: { responseListList: [{ itemList: [] }] } }), /^No cars available for these dates/],
  ])('stays when the search for other dates %s', async (_, answer$, told) => {
    const trip = await start();
    await buyWithCar(trip);
    const { cars, carsInOrder, chosen, offers, isSupported, toasts } = trip;
    const [paid] = carsInOrder();
    // Subscribed before the search starts, because the mocked answer comes at once and the event
    // could otherwise be missed.
    const updated = firstValueFrom(cars.carRentalsUpdated$);
    vi.spyOn(TestBed.inject(TcItemsService), 'fetchAvailability').mockReturnValue(answer$);
    const [pickUp, dropOff] = paid!.orderItemLocationList!.map(({ usageDate }) => usageDate!);
    // Changes only the time of the return, so that the search differs from the rental: a drop-off
    // at 2030-05-03T10:00:00 becomes 2030-05-03T23:00:00.
    cars.updateCarAvailabilityDates(pickUp!, dropOff!.replace(/T.*/, 'T23:00:00'));
    await updated;
    expect([await chosen(), TestBed.inject(CarCancelService).carToCancel]).toEqual([paid, null]);
    expect([isSupported(), await firstValueFrom(cars.showCarAvailabilityFinder$)]).toEqual([true, false]);
    // The paid car is shown as an offer of its own, with its itemId as the category, although the
    // search brought nothing.
    expect(offers().map(({ category }) => category)).toContain(paid!.itemId);
    expect(toasts).toEqual([expect.stringMatching(told)]);
    const request = await firstValueFrom(cars.carAvailabilityRequestSubject$);
    // The request falls back to the times of the paid car; keeping 23:00 would show dates that
    // don't belong to it.
    expect(request!.requestList[0].locationAvailabilityList.map(({ usageDate }) => usageDate)).toEqual([pickUp, dropOff]);
  });

  it('can be taken back after its removal when there is no other car', async () => {
    const trip = await start();
    await buyWithCar(trip);
    const { cars, carsInOrder, chosen, offers, toasts } = trip;
    const [paid] = carsInOrder();
    await firstValueFrom(cars.removeCarFromCart(paid!));
    const none = { data: { responseListList: [{ itemList: [] }] as CarAvailability['responseListList'] } };
    vi.spyOn(TestBed.inject(TcItemsService), 'fetchAvailability').mockReturnValue(of(none));
    const updated = firstValueFrom(cars.carRentalsUpdated$);
    cars.updateCarAvailabilityDates('2030-05-01T10:00:00', '2030-05-03T10:00:00');
    await updated;
    expect([await firstValueFrom(cars.showCarAvailabilityFinder$), toasts.at(-1)]).toEqual([false, 'No cars available for these dates.']);
    // With no search results, the first offer is the paid car itself. Adding it lifts the mark
    // instead of renting a second car.
    await firstValueFrom(cars.addCarToCart(carOf(offers()[0]!)));
    expect([await chosen(), TestBed.inject(CarCancelService).carToCancel]).toEqual([paid, null]);
  });

  it('shows its own pick-up and driver again when it is taken back after another car', async () => {
    const trip = await start();
    await buyWithCar(trip);
    const { add, cars, carsInOrder, offers } = trip;
    const [paid] = carsInOrder();
    const driver = await firstValueFrom(cars.carDriver$);
    const updated = firstValueFrom(cars.carRentalsUpdated$);
    cars.updateCarAvailabilityDates('2030-05-01T10:00:00', '2030-05-03T10:00:00');
    await updated;
    // The other car gets other dates and another driver. Both must give way to those of the paid
    // car when it is taken back, or the page would show details that were never booked.
    cars.setCarDriver({ ...driver!, firstName: 'Ben' });
    const other = carOf(offers()[1]!);
    await add(other);
    await firstValueFrom(cars.removeCarFromCart(other));
    await firstValueFrom(cars.addCarToCart(paid!));
    expect(cars.carRentalLocationInfo?.pickUpLocation).toMatchObject(paid!.orderItemLocationList![0]!);
    expect(await firstValueFrom(cars.carDriver$)).toEqual(driver);
  });

  it('doesn’t carry over to the next trip, and neither does its mark', async () => {
    const trip = await start();
    await buyWithCar(trip);
    const { cars, carsInOrder, chosen, initialize, store } = trip;
    await firstValueFrom(cars.removeCarFromCart(carsInOrder()[0]!));
    await firstValueFrom(TestBed.inject(BookingResetService).resetBooking());
    expect(TestBed.inject(CarCancelService).carToCancel).toBeNull();
    // Kept because the reset ends the session; putting it back after the new sale brings the old
    // order together with the new trip.
    const { token } = store.snapshot();
    await sellTrip();
    // The same session continues, and still contains the order of the previous trip.
    const { booking } = store.snapshot();
    store.tokenSubject.next(token);

    store.bookingSubject.next(booking);
    await initialize();
    // Neither the old car nor a credit for it may reach the new trip.
    expect([carsInOrder(), await chosen(), cars.carPriceDifference]).toEqual([[], null, 0]);
  });
});

it('shows a chosen car that is no longer on offer, so that it can be removed', async () => {
  const { airline, cars, add, chosen, initialize, isSupported, offers } = await start();
  await add();
  await airline.trouble({ operation: 'v1/items/available', status: 500 });
  await initialize();
  // The search failed, so the single offer is the chosen car. Without it the traveller would have
  // no way to remove it.
  expect([isSupported(), offers().length]).toEqual([true, 1]);
  await firstValueFrom(cars.removeCarFromCart(carOf(offers()[0]!)));
  // Once the car is gone there is nothing left to show, and the page asks for other dates.
  expect([await chosen(), offers(), await firstValueFrom(cars.showCarAvailabilityFinder$)]).toEqual([null, [], true]);
});

it('keeps showing the chosen car when there are no others, instead of asking for other dates', async () => {
  const { cars, add, initialize, offers } = await start();
  await add();
  const nothing: CarAvailability = { responseListList: [{ itemList: [] }] };
  vi.spyOn(TestBed.inject(TcItemsService), 'fetchAvailability').mockReturnValue(of({ data: nothing }));
  await initialize();
  // Asking for other dates is meant for an empty page, and the chosen car keeps it from being
  // empty.
  expect([offers().length, await firstValueFrom(cars.showCarAvailabilityFinder$)]).toEqual([1, false]);
});

it('searches for other dates, and asks for new ones when they are in the past', async () => {
  const { cars, isSupported, offers, add, carsInOrder } = await start();
  await add();
  // The promise is made before the search starts, so that an update that comes at once isn't
  // missed.
  const search = async (pickUp: string, dropOff: string) => {
    const updated = firstValueFrom(cars.carRentalsUpdated$);
    cars.updateCarAvailabilityDates(pickUp, dropOff);
    await updated;
  };
  await search('2020-01-01T10:00:00', '2020-01-03T10:00:00');
  // A car that isn't paid for goes when the dates change. Dates in the past leave no offers, but
  // the place still counts as supported, so the finder is shown.
  expect([carsInOrder(), isSupported(), offers(), await firstValueFrom(cars.showCarAvailabilityFinder$)]).toEqual([[], true, [], true]);
  // The next visit starts afresh.
  cars.initialize();
  // Read before the initialisation has finished, so the finder has to be hidden right at its
  // start.
  expect(await firstValueFrom(cars.showCarAvailabilityFinder$)).toBe(false);
  await firstValueFrom(cars.serviceInitialized$);
  // Next year's dates lie in the future whenever the test runs.
  const year = new Date().getFullYear() + 1;
  await search(`${year}-05-01T10:00:00`, `${year}-05-03T10:00:00`);
  expect(carOf(offers()[0]!).locationList!.map(({ usageDate }) => usageDate)).toEqual([`${year}-05-01T10:00:00`, `${year}-05-03T10:00:00`]);
  expect(await firstValueFrom(cars.showCarAvailabilityFinder$)).toBe(false);
});

it('lets the traveller leave a booking even if the airline keeps its cars, and discards them later', async () => {
  const { airline, add, cars, carsInOrder, initialize } = await start();
  await add();
  // The failure is logged, and the mock keeps the expected error out of the test output.
  const silent = vi.spyOn(console, 'error').mockReturnValue();
  await airline.trouble({ operation: 'v1/order/initialize', status: 500 });
  // The stream has to emit once and complete despite the refusal: an error would reject here, and
  // a stream left open would hang until the test times out.
  expect(await firstValueFrom(cars.clearOrderData(true).pipe(toArray()))).toHaveLength(1);
  silent.mockRestore();
  // The next initialisation catches up on the discarding that failed, so the old car is gone.
  await initialize();
  expect(carsInOrder()).toEqual([]);
});

describe('a car that is not paid for yet', () => {
  it.each(['never saved', 'saved'])('is gone once its trip is discarded, if it was %s', async (saved) => {
    const { add, cars, carsInOrder, initialize, store } = await start();
    await add();
    if (saved === 'saved') await firstValueFrom(cars.syncTravelCommerceOrder());
    // Captured before the reset and put back afterwards, so that the car can't be missing merely
    // because the trip is another one.
    const { booking } = store.snapshot();
    await firstValueFrom(TestBed.inject(BookingResetService).resetBooking());
    expect(cars.isOrderAhead).toBe(false);

    store.bookingSubject.next(booking);
    await initialize();
    expect(carsInOrder()).toEqual([]);
  });

  it('stays with its flights after a reload, and goes when the trip has others', async () => {
    const { add, cars, carsInOrder, store } = await start();
    await add();
    const { booking } = store.snapshot();
    // Drops the order from the store and gives the single journey the key passed in. The car
    // belongs to the flights it was chosen for, so an equal key keeps it and another one discards
    // it.
    const reload = async (journeyKey: string) => {
      store.travelCommerceOrderSubject.next(null);
      store.bookingSubject.next({ ...booking!, journeys: [{ ...booking!.journeys[0]!, journeyKey }] });
      // The payment page reads the order like this.
      await firstValueFrom(cars.fetchOrderRace());
      return [carsInOrder().length, cars.isOrderAhead];
    };
    // The unchanged flights come first, because the second call takes the car out of the order.
    expect(await reload(booking!.journeys[0]!.journeyKey)).toEqual([1, true]);
    expect(await reload('another flight')).toEqual([0, false]);
  });
});

it('knows the booked car before the rental company has confirmed it', async () => {
  const trip = await start();
  const committed = await buyWithCar(trip);
  const { carsInOrder, chosen, initialize, store } = trip;
  const [addOn] = committed.addOns!;
  const unconfirmed = { value: { ...addOn!.value, summary: { ...addOn!.value.summary, externalReference: null } } };
  // The reference is taken away from the booking here and from the order below, so the two can't
  // be matched by the confirmation number.
  store.bookingSubject.next({ ...store.snapshot().booking!, addOns: [unconfirmed] });
  const orders = TestBed.inject(TcOrderService);
  // Bound before the spy replaces the method; otherwise the mock would call itself without end.
  const read = orders.fetchOrder.bind(orders);
  vi.spyOn(orders, 'fetchOrder').mockImplementation(() =>
    read().pipe(tap(({ data }) => data?.orderItemList?.forEach((item) => (item.providerConfirmationNumber = undefined)))),
  );
  await initialize();
  expect([carsInOrder().length, (await chosen())?.itemId]).toEqual([1, carsInOrder()[0]!.itemId]);
});

it('drops the unfinished changes of a discarded booking', async () => {
  const { cars, store, offers } = await start();
  // Subscribes at once, so the car is still being added when forget() runs on the next line. The
  // default is needed because an abandoned request may complete without a value, which
  // lastValueFrom would reject.
  const added = lastValueFrom(cars.addCarToCart(carOf(offers()[0]!)), { defaultValue: 'nothing' });
  TestBed.inject(BookingResetService).forget();
  await added;
  expect([store.travelCommerceOrderSubject.value, await firstValueFrom(cars.selectedCar$)]).toEqual([null, null]);
  // Waits until the flag turns false; if the abandoned request left it set, the test would time
  // out.
  const isBusy = await firstValueFrom(
    cars.rentalCarLoading$.pipe(
      filter((is) => !is),
      take(1),
    ),
  );
  expect(isBusy).toBe(false);
});

it('returns a known order without waiting, and fails when none can be read', async () => {
  const { airline, cars, store } = await start();
  const known = store.travelCommerceOrderSubject.value;
  // The same object, not an equal one: a known order is returned as it is.
  expect(await firstValueFrom(cars.fetchOrderRace())).toBe(known);
  // Makes the order unknown, so that the next call depends on a read. When that fails, the caller
  // gets the error and not an empty order.
  await firstValueFrom(cars.clearOrderData());
  await airline.trouble({ operation: 'v1/order', status: 500 });
  await expect(firstValueFrom(cars.fetchOrderRace())).rejects.toThrow();
});
