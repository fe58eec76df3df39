/*
 * Checks when `BookingBalanceService` takes a payment as made. The first test replaces the gateway
 * with a fixed answer and expects either success or the code 'P0' with one analytics event. The
 * second goes through the test airline on a fake clock to check the time limit.
 */
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { recordEvents } from '../../../testing/recorded-events';
import { silence } from '../../../testing/silence';
import { errorCodeOf } from '../api/failure';
import { StoreService } from '../state/store-service';
import { BookingBalanceService } from './booking-balance-service';
import { BookingGateway } from './booking-gateway';

const answered = (balanceDue: number, payments: { code: string }[]) =>
  of({ data: { addPayments: { booking: { fullBooking: aBooking({ breakdown: { balanceDue }, payments }) } } } });

it.each<[string, Observable<unknown>, string | undefined]>([
  ['paid', answered(0, [{ code: 'VI' }]), undefined],
  ['paid when only a few cents are missing', answered(0.5, [{ code: 'VI' }]), undefined],
  ['not paid when the answer contains only earlier payments', answered(234, [{ code: 'VI' }]), 'P0'],
  ['not paid without a payment', answered(0, []), 'P0'],
])('treats a booking as %s', async (_, answer$, code) => {
  const { sent, provider } = recordEvents();
  TestBed.configureTestingModule({ providers: [provider, { provide: BookingGateway, useValue: { mutate: () => answer$ } }] });
  const paid = firstValueFrom(TestBed.inject(BookingBalanceService).addPayments([]));
  // Maps success to undefined and a failure to its code, so one expectation covers both.
  expect(await paid.then(() => undefined, errorCodeOf)).toBe(code);
  expect(sent).toEqual(code ? [{ event: 'tavro_error', error_type: 'payment_failed', error_details: code }] : []);
});

it('gives up on a payment that has had no answer for 90 seconds', async () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [new TestAirline().providers, recordEvents().provider] });
  // The session lasts 15 minutes, so it can't run out during the 90 seconds and cause the failure
  // instead.
  TestBed.inject(StoreService).tokenSubject.next({ token: 'open', expires: new Date(Date.now() + 900_000).toISOString() });
  silence();
  const failed = vi.fn();
  TestBed.inject(BookingBalanceService).addPayments([]).subscribe({ error: failed });
  await vi.advanceTimersByTimeAsync(89_000);
  expect(failed).not.toHaveBeenCalled();
  // Ends 1 millisecond after the limit: 89,000 + 1001 = 90,001. The failure has to fall between
  // the two checks.
  await vi.advanceTimersByTimeAsync(1001);
  expect(failed).toHaveBeenCalledOnce();
});
