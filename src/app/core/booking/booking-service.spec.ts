import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { nameGuests } from '../../../testing/name-guests';
import { findJourney, sellTrip } from '../../../testing/sell-trip';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { errorCodeOf } from '../api/failure';
import { getJourneyKeysFromBooking, getPassengerKeysFromBooking } from '../model/booking/booking-keys';
import { SsrCode } from '../model/booking/ssr-codes';
import type { AvailabilityJourney } from '../model/flights/availability';
import { getSsrs } from '../requests/booked-ssrs';
import { JourneyRequestsService } from '../requests/journey-requests-service';
import { getAvailableSsrs } from '../requests/ssr-availability';
import { SsrService } from '../requests/ssr-service';
import { StoreService } from '../state/store-service';
import { BookingCommitService } from './booking-commit-service';
import { BookingDataService } from './booking-data-service';
import { BookingService } from './booking-service';
import { tripForGuestsOf } from './trip-to-sell';

const isNonStop = ({ segments }: AvailabilityJourney) => segments.length === 1;

/** Sells a trip for two and finds another journey that could be sold. */
async function start() {
  const airline = new TestAirline();
  airline.environment.kvqConfig.bookingCommitPollSettings = {
    maxPollDurationMilliseconds: 5000,
    startPollDelayMilliseconds: 0,
    pollIntervalMilliseconds: 20,
  };
  const [showSticky, dismiss] = [vi.fn<NotificationService['showSticky']>(() => Promise.resolve({ toastId: 7 })), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: { showSticky, dismiss } },
    ],
  });
  const [service, store] = [TestBed.inject(BookingService), TestBed.inject(StoreService)];
  const { booking, token } = await sellTrip({ fits: isNonStop });
  const [journeyKey] = getJourneyKeysFromBooking(booking);
  const other = await findJourney({ fits: (journey) => isNonStop(journey) && journey.journeyKey !== journeyKey });
  const otherKey = { journeyKey: other.journeyKey, fareAvailabilityKey: other.fares.at(-1)!.fareAvailabilityKey };
  const journeyKeys = () => getJourneyKeysFromBooking(store.snapshot().booking!);
  const requests = () => getSsrs(store.snapshot().booking).map(({ ssrCode }) => ssrCode);

  /** Adds special services for the second guest and commits the booking. */
  const commitWith = async (...ssrCodes: SsrCode[]) => {
    const [, guest] = getPassengerKeysFromBooking(booking);
    const ssrService = TestBed.inject(SsrService);
    const { data } = await firstValueFrom(ssrService.getSsrAvailability({ passengerKeys: [guest!] }));
    const keys = getAvailableSsrs(data!.ssrAvailability, { ssrCodes }).map(({ passengersAvailability: [own] }) => ({
      ssrKey: own!.value.ssrKey,
      count: 1,
    }));
    await firstValueFrom(ssrService.vexaAddSsrsGraph({ dotrezToken: token, ssrKeys: { keys } }));
    await nameGuests();
    const amount = store.snapshot().booking!.breakdown!.balanceDue;
    const payment = {
      paymentMethodCode: 'VI',
      amount,
      currencyCode: 'USD',
      installments: 1,
      paymentFields: { ACCTNO: '4111111111111111' },
    };
    await firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([payment]));
  };
  return { airline, service, store, journeyKey: journeyKey!, otherKey, journeyKeys, requests, commitWith, showSticky, dismiss };
}

it('sells a second journey, removes both again and keeps the guests', async () => {
  const { service, store, journeyKey, otherKey, journeyKeys } = await start();
  const { breakdown, passengers } = store.snapshot().booking!;
  await firstValueFrom(service.sellTrip({ ...tripForGuestsOf(store.snapshot().booking!, [otherKey]), preventOverlap: false }));
  expect(journeyKeys()).toHaveLength(2);
  expect(TestBed.inject(BookingDataService).previousBooking).toBe(store.snapshot().booking);
  await firstValueFrom(service.cancelJourneys([otherKey.journeyKey], true, store.snapshot().booking!));
  expect(journeyKeys()).toEqual([journeyKey]);
  expect(store.snapshot().booking!.breakdown!.balanceDue).toBe(breakdown!.balanceDue);
  await firstValueFrom(service.cancelJourneys([journeyKey], true, store.snapshot().booking!));
  expect(store.snapshot().booking).toMatchObject({
    journeys: [],
    passengers: passengers.map(({ value: { passengerKey } }) => ({ value: { passengerKey } })),
  });
});

it('keeps the booking unchanged when a fare is no longer available', async () => {
  const { airline, service, store, otherKey } = await start();
  const { booking } = store.snapshot();
  await airline.trouble({ operation: 'sellTripV2', code: 'NV2' });
  const refused: unknown = await firstValueFrom(service.sellTrip(tripForGuestsOf(booking!, [otherKey]))).catch((error: unknown) => error);
  expect(errorCodeOf(refused)).toBe('NV2');
  expect(store.snapshot().booking).toBe(booking);
});

it('exchanges a journey of a committed booking, keeps its special services and adds the bundle’s carry-on', async () => {
  const { service, store, journeyKey, otherKey, journeyKeys, requests, commitWith } = await start();
  await commitWith(SsrCode.WheelchairNoStairs);
  const fare = { fareKey: otherKey.fareAvailabilityKey, bundleCode: 'EZU' };
  await firstValueFrom(service.moveTrip(store.snapshot().booking!.recordLocator!, journeyKey, otherKey.journeyKey, fare));
  await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
  expect(journeyKeys()).toEqual([otherKey.journeyKey]);
  await firstValueFrom(TestBed.inject(JourneyRequestsService).removeSeatSsrsOnJourney(otherKey.journeyKey));
  expect(new Set(requests())).toEqual(new Set([SsrCode.CarryOn, SsrCode.WheelchairNoStairs]));
});

it('sells the guests’ special services again on the replacement journey, also those of agents', async () => {
  const { service, store, journeyKey, otherKey, requests, commitWith, showSticky } = await start();
  const booked = [SsrCode.PetInCabin, SsrCode.TavroBy, SsrCode.UnaccompaniedMinor, SsrCode.ExpandedSpace, SsrCode.WheelchairNoStairs];
  await commitWith(...booked);
  const booking = store.snapshot().booking!;
  await firstValueFrom(service.deleteJourneys([journeyKey]));
  await firstValueFrom(service.sellTrip(tripForGuestsOf(booking, [otherKey])));
  expect(requests()).toEqual([]);
  await firstValueFrom(TestBed.inject(JourneyRequestsService).resellSsrsOnJourney(journeyKey, otherKey.journeyKey));
  expect(requests()).toEqual(booked);
  expect(showSticky).not.toHaveBeenCalled();
});

it('names the special services that aren’t offered for the new journey, for as long as the booking has it', async () => {
  const { service, store, journeyKey, otherKey, commitWith, showSticky, dismiss } = await start();
  await commitWith(SsrCode.WheelchairTotallyImmobile, SsrCode.WheelchairManualPower, SsrCode.PetInCabin);
  const booking = store.snapshot().booking!;
  await firstValueFrom(service.deleteJourneys([journeyKey]));
  await firstValueFrom(service.sellTrip(tripForGuestsOf(booking, [otherKey])));
  const nothing = { data: { ssrAvailability: { journeySsrs: [], segmentSsrs: [] } } };
  vi.spyOn(TestBed.inject(SsrService), 'getSsrAvailability').mockReturnValue(of(nothing));
  await firstValueFrom(TestBed.inject(JourneyRequestsService).resellSsrsOnJourney(journeyKey, otherKey.journeyKey));
  expect(showSticky.mock.calls.map(([text]) => text.replace(/to \w{3}:/, 'to XXX:'))).toEqual([
    'Not available online for the new flight to XXX: Pet in Cabin for Ben; Mobility Support for Ben. Please contact Guest Support before you change your flight.',
  ]);
  expect(dismiss).not.toHaveBeenCalled();
  await firstValueFrom(service.cancelJourneys([otherKey.journeyKey], true, store.snapshot().booking!));
  expect(dismiss).toHaveBeenCalledExactlyOnceWith({ toastId: 7 });
});
