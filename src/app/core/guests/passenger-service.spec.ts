import { provideHttpClient } from '@angular/common/http';
import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { parse } from 'graphql';
import type { Observable } from 'rxjs';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { errorEntryOf } from '../api/failure';
import { NavApiService } from '../api/nav-api-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { SELL_TRIP } from '../booking/booking-documents';
import { provideConfig } from '../config/provide-config';
import { sandboxEnvironment } from '../config/sandbox-environment';
import type { Booking } from '../model/booking/booking';
import { StoreService } from '../state/store-service';
import type { AddPaxEntry, LoyaltyGuest } from './guest-writes';
import { PassengerService } from './passenger-service';

const guest: LoyaltyGuest = {
  passengerKey: 'P0',
  isPassenger: true,
  primaryContact: true,
  contactUpdate: false,
  loyaltyNumber: '1234567890',
  travelDocuments: null,
};
const infant = { name: { first: 'Mia', last: 'Kline' }, gender: 'Female', dateOfBirth: '02/01/2026' };
const addressDetails = { phone: '+1 2015550123' };

function start() {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideConfig(sandboxEnvironment('https://airline'))],
  });
  const store = TestBed.inject(StoreService);
  store.tokenSubject.next({ token: 'session', expires: '' });
  store.auth0TokenSubject.next('identity');
  const before = aBooking();
  store.bookingSubject.next(before);
  const http = TestBed.inject(HttpTestingController);
  /** Subscribes and returns the only request that was sent. */
  const send = (call: Observable<unknown>) => {
    const [done, failed] = [vi.fn(), vi.fn<(message?: string) => void>()];
    call.subscribe({ next: done, error: (error: unknown) => failed(errorEntryOf(error).message) });
    const request = http.expectOne(() => true);
    return { done, failed, request, body: request.request.body as { query: string; variables: { input: object } & object } };
  };
  return { service: TestBed.inject(PassengerService), store, before, send };
}

const pathAndBearer = ({ request: { url, headers } }: TestRequest) => [
  url.replace('https://airline/gateway/', ''),
  headers.get('Authorization'),
];

it.each<[string, (service: PassengerService) => Observable<unknown>, string | null, object]>([
  [
    'booking/addPax',
    (service) => service.vexaPassengersSetBatchGraph([guest]),
    'Bearer identity',
    { navToken: 'session', passengers: [guest] },
  ],
  ['booking/pgraph/addPax', (service) => service.vexaPassengersSetBatchGraph([], true), null, { navToken: 'session', passengers: [] }],
  [
    'booking/pgraph/addPassengerDetails',
    (service) => service.addPassengerDetails({ passengerKey: 'P0', isInfant: true, firstName: 'Mia' }),
    null,
    { dotrezToken: 'session', passengerKey: 'P0', isInfant: true, firstName: 'Mia' },
  ],
  [
    'booking/graph/public/removePaxV2',
    (service) => service.removePassengers(['P0']),
    null,
    { dotrezToken: 'session', passengerKeys: ['P0'] },
  ],
  [
    'my-trips/graph/public/addInfant',
    (service) => service.addInfantMutation(infant, 'P0'),
    null,
    { dotrezToken: 'session', passengerInfant: infant, passengerKey: 'P0' },
  ],
  [
    'my-trips/graph/public/removeInfant',
    (service) => service.removeInfantMutation('P0'),
    null,
    { dotrezToken: 'session', passengerKey: 'P0' },
  ],
  [
    'my-trips/graph/public/upsertPassengerAddress',
    (service) => service.upsertPassengerAddress({ passengerKeys: ['P0'], recordLocator: 'ABC123', addressDetails }),
    null,
    { passengerKeys: ['P0'], recordLocator: 'ABC123', addressDetails },
  ],
])('sends %s', (path, call, bearer, input) => {
  const { service, send } = start();
  const { request, body } = send(call(service));
  expect(pathAndBearer(request)).toEqual([path, bearer]);
  expect(body.variables.input).toEqual(input);
});

it('stores the booking that is returned with the guests', () => {
  const { service, store, send } = start();
  const booking = aBooking();
  const { request, done } = send(service.vexaPassengersSetBatchGraph([guest]));
  request.flush({ data: { addPax: { booking: { fullBooking: booking } } } });
  expect(store.bookingSubject.value).toBe(booking);
  expect(done).toHaveBeenCalledOnce();
});

it.each([
  [
    'a message beside the booking',
    { data: { addPax: { booking: { fullBooking: {} }, errorMessage: 'A name is missing.' } } },
    'A name is missing.',
  ],
  ['an error', { data: { addPax: null }, errors: [{ message: 'No such guest.' }] }, 'No such guest.'],
  ['nothing', { data: { addPax: null } }, 'The answer holds no booking.'],
])('fails and keeps the booking when the answer contains %s', (_, answer, message) => {
  const { service, store, before, send } = start();
  const { request, done, failed } = send(service.vexaPassengersSetBatchGraph([guest]));
  request.flush(answer);
  expect(failed).toHaveBeenCalledExactlyOnceWith(message);
  expect(done).not.toHaveBeenCalled();
  expect(store.bookingSubject.value).toBe(before);
});

it('writes all infants in one request, and returns their answers in the same order', () => {
  const { service, store, send } = start();
  const booking = aBooking();
  const { request, body, done } = send(
    service.passengerInfantsSetBatchGraph([
      { passengerKey: 'P0', ...infant },
      { passengerKey: 'P1', ...infant },
    ]),
  );
  expect(pathAndBearer(request)).toEqual(['digital-api/external/api/v2/graph/updateInfants', 'session']);
  const operations = parse(body.query).definitions.flatMap((each) => ('operation' in each ? each.name?.value : []));
  expect(operations).toEqual(['updateInfant0', 'updateInfant1', 'bookingFromState']);
  expect(body.variables).toEqual({ passengerKey0: 'P0', request0: infant, passengerKey1: 'P1', request1: infant });
  request.flush({ data: { updateInfant0: { infant }, bookingFromState: { booking } } });
  expect(done).toHaveBeenCalledExactlyOnceWith({ data: { addInfant: { infant: [infant, undefined] }, bookingFromState: { booking } } });
  expect(store.bookingSubject.value).toBe(booking);
});

it.each<[string, (service: PassengerService) => Observable<unknown>]>([
  ['an infant of a new booking', (service) => service.passengerInfantsSetBatchGraph([{ passengerKey: 'P0', ...infant }])],
  ['an infant of a booked trip', (service) => service.addInfantMutation(infant, 'P0')],
  ['an address', (service) => service.upsertPassengerAddress({ passengerKeys: ['P0'], recordLocator: 'ABC123', addressDetails })],
])('fails when the airline refuses %s', (_, call) => {
  const { service, store, before, send } = start();
  const { request, done, failed } = send(call(service));
  request.flush({ data: { bookingFromState: { booking: aBooking() } }, errors: [{ message: 'Too old' }] });
  expect(failed).toHaveBeenCalledExactlyOnceWith('Too old');
  expect(done).not.toHaveBeenCalled();
  expect(store.bookingSubject.value).toBe(before);
});

it('adds the guests’ names, their infant and the contact to the booking', async () => {
  TestBed.configureTestingModule({ providers: [new TestAirline().providers] });
  const [service, store] = [TestBed.inject(PassengerService), TestBed.inject(StoreService)];
  const { data: token } = await firstValueFrom(TestBed.inject(NavApiService).getNewToken());
  store.tokenSubject.next(token!);
  store.auth0TokenSubject.next('identity');
  const trip = { keys: [], passengers: { types: [{ type: 'ADT', count: 1 }] }, infantCount: 1 };
  const input = { dotrezToken: token!.token, trip };
  const sale = TestBed.inject(VexaApiService).graphMutation({ ...SELL_TRIP, variables: { input } }, VexaServiceName.BookingService);
  const { data } = (await firstValueFrom(sale)) as { data: { sellTripV2: { booking: { fullBooking: Booking } } } };
  const { passengerKey } = data.sellTripV2.booking.fullBooking.passengers[0]!.value;

  const name = { firstName: 'Ann', middleName: null, lastName: 'Kline', gender: 'Female', dateOfBirth: '1990-02-01' };
  const role = { isPassenger: true, primaryContact: false, contactUpdate: false } as const;
  const adult: AddPaxEntry = { passengerKey, ...role, ...name, travelDocuments: null, email: null, phone: null };
  const contact: AddPaxEntry = { isPassenger: false, primaryContact: true, contactUpdate: false, firstName: 'Bo', lastName: 'Berg' };
  await firstValueFrom(service.vexaPassengersSetBatchGraph([adult, contact]));
  await firstValueFrom(service.passengerInfantsSetBatchGraph([{ passengerKey, ...infant }]));

  const { passengers, contacts } = store.bookingSubject.value!;
  expect(passengers[0]!.value).toMatchObject({ name: { first: 'Ann' }, infant: { name: { first: 'Mia' }, dateOfBirth: '2026-02-01' } });
  expect(contacts![0]!.value.name).toMatchObject({ first: 'Bo', last: 'Berg' });
});
