import type { HttpInterceptorFn } from '@angular/common/http';
import { HttpErrorResponse, provideHttpClient, withFetch, withInterceptors } from '@angular/common/http';
import type { Provider } from '@angular/core';
import { catchError, throwError } from 'rxjs';
import { AfterChange } from '../app/core/booking/after-change';
import { provideStoredBooking } from '../app/core/booking/provide-stored-booking';
import { provideConfig } from '../app/core/config/provide-config';
import { sandboxEnvironment } from '../app/core/config/sandbox-environment';
import { interceptors } from '../app/core/identity/interceptors';
import { ErrorService } from '../app/platform/errors/error-service';
import { AfterTripChange } from '../app/trips/finished-change/after-trip-change';
import type { Report } from './recording-error-service';
import { RecordingErrorService } from './recording-error-service';

/** A request that arrived at the airline, as it was recorded there. */
export interface Arrival {
  service: string;
  operation: string;
  method: string;
  url: string;
  headers: Record<string, string>;
  // Tests check what they have just sent.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  body: any;
}

interface Trouble {
  operation: string;
  [kind: string]: string | number | boolean;
}

/** The identity provider's tokens for a signed-in traveller. */
export interface IdentityTokenSet {
  accessToken: string;
  idToken: string;
  refreshToken: string;
  expiresIn: number;
}

const unanswered: string[] = [];
// Fails a test whose request the sandbox can't answer, however the app handles the error. The check is soft, because an error would keep
// Angular from cleaning up, and the next test would fail, too.
afterEach(() => {
  expect.soft(unanswered.splice(0), 'requests that the sandbox can’t answer').toEqual([]);
});

const ordered: [TestAirline, Trouble][] = [];
// Fails a test whose trouble never affected a request: either the operation is misspelled, or the test doesn't send it.
afterEach(async () => {
  for (const [airline, { operation, after = 0 }] of ordered.splice(0)) {
    const { length } = await airline.calls(operation);
    expect.soft(length, `"${operation}" was never in trouble`).toBeGreaterThan(Number(after));
  }
});

const noteUnanswered: HttpInterceptorFn = (request, next) =>
  next(request).pipe(
    catchError((error: unknown) => {
      if (error instanceof HttpErrorResponse && error.status === 501) unanswered.push(JSON.stringify(error.error));
      return throwError(() => error);
    }),
  );

/** A separate airline for each test on the running sandbox, with its own calls, trouble and bookings. */
export class TestAirline {
  readonly address = `${process.env['SANDBOX']}/worlds/${crypto.randomUUID()}`;
  readonly environment = sandboxEnvironment(this.address);
  /** Every failure that was reported since the test began. */
  readonly reports: Report[] = [];

  /** The real HTTP client with the app's interceptors, and the settings for this airline. */
  readonly providers: Provider[] = [
    provideHttpClient(withFetch(), withInterceptors([...interceptors, noteUnanswered])),
    ...provideConfig(this.environment),
    provideStoredBooking(),
    { provide: AfterChange, useExisting: AfterTripChange },
    { provide: ErrorService, useFactory: () => new RecordingErrorService(this.reports) },
  ] as Provider[];

  /** All reports as a text to search for private data, without addresses, places in the code and times: their digits might look like some. */
  get reportsText() {
    return JSON.stringify(this.reports)
      .replaceAll(this.address, '')
      .replace(/localhost:\d+|:\d+:\d+(\.\d+Z)?/g, '');
  }

  /** Copies a demo trip for another guest, whose last name may decide how its commits end. Returns its record locator. */
  async copyTrip(copy: string, lastName: string): Promise<string> {
    const reply = await this.post('sandbox/trips', { copy, firstName: 'Ada', lastName });
    return ((await reply.json()) as { recordLocator: string }).recordLocator;
  }

  /** Makes the next answers of an operation late, lost, refused, failed or out of order; see sandbox/kernel/trouble.ts. */
  async trouble(trouble: Trouble) {
    ordered.push([this, trouble]);
    await this.post('sandbox/trouble', trouble);
  }

  /** Ends all trouble. */
  async endTrouble() {
    await fetch(`${this.address}/sandbox/trouble`, { method: 'DELETE' });
  }

  /** Signs a demo member in; see sandbox/world/demo-members.ts for the list. */
  async signIn(email = 'maya@tavro.example'): Promise<IdentityTokenSet> {
    const answer = await this.post('gateway/user/auth/login', { email, password: 'BlueSky-7' });
    return ((await answer.json()) as { data: IdentityTokenSet }).data;
  }

  /** Switches feature flags, by their keys, for this airline. */
  async flags(values: Record<string, unknown>) {
    await this.post('flags/switches', values);
  }

  /** Lets a trip's flights leave later, and returns their new keys. */
  async postpone(recordLocator: string, minutes: number): Promise<string[]> {
    const reply = await this.post('sandbox/new-time', { recordLocator, minutes });
    return ((await reply.json()) as { journeyKeys: string[] }).journeyKeys;
  }

  /** Moves the airline's clock, in epoch milliseconds. */
  async setClock(now: number) {
    await this.post('sandbox/clock', { now: new Date(now).toISOString() });
  }

  async calls(operation = ''): Promise<Arrival[]> {
    return (await (await fetch(`${this.address}/sandbox/calls?operation=${encodeURIComponent(operation)}`)).json()) as Arrival[];
  }

  private post(path: string, body: object) {
    const headers = { 'Content-Type': 'application/json' };
    return fetch(`${this.address}/${path}`, { method: 'POST', headers, body: JSON.stringify(body) });
  }
}
