import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, tap } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { offerRefund } from '../../../testing/offer-refund';
import { recordEvents } from '../../../testing/recorded-events';
import { BookingDataService, requestOf } from '../../core/booking/booking-data-service';
import { TRIP_CHANGED } from '../../core/booking/news-of';
import { OutdatedTrip } from '../../core/booking/outdated-trip';
import { TripInHand } from '../../core/booking/trip-in-hand';
import { StatusService } from '../../core/flight-status/status-service';
import { LegStatus } from '../../core/model/wire-enums';
import { TokenRefreshService } from '../../core/session/token-refresh-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { CancelService } from './cancel-service';

/** Takes a round trip into the session, as a guest who isn't signed in. */
async function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [airline.providers, recordEvents().provider, { provide: NotificationService, useValue: {} }],
  });
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  const recordLocator = await airline.copyTrip('AHEADX', 'Walker');
  const booking = await firstValueFrom(TestBed.inject(BookingDataService).readCommitted({ recordLocator, lastName: 'Walker' }));
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator, lastName: 'Walker' }));
  return { airline, booking, cancel: TestBed.inject(CancelService) };
}

it('leaves a cancelled flight alone while guests can’t see whether the airline refunds it', async () => {
  const { airline, cancel } = await start();
  const statuses = TestBed.inject(StatusService);
  const readStatus = statuses.getTripInformationByJourney.bind(statuses);
  let count = 0;
  vi.spyOn(statuses, 'getTripInformationByJourney').mockImplementation((journey) => {
    const isCanceled = count++ === 1;
    return readStatus(journey).pipe(
      tap((result) => isCanceled && Object.assign(result.journey.segments[0]!.legs[0]!.legInfo!, { status: LegStatus.Canceled })),
    );
  });
  await firstValueFrom(cancel.initializeService());
  expect(cancel.flights().map(({ isSelected }) => isSelected)).toEqual([true, false]);
  cancel.selectJourney(1);
  const { journeys } = await firstValueFrom(cancel.cancelJourneys());
  expect(journeys).toHaveLength(1);
  // The airline needs the guests for the flight that stays.
  expect(await airline.calls('sellTripV2')).toHaveLength(1);
});

it('opens the trip with its choices if the airline has offered a refund in the meantime', async () => {
  const { booking, cancel } = await start();
  offerRefund();
  const showNews = vi.spyOn(TestBed.inject(OutdatedTrip), 'showNews').mockResolvedValue(true);
  cancel.initializeService().subscribe();
  await vi.waitFor(() => expect(showNews).toHaveBeenCalledExactlyOnceWith(TRIP_CHANGED, requestOf(booking)));
  expect(cancel.flights()).toEqual([]);
});

it('keeps the selected flights when the traveller comes back from the summary, until another cancellation begins', async () => {
  const { booking, cancel } = await start();
  const [out, back] = booking.journeys.map(({ journeyKey }) => journeyKey);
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

it.each(['bookingReset', 'bookingRetrieve'])('lists all flights again after a failure, even if %s fails at first', async (operation) => {
  const { airline, booking, cancel } = await start();
  await firstValueFrom(cancel.initializeService(booking.journeys[0]!.journeyKey));
  await airline.trouble({ operation: 'deleteJourneys', lost: true });
  await airline.trouble({ operation, status: 503, times: 9 });
  await expect(firstValueFrom(cancel.cancelJourneys())).rejects.toThrow();
  await expect(firstValueFrom(cancel.initializeService())).rejects.toThrow();
  await airline.endTrouble();
  await firstValueFrom(cancel.initializeService());
  expect(cancel.flights().map(({ isSelected }) => isSelected)).toEqual([true, false]);
});
