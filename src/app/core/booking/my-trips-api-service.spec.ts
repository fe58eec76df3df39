/*
 * Runs the trips service against a simulated airline with a member signed in. Some tests look at
 * what the service returns, others at the requests that the airline recorded, above all their
 * path, headers and variables. The last one replaces the API's mutation call to produce an answer
 * that has errors but no code.
 */
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { dataOf, errorCodeOf } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { VexaApiService } from '../api/vexa-api-service';
import { MyTripsApiService } from './my-trips-api-service';
import { StatusAlertType } from './my-trips-documents';

async function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  await signIn(airline, 'hana@tavro.example');
  const api = TestBed.inject(MyTripsApiService);
  // Takes the first answer and unwraps it with `dataOf`, so the tests see plain data or a rejected
  // promise.
  const ask = async <T>(call: (api: MyTripsApiService) => Observable<GraphqlResult<T>>) => dataOf(await firstValueFrom(call(api)));
  return { airline, ask };
}

it('reads standby lists and looks up trips without a login, even for a signed-in member', async () => {
  const { airline, ask } = await start();
  const { standbyList } = await ask((api) => api.getStandbyList('leg'));
  expect(standbyList?.list).toBeInstanceOf(Array);
  const found = await ask((api) => api.lookupBooking('partnr', 'Sato'));
  expect(found.lookupBooking?.booking?.recordLocator).toBe('SHARED');
  for (const operation of ['standbyList', 'lookupBooking']) {
    const [call] = await airline.calls(operation);
    expect(call!.url).toContain(`/my-trips/graph/public/${operation}`);
    // The member is signed in, so a missing header comes from the request's options and not from a
    // missing login.
    expect(call!.headers['authorization']).toBeUndefined();
  }
});

it('lists a member’s trips with their status alerts', async () => {
  const { ask } = await start();
  const { tavroTrips } = await ask((api) => api.getTavroTrips());
  const alerts = tavroTrips?.upcomingTrips?.map(({ recordLocator, statusAlertType }) => [recordLocator, statusAlertType]);
  // Comparing maps makes the order of the trips irrelevant, while a missing or unexpected record
  // locator still fails.
  expect(new Map(alerts as [string, StatusAlertType][])).toEqual(
    new Map([
      ['TARDYX', StatusAlertType.warn],
      ['GROUND', StatusAlertType.alert],
      ...['FAMILY', 'SHARED', 'MOVEDX', 'ABROAD'].map((code) => [code, null] as const),
    ]),
  );
  expect(tavroTrips?.pastTrips?.map(({ recordLocator }) => recordLocator)).toEqual(['BEENTO']);
  expect(tavroTrips?.upcomingTrips?.find(({ recordLocator }) => recordLocator === 'FAMILY')?.bookingItems).toEqual({
    flight: true,
    car: true,
    hotel: true,
  });
});

// `AHEADX` has six characters, the most a confirmation code may have. `1234567` has seven and is
// therefore the shortest ticket number.
it.each([
  ['AHEADX', { recordLocator: 'AHEADX', eticketNumber: null }],
  ['8376572696568', { recordLocator: null, eticketNumber: '8376572696568' }],
  ['1234567', { recordLocator: null, eticketNumber: '1234567' }],
])('decides by length whether %s is a confirmation code or a ticket number', async (code, input) => {
  const { airline, ask } = await start();
  // The refusal is expected for all three codes; the request has been sent by then, and its
  // variables are what matters.
  await expect(ask((api) => api.addBooking(code))).rejects.toSatisfy((failure) => errorCodeOf(failure) === 'MT6');
  const [call] = await airline.calls('addBooking');
  expect(call!.body).toMatchObject({ variables: { input } });
});

it('refuses to add a trip when the answer has errors, even if they have no code', async () => {
  const { ask } = await start();
  // The error has only a message, so the failure can't depend on a code.
  vi.spyOn(TestBed.inject(VexaApiService), 'graphMutation').mockReturnValue(of({ data: {}, errors: [{ message: 'No.' }] }));
  await expect(ask((api) => api.addBooking('ABC123'))).rejects.toThrow('No.');
});
