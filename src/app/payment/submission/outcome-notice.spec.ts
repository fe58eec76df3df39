import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import type { Booking } from '../../core/model/booking/booking';
import { ErrorService } from '../../platform/errors/error-service';
import { CatalogueMessages } from '../../platform/notifications/catalogue-messages';
import { NotificationService } from '../../platform/notifications/notification-service';
import { PREMIUM_CHANGED } from './failure-words';
import { OutcomeNotice } from './outcome-notice';
import type { Outcome } from './payment-handler';

const HALF_PAID: Outcome = { is: 'refused', code: 'B3', halfPaid: {} as Booking };
const [BOOK, MODIFY, ON_BOARD] = ['/tabs/booking/payment', '/tabs/my-trips/trip/modify/payment', '/tabs/onboard-experience/payment'];

/** Shows the outcome, or why a payment was stopped, on the payment page at `url`. Returns the messages that are open. */
async function show(url: string, isNewBooking: boolean, outcome: Outcome | string) {
  const messages: string[] = [];
  const closed = new Set<number>();
  const tell = (text: string) => Promise.resolve({ toastId: messages.push(text) });
  const dismiss = ({ toastId }: { toastId: number }) => closed.add(toastId);
  const processError = ({ message }: Error) => TestBed.inject(CatalogueMessages).add(message, tell(message));
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      { provide: ErrorService, useValue: { processError } },
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell, dismiss } },
    ],
  });
  await TestBed.inject(Router).navigateByUrl(url);
  const notice = TestBed.inject(OutcomeNotice);
  if (typeof outcome === 'string') notice.tellOfStop(outcome);
  else notice.show(outcome, isNewBooking, () => ({}));
  return () => messages.filter((_, i) => !closed.has(i + 1));
}

it.each<[string, boolean, Outcome, string]>([
  [BOOK, true, HALF_PAID, 'Your trip is booked, .* later from My Trips'],
  [MODIFY, false, HALF_PAID, 'Your change is booked, .* later from My Trips'],
  [MODIFY, false, { is: 'unknown' }, 'My Trips shows what is booked'],
  [MODIFY, false, { is: 'refused', code: 'B36' }, 'trip has changed .* Nothing was charged\\.$'],
  // Without the aircraft's wifi there is no My Trips.
  [ON_BOARD, false, HALF_PAID, 'Your wifi is booked, .* You can pay the rest now\\.$'],
  [ON_BOARD, false, { is: 'unknown' }, 'we keep checking\\.$'],
  // The gateway refuses the login.
  [ON_BOARD, false, { is: 'refused', code: 'H1' }, 'nothing was charged. Please try again'],
])('tells on %s, for a new booking: %s, how to go on after %j', async (url, isNewBooking, outcome, words) => {
  const open = await show(url, isNewBooking, outcome);
  expect(open().filter((text) => new RegExp(words).test(text))).toHaveLength(1);
});

it.each<[string, string, Outcome | string, boolean]>([
  ['closes the reason why a payment was stopped', BOOK, PREMIUM_CHANGED, false],
  ['closes a refusal', BOOK, { is: 'refused', code: 'B37' }, false],
  ['closes a refusal with a text of the catalogue', BOOK, { is: 'refused', code: 'B2' }, false],
  ['keeps what is said about an unknown payment', BOOK, { is: 'unknown' }, true],
  ['keeps what is said about a half-paid trip', BOOK, HALF_PAID, true],
  ['keeps the reason why the app has opened the trip again', MODIFY, { is: 'refused', code: 'B36' }, true],
])('%s when the traveller leaves the payment page', async (_, url, outcome, isKept) => {
  const open = await show(url, url === BOOK, outcome);
  const before = open();
  expect(before).not.toHaveLength(0);
  // A failure may lead to another page at once, so this doesn't leave in the same moment.
  await new Promise((resolve) => setTimeout(resolve));
  await TestBed.inject(Router).navigateByUrl('/tabs/my-trips');
  await new Promise((resolve) => setTimeout(resolve));
  expect(open()).toEqual(isKept ? before : []);
});
