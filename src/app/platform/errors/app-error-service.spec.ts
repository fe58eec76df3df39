/*
 * Passes errors through the app's error service, set up with the test airline's providers, and
 * reads what reaches monitoring and what the traveller is told. The tests cover both sides of the
 * filter: private values must disappear from a report, while codes, numbers and technical messages
 * must survive. The rest decide which errors are reported or shown at all.
 */
import { HttpErrorResponse, HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { ErrorService } from './error-service';
import { GlobalErrorHandler } from './global-error-handler';

function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  const errors = TestBed.inject(ErrorService);
  const told: string[] = [];
  // A plain `Subject` doesn't replay, so this must subscribe before a test processes an error.
  errors.error$.subscribe(({ message }) => told.push(message));
  return { airline, errors, told, reports: airline.reports };
}

/** A profile, a booking and what a traveller has typed, in fields whose names the app has never seen. */
async function renamedThings(airline: TestAirline) {
  const user = await signIn(airline, 'hana@tavro.example');
  const { data } = await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'ABROAD', lastName: 'Sato' }));
  // Covers a number, a text with a line break and a list, so that hiding can't depend on one type
  // of value.
  const typed = { name: 'Hana', passport: 512345678, request: 'I have epilepsy.\nHelp!', tags: ['maya'] };
  let count = 0;
  // The reviver visits inner objects first and gives their fields new names, so "Hana" moves from
  // `name` to `field0`. Lists and simple values stay as they are. A filter that knows private
  // fields by name would therefore miss these.
  return JSON.parse(JSON.stringify({ typed, user, booking: data!.booking }), (_, value: unknown) =>
    typeof value !== 'object' || value === null || Array.isArray(value)
      ? value
      : Object.fromEntries(Object.values(value).map((each) => [`field${count++}`, each as unknown])),
  ) as Record<string, unknown>;
}

/** JSON without any values of its own. Its end may have been cut off. */
const NAMES_ONLY = /^(?:"field\d+":|"\*"|""|null|true|false|[[\]{},])+(?:"\*?|"f\w*"?|[a-z]{1,4})?$/;

it('reports nothing of a booking, a profile or a form but the names of their fields', async () => {
  const { airline, errors, reports } = start();
  const things = await renamedThings(airline);
  // The same private data sits in the path, the query and the variables, and below also in the
  // response and the error's message.
  const request = new HttpRequest('POST', 'https://x/ABROAD/save?lastName=Sato', { operationName: 'save', variables: things });
  const error = new HttpErrorResponse({ status: 400, url: request.url, error: things });
  errors.processError(new Error(JSON.stringify(things)), { error, request });
  // Without a request, the context takes the other way through `processError`, by
  // `buildPlainContext`.
  errors.processError(new Error('Not saved'), things);

  // `userId` and `version` are set apart from the context and have values of their own, which
  // `NAMES_ONLY` would refuse.
  const [failed, own] = reports.map(({ attributes: { userId, version, ...attributes } }) => attributes);
  // The record locator in the path becomes "*", and the query with the last name is dropped.
  expect(failed).toMatchObject({ requestOperationName: 'save', requestUrl: 'https://x/*/save', responseStatus: 400 });
  for (const text of [reports[0]!.message, failed!['requestVariables'], failed!['responseBody'], ...Object.values(own!)])
    expect(text).toMatch(NAMES_ONLY);
  // Searches the text of the reports as a whole, so a leak in an attribute not checked above is
  // found too.
  expect(airline.reportsText).not.toMatch(/sato|epilepsy|ABROAD|512345678/i);
});

it('still reports what explains an error', () => {
  const { errors, reports } = start();
  const cause = new TypeError("Cannot read properties of undefined (reading 'seatKey')");
  errors.processError(new Error('Seats not saved'), {
    cause,
    ssrCodes: ['WCHR'],
    outboundFareDiff: 12.5,
    answer: { errors: [{ code: 'NV8', status: 'Hana Sato has this seat' }] },
    json: '{"code":"NV8","seat":"7A"}',
  });
  // "NV8" and "WCHR" stay readable, and 12.5 stays a number. The sentence with a name becomes "*",
  // although its field is called `status`. JSON inside a string is filtered like an object, so the
  // seat is hidden there as well.
  expect(reports[0]?.attributes).toMatchObject({
    cause: String(cause),
    ssrCodes: '["WCHR"]',
    outboundFareDiff: 12.5,
    answer: '{"errors":[{"code":"NV8","status":"*"}]}',
    json: '{"code":"NV8","seat":"*"}',
  });
});

it.each([
  ['PC2', ['PC2']],
  ['X1', []],
  [undefined, []],
])('shows the traveller %s only if it is in the catalogue', (code, toasts) => {
  const { errors, told, reports } = start();
  // An undefined code is passed on as it is, and `asError` turns it into "Unknown error".
  errors.processError(code && new Error(code));
  // Monitoring gets a report in all three cases; the catalogue decides only about the traveller.
  expect(reports.map(({ message }) => message)).toEqual([code ?? 'Unknown error']);
  expect(told).toEqual(toasts);
});

it('ignores an aircraft portal that does not answer, but reports one that fails', () => {
  const { airline, errors, reports } = start();
  const request = new HttpRequest('GET', `${airline.environment.viasatConfig.MSIBaseUrl}/v1/flight`);
  // Status 0 means that no answer came, and the address contains the portal's base URL, so that
  // error is dropped. With 500 the portal did answer, so the error is reported.
  for (const status of [0, 500]) errors.processError(new Error('x'), { error: { status }, request });
  expect(reports.map(({ attributes }) => attributes['responseStatus'])).toEqual([500]);
});

it('reports uncaught errors, except failed requests, which were already reported', () => {
  const { reports } = start();
  const handler = TestBed.inject(GlobalErrorHandler);
  // This message carries `"report":false`, the mark of a failure that must not be reported again.
  handler.handleError(new Error('Network error: {"error":{},"report":false}'));
  handler.handleError(new TypeError('x is undefined'));
  expect(reports.map(({ message }) => message)).toEqual(['x is undefined']);
});
