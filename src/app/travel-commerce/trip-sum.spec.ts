import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Subject } from 'rxjs';
import { TestAirline } from '../../testing/airline';
import { aBooking } from '../../testing/bookings';
import { nameGuests } from '../../testing/name-guests';
import { sellTrip } from '../../testing/sell-trip';
import { TestFlags } from '../../testing/test-flags';
import { BookingDataService } from '../core/booking/booking-data-service';
import { addAmounts } from '../core/model/money/amounts';
import { dropBooking } from '../core/state/booking-in-hand';
import { StoreService } from '../core/state/store-service';
import { NotificationService } from '../platform/notifications/notification-service';
import { TcOrderService } from './api/tc-order-service';
import { TravelCommerceService } from './cars/travel-commerce-service';
import { TripSum } from './trip-sum';

/** Chooses a rental car for a new trip, and forgets what a reload forgets. */
async function chooseCar(category = '') {
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags({}).provider,
      { provide: NotificationService, useValue: { showNotification: () => Promise.resolve() } },
    ],
  });
  await sellTrip();
  await nameGuests();
  const [cars, store] = [TestBed.inject(TravelCommerceService), TestBed.inject(StoreService)];
  const offers$ = firstValueFrom(cars.tcAvailability$);
  cars.initialize();
  const offer = (await offers$).find((each) => each.category?.endsWith(category));
  const car = (offer!.budgetAvailability ?? offer!.avisAvailability)!;
  await firstValueFrom(cars.addCarToCart(car));

  store.travelCommerceOrderSubject.next(null);
  return { airline, cars, store, car };
}

it('includes a car that the traveller has chosen but not saved, also after a reload', async () => {
  const { store, car } = await chooseCar();
  const sum = TestBed.inject(TripSum);
  await vi.waitFor(() => expect(sum.dollars()).toBe(addAmounts(store.snapshot().booking!.breakdown!.balanceDue, car.maxPrice!)));
});

it('includes that car while the rental company doesn’t answer, because the traveller will pay for it', async () => {
  const { airline, cars, store, car } = await chooseCar();
  await airline.trouble({ operation: 'v1/order', status: 503, times: 2 });
  const sum = TestBed.inject(TripSum);
  cars.initialize();
  expect(await firstValueFrom(cars.serviceInitialized$)).toBe(false);
  const price = [cars.carPriceDifference, sum.dollars()];
  await firstValueFrom(cars.syncTravelCommerceOrder());
  await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
  expect(price).toEqual([car.maxPrice, store.snapshot().booking!.breakdown!.balanceDue]);
});

it('includes only what the airline charges for a car if the rest is due at the rental desk', async () => {
  const { cars, store, car } = await chooseCar('MVAR');
  const sum = TestBed.inject(TripSum);
  await vi.waitFor(() => expect(sum.unsavedCar()).toBeGreaterThan(0));
  const chosen = sum.dollars();
  expect(sum.unsavedCar()).toBeLessThan(car.maxPrice!);
  await firstValueFrom(cars.syncTravelCommerceOrder());
  await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
  expect([sum.dollars(), store.snapshot().booking!.breakdown!.balanceDue]).toEqual([chosen, chosen]);
});

it('stops reading the car’s order when the trip is discarded, because the session’s next order belongs to another trip', async () => {
  const { store } = await chooseCar();
  const answer = new Subject<never>();
  vi.spyOn(TestBed.inject(TcOrderService), 'fetchOrder').mockReturnValue(answer);
  TestBed.inject(TripSum);
  expect(answer.observed).toBe(true);
  dropBooking(store);
  expect(answer.observed).toBe(false);
});

const unpaid = { paymentKey: 'new', code: 'VI', amounts: { amount: 48 } };
it.each([
  ['a paid trip', { balanceDue: 48 }, {}, [], { dollars: 48, points: 0, isUnpaid: false }],
  ['a trip that was only partly paid', { balanceDue: 148 }, { balanceDue: 100 }, [], { dollars: 48, points: 0, isUnpaid: true }],
  ['a trip booked with points', { balanceDue: 6, pointsBalanceDue: -1100 }, {}, [], { dollars: 6, points: -1100, isUnpaid: false }],
  ['a trip whose payment was refused just now', { balanceDue: 0 }, {}, [unpaid], { dollars: 48, points: 0, isUnpaid: false }],
])('knows what the change of %s costs', (_, now, before, payments, expected) => {
  TestBed.configureTestingModule({ providers: [new TestAirline().providers, new TestFlags({}).provider] });
  const [recordLocator, totals] = ['ABCDEF', { balanceDue: 0 }];
  const changed = aBooking({ recordLocator, breakdown: { ...totals, ...now }, payments });
  TestBed.inject(StoreService).bookingSubject.next(changed);
  expect(TestBed.inject(TripSum).ofChange(aBooking({ recordLocator, breakdown: { ...totals, ...before } }))).toEqual(expected);
});

it('still shows the price of a new trip after its commit was refused, in dollars and in points', () => {
  TestBed.configureTestingModule({ providers: [new TestAirline().providers, new TestFlags({}).provider] });
  const payments = [unpaid, { paymentKey: 'points', code: 'LP', amounts: { amount: 9000 } }];
  TestBed.inject(StoreService).bookingSubject.next(aBooking({ breakdown: { balanceDue: 0, pointsBalanceDue: 0 }, payments }));
  expect(TestBed.inject(TripSum).soFar(12)).toMatchObject({ dollars: 60, points: 9000 });
});
