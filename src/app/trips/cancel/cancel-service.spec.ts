import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { recordEvents } from '../../../testing/recorded-events';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { TripInHand } from '../../core/booking/trip-in-hand';
import { TokenRefreshService } from '../../core/session/token-refresh-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { CancelService } from './cancel-service';

it('keeps the selected flights when the traveller comes back from the summary, until another cancellation begins', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [airline.providers, recordEvents().provider, { provide: NotificationService, useValue: {} }],
  });
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  const recordLocator = await airline.copyTrip('AHEADX', 'Walker');
  const booking = await firstValueFrom(TestBed.inject(BookingDataService).readCommitted({ recordLocator, lastName: 'Walker' }));
  const [out, back] = booking.journeys.map(({ journeyKey }) => journeyKey);
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator, lastName: 'Walker' }));
  const cancel = TestBed.inject(CancelService);
  const open = async (journeyKey?: string) => {
    await firstValueFrom(cancel.initializeService(journeyKey));
    return cancel.flights().map(({ isSelected }) => isSelected);
  };
  expect(await open(out)).toEqual([true, false]);
  cancel.selectJourney(1);
  cancel.selectJourney(0);
  await firstValueFrom(cancel.cancelJourneys());
  await firstValueFrom(cancel.resetAndRetrieveBooking());
  expect(await open(out)).toEqual([false, true]);
  expect(await open(out)).toEqual([true, false]);
  expect(await open(back)).toEqual([false, true]);

  // Meanwhile, the selected flight has been cancelled in another tab.
  await firstValueFrom(cancel.cancelJourneys());
  await firstValueFrom(cancel.resetAndRetrieveBooking());
  vi.spyOn(TestBed.inject(TripInHand), 'read').mockReturnValue(of({ ...booking, journeys: booking.journeys.slice(0, 1) }));
  expect(await open(back)).toEqual([false]);
});
