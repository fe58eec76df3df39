/*
 * Checks when the card perks are added, against a simulated airline that records its calls.
 * `start` sells a trip, makes the user its first guest and fetches the offers; the tests then
 * change the user, booking or card in the store and look at the perks and the number of sales.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { sellTrip } from '../../../../testing/sell-trip';
import type { User } from '../../../core/model/account';
import { getPassengerKeysFromBooking } from '../../../core/model/booking/booking-keys';
import { getSsrs } from '../../../core/requests/booked-ssrs';
import { SsrService } from '../../../core/requests/ssr-service';
import { StoreService } from '../../../core/state/store-service';
import { BarclaysPerksService } from './barclays-perks-service';

/** A card holder who has chosen flights for two guests. */
async function start(memberId: string | null = '4410882913') {
  // The member number goes only into the request for offers. With null, the perks are offered at a
  // price.
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  const store = TestBed.inject(StoreService);
  const service = TestBed.inject(BarclaysPerksService);
  const { booking } = await sellTrip({ fits: ({ segments }) => segments.length === 1 });
  const [first, ...others] = booking.passengers;
  // The user below has the same customer number, which is what puts the card holder on the
  // booking.
  const passengers = [{ ...first, value: { ...first!.value, customerNumber: '7' } }, ...others];
  store.bookingSubject.next({ ...booking, passengers });
  store.userSubject.next({ customerNumber: '7' } as User);
  store.isCardHolderSubject.next(true);
  const passengerKeys = getPassengerKeysFromBooking(booking);
  const answer = await firstValueFrom(TestBed.inject(SsrService).getSsrAvailability({ passengerKeys, memberId }));
  // A function, so that each check reads the booking as it is at that moment.
  const perks = () => getSsrs(store.bookingSubject.value, { ssrCodes: ['WIFI', 'PRTY'] });
  return { airline, store, service, perks, availability: answer.data!.ssrAvailability! };
}

it('gives all guests of a card holder their perks only once, even when requested several times at once', async () => {
  const { airline, service, perks, availability } = await start();
  expect(await firstValueFrom(service.bookingHasBarclaysPerks())).toBe(false);
  // Both calls start before either is answered, so the second has to join the pending request.
  const asked = [1, 2].map(() => firstValueFrom(service.handleBarclaysPerks(availability)));
  for (const answer of await Promise.all(asked)) expect(answer).not.toBeNull();
  // Two guests × two perks on a single segment make four.
  expect(perks()).toHaveLength(4);
  expect(await firstValueFrom(service.bookingHasBarclaysPerks())).toBe(true);
  // Nothing is missing any more, so the answer is null and no second sale is made.
  expect(await firstValueFrom(service.handleBarclaysPerks(availability))).toBeNull();
  expect(await airline.calls('addSsrs')).toHaveLength(1);
});

it('buys nothing unasked: leaves out offers that cost money', async () => {
  const { airline, service, availability } = await start(null);
  // The perks are still missing here; the answer is null because no free offer is left after
  // filtering.
  expect(await firstValueFrom(service.handleBarclaysPerks(availability))).toBeNull();
  expect(await airline.calls('addSsrs')).toHaveLength(0);
});

it('adds the perks at the next visit if the card holder has only then become one of the guests', async () => {
  const { store, service, perks } = await start();
  const withMember = store.bookingSubject.value!;
  store.userSubject.next({ customerNumber: '7', customerProgramNumber: '4410882913' } as User);
  // Takes the user off the booking by dropping the first guest, so the first call finds that it
  // doesn't qualify and keeps waiting.
  store.bookingSubject.next({ ...withMember, passengers: withMember.passengers.slice(1) });
  service.addOnceKnown().subscribe();
  store.bookingSubject.next(withMember);
  // Restoring the guest changes neither the user nor the card, the two things a waiting call
  // listens to. This second call looks at the guests anew and replaces the first.
  await firstValueFrom(service.addOnceKnown());
  expect(perks()).toHaveLength(4);
});

it('tries again after a failure', async () => {
  const { airline, service, perks, availability } = await start();
  await airline.trouble({ operation: 'addSsrs', code: 'MT30' });
  // The failed request must not be kept as the pending one, or the call after the trouble would
  // get the same error again.
  await expect(firstValueFrom(service.handleBarclaysPerks(availability))).rejects.toThrow();
  await airline.endTrouble();
  await firstValueFrom(service.handleBarclaysPerks(availability));
  expect(perks()).toHaveLength(4);
});

it('gives no perks to travel agencies, to bookings the user is not on, or without the card', async () => {
  const { store, service } = await start();
  const earnsPerks = (isTravelAgency?: boolean) => firstValueFrom(service.getBarclaysBookingStatus(isTravelAgency));
  // The same booking qualifies for a traveller but not for an agency, so only the argument makes
  // the difference.
  expect([await earnsPerks(), await earnsPerks(true)]).toEqual([true, false]);
  // No guest has the number 8, so holding the card isn't enough.
  store.userSubject.next({ customerNumber: '8' } as User);
  expect(await earnsPerks()).toBe(false);
  store.userSubject.next({ customerNumber: '7' } as User);
  store.isCardHolderSubject.next(false);
  expect(await earnsPerks()).toBe(false);
  // The bank has granted the card, but the rewards programme doesn't know about it yet.
  store.isCardGrantedSubject.next(true);
  expect(await earnsPerks()).toBe(true);
});
