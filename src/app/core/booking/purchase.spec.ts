/*
 * Takes one trip for two guests through search, sale, bundle, seat, bag, names, payment and
 * commit, with the app's services talking to a simulated airline. Each step needs keys that an
 * earlier one produced, such as fare keys from the search or passenger keys from the booking in
 * the store, so the order can't change. The expected price is added up from the offers and
 * compared with the balance due, then paid. At the end the booking is fetched again, and the
 * recorded requests are checked for a common key.
 */
import { TestBed } from '@angular/core/testing';
import { concat, firstValueFrom, lastValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { nameGuests } from '../../../testing/name-guests';
import { hasSeats } from '../../../testing/sell-trip';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { AvailabilityService } from '../availability/availability-service';
import { BundleCode } from '../model/booking/booking-codes';
import { getPassengerKeysFromBooking } from '../model/booking/booking-keys';
import { SsrCode } from '../model/booking/ssr-codes';
import type { AvailabilityJourney } from '../model/flights/availability';
import { getAvailableFaresByJourney } from '../model/flights/journey-fares';
import { addAmounts } from '../model/money/amounts';
import { getSsrs } from '../requests/booked-ssrs';
import { getAvailableSsrs } from '../requests/ssr-availability';
import { SsrService } from '../requests/ssr-service';
import { getMatchingSeats } from '../seats/booked-seats';
import type { SeatMapUnit } from '../seats/seat-map';
import { getPassengerGroupFee, unitsOfSeatMap } from '../seats/seat-map';
import { SeatService } from '../seats/seat-service';
import { UnitAvailability } from '../seats/unit-codes';
import { TokenRefreshService } from '../session/token-refresh-service';
import { StoreService } from '../state/store-service';
import { BookingCommitService } from './booking-commit-service';
import { BookingDataService } from './booking-data-service';
import { BookingService } from './booking-service';
import type { PaymentInput } from './payment-documents';

/**
 * Counts from today, so that the flights stay in the future whenever the test runs. The first ten
 * characters of the ISO string are the date in UTC.
 */
const day = (ahead: number) => new Date(Date.now() + ahead * 86_400_000).toISOString().slice(0, 10);
const passengers = { types: [{ type: 'ADT', count: 2 }] };

it('books a trip from search to commit for exactly the price shown', async () => {
  const airline = new TestAirline();
  // No initial delay and a short interval keep the test from waiting long for the commit to be
  // processed.
  airline.environment.kvqConfig.bookingCommitPollSettings = {
    maxPollDurationMilliseconds: 5000,
    startPollDelayMilliseconds: 0,
    pollIntervalMilliseconds: 20,
  };
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      { provide: FeatureFlagService, useValue: { isEnabledSync: () => false } },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: { showSticky: () => Promise.resolve({ toastId: 1 }), dismiss: vi.fn() } },
    ],
  });
  const store = TestBed.inject(StoreService);
  // A function, because the steps below change the booking in the store, and a value taken once
  // would go stale.
  const booking = () => store.snapshot().booking!;
  // The token has to be in the store before the next line reads it.
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  const { token } = store.snapshot().token!;

  // Search
  const flights = TestBed.inject(AvailabilityService);
  const request = { origin: 'DEN', destination: 'LAS', beginDate: day(30), endDate: day(37), passengers };
  const availability = await firstValueFrom(flights.getAvailability(request));
  // Takes the last journey with seats from each search result. The first entry is the outbound
  // journey and the second the return.
  const chosen = availability.results.map(({ trips: [trip] }) => trip!.journeysAvailableByMarket.journey.findLast(hasSeats)!);
  // Both the expected price and the sale use this same fare. Otherwise the sum could differ from
  // what the airline charges.
  const fareOf = ({ journeyKey }: AvailabilityJourney) => getAvailableFaresByJourney(availability, journeyKey).at(-1)!;
  // These amounts are for one guest.
  const fares = chosen.flatMap((journey) => fareOf(journey).fares.map((fare) => fare.passengerFares[0]!.fareAmount!));

  // Sale and bundle
  const keys = chosen.map((journey) => ({ journeyKey: journey.journeyKey, fareAvailabilityKey: fareOf(journey).fareAvailabilityKey }));
  const trip = { preventOverlap: true, suppressPassengerAgeValidation: true, currencyCode: 'USD', infantCount: 0, keys, passengers };
  await firstValueFrom(TestBed.inject(BookingService).sellTrip(trip));
  // The fares count twice because there are two adults. With fares of 100 and 120 for one guest,
  // the balance due would be 440.
  expect(booking().breakdown!.balanceDue).toBe(addAmounts(...fares, ...fares));
  // The bundle code alone doesn't settle which offer applies. The offer's key must also be among
  // the references of the outbound journey's last fare.
  const offer = availability.bundleOffers!.find(({ bundleKey, bundleInfo }) => {
    const { bundleReferences } = chosen[0]!.fares.at(-1)!.details[0]!;
    return bundleInfo.bundleCode === (BundleCode.QIRER as string) && bundleReferences?.includes(bundleKey);
  });
  await firstValueFrom(flights.sellBundleHelper(chosen[0]!.journeyKey, booking().passengers, BundleCode.QIRER));
  const bookings = TestBed.inject(BookingDataService);
  await firstValueFrom(bookings.getBookingFromState());
  // The price for one guest. The bundle is sold to both, so the total below contains it twice.
  const bundle = offer!.bundleInfo.bundlePrices[0]!.totalPrice;

  // A seat for the first guest and a bag for the second on the return journey
  const guests = getPassengerKeysFromBooking(booking());
  const back = booking().journeys[1]!;
  const { segmentKey, legs } = back.segments[0]!;
  const seats = TestBed.inject(SeatService);
  const seatMaps = await firstValueFrom(seats.getSeatMapsGraph(token, guests));
  // Seat maps and flight legs are linked by their reference. The map of the return journey's first
  // leg is the one needed here.
  const seatMap = seatMaps.find((each) => each.seatMap.seatmapReference === legs[0]!.seatmapReference)!;
  // Leaves out business and premium seats, so that an ordinary open seat is picked.
  const isPlain = ({ properties }: SeatMapUnit) => !properties.some(({ code }) => code === 'BUSINESS' || code === 'PREMIUM');
  const unit = unitsOfSeatMap(seatMap.seatMap).find((each) => each.availability === UnitAvailability.Open && isPlain(each))!;
  const chosenSeat = { ...seatMap.seatMap, passengerKey: guests[0]!, segmentKey, seatMapIndex: 1, unit };
  const plan = { booking: booking(), journeys: [back], held: [], chosen: [chosenSeat], firstClassSsrs: [], premiumEconomySsrs: [] };
  // `concat` starts each call only when the one before has completed. `lastValueFrom` waits for
  // all of them, whereas `firstValueFrom` would unsubscribe after the first value and drop the
  // rest.
  await lastValueFrom(concat(...seats.buildReserveSeatCalls(plan, token)));

  const requests = TestBed.inject(SsrService);
  const offers = await firstValueFrom(requests.getSsrAvailability({ passengerKeys: guests }));
  const [bag] = getAvailableSsrs(offers.data!.ssrAvailability, {
    journeyKeys: [back.journeyKey],
    ssrCodes: [SsrCode.CheckedBag1],
  });
  // The key and the price are listed for each guest, so the entry of the second guest has to be
  // picked for the bag to become theirs.
  const { ssrKey, price } = bag!.passengersAvailability.find(({ key }) => key === guests[1])!.value;
  await firstValueFrom(requests.vexaAddSsrsGraph({ dotrezToken: token, ssrKeys: { keys: [{ ssrKey, count: 1 }] } }));

  // Guests, payment and commit
  await nameGuests('Kline');
  // Fares and bundle count for both guests, seat and bag once each. With fares of 100 and 120, a
  // bundle of 30, a seat of 15 and a bag of 40, that makes 440 + 60 + 15 + 40 = 555.
  const total = addAmounts(...fares, ...fares, bundle, bundle, getPassengerGroupFee(seatMap, guests[0]!, unit.group), price);
  // Checked before paying, because the payment uses the calculated total and not the airline's
  // balance.
  expect(booking().breakdown!.balanceDue).toBe(total);
  const payment: PaymentInput = {
    paymentMethodCode: 'VI',
    amount: total,
    currencyCode: 'USD',
    installments: 1,
    paymentFields: { ACCTNO: '4111111111111111' },
  };
  await firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([payment]));

  // The committed booking
  const { recordLocator } = booking();
  // Fetches the booking by its record locator and the surname given above, so the checks below use
  // the airline's answer instead of what the store holds.
  const { data } = await firstValueFrom(bookings.getBooking({ recordLocator: recordLocator!, lastName: 'Kline' }));
  const committed = data!.booking!;
  expect(committed.info).toMatchObject({ status: 'Confirmed', paidStatus: 'PaidInFull' });
  expect(committed.breakdown).toMatchObject({ totalAmount: total, balanceDue: 0 });
  // Comparing the whole list also proves that there was just one payment.
  expect(committed.payments!.map(({ amounts }) => amounts!.amount)).toEqual([total]);
  expect(committed.journeys.map(({ journeyKey }) => journeyKey)).toEqual(chosen.map(({ journeyKey }) => journeyKey));
  expect(getMatchingSeats(committed.journeys[1]!.segments[0]!).map(({ seat }) => seat.unitDesignator)).toEqual([unit.designator]);
  expect(getSsrs(committed, { journeyKeys: [back.journeyKey], ssrCodes: [SsrCode.CheckedBag1] })[0]!.passengerKey).toBe(guests[1]);
  expect(committed.passengers.map(({ value }) => value.name?.first)).toEqual(['Ada', 'Ben']);

  const sent = await airline.calls();
  // The key is either directly among the variables or inside `input`. A request without one adds
  // an empty array, which `flatMap` drops.
  const keysSent = sent.flatMap(({ body }) => {
    const { redisKey, input } = (body as { variables?: { redisKey?: string; input?: { redisKey?: string } } }).variables ?? {};
    return redisKey ?? input?.redisKey ?? [];
  });
  expect(new Set(keysSent).size).toBe(1);
  // A single key would also pass the check above, so this makes sure that several requests carried
  // it.
  expect(keysSent.length).toBeGreaterThan(3);
});
