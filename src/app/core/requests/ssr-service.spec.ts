/*
 * Runs the service against a test airline and checks the store's booking after each change.
 * `start` configures the injector and must run before `withTrip`, which sells a trip and reads its
 * availability through the injected service. Selling also supplies the session token that the
 * direct calls need.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { sellTrip } from '../../../testing/sell-trip';
import { errorCodeOf } from '../api/failure';
import { getPassengerKeysFromBooking } from '../model/booking/booking-keys';
import { SsrCode } from '../model/booking/ssr-codes';
import { StoreService } from '../state/store-service';
import { getSsrs } from './booked-ssrs';
import { getAvailableSsrs } from './ssr-availability';
import { SsrService } from './ssr-service';

function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  return { airline, service: TestBed.inject(SsrService), store: TestBed.inject(StoreService) };
}

async function withTrip() {
  // Journeys with a single segment keep the number of services per guest predictable.
  const { booking, token } = await sellTrip({ fits: ({ segments }) => segments.length === 1 });
  const passengerKeys = getPassengerKeysFromBooking(booking);
  const answer = await firstValueFrom(TestBed.inject(SsrService).getSsrAvailability({ passengerKeys }));
  return { booking, token, passengerKeys, availability: answer.data!.ssrAvailability! };
}

it('adds a pet, writes a note for it and removes it again', async () => {
  const { service, store } = start();
  const { token, passengerKeys, availability } = await withTrip();
  const pets = () => getSsrs(store.bookingSubject.value, { ssrCodes: [SsrCode.PetInCabin] });
  const [offer] = getAvailableSsrs(availability, { ssrCodes: [SsrCode.PetInCabin] });
  // Takes the second guest's offer, so a service added to the wrong guest would show.
  const { ssrKey, price } = offer!.passengersAvailability[1]!.value;

  await firstValueFrom(service.vexaAddSsrsGraph({ dotrezToken: token, ssrKeys: { keys: [{ ssrKey, count: 1 }] } }));
  expect(pets().map(({ passengerKey }) => passengerKey)).toEqual([passengerKeys[1]]);
  // The pet is the only special service with a charge, so the total equals its price.
  expect(store.bookingSubject.value!.breakdown!.passengerTotals!.specialServices!.total).toBe(price);

  // The note and the removal need the key of the booked service, so it is read from the booking,
  // not from the offer.
  const booked = pets()[0]!.ssrKey;
  // `updateSsrNote` only builds the requests. Each one has to be subscribed to before it is sent.
  await Promise.all(service.updateSsrNote([booked], 'Cat').map((request) => firstValueFrom(request)));
  expect(pets()[0]!.note).toBe('Cat');

  await firstValueFrom(service.vexaRemoveSsrsGraph({ dotrezToken: token, ssrKeys: [booked] }));
  expect(pets()).toEqual([]);
});

it('adds missing services for every guest, but only once', async () => {
  const { airline, service, store } = start();
  const { booking, availability } = await withTrip();
  const codes = [SsrCode.Wifi, SsrCode.PriorityBoarding];
  await firstValueFrom(service.addMissingSsrs(booking, availability, codes));
  // Four is two services for each of two guests on one flight.
  expect(getSsrs(store.bookingSubject.value, { ssrCodes: codes })).toHaveLength(4);
  // Uses the store's booking, because the earlier `booking` object still lacks the services and
  // would lead to a second purchase.
  expect(await firstValueFrom(service.addMissingSsrs(store.bookingSubject.value!, availability, codes))).toBeNull();
  expect(await airline.calls('addSsrs')).toHaveLength(1);
});

it.each([
  ['a code', { code: 'MT30' }, 'MT30'],
  ['an HTTP status', { status: 503 }, '503'],
])('fails and keeps the booking when a service is refused with %s', async (_, trouble, code) => {
  const { airline, service, store } = start();
  const { booking, token } = await withTrip();
  // Set after the sale, so that only the adding of services runs into trouble.
  await airline.trouble({ operation: 'addSsrs', ...trouble });
  const failure: unknown = await firstValueFrom(service.vexaAddSsrsGraph({ dotrezToken: token, ssrKeys: { keys: [] } })).catch(
    (error: unknown) => error,
  );
  expect(errorCodeOf(failure)).toBe(code);
  // Compares identity, so even an equal copy written to the store would fail.
  expect(store.bookingSubject.value).toBe(booking);
});

it('waits for the session before it sends a request, so that it does not start another one', async () => {
  const { airline, service } = start();
  // Starts before the sale, when there is no token yet. Catching the refusal keeps it from failing
  // the test, which is only about what was sent.
  const asked = firstValueFrom(service.getSsrAvailability({ passengerKeys: [] })).catch(() => 'refused: the cart is still empty');
  const { token } = await sellTrip();
  await asked;
  const sent = (await airline.calls('ssrAvailability')).map(({ body }) => body as { variables: { dotrezToken: string } });
  // Exactly one request with the sale's token proves that the call waited.
  expect(sent.map(({ variables }) => variables.dotrezToken)).toEqual([token]);
});
