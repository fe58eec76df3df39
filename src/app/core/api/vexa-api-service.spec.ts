import { inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY, firstValueFrom, of, tap } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { silence } from '../../../testing/silence';
import { COMMIT_BOOKING, SELL_TRIP } from '../booking/booking-documents';
import { VEXA_SERVICE_URLS } from '../config/config-tokens';
import { StoreService } from '../state/store-service';
import { isOutcomeUnknown } from './failure';
import { IdentityTokens } from './identity-tokens';
import { NavApiService } from './nav-api-service';
import type { GraphqlRequest } from './vexa-api-service';
import { VexaApiService } from './vexa-api-service';
import { VexaServiceName } from './vexa-service-name';

const { BookingService, PCIPaymentService } = VexaServiceName;

function start(providers: unknown[] = []) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers, providers] });
  return { airline, api: TestBed.inject(VexaApiService), store: TestBed.inject(StoreService) };
}

it('has a separate gateway for card services, and prefers an overridden URL', () => {
  const urls = {
    vexaApiGatewayBaseUrl: 'https://g',
    vexaPciApiGatewayBaseUrl: 'https://p',
    vexaServiceUrlOverrides: { user: 'https://u/v9' },
  };
  const { api } = start([{ provide: VEXA_SERVICE_URLS, useValue: urls }]);
  expect([BookingService, PCIPaymentService, VexaServiceName.UserService].map((service) => api.getServiceUrl(service))).toEqual([
    'https://g/booking',
    'https://p/payment',
    'https://u/v9',
  ]);
});

it('removes "__typename" from the variables of a mutation, in the caller\'s own objects', () => {
  const { api } = start();
  const variables = { input: { __typename: 'A', journeys: [{ __typename: 'B', segments: [{ __typename: 'C', key: 1 }] }] } };
  api.graphMutation({ query: 'mutation x { x }', operationName: 'x', variables }, BookingService).subscribe().unsubscribe();
  expect(variables).toEqual({ input: { journeys: [{ segments: [{ key: 1 }] }] } });
});

it('renews the identity token before a request to a card service, because no interceptor does', async () => {
  class SignedIn extends IdentityTokens {
    override currentAuth0Token = null;
    override authTokenExpired = true;
    override loginUser = () => EMPTY;
    // The identity service calls the gateway itself.
    readonly api = inject(VexaApiService);
    getAuth0Token = () => of('new').pipe(tap((token) => store.auth0TokenSubject.next(token)));
  }
  const { api, store } = start([{ provide: IdentityTokens, useClass: SignedIn }]);
  store.auth0TokenSubject.next('expired');
  const sent = vi.spyOn(api, 'getHeaders');
  api.postRequest('x', PCIPaymentService, {}, { withAuth: true }).subscribe().unsubscribe();
  expect(await firstValueFrom(sent.mock.results[0]!.value as ReturnType<VexaApiService['getHeaders']>)).toMatchObject({
    Authorization: 'Bearer new',
  });
});

it.each<[string, GraphqlRequest, number]>([
  ['a read', { operationName: 'read', query: '{ read }' }, 30],
  ['a sale', SELL_TRIP, 60],
  ['a commit', COMMIT_BOOKING, Infinity],
])('gives up on %s after its time limit', async (_, request, seconds) => {
  vi.useFakeTimers();
  const { api } = start();
  silence();
  const failed = vi.fn<(failure: unknown) => void>();
  api.graphQuery(request, BookingService, { withAuth: false }).subscribe({ error: failed });
  await vi.advanceTimersByTimeAsync(Math.min(seconds, 300) * 1000 - 1);
  expect(failed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(2);
  expect(failed.mock.calls.map(([failure]) => isOutcomeUnknown(failure))).toEqual(seconds === Infinity ? [] : [true]);
});

it('gives up on a request to the reservation system too', async () => {
  vi.useFakeTimers();
  start();
  silence();
  const failed = vi.fn();
  TestBed.inject(StoreService).tokenSubject.next({ token: 'open', expires: '' });
  TestBed.inject(NavApiService).graph({ name: 'bookingFromState', query: '{ bookingFromState }' }).subscribe({ error: failed });
  await vi.advanceTimersByTimeAsync(30_001);
  expect(failed).toHaveBeenCalledOnce();
});
