import { TestBed } from '@angular/core/testing';
import { NEVER, of } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { BookingInitService } from '../api/booking-init-service';
import { StationDataAccessService } from '../stations/station-data-access-service';
import { BookingDataService } from './booking-data-service';
import { OptimisticNavService } from './optimistic-nav-service';
import { TripInHand } from './trip-in-hand';

it('keeps no page waiting for its stations’ names for more than a few seconds', async () => {
  vi.useFakeTimers();
  const booking = aBooking();
  TestBed.configureTestingModule({
    providers: [
      { provide: OptimisticNavService, useValue: { pendingComplete$: of(true) } },
      { provide: BookingInitService, useValue: { waitForToken: () => of('token') } },
      { provide: BookingDataService, useValue: { getBookingFromState: () => of({ data: { booking } }) } },
      { provide: StationDataAccessService, useValue: { getBookingStationInformation: () => NEVER } },
    ],
  });
  const read = vi.fn();
  TestBed.inject(TripInHand).read().subscribe(read);
  expect(read).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(5000);
  expect(read).toHaveBeenCalledExactlyOnceWith(booking);
});
