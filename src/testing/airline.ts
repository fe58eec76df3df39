import type { HttpInterceptorFn } from '@angular/common/http';
import { HttpErrorResponse, provideHttpClient, withFetch, withInterceptors } from '@angular/common/http';
import type { Provider } from '@angular/core';
import { catchError, throwError } from 'rxjs';
import { interceptors } from '../app/core/api/interceptors';
import { provideConfig } from '../app/core/config/provide-config';
import { sandboxEnvironment } from '../app/core/config/sandbox-environment';
import { AppErrorService } from '../app/platform/errors/app-error-service';
import { ErrorService } from '../app/platform/errors/error-service';
import type { ReportAttributes } from '../app/platform/errors/report';

/** What arrived at the airline, as it keeps it. */
export interface Arrival {
  service: string;
  operation: string;
  method: string;
  url: string;
  headers: Record<string, string>;
  // Tests look into what they have just sent.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  body: any;
}

/** What went to monitoring. */
export interface Report {
  message: string;
  stack?: string;
  attributes: ReportAttributes;
}

class RecordingErrorService extends AppErrorService {
  constructor(private readonly reports: Report[]) {
    super();
  }

  protected reportError({ message, stack }: Error, attributes: ReportAttributes) {
    this.reports.push({ message, stack, attributes });
  }

  protected override logErrorInDevelopment() {
    // Tests fail on purpose all the time.
  }
}

const unanswered: string[] = [];
// An answer that the sandbox lacks fails the test that asked, whatever the app makes of the failure.
afterEach(() => {
  const [first] = unanswered.splice(0);
  if (first) throw new Error(first);
});

const noteUnanswered: HttpInterceptorFn = (request, next) =>
  next(request).pipe(
    catchError((error: unknown) => {
      if (error instanceof HttpErrorResponse && error.status === 501) unanswered.push(JSON.stringify(error.error));
      return throwError(() => error);
    }),
  );

/** An airline of the test's own on the running sandbox: nobody else's calls, trouble or bookings. */
export class TestAirline {
  readonly address = `${process.env['SANDBOX']}/worlds/${crypto.randomUUID()}`;
  readonly environment = sandboxEnvironment(this.address);
  /** Every failure that was reported since the test began. */
  readonly reports: Report[] = [];

  /** The real HTTP client with the app's interceptors, and the settings that lead to this airline. */
  readonly providers: Provider[] = [
    provideHttpClient(withFetch(), withInterceptors([...interceptors, noteUnanswered])),
    ...provideConfig(this.environment),
    { provide: ErrorService, useFactory: () => new RecordingErrorService(this.reports) },
  ] as Provider[];

  /** Makes the next answers of an operation late, lost, refused, failed or out of order; see sandbox/kernel/trouble.ts. */
  async trouble(trouble: { operation: string; [kind: string]: string | number | boolean }) {
    await fetch(`${this.address}/sandbox/trouble`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(trouble),
    });
  }

  async calls(operation = ''): Promise<Arrival[]> {
    return (await (await fetch(`${this.address}/sandbox/calls?operation=${operation}`)).json()) as Arrival[];
  }
}
