import { HttpErrorResponse, HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { TestAirline } from '../../../testing/airline';
import { ErrorService } from './error-service';
import { GlobalErrorHandler } from './global-error-handler';

const CARD = '4111 1111-1111 1111';

function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  const errors = TestBed.inject(ErrorService);
  const told: string[] = [];
  errors.error$.subscribe(({ message }) => told.push(message));
  return { airline, errors, told, reports: airline.reports };
}

it('removes cards, names, documents and tokens from everything that it reports about a request', () => {
  const { airline, errors, reports } = start();
  const passenger = { firstName: 'Maya', LastName: 'Kline', travelDocuments: [{ number: 'X7654321' }], seat: '7A' };
  const body = { operationName: 'save', variables: { input: { dotrezToken: 'secret', passengers: [passenger] } } };
  const request = new HttpRequest('POST', 'https://x/orders?FirstName=Maya&page=2', body);
  const error = new HttpErrorResponse({
    status: 400,
    url: request.url,
    error: { reason: `${CARD} was refused`, json: '{"cvv":"123"}', details: '{"accountName":"Maya Kline","limit":5}' },
  });
  errors.processError(new Error(error.message), { error, request });

  expect(reports).toHaveLength(1);
  expect(airline.reportsText).not.toMatch(/Maya|Kline|X7654321|secret|1111|123/);
  expect(reports[0]?.attributes).toMatchObject({
    userId: 'not_logged_in',
    requestUrl: 'https://x/orders?FirstName=[FILTERED]&page=2',
    requestVariables: '{"input":{"passengers":[{"seat":"7A"}]}}',
    responseBody: '{"reason":"[FILTERED] was refused","details":{"limit":5}}',
    responseStatus: 400,
  });
});

it('removes them from any other report too, before it shortens the report', () => {
  const { errors, reports } = start();
  const context = {
    last: 'Kline',
    expiration: '2030-01-31',
    card: { note: 'diabetic', type: 'VI' },
    tries: 2,
    log: `${'.'.repeat(4086)}${CARD}`,
  };
  errors.processError(new Error(`${CARD} until 04/30`), context);
  expect(reports[0]).toMatchObject({
    message: '[FILTERED] until [FILTERED]',
    attributes: { last: '[FILTERED]', expiration: '[FILTERED]', card: '{"type":"VI"}', tries: 2, log: `${'.'.repeat(4086)}[FILTERED]` },
  });
  expect(reports[0]?.stack).not.toContain('1111');
});

it.each([
  ['PC2', ['PC2']],
  ['X1', []],
  [undefined, []],
])('shows the traveller %s only if it is in the catalogue', (code, toasts) => {
  const { errors, told, reports } = start();
  errors.processError(code && new Error(code));
  expect(reports.map(({ message }) => message)).toEqual([code ?? 'Unknown error']);
  expect(told).toEqual(toasts);
});

it('ignores an aircraft portal that does not answer, but reports one that fails', () => {
  const { airline, errors, reports } = start();
  const request = new HttpRequest('GET', `${airline.environment.viasatConfig.MSIBaseUrl}/v1/flight`);
  for (const status of [0, 500]) errors.processError(new Error('x'), { error: { status }, request });
  expect(reports.map(({ attributes }) => attributes['responseStatus'])).toEqual([500]);
});

it('reports uncaught errors, except failed requests, which were already reported', () => {
  const { reports } = start();
  const handler = TestBed.inject(GlobalErrorHandler);
  handler.handleError(new Error('Network error: {"error":{},"report":false}'));
  handler.handleError(new TypeError('x is undefined'));
  expect(reports.map(({ message }) => message)).toEqual(['x is undefined']);
});
