import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { ErrorService } from '../../platform/errors/error-service';
import { ADD_STORED_PAYMENT } from '../account/stored-payment-documents';
import { UPDATE_PROFILE } from '../account/user-documents';
import { ADD_PASSENGER_DETAILS, ADD_SSRS } from '../booking/booking-documents';
import { errorEntryOf } from './failure';
import { VexaApiService } from './vexa-api-service';
import { VexaErrorService } from './vexa-error-service';
import { VexaServiceName } from './vexa-service-name';

const query = 'query primaryResources { primaryResources { productClasses { name } errorCode errorMessage } }';

function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  const toasts: string[] = [];
  TestBed.inject(ErrorService).error$.subscribe(({ message }) => toasts.push(message));
  const ask = (variables?: object) => {
    const request = { query, operationName: 'primaryResources', variables };
    return firstValueFrom(
      TestBed.inject(VexaApiService).graphQuery(request, VexaServiceName.BookingService, { withAuth: false, isPublic: true }),
    );
  };
  return { airline, ask, toasts };
}

it.each([
  ['a refusal that the catalogue knows', { code: 'NV8' }, { code: 'NV8', message: 'Seat already taken.' }, 'NV8', ['NV8']],
  ['a refusal with another code', { code: 'X1', message: 'Not today.' }, { code: 'X1', message: 'Not today.' }, 'primaryResources: X1', []],
  ['an HTTP 500', { status: 500, message: 'Out of order' }, { code: 500, message: 'Out of order' }, 'primaryResources: 500', []],
  ['a lost connection', { lost: true }, { code: 0 }, 'No answer', []],
])('passes on %s in the common form, and reports it once', async (_, trouble, entry, title, told) => {
  const { airline, ask, toasts } = start();
  await airline.trouble({ operation: 'primaryResources', ...trouble });
  const failure: unknown = await ask().catch((error: unknown) => error);

  expect(errorEntryOf(failure)).toMatchObject(entry);
  expect(airline.reports.map(({ message }) => message)).toEqual([title]);
  expect(toasts).toEqual(told);
  // A failure that nobody catches isn't reported a second time.
  TestBed.inject(ErrorService).processError(failure);
  expect(airline.reports).toHaveLength(1);
  expect(await ask()).toHaveProperty('data.primaryResources');
});

it('tells the app when the gateway refuses one of its tokens', async () => {
  const { airline, ask } = start();
  const expired = vi.fn();
  TestBed.inject(VexaErrorService).navTokenError$.subscribe(expired);
  await airline.trouble({ operation: 'primaryResources', code: 'H2' });
  await expect(ask()).rejects.toThrow('Expired token error.');
  expect(expired).toHaveBeenCalledOnce();
});

const { BookingService, PCIPaymentService, UserService } = VexaServiceName;
const person = { firstName: 'Private', lastName: 'Private', dateOfBirth: 'Private', middleName: '' };
it.each([
  [
    'card',
    ADD_STORED_PAYMENT,
    PCIPaymentService,
    { accountNumber: '4111111111111111', accountName: '{"first":"Private"}', expiration: 'Private', paymentMethodCode: 'VI' },
  ],
  [
    'passport',
    ADD_PASSENGER_DETAILS,
    BookingService,
    { ...person, dotrezToken: 'Private', travelDocuments: [{ number: 'Private' }], gender: 'X' },
  ],
  [
    'profile',
    UPDATE_PROFILE,
    UserService,
    {
      accountEmail: 'Private',
      profile: { id: '7', phoneNumbersAttributes: [{ number: 'Private' }], travelDocumentsAttributes: ['Private'] },
    },
  ],
  ['medical note', ADD_SSRS, BookingService, { dotrezToken: 'Private', ssrKeys: { keys: [{ ssrKey: 'K', note: 'Private' }] } }],
])('reports a refused %s without its private data', async (_, document, service, input) => {
  const { airline } = start();
  await airline.trouble({ operation: document.operationName, code: 'B0', message: 'No' });
  const request = { ...document, variables: { input } };
  await expect(firstValueFrom(TestBed.inject(VexaApiService).graphMutation(request, service))).rejects.toThrow('B0');
  expect(airline.reports).toHaveLength(1);
  expect(airline.reportsText).not.toMatch(/Private|4111/);
  expect(airline.reports[0]?.attributes['requestVariables']).toMatch(/paymentMethodCode|gender|"id"|ssrKey/);
});

it.each([
  [403, 0],
  [401, 401],
])('reads a web page with status %i as code %i', async (status, code) => {
  const { ask } = start();
  vi.stubGlobal('fetch', () => Promise.resolve(new Response('<!doctype html><p>Access denied', { status })));
  await expect(ask().catch(errorEntryOf)).resolves.toMatchObject({ code });
});

it('reads a message without a code', async () => {
  const { airline } = start();
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ data: { claim: { errorMessage: 'Used already' } } })));
  const failure: unknown = await firstValueFrom(TestBed.inject(HttpClient).get('https://x')).catch((error: unknown) => error);
  expect(errorEntryOf(failure)).toEqual({ code: 'MISSING VEXA ERROR CODE', message: 'Used already' });
  expect(airline.reports.map(({ message }) => message)).toEqual(['GET https://x: MISSING VEXA ERROR CODE']);
});
