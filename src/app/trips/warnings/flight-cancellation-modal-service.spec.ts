import { TestBed } from '@angular/core/testing';
import { NavigationEnd, Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { defer, firstValueFrom, NEVER, of, Subject, throwError } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { ErrorService } from '../../platform/errors/error-service';
import { ExpediaApiService } from '../../travel-commerce/hotels/expedia-api-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { TripService } from '../trip/trip-service';
import { FlightCancellationModalService } from './flight-cancellation-modal-service';

const booking = aBooking({ bookingKey: 'key' });
const failure = throwError(() => new Error('503'));

interface Circumstances {
  closed?: Observable<unknown>;
  events?: Observable<unknown>;
}

function start(hotel: Observable<object | null>, { closed = of(true), events = NEVER }: Circumstances = {}) {
  const open = vi.fn<(modal: unknown, settings: { data: { extras: string } }) => unknown>(() => ({ closed }));
  TestBed.configureTestingModule({
    providers: [
      { provide: DialogService, useValue: { open } },
      { provide: ErrorService, useValue: { processError: vi.fn() } },
      { provide: ExpediaApiService, useValue: { getBookingDetails: () => hotel } },
      { provide: Router, useValue: { events } },
      { provide: TripService, useValue: { trip: () => null } },
    ],
  });
  return { open, warnings: TestBed.inject(FlightCancellationModalService) };
}

/** Loses every other answer, so that the test can also pass when it is repeated. */
function lostOnce() {
  let isLost = false;
  return defer(() => ((isLost = !isLost) ? failure : of({})));
}

it.each([
  ['nothing', of(null), false, undefined],
  ['a car', of(null), true, 'CAR_ONLY'],
  ['a hotel', of({}), false, 'HOTEL_ONLY'],
  ['a hotel and a car', of({}), true, 'HOTEL_AND_CAR'],
  ['a hotel whose first answer is lost', lostOnce(), false, 'HOTEL_ONLY'],
  ['a hotel that can’t be looked up', failure, true, 'CAR_ONLY'],
])('warns about a booking’s extras: %s', async (_, hotel, hasCar, extras) => {
  const { open, warnings } = start(hotel);
  expect(await firstValueFrom(warnings.confirm(booking, hasCar))).toBe(true);
  expect(open.mock.calls[0]?.[1].data.extras).toBe(extras);
});

it('emits nothing when the traveller closes the warning', async () => {
  const { warnings } = start(of(null), { closed: of(undefined) });
  expect(await firstValueFrom(warnings.confirm(booking, true), { defaultValue: 'stayed' })).toBe('stayed');
});

it('opens no warning on another page', () => {
  const [events, hotel, ended] = [new Subject<unknown>(), new Subject<object>(), vi.fn()];
  const { open, warnings } = start(hotel, { events });
  warnings.confirm(booking, false).subscribe({ complete: ended });
  events.next(new NavigationEnd(1, '/tabs/home', '/tabs/home'));
  hotel.next({});
  expect(open).not.toHaveBeenCalled();
  expect(ended).toHaveBeenCalledOnce();
});
