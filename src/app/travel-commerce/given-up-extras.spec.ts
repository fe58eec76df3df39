import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { aboard, aBooking, aJourney, aSegment } from '../../testing/bookings';
import { NewTrip } from '../core/booking/new-trip';
import { LOYALTY_BENEFIT_NOTE } from '../core/config/shared-texts';
import { BundleCode } from '../core/model/booking/bundles';
import { dropBooking } from '../core/state/booking-in-hand';
import { StoreService } from '../core/state/store-service';
import { NotificationService } from '../platform/notifications/notification-service';
import { TravelCommerceAction } from './api/order-codes';
import { ChosenExtras } from './chosen-extras';

const CAR = { orderItemList: [{ itemTypeCode: 'CAR', orderItemCommitAction: TravelCommerceAction.Create }] };

const PERK = { ssrCode: 'TQBY', note: LOYALTY_BENEFIT_NOTE };
const tripWith = (...ssrs: { ssrCode: string; note?: string }[]) =>
  aBooking({
    journeys: [
      aJourney({ segments: [aSegment({ passengerSegment: aboard({}, { ssrs: ssrs.map((ssr) => ({ ssrKey: ssr.ssrCode, ...ssr })) }) })] }),
    ],
  });
const upgraded = () => {
  const trip = tripWith({ ssrCode: 'TQBY' });
  trip.journeys[0]!.segments[0]!.passengerSegment[1]!.value.bundleCode = BundleCode.QIREST;
  return trip;
};

function start() {
  const showSticky = vi.fn(() => Promise.resolve({ toastId: 1 }));
  const dismiss = vi.fn();
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: '**', children: [] }]), { provide: NotificationService, useValue: { showSticky, dismiss } }],
  });
  const [store, extras] = [TestBed.inject(StoreService), TestBed.inject(ChosenExtras)];
  store.bookingReset$.subscribe(() => {
    extras.hotel.set(undefined);
    store.travelCommerceOrderSubject.next(null);
  });
  const choose = (trip = aBooking(), hasHotel = false, hasCar = false) => {
    store.bookingSubject.next(trip);
    if (hasHotel) extras.hotel.set({});
    if (hasCar) store.travelCommerceOrderSubject.next(CAR);
  };
  return { store, choose, dismiss, told: () => showSticky.mock.calls.map(([words]: unknown[]) => words) };
}

it.each([
  ['a hotel and a car', aBooking(), true, true, 'Your hotel and rental car were part', 'them'],
  ['only a car', aBooking(), false, true, 'Your rental car was part', 'it'],
  [
    'a pet and a refund',
    tripWith({ ssrCode: 'OFOP' }, { ssrCode: 'PETC' }),
    false,
    false,
    'Your pet and full refund option were part',
    'them',
  ],
  [
    'three things',
    tripWith({ ssrCode: 'TQBY' }, { ssrCode: 'PETC' }),
    true,
    false,
    'Your hotel, pet, and priority boarding were part',
    'them',
  ],
  ['only what other flights bring too', tripWith(PERK, { ssrCode: 'WCHR' }), false, false, undefined, ''],
  ['priority boarding from a bundle', upgraded(), false, false, undefined, ''],
])('says once what other flights have ended when there was %s', async (_, trip, hasHotel, hasCar, words, them) => {
  const { store, choose, dismiss, told } = start();
  choose(trip, hasHotel, hasCar);
  dropBooking(store);
  // The session is emptied once more before the sale, and the traveller may look at a booked trip in between.
  dropBooking(store);
  store.bookingSubject.next({ ...tripWith({ ssrCode: 'PETC' }), recordLocator: 'ABC123' });
  dropBooking(store);
  expect(told()).toEqual([]);
  store.bookingSubject.next(aBooking());
  store.bookingSubject.next(aBooking());
  expect(told()).toEqual(words ? [`${words} of the trip that you changed. You can add ${them} again under Extras.`] : []);

  await TestBed.inject(Router).navigateByUrl('/tabs/booking/seats');
  expect(dismiss).not.toHaveBeenCalled();
  await TestBed.inject(Router).navigateByUrl('/tabs/booking/extras');
  expect(dismiss).toHaveBeenCalledTimes(words ? 1 : 0);
});

it.each([
  ['discarded', ({ store }: ReturnType<typeof start>) => (dropBooking(store), TestBed.inject(NewTrip).end())],
  [
    'paid',
    ({ store }: ReturnType<typeof start>) => {
      store.bookingCommittedSubject.next(true);
      TestBed.inject(NewTrip).end();
      dropBooking(store);
    },
  ],
])('says nothing with the next trip if the last one was %s', (_, end) => {
  const app = start();
  app.choose(tripWith({ ssrCode: 'PETC' }), true, true);
  end(app);
  app.store.bookingSubject.next(aBooking());
  expect(app.told()).toEqual([]);
});
