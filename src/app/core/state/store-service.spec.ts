/*
 * Exercises a `StoreService` built directly, without Angular's injector. The tests write to its
 * cells and compare what the streams emit, since several streams differ only in how they treat
 * null, past values or late subscribers.
 */
import type { Booking } from '../model/booking/booking';
import type { PrimaryResources } from '../model/resources';
import { StoreService } from './store-service';

const booking = { recordLocator: 'ABC123', journeys: [], passengers: [] } as unknown as Booking;

it('emits a cleared value only in the nullable stream', () => {
  const store = new StoreService();
  const waiting = vi.fn();
  const all = vi.fn();
  store.booking$.subscribe(waiting);
  store.bookingNullable$.subscribe(all);
  store.bookingSubject.next(booking);
  store.bookingSubject.next(null);
  expect(waiting.mock.calls).toEqual([[booking]]);
  // The leading null is the cell's initial value, which a `BehaviorSubject` hands to each new
  // subscriber.
  expect(all.mock.calls).toEqual([[null], [booking], [null]]);
});

it('clears the booking without an event, and keeps the outcome of the last commit', () => {
  const store = new StoreService();
  const reset = vi.fn();
  const status = vi.fn();
  store.bookingReset$.subscribe(reset);
  store.bookingStatusSubject.next({ status: 'success', details: '' });
  // Subscribed after the status was written, so the single expected call is the replayed value. A
  // second call would mean that clearing had touched the status.
  store.bookingStatus$.subscribe(status);
  store.bookingSubject.next(booking);
  store.bookingCommittedSubject.next(true);
  store.clearBookingData();
  expect(store.snapshot()).toMatchObject({ booking: null, authenticated: false });
  expect(store.bookingCommittedSubject.value).toBe(false);
  expect(reset).not.toHaveBeenCalled();
  expect(status).toHaveBeenCalledOnce();
});

it('emits every past sign-in to a late subscriber', () => {
  const store = new StoreService();
  store.onLogInSubject.next(true);
  store.onLogInSubject.next(true);
  const heard = vi.fn();
  store.onLogIn$.subscribe(heard);
  expect(heard).toHaveBeenCalledTimes(2);
});

it('offers the countries that the airline serves, the United States first', () => {
  const store = new StoreService();
  const countries = {
    values: ['Mexico MX', 'France FR', 'United States US', 'Canada CA'].map((each) => ({
      name: each.slice(0, -3),
      countryCode: each.slice(-2),
    })),
  };
  const offered = vi.fn();
  store.countryListFiltered$.subscribe(offered);
  store.primaryResourcesSubject.next({ countries } as PrimaryResources);
  // France is filtered out, the United States moves to the front, and the rest follow by name.
  expect(offered.mock.lastCall?.[0]).toMatchObject([{ countryCode: 'US' }, { countryCode: 'CA' }, { countryCode: 'MX' }]);
  // `sort` works in place, but on the copy made by `filter`, so the shared resources keep Mexico
  // first.
  expect(countries.values[0]?.countryCode).toBe('MX');
});
