import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { firstValueFrom, NEVER, of } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { recordEvents } from '../../../testing/recorded-events';
import { errorCodeOf } from '../api/failure';
import { BookingBalanceService } from './booking-balance-service';
import { BookingGateway } from './booking-gateway';

const answered = (balanceDue: number, payments: { code: string }[]) =>
  of({ data: { addPayments: { booking: { fullBooking: aBooking({ breakdown: { balanceDue }, payments }) } } } });

it.each<[string, Observable<unknown>, string | undefined]>([
  ['paid', answered(0, [{ code: 'VI' }]), undefined],
  ['paid but for some cents', answered(0.5, [{ code: 'VI' }]), undefined],
  ['not paid when only what was paid for it long ago comes back', answered(234, [{ code: 'VI' }]), 'P0'],
  ['not paid without a payment', answered(0, []), 'P0'],
  ['not paid after a minute and a half without an answer', NEVER, '0'],
])('takes a booking for %s', async (_, answer$, code) => {
  vi.useFakeTimers();
  const { sent, provider } = recordEvents();
  TestBed.configureTestingModule({ providers: [provider, { provide: BookingGateway, useValue: { mutate: () => answer$ } }] });
  const paid = firstValueFrom(TestBed.inject(BookingBalanceService).addPayments([])).then(() => undefined, errorCodeOf);
  await vi.advanceTimersByTimeAsync(90_000);
  expect(await paid).toBe(code);
  expect(sent).toEqual(code ? [{ event: 'tavro_error', error_type: 'payment_failed', error_details: code }] : []);
});
