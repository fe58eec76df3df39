import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, throwError } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { ErrorService } from '../../platform/errors/error-service';
import { CarCancelService } from '../../travel-commerce/cars/car-cancel-service';
import { ExpediaApiService } from '../../travel-commerce/hotels/expedia-api-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { FlightCancellationModalService } from './flight-cancellation-modal-service';

const FAILS = 'fails';

it.each([
  ['nothing', null, false, undefined, { cancelsCar: false }],
  ['a car', null, true, 'CAR_ONLY', { cancelsCar: true }],
  ['a hotel', {}, false, 'HOTEL_ONLY', { cancelsCar: false }],
  ['a hotel and a car', {}, true, 'HOTEL_AND_CAR', { cancelsCar: true }],
  ['a hotel that can’t be looked up', FAILS, true, 'CAR_ONLY', { cancelsCar: true }],
])('warns about a booking’s extras: %s', async (_, hotel, hasCar, extras, expected) => {
  const open = vi.fn<(modal: unknown, settings: { data: { extras: string } }) => unknown>(() => ({ closed: of(true) }));
  TestBed.configureTestingModule({
    providers: [
      { provide: DialogService, useValue: { open } },
      { provide: ErrorService, useValue: { processError: vi.fn() } },
      { provide: CarCancelService, useValue: { findCancelEligibleCar: () => (hasCar ? {} : undefined) } },
      {
        provide: ExpediaApiService,
        useValue: { getBookingDetails: () => (hotel === FAILS ? throwError(() => new Error('503')) : of(hotel)) },
      },
    ],
  });
  const booking = aBooking({ bookingKey: 'key' });
  expect(await firstValueFrom(TestBed.inject(FlightCancellationModalService).confirm(booking))).toEqual(expected);
  expect(open.mock.calls[0]?.[1].data.extras).toBe(extras);
});

it('emits nothing when the traveller closes the warning', async () => {
  TestBed.configureTestingModule({
    providers: [
      { provide: DialogService, useValue: { open: () => ({ closed: of(undefined) }) } },
      { provide: ErrorService, useValue: {} },
      { provide: CarCancelService, useValue: { findCancelEligibleCar: () => ({}) } },
      { provide: ExpediaApiService, useValue: { getBookingDetails: () => of(null) } },
    ],
  });
  const confirmed = TestBed.inject(FlightCancellationModalService).confirm(aBooking({ bookingKey: 'key' }));
  expect(await firstValueFrom(confirmed, { defaultValue: 'stayed' })).toBe('stayed');
});
