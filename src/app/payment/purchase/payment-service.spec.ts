/*
 * Checks the sums, lines and labels of the payment pages against a simulated airline. Helpers
 * bring the app to a starting point: a new trip whose page is already open, or a booked trip that
 * is about to change. The tests then alter the trip through the app's own services and compare the
 * signals of `PaymentService` with the booking's balance due. For a booked trip, the change is
 * sent before `initialize`, which reads the trip as it now stands and as it was committed, and the
 * difference is what the page shows.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { commitTrip, pollQuickly } from '../../../testing/commit-trip';
import { aCard, findHotels } from '../../../testing/hotels';
import { nameGuests } from '../../../testing/name-guests';
import { findJourney, sellTrip } from '../../../testing/sell-trip';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { PersonService } from '../../core/account/person-service';
import { AvailabilityService } from '../../core/availability/availability-service';
import { BookingBalanceService } from '../../core/booking/booking-balance-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { BookingService } from '../../core/booking/booking-service';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import { TripInHand } from '../../core/booking/trip-in-hand';
import { tripForGuestsOf } from '../../core/booking/trip-to-sell';
import type { Booking, Payment } from '../../core/model/booking/booking';
import { BundleCode } from '../../core/model/booking/booking-codes';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import { FeatureFlag } from '../../core/model/feature-flag';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { unchargedPayments } from '../../core/model/payment/uncharged-payments';
import { getSsrs } from '../../core/requests/booked-ssrs';
import { getAvailableSsrs } from '../../core/requests/ssr-availability';
import { SsrService } from '../../core/requests/ssr-service';
import { getSeatDifferences } from '../../core/seats/seat-differences';
import { createSeatVexaInput, removeSeatVexaInput } from '../../core/seats/seat-inputs';
import type { SeatMapUnit } from '../../core/seats/seat-map';
import { unitsOfSeatMap } from '../../core/seats/seat-map';
import type { SeatSelection } from '../../core/seats/seat-selection';
import { SeatService } from '../../core/seats/seat-service';
import { UnitAvailability } from '../../core/seats/unit-codes';
import { NavLoginService } from '../../core/session/nav-login-service';
import { TokenRefreshService } from '../../core/session/token-refresh-service';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { PlatformService } from '../../platform/device/platform-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { bookedCarPrice } from '../../travel-commerce/cars/car-items';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { ChosenExtras } from '../../travel-commerce/chosen-extras';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import { PaymentSubmission } from '../submission/payment-submission';
import { PaymentService } from './payment-service';

// One test replaces the interval functions. Restoring them here also works if that test fails
// halfway.
afterEach(() => void vi.useRealTimers());

function open(inPoints = false) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags({ [FeatureFlag.HotelsMain]: true, [FeatureFlag.BundlePoints]: inPoints }).provider,
      provideRouter([]),
      { provide: PlatformService, useValue: { isMobile: () => true } },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      {
        provide: NotificationService,
        useValue: { showNotification: vi.fn(), showSticky: vi.fn(() => Promise.resolve({ toastId: 1 })), dismiss: vi.fn() },
      },
    ],
  });
  const store = TestBed.inject(StoreService);
  // `balanceDue` is a function, so that each call reads the booking that is in the store by then.
  // It throws if there is none.
  return { airline, store, payment: TestBed.inject(PaymentService), balanceDue: () => store.snapshot().booking!.breakdown!.balanceDue };
}

/** Two guests who are about to buy a flight, signed in as a member if there are points to pay with. */
async function buyTrip(points = 0) {
  // The points are put in the store last, when the page is already open, so that a test knows the
  // exact balance whatever the sign-in has loaded. The visit is returned for tests that close the
  // page before they go on.
  const opened = open();
  if (points) await signIn(opened.airline);
  await sellTrip();
  opened.store.personSubject.next({ personKey: 'x' });
  const visit = opened.payment.initialize();
  await firstValueFrom(visit);
  if (points) opened.store.loyaltyPointsSubject.next(points);
  return { ...opened, visit };
}

/**
 * Last names that open a ready-made trip. Any other name gets its own copy of AHEADX under that
 * name.
 */
const DEMO_TRIPS: Partial<Record<string, string>> = { Kline: 'AHEADX', Stone: 'UNPAID' };

/** A paid return trip that a guest is about to change. Only Stone hasn't paid yet. */
async function openTrip(lastName = 'Kline') {
  // Nobody signs in here, so the session token is fetched before the trip is asked for. The page
  // isn't opened: a test first makes its change and then calls `initialize`.
  const opened = open();
  const recordLocator = DEMO_TRIPS[lastName] ?? (await opened.airline.copyTrip('AHEADX', lastName));
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator, lastName }));
  return opened;
}

/**
 * Sells the bundle to all passengers, but for the first journey alone. The booking is read again
 * afterwards, so that `balanceDue` includes the bundle.
 */
async function sellBundle() {
  const { journeys, passengers } = TestBed.inject(StoreService).snapshot().booking!;
  await firstValueFrom(TestBed.inject(AvailabilityService).sellBundleHelper(journeys[0]!.journeyKey, passengers, BundleCode.QIRER));
  await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
}

/**
 * Adds one bag for the first passenger and returns its price, which is the amount by which the
 * total should rise. Availability is requested for that passenger alone, so the first entry of the
 * answer is theirs.
 */
async function addBag() {
  const requests = TestBed.inject(SsrService);
  const { token, booking } = TestBed.inject(StoreService).snapshot();
  const offers = await firstValueFrom(requests.getSsrAvailability({ passengerKeys: [booking!.passengers[0]!.value.passengerKey] }));
  const [bag] = getAvailableSsrs(offers.data!.ssrAvailability, { ssrCodes: [SsrCode.CheckedBag1] });
  const { ssrKey, price } = bag!.passengersAvailability[0]!.value;
  await firstValueFrom(requests.vexaAddSsrsGraph({ dotrezToken: token!.token, ssrKeys: { keys: [{ ssrKey, count: 1 }] } }));
  return price;
}

/**
 * The three lines that a page adds up. A discount isn't among them, so a test with a promo code
 * has to subtract it from this sum.
 */
const linesOf = (payment: PaymentService) =>
  addAmounts(payment.baseFareAmount(), payment.bookingAncillariesAmount().price, payment.taxesAndFeesTotal());

it('shows what a new booking costs, and its lines add up to the total', async () => {
  const { payment, balanceDue } = await buyTrip();
  expect([payment.totalAmount(), payment.totalDue(), linesOf(payment)]).toEqual([balanceDue(), balanceDue(), balanceDue()]);
  expect([payment.isNewBooking(), payment.originalBooking(), payment.submitButtonText()]).toEqual([true, null, 'Pay Now']);

  await sellBundle();
  const bag = await addBag();
  // The page has been open since `buyTrip`, so its totals have to follow the bundle and the bag
  // without another `initialize`.
  expect([payment.totalAmount(), linesOf(payment)]).toEqual([balanceDue(), balanceDue()]);
  expect(payment.bagChangesTotal()).toBe(bag);
  // The journey's price contains the flight and its bundle. The bag has a line of its own and is
  // therefore taken off the balance here.
  expect(payment.journeyDisplayInfo()).toMatchObject([
    { fareType: 'BZU', repriced: false, totalPrice: subtractAmounts(balanceDue(), bag) },
  ]);
});

it('shows no price for a booking that came with an error after a reload, and reads it again at the next try', async () => {
  const { airline, payment, store, balanceDue, visit } = await buyTrip();
  const price = balanceDue();
  // Closing the page and emptying the store is what a reload amounts to: the next `initialize`
  // can't use the booking in hand and has to fetch it.
  payment.destroy(visit);
  store.bookingSubject.next(null);
  await airline.trouble({ operation: 'bookingFromState', flawed: true });
  // The failure makes `PaymentPass` drop the shared read, so the call below starts a new one
  // instead of repeating the error. The trouble affects a single request.
  await expect(firstValueFrom(payment.initialize())).rejects.toThrow('could not be read');
  await firstValueFrom(payment.initialize());
  expect(payment.totalDue()).toBe(price);
});

it('charges only for the bag when one is added to a booked trip, even if a hotel is still selected', async () => {
  const { payment } = await openTrip();
  const hotels = TestBed.inject(ExpediaService);
  const hotel = (await findHotels())('The Juniper');
  // A hotel can be left over from an earlier search. It counts towards a new booking, but must not
  // raise the price of a change to a booked trip.
  hotels.selectHotelAndRoom(hotel, hotel.rooms[0]!);
  const bag = await addBag();
  expect(hotels.hasSelectedHotel()).toBe(true);
  await firstValueFrom(payment.initialize());
  expect([payment.totalDue(), payment.bagChangesTotal(), payment.extrasChangesTotal()]).toEqual([bag, bag, 0]);
  expect(payment.bagChangesDetails()).toMatchObject({ addedCount: 1, removedCount: 0 });
  // No flight has changed, so no journey is listed and there are no taxes. The selected hotel
  // doesn't demand a typed card either, as it would for a new booking.
  expect([payment.isNewBooking(), payment.needsTypedCard(), payment.journeyDisplayInfo(), payment.taxesAndFeesTotal()]).toEqual([
    false,
    false,
    [],
    0,
  ]);
});

it('gives nothing back for a bag whose fee an agent has waived', async () => {
  const { airline, payment, store } = open();
  const recordLocator = await airline.copyTrip('LOADED', 'Waived');
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator, lastName: 'Waived' }));
  const { token, booking } = store.snapshot();
  const ssrKeys = getSsrs(booking, { ssrCodes: [SsrCode.CheckedBag1] }).map(({ ssrKey }) => ssrKey);
  await firstValueFrom(TestBed.inject(SsrService).vexaRemoveSsrsGraph({ dotrezToken: token!.token, ssrKeys }));
  await firstValueFrom(payment.initialize());
  // The bag still counts as removed, although it is worth nothing. Its list price must not appear
  // as money that comes back.
  expect(payment.bagChangesDetails().removedCount).toBe(1);
  expect([payment.totalAmount(), payment.bagChangesTotal()]).toEqual([0, 0]);
});

it('charges what is still owed for the trip together with a bag, and tells the two apart', async () => {
  const { payment, balanceDue } = await openTrip('Stone');
  // Noted before the bag is added, because `balanceDue` may include the bag from then on.
  const owed = balanceDue();
  const bag = await addBag();
  await firstValueFrom(payment.initialize());
  expect(owed).toBeGreaterThan(0);
  // With 200 owed and a bag for 35, `totalDue` would be 235, `owedBefore` 200, and both the bag
  // line and the subtotal 35.
  expect([payment.totalDue(), payment.owedBefore(), payment.bagChangesTotal(), payment.subtotal()]).toEqual([
    addAmounts(owed, bag),
    owed,
    bag,
    bag,
  ]);
  // This shows every part of the trip anyway.
  await firstValueFrom(payment.initialize(false, true));
  // With existing charges shown, the trip is compared with nothing, so there is no earlier debt to
  // list apart. The amount to pay stays the same.
  expect([payment.totalDue(), payment.owedBefore()]).toEqual([addAmounts(owed, bag), 0]);
});

it('shows the whole price of a change of which the airline has charged only a part, and then takes the rest from any card', async () => {
  const { airline, payment } = await openTrip('Short');
  // Shortens the wait between the questions whether the commit is done, which the payments below
  // depend on.
  pollQuickly(airline);
  const bag = await addBag();
  await firstValueFrom(payment.initialize());
  const submission = TestBed.inject(PaymentSubmission);
  // Listens for the outcome before it presses, so that an outcome that comes at once isn't missed.
  const pay = (number: string) => {
    const outcome = firstValueFrom(submission.outcome$);
    submission.press({ showMissing: () => false, authorise: () => of({ by: 'card', info: aCard(number), save: false }) });
    return outcome;
  };
  // A function, because the same four amounts are compared before and after the first card.
  const shown = () => [payment.subtotal(), payment.bagChangesTotal(), payment.amountPaid(), payment.totalDue()];
  expect(shown()).toEqual([bag, bag, 0, bag]);
  expect(await pay('4111111111111111')).toMatchObject({ is: 'refused', code: 'B3' });
  // The refused payment has still taken half. `takeOver` records what remains due, and the price
  // of the change stays whole: a bag for 40 shows 40 as its price, 20 as paid and 20 as due.
  expect(shown()).toEqual([bag, bag, bag / 2, bag / 2]);
  expect((await pay('5555555555554444')).is).toBe('booked');
  // The original booking is the one from before the change, so both halves stand out against it as
  // new payments.
  const taken = unchargedPayments(payment.booking(), payment.originalBooking());
  expect(taken.map(({ amounts }) => amounts!.amount)).toEqual([bag / 2, bag / 2]);
});

it('knows what type of seat is given up', async () => {
  const { airline, payment, store } = await openTrip();
  const [seats, { token, booking }] = [TestBed.inject(SeatService), store.snapshot()];
  const [journey, passengerKey] = [booking!.journeys[0]!, booking!.passengers[0]!.value.passengerKey];
  const [map] = await firstValueFrom(seats.getSeatMapsGraph(token!.token, [passengerKey]));
  // The seat has to be free, and of the type that the page is expected to name as extra legroom at
  // the end.
  const isFree = ({ availability, properties }: SeatMapUnit) =>
    availability === UnitAvailability.Open && properties.some(({ code }) => code === 'PREMIUM');
  const seat = { passengerKey, unit: unitsOfSeatMap(map!.seatMap).find(isFree)! } as SeatSelection;
  await firstValueFrom(seats.newSeatsGraph([createSeatVexaInput(journey.journeyKey, seat, token!.token)])[0]!);
  pollQuickly(airline);
  // The seat must belong to the committed booking before it is removed. Without this commit,
  // adding and removing it would cancel out, and no seat would be given up.
  await commitTrip();

  await firstValueFrom(seats.newRemoveSeatGraph(removeSeatVexaInput([seat], token!.token))[0]!);
  await firstValueFrom(payment.initialize());
  const seatsGivenUp = () => getSeatDifferences(payment.booking()!, payment.originalBooking()).removedAncillaryDetails;
  // The name of the seat type may arrive after the page has opened, so this asks repeatedly.
  await vi.waitFor(() => expect(seatsGivenUp()).toMatchObject([{ details: ['1 extra legroom seat'] }]));
});

it("adds a hotel to a new booking, which then needs a typed card and can't be paid with points", async () => {
  const { payment, balanceDue } = await buyTrip(100_000);
  const hotel = (await findHotels())('The Juniper');
  const hotels = TestBed.inject(ExpediaService);
  // Choosing the room changes no booking at the airline: `balanceDue` remains the price of the
  // flight, and the page adds the hotel to it.
  hotels.selectHotelAndRoom(hotel, hotel.rooms[0]!);
  const { totalInclusivePrice } = hotels.selectedHotel()!.selectedRoom!;
  expect([payment.totalAmount(), payment.needsTypedCard()]).toEqual([addAmounts(balanceDue(), totalInclusivePrice), true]);
  payment.updatePointsAndTotal(100_000);
  // 100,000 points are worth 1,000, more than the flight costs. They stop at the flight's price
  // all the same, and the hotel is left to be paid by card.
  expect([payment.appliedPointsMonetized(), payment.totalDue()]).toEqual([balanceDue(), totalInclusivePrice]);
});

it("doesn't charge for a rental car that was removed from the extras, even if they were not saved", async () => {
  const { payment, balanceDue, visit } = await buyTrip();
  // The price without a car, to which the total has to return in the end.
  const flight = balanceDue();
  await nameGuests();
  const cars = TestBed.inject(TravelCommerceService);
  // The listener is in place before `initialize` triggers the search, so that the first answer
  // isn't missed. The other car tests keep the same order.
  const offers = firstValueFrom(cars.tcAvailability$);
  cars.initialize();
  const [offer] = await offers;
  const car = (offer!.budgetAvailability ?? offer!.avisAvailability)!;
  await firstValueFrom(cars.addCarToCart(car));
  // The cart is first saved to the order, and the booking read again after that, so that the car
  // is part of the airline's balance before it is removed.
  await firstValueFrom(cars.syncTravelCommerceOrder());
  await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
  expect(payment.totalDue()).toBe(addAmounts(flight, car.maxPrice!));
  payment.destroy(visit);

  // Unlike the addition, the removal isn't synchronised here. Opening the page has to make up for
  // that, or the traveller would pay for a car that is no longer in the cart.
  await firstValueFrom(cars.removeCarFromCart(car));
  await firstValueFrom(payment.initialize());
  expect(payment.totalDue()).toBe(flight);
});

// The flags say whether the page was reloaded after the removal, and whether another car has taken
// the place of the paid one.
it.each([
  ['removed', false, false],
  ['removed before a reload', true, false],
  ['replaced by another one', false, true],
])('cancels a paid rental car that was %s in the extras, even if they were not saved', async (_, isReloaded, isReplaced) => {
  const { airline, payment, store } = open();
  await signIn(airline, 'hana@tavro.example');
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'FAMILY', lastName: 'Sato' }));
  const cars = TestBed.inject(TravelCommerceService);
  const offers = firstValueFrom(cars.tcAvailability$);
  cars.initialize();
  const [offer] = await offers;
  // The bag gives the change a price of its own, so the total shows that the cancelled car is set
  // off against it.
  const bag = await addBag();
  await firstValueFrom(cars.removeCarFromCart(cars.carInCart!));
  const other = isReplaced ? offer!.budgetAvailability! : null;
  if (other) await firstValueFrom(cars.addCarToCart(other));
  // After a reload, only the tab's storage knows of the removal.
  if (isReloaded) TestBed.inject(ChosenExtras).carToCancel.set(undefined);

  await firstValueFrom(payment.initialize());
  const [before, now] = [payment.originalBooking(), store.snapshot().booking].map(bookedCarPrice);
  expect([before! > 0, now]).toEqual([true, other?.maxPrice ?? 0]);
  // The old car is given back and the new one charged. With a bag for 35, an old car for 200 and a
  // new one for 260, the total is 95. Without a new car it is -165, a refund.
  expect(payment.totalAmount()).toBe(addAmounts(bag, now!, -before!));
});

it('lists a rental car without the fees that are due at the rental desk', async () => {
  const { airline, payment } = open();
  await signIn(airline, 'hana@tavro.example');
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'FAMILY', lastName: 'Sato' }));
  const cars = TestBed.inject(TravelCommerceService);
  const offers = firstValueFrom(cars.tcAvailability$);
  cars.initialize();
  // A minivan has to cost more than the car it replaces, because the test expects a total above
  // zero.
  const minivan = (await offers).find(({ category }) => category?.endsWith('MVAR'))!;
  await firstValueFrom(cars.removeCarFromCart(cars.carInCart!));
  await firstValueFrom(cars.addCarToCart((minivan.budgetAvailability ?? minivan.avisAvailability)!));
  await firstValueFrom(payment.initialize());
  expect(payment.totalAmount()).toBeGreaterThan(0);
  // The swap of cars is the sole change, so the extras account for the whole total.
  expect(payment.extrasChangesTotal()).toBe(payment.totalAmount());
  const { total, totalNow } = cars.carInCart!;
  // `totalNow` is the part that is paid now. The rest of `total` is shown apart and must not enter
  // the amount to pay.
  expect(payment.dueAtDesk()).toBe(subtractAmounts(total as number, totalNow!));
});

it.each([false, true])('shows what a trip in points costs in dollars (bundles in points: %s)', async (inPoints) => {
  const { airline, payment, store, balanceDue } = open(inPoints);
  // The flag is set in the simulated airline as well as in the app, so that both agree on the
  // currency of the bundle.
  await airline.flags({ 'bundle-points': inPoints });
  await signIn(airline);
  const { journeyKey, fares } = await findJourney({});
  // The same fare, priced in points.
  const keys = [{ journeyKey, fareAvailabilityKey: fares.at(-1)!.fareAvailabilityKey.replace('.D.', '.P.') }];
  const passengers = { types: [{ type: 'ADT', count: 2 }] };
  const terms = { preventOverlap: true, suppressPassengerAgeValidation: true, currencyCode: 'USD', infantCount: 0 };
  await firstValueFrom(TestBed.inject(BookingService).sellTrip({ keys, passengers, ...terms }));
  await sellBundle();
  store.personSubject.next({ personKey: 'x' });
  await firstValueFrom(payment.initialize());
  // More than the taxes, so that the limit on the credits comes from the trip and not from the
  // balance.
  store.creditShellSubject.next(500);

  const { totalTax } = store.snapshot().booking!.breakdown!.journeyTotals!;
  // The fare is in points, so the dollars due are the taxes and, if it is sold in dollars, the
  // bundle. Taking the taxes off leaves the price of the bundle, or zero if that is in points too.
  const [bundle, { price, points }] = [subtractAmounts(balanceDue(), totalTax!), payment.bookingAncillariesAmount()];
  // Credits are limited to the taxes, even where the bundle also costs dollars.
  expect([payment.totalAmount(), linesOf(payment), payment.maxCredits()]).toEqual([balanceDue(), balanceDue(), totalTax]);
  expect([bundle > 0, price > 0, points > 0]).toEqual([!inPoints, !inPoints, inPoints]);
  // The points for the fare and those for the bundle are listed separately, and together they have
  // to make up what the airline asks for.
  expect(payment.calculateFarePointsNewBooking() + points).toBe(store.snapshot().booking!.breakdown!.pointsBalanceDue);
});

it('counts trip protection once, and only while it is wanted', async () => {
  const { payment, balanceDue, store } = await buyTrip(100_000);
  await nameGuests();
  store.travelCommerceOrderSubject.next({ orderItemList: [], total: 0 });
  const insurance = TestBed.inject(TcInsuranceService);
  insurance.insuranceIsAvailable$.subscribe();
  // The offer is loaded in the background after the subscription, and the comparisons below need
  // its price.
  await vi.waitFor(() => expect(payment.insurancePrice()).toBeGreaterThan(0));
  const told = () => [
    payment.totalAmount(),
    payment.extrasChangesTotal(),
    payment.extrasChangesDetails().addedCount,
    payment.needsTypedCard(),
  ];
  // Nothing of the premium may show while the protection is merely on offer, although its price is
  // already known.
  const [without, premium] = [[balanceDue(), 0, 0, false], payment.insurancePrice()];
  expect(told()).toEqual(without);
  insurance.isPurchasingInsurance = true;
  expect(told()).toEqual([addAmounts(balanceDue(), premium), premium, 1, true]);
  // The premium is in the lines and the total, but it doesn't raise the number of points that can
  // be used. They are limited to the airline's balance, at a hundred to the dollar.
  expect([linesOf(payment), payment.maxPoints()]).toEqual([payment.totalAmount(), balanceDue() * 100]);
  insurance.isPurchasingInsurance = false;
  expect(told()).toEqual(without);
});

// Each row names the operations that fail once. The amounts have to come out the same as in the
// first row, where nothing fails.
it.each([
  ['', []],
  [' without the airline’s summary', ['payment-summaries/AHEADX']],
  [', and asks once more where the money goes', ['previewRefunds']],
])('refunds the price of a cancelled journey%s', async (_, lost) => {
  const { airline, payment, balanceDue, store } = await openTrip();
  for (const operation of lost) await airline.trouble({ operation, status: 503 });
  const [, back] = store.snapshot().booking!.journeys;
  await firstValueFrom(TestBed.inject(BookingService).deleteJourneys([back!.journeyKey]));
  await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
  await firstValueFrom(payment.initialize());
  expect(balanceDue()).toBeLessThan(0);
  // The total may fall below zero to show what comes back, but the amount to pay stops at zero.
  expect([payment.totalAmount(), payment.totalDue(), linesOf(payment)]).toEqual([balanceDue(), 0, balanceDue()]);
  // The cancelled journey is gone from the booking, so it has to be listed from the original one,
  // with its place there as the index.
  expect(payment.journeyDisplayInfo()).toMatchObject([{ journey: { journeyKey: back!.journeyKey }, journeyIndex: 1, repriced: false }]);
  // How the money is split between a refund and a flight credit is left open. The two have to add
  // up to the whole amount, as a positive number.
  expect(addAmounts(payment.refundAmount(), payment.creditAmount())).toBe(-balanceDue());
  expect(payment.submitButtonText()).toMatch(/Refund Payment|Get Flight Credit/);
});

it('lists the points that come back although the change costs money, but not again with the rest of a half-charged price', async () => {
  const { payment, store } = await openTrip();
  const booking = store.snapshot().booking!;
  // The change costs 40 in dollars while 1,100 points come back, so a page that looked for refunds
  // just below a balance of zero would miss the points.
  const breakdown = { ...booking.breakdown, balanceDue: 40, pointsBalanceDue: -1100 };
  vi.spyOn(TestBed.inject(TripInHand), 'read').mockReturnValue(of({ ...booking, breakdown }));
  // The refund refers to the payment that it reverses by that payment's key.
  const paid = { currencyCode: 'USD', paymentMethodCode: 'LP', parentPaymentKey: booking.payments![0]!.paymentKey };
  const previewRefunds = { refunds: [{ ...paid, amount: 1100, paymentFields: { ACCTNO: '2100001001' } }] };
  vi.spyOn(TestBed.inject(BookingBalanceService), 'previewRefunds').mockReturnValue(of({ data: { previewRefunds } }));
  await firstValueFrom(payment.initialize());
  expect(payment.refundsAndCredits()).toEqual([{ description: "TavroPoints to Maya Kline's Tavry Rewards® account", amount: '1,100' }]);
  // By now the points have been given back, so `takeOver` drops the refunds. Listing them again
  // beside the remaining 20 would promise them twice.
  payment.takeOver({ ...booking, breakdown: { balanceDue: 20, pointsBalanceDue: 0 } });
  expect(payment.refundsAndCredits()).toEqual([]);
});

// Each row disturbs one of the sources: `refused` adds a payment to the session, `record` alters
// the booking as the airline has it, and `start` alters the booking that the change began with.
it.each<{ when: string; refused?: Payment[]; record?: Partial<Booking>; start?: Partial<Booking> }>([
  { when: 'after a refused payment in points', refused: [{ paymentKey: 'refused', code: 'LP', amounts: { amount: 90_000 } }] },
  { when: 'while the airline’s record still lacks the last payment', record: { payments: [] } },
  { when: 'if the change began while the record lacked the last payment', start: { payments: [] } },
])('lists the money that comes back $when', async ({ refused = [], record, start }) => {
  const { payment, store, balanceDue } = await openTrip();
  const booked = store.snapshot().booking!;
  const bookings = TestBed.inject(BookingDataService);
  // Sets the booking from which the change begins, before the journey is cancelled. In the last
  // row it has no payments.
  bookings.beginAnew({ ...booked, ...start });
  await firstValueFrom(TestBed.inject(BookingService).deleteJourneys([booked.journeys[1]!.journeyKey]));
  await firstValueFrom(bookings.getBookingFromState());
  const booking = store.snapshot().booking!;
  const trips = TestBed.inject(TripInHand);
  // The test doesn't navigate, so it supplies the address from which `PaymentPass` derives the
  // flow and decides whether to compare with the booked trip.
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/tabs/my-trips/trip/cancel/summary');
  vi.spyOn(trips, 'read').mockReturnValue(of({ ...booking, payments: [...booking.payments!, ...refused] }));
  vi.spyOn(trips, 'readCommitted').mockReturnValue(of({ ...booked, ...record }));
  await firstValueFrom(payment.initialize());
  // The 90,000 refused points must not pass for money that could come back, and missing payments
  // must not make the refund smaller.
  expect(addAmounts(payment.refundAmount(), payment.creditAmount())).toBe(-balanceDue());
});

it.each([false, true])('shows how much more another flight costs (without the airline’s summary: %s)', async (isSummaryMissing) => {
  const { airline, payment, balanceDue, store } = await openTrip();
  if (isSummaryMissing) await airline.trouble({ operation: 'payment-summaries/AHEADX', status: 503 });
  const booked = store.snapshot().booking!;
  const [out] = booked.journeys;
  // Looks for another flight that fits the details of the outbound one, and rules out that flight
  // itself.
  const other = await findJourney({ ...out!.designator, fits: ({ journeyKey }) => journeyKey !== out!.journeyKey });
  const trips = TestBed.inject(BookingService);
  await firstValueFrom(trips.deleteJourneys([out!.journeyKey]));
  const key = { journeyKey: other.journeyKey, fareAvailabilityKey: other.fares.at(-1)!.fareAvailabilityKey };
  await firstValueFrom(trips.sellTrip(tripForGuestsOf(booked, [key])));
  await sellBundle();
  await firstValueFrom(payment.initialize());
  const [changed, ...others] = payment.journeyDisplayInfo();
  // The journey's price is the difference from the flight it replaces, bundle included. The flight
  // given up gets no entry of its own, and neither does the unchanged return.
  expect([changed!.journey.journeyKey, changed!.totalPrice, others]).toEqual([other.journeyKey, balanceDue(), []]);
  expect([changed!.fareAndBundleCost.bundleCost > 0, payment.totalAmount()]).toEqual([true, balanceDue()]);
});

it('uses only as many points as the new price takes, but not before a payment under way has ended', async () => {
  const { payment, store, balanceDue } = await buyTrip(100_000);
  const rebalanced = vi.fn();
  payment.pointRebalance$.subscribe(rebalanced);
  payment.updatePointsAndTotal(100_000);
  // Of the 100,000 points offered, just as many are applied as the price takes. A price of 300
  // would use 30,000.
  expect([payment.totalDue(), payment.submitButtonText(), store.appliedTavroPointsSubject.value]).toEqual([
    0,
    'Book Now',
    balanceDue() * 100,
  ]);
  // The payment under way was sent with the points applied so far, so the lower price must not
  // change them yet.
  store.commitUnderWay.next(true);
  await firstValueFrom(TestBed.inject(PromoCodeService).addPromoToBooking('SKY20', true));
  expect([payment.appliedPoints() / 100 > balanceDue(), rebalanced.mock.calls.length]).toEqual([true, 0]);
  store.commitUnderWay.next(false);
  // The end of the commit brings the points down to the new price and tells the traveller once.
  // Rounding is needed because 0.29 * 100, for example, gives 28.999999999999996.
  expect([payment.appliedPoints(), payment.totalDue(), rebalanced.mock.calls.length]).toEqual([Math.round(balanceDue() * 100), 0, 1]);
  expect([payment.discountAmount() > 0, subtractAmounts(linesOf(payment), payment.discountAmount())]).toEqual([true, balanceDue()]);
});

it('keeps as many points as are left when the member has spent some in another tab', async () => {
  const { payment, store } = await buyTrip(12_500);
  const rebalanced = vi.fn();
  payment.pointRebalance$.subscribe(rebalanced);
  payment.updatePointsAndTotal(8000);
  // The balance now equals the applied points, which is still enough, so there is nothing to
  // correct or tell.
  store.loyaltyPointsSubject.next(8000);
  expect(rebalanced).not.toHaveBeenCalled();
  store.loyaltyPointsSubject.next(4500);
  // 4,500 points are worth 45, so that is what they take off the total.
  expect([payment.appliedPoints(), payment.totalDue(), rebalanced.mock.calls.length]).toEqual([
    4500,
    subtractAmounts(payment.totalAmount(), 45),
    1,
  ]);
  // The balance is lower because these points have just paid.
  store.bookingCommittedSubject.next(true);
  store.loyaltyPointsSubject.next(0);
  // Clears the applied points along with the booking. That is no rebalance, so the count of
  // notices stays at one.
  store.clearBookingData();
  expect([payment.appliedPoints(), rebalanced.mock.calls.length]).toEqual([0, 1]);
});

it("fails when the booked trip can't be read, and reads it again at the next try", async () => {
  const { airline, payment } = await openTrip();
  const bag = await addBag();
  // Without the booked trip, the page couldn't tell the price of the bag from that of the rest, so
  // it has to fail instead of opening.
  await airline.trouble({ operation: 'bookingGet', status: 503 });
  await expect(firstValueFrom(payment.initialize())).rejects.toThrow();
  await firstValueFrom(payment.initialize());
  expect([payment.originalBooking()?.recordLocator, payment.totalDue()]).toEqual(['AHEADX', bag]);
});

it('opens for a member whose balances never arrive', async () => {
  const { store, payment, balanceDue } = open();
  await sellTrip();
  store.travelCommerceOrderSubject.next({ orderItemList: [] });
  store.authenticatedSubject.next(true);
  const missing = vi.fn();
  payment.pointLoadingError$.subscribe(missing);
  // Only the interval functions are replaced, and only after the trip is sold, so that promises
  // and other timers keep running as usual.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  // Isn't awaited yet: the page waits for the balances, and the time has to move on before it
  // gives up.
  const opened = firstValueFrom(payment.initialize());
  await vi.advanceTimersByTimeAsync(5000);
  expect(await opened).toBe(true);
  // The trip can still be paid for in full, without points or credits, and the missing balances
  // are reported once.
  expect([payment.totalDue(), payment.maxPoints(), payment.maxCredits(), missing.mock.calls.length]).toEqual([balanceDue(), 0, 0, 1]);
});

it("tells a member that the points can't be read, until another try loads them", async () => {
  const { airline, store, payment } = open();
  await signIn(airline);
  await sellTrip();
  await firstValueFrom(TestBed.inject(NavLoginService).navLogin(store.snapshot().token!));
  await firstValueFrom(TestBed.inject(PersonService).getPerson());
  // Set after the sign-in and the member's data, so that the failure hits the read of the points
  // when the page opens.
  await airline.trouble({ operation: 'redeemable', status: 503 });
  const missing = vi.fn();
  payment.pointLoadingError$.subscribe(missing);
  await firstValueFrom(payment.initialize());
  expect([payment.areBalancesMissing(), payment.maxPoints(), missing.mock.calls.length]).toEqual([true, 0, 1]);
  payment.readBalances();
  // The second try succeeds, because the trouble was good for one request. The points can then be
  // used, and no further error is reported.
  await vi.waitFor(() => expect(payment.areBalancesLoading()).toBe(false));
  expect([payment.areBalancesMissing(), payment.maxPoints() > 0, missing.mock.calls.length]).toEqual([false, true, 1]);
});
