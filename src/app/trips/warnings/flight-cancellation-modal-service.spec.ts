import { TestBed } from '@angular/core/testing';
import { NavigationEnd, Router } from '@angular/router';
import { firstValueFrom, of, Subject, throwError } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { ErrorService } from '../../platform/errors/error-service';
import { ExpediaApiService } from '../../travel-commerce/hotels/expedia-api-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { FlightCancellationModalService } from './flight-cancellation-modal-service';

const FAILS = 'fails';

it.each([
  ['nothing', null, false, undefined],
  ['a car', null, true, 'CAR_ONLY'],
  ['a hotel', {}, false, 'HOTEL_ONLY'],
  ['a hotel and a car', {}, true, 'HOTEL_AND_CAR'],
  ['a hotel that can’t be looked up', FAILS, true, 'CAR_ONLY'],
])('warns about a booking’s extras: %s', async (_, hotel, hasCar, extras) => {
  const open = vi.fn<(modal: unknown, settings: { data: { extras: string } }) => unknown>(() => ({ closed: of(true) }));
  TestBed.configureTestingModule({
    providers: [
      { provide: DialogService, useValue: { open } },
      { provide: ErrorService, useValue: { processError: vi.fn() } },
      {
        provide: ExpediaApiService,
        useValue: { getBookingDetails: () => (hotel === FAILS ? throwError(() => new Error('503')) : of(hotel)) },
      },
    ],
  });
  const booking = aBooking({ bookingKey: 'key' });
  expect(await firstValueFrom(TestBed.inject(FlightCancellationModalService).confirm(booking, hasCar))).toBe(true);
  expect(open.mock.calls[0]?.[1].data.extras).toBe(extras);
});

it('emits nothing when the traveller closes the warning', async () => {
  TestBed.configureTestingModule({
    providers: [
      { provide: DialogService, useValue: { open: () => ({ closed: of(undefined) }) } },
      { provide: ErrorService, useValue: {} },
      { provide: ExpediaApiService, useValue: { getBookingDetails: () => of(null) } },
    ],
  });
  const confirmed = TestBed.inject(FlightCancellationModalService).confirm(aBooking({ bookingKey: 'key' }), true);
  expect(await firstValueFrom(confirmed, { defaultValue: 'stayed' })).toBe('stayed');
});

it('opens no warning on another page', () => {
  const [events, hotel, open] = [new Subject<unknown>(), new Subject<object>(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      { provide: DialogService, useValue: { open } },
      { provide: ErrorService, useValue: {} },
      { provide: ExpediaApiService, useValue: { getBookingDetails: () => hotel } },
      { provide: Router, useValue: { events } },
    ],
  });
  const ended = vi.fn();
  TestBed.inject(FlightCancellationModalService)
    .confirm(aBooking({ bookingKey: 'key' }), false)
    .subscribe({ complete: ended });
  events.next(new NavigationEnd(1, '/tabs/home', '/tabs/home'));
  hotel.next({});
  expect(open).not.toHaveBeenCalled();
  expect(ended).toHaveBeenCalledOnce();
});
