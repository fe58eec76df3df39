import { TestBed } from '@angular/core/testing';
import type { BookedExtra } from '../../../../testing/extras';
import { aTripWith, offersOf } from '../../../../testing/extras';
import type { Booking } from '../../../core/model/booking/booking';
import { StoreService } from '../../../core/state/store-service';
import type { TqbyChanges } from './tqby-service';
import { TqbyService } from './tqby-service';

const [ada, ben] = ['guest 0', 'guest 1'] as const;
const guests = [ada, ben].map((paxKey) => ({ paxKey, initial: true, original: false }));
const add: TqbyChanges = { add: guests, remove: [] };
const remove: TqbyChanges = { add: [], remove: guests };
const charged = (amount: number, trip: Booking): Booking => ({
  ...trip,
  breakdown: { balanceDue: 0, passengerTotals: { specialServices: { charges: [{ code: 'PRB', amount }] } } },
});
const onBoth = [ada, ben].flatMap((guest) => ['out', 'back'].map((journey): BookedExtra => [guest, journey, 'TQBY', 15]));
const booked = charged(60, aTripWith(onBoth));
const returnOnQirest = (flight: string) => ({ bundleCode: flight === 'back 1' ? 'AZU' : 'EZU' });

function visit(booking: Booking, committed: Booking | null = null) {
  const store = TestBed.inject(StoreService);
  const service = TestBed.inject(TqbyService);
  store.bookingSubject.next(booking);
  service.setOffers(offersOf('TQBY', 15), committed);
  return { store, service };
}

it.each([
  ['on every journey', aTripWith(), 60, 4],
  ['except where the bundle includes it', aTripWith([], returnOnQirest), 30, 2],
])('prices and sells priority boarding for all guests %s', (_, booking, price, quantity) => {
  const { service } = visit(booking);
  expect([service.price(), service.individualPrice(), service.quantityInBooking(), service.total()]).toEqual([price, 15, quantity, 0]);
  service.setTqbyChanges(add);
  expect([service.total(), service.ssrs().addSsrs.length, service.isTqbyinBooking()]).toEqual([price, quantity, true]);
});

it('sells it only once, even if the save fails after it was written', () => {
  const { store, service } = visit(aTripWith());
  service.setTqbyChanges(add);
  store.bookingSubject.next(booked);
  expect(service.ssrs()).toEqual({ removeSsrs: [], addSsrs: [] });
  expect([service.isTqbyinBooking(), service.total()]).toEqual([true, 60]);

  // After it is removed and chosen again, it matches the booking.
  service.setTqbyChanges(remove);
  expect([service.ssrs().removeSsrs.length, service.total()]).toEqual([6, 0]);
  service.setTqbyChanges(add);
  expect(service.ssrs().addSsrs).toEqual([]);
});

it('takes it back only where it was bought, and leaves what the bundle includes on the other flight', () => {
  const { service } = visit(charged(60, aTripWith(onBoth, returnOnQirest)));
  service.setTqbyChanges(remove);
  expect(service.ssrs().removeSsrs).toEqual([ada, ben].flatMap((guest) => [`TQBY ${guest} out 1`, `TQBY ${guest} out 2`]));
});

it("doesn't charge again for what is paid, and refunds it when removed", () => {
  const { service } = visit(booked, booked);
  expect([service.total(), service.isTqbyinBooking()]).toEqual([0, true]);
  service.setTqbyChanges(remove);
  expect(service.total()).toBe(-60);
});

it.each([
  ['a charge of nothing', charged(0, aTripWith(onBoth))],
  ['the charge for another priority boarding', charged(15, aTripWith([[ada, 'out', 'PRTY', 15]]))],
])("doesn't mistake %s for paid priority boarding, and sends nothing unasked", (_, booking) => {
  const { service } = visit(booking);
  expect([service.isTqbyinBooking(), service.ssrs()]).toEqual([false, { removeSsrs: [], addSsrs: [] }]);
});

it('forgets the choice when the booking is reset', () => {
  const { store, service } = visit(aTripWith());
  service.setTqbyChanges(add);
  store.bookingResetSubject.next(null);
  expect(service.isTqbyinBooking()).toBe(false);
});
