import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { EMPTY, lastValueFrom, switchMap, tap } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { commitTrip, pollQuickly } from '../../../testing/commit-trip';
import { knowTheWorld, land, takeOnBoard } from '../../../testing/on-board';
import { recordEvents } from '../../../testing/recorded-events';
import { signIn, signOut } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { NavApiService } from '../../core/api/nav-api-service';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { BookingVisits } from '../../core/booking/booking-visits';
import type { Booking } from '../../core/model/booking/booking';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import { FeatureFlag } from '../../core/model/feature-flag';
import { MessagingAccessState, WifiAccessState } from '../../core/model/wifi-access-state';
import { getAvailableSsrs } from '../../core/requests/ssr-availability';
import { SsrService } from '../../core/requests/ssr-service';
import { StorageKey } from '../../platform/storage/storage-keys';
import { formatWifiPrice } from './access-rules';
import { WifiLookupService } from './wifi-lookup-service';
import { WifiService } from './wifi-service';
import { WifiTrip } from './wifi-trip';

const grace = 'grace@tavro.example';
const { FULL_ACCESS, SSR_COMMITTED, UPGRADE_ERROR } = WifiAccessState;

async function start(member?: string, pollingDelayMilliseconds = 400) {
  const airline = new TestAirline();
  const flags = new TestFlags({ [FeatureFlag.UnauthWifiLookup]: true });
  Object.assign(airline.environment.viasatConfig, { pollingDelayMilliseconds });
  pollQuickly(airline);
  TestBed.configureTestingModule({ providers: [provideRouter([]), airline.providers, flags.provider, recordEvents().provider] });
  const store = knowTheWorld();
  if (member) await signIn(airline, member);
  else store.tokenSubject.next((await lastValueFrom(TestBed.inject(NavApiService).getNewToken())).data!);
  store.hasGottenCardholderDataSubject.next(true);
  const wifi = TestBed.inject(WifiService);
  const check = async (refresh = false) => {
    await lastValueFrom(wifi.setInitialWifiState({ refresh }), { defaultValue: null });
    return WifiAccessState[wifi.wifiAccess()!];
  };
  const lookUp = async (code: string, lastName: string) => {
    const found = await lastValueFrom(TestBed.inject(WifiLookupService).lookup(code, lastName));
    wifi.setManualBookingLookup(found.recordLocator, found.lastName, found.booking);
  };
  return { airline, flags, store, wifi, check, lookUp };
}

/** Buys the wifi that the check has offered, up to the moment at which the payment page requests access. */
async function buy(wifi: WifiService) {
  await lastValueFrom(wifi.sellWifi());
  await commitTrip();
}

it.each<[state: keyof typeof WifiAccessState, member: string | undefined, trip: string | null, oddities?: object]>([
  ['UNAVAILABLE', grace, null],
  ['LOGGED_OUT', undefined, 'FLYING'],
  ['BASIC_ACCESS', grace, 'FLYING'],
  ['LIMITED_ACCESS', grace, 'FLYING', { hasNoLink: true }],
  // Her next trip has the same route, a week later.
  ['BOOKING_NOT_FOUND', 'hana@tavro.example', 'LOADED'],
  ['CHARTER_ACCESS', undefined, 'FLYING', { flightNumber: 'Q36001' }],
  ['EMPLOYEE_ACCESS', 'nina@tavro.example', 'FLYING'],
  ['EMPLOYEE_PASSENGER', grace, 'FLYING', { hasEmployee: true }],
  ['BOOKING_NOT_FOUND', 'ken@tavro.example', 'FLYING'],
  ['SPONSORED_ACCESS_ELIGIBLE', 'dario@tavro.example', 'BUNDLE'],
])('finds out that it is %s', async (state, member, trip, oddities) => {
  const { airline, check } = await start(member);
  if (trip) await takeOnBoard(airline, trip, { ...oddities });
  expect(await check()).toBe(state);
});

it('concludes that nobody is on board only after a second lost answer', async () => {
  const { airline, check } = await start(grace);
  await takeOnBoard(airline, 'FLYING');
  await airline.trouble({ operation: 'v1/flight', status: 503 });
  expect(await check()).toBe('BASIC_ACCESS');
  await airline.trouble({ operation: 'v1/flight', status: 503, times: 2 });
  expect(await check()).toBe('UNAVAILABLE');
});

it('sells no wifi to a member whose bundle may include it, if the trip can’t be read', async () => {
  const { airline, check } = await start('dario@tavro.example');
  await takeOnBoard(airline, 'BUNDLE');
  await airline.trouble({ operation: 'nextTrip', status: 503 });
  expect(await check()).toBe('UNKNOWN');
  expect(await check()).toBe('SPONSORED_ACCESS_ELIGIBLE');
});

it('gives wifi to everybody while its fee is waived, but to nobody without a connection to the ground', async () => {
  const { airline, flags, check } = await start();
  flags.switch({ [FeatureFlag.WaiveWifiFee]: true });
  await takeOnBoard(airline, 'FLYING', { flightNumber: 'Q36001' });
  expect(await check()).toBe('WAIVE_WIFI_FEE');
  await takeOnBoard(airline, 'FLYING', { hasNoLink: true });
  expect(await check()).toBe('LIMITED_ACCESS');
});

it('grants a device access once wifi is bought, and remembers that', async () => {
  const { airline, wifi, check } = await start(grace);
  await takeOnBoard(airline, 'FLYING');
  await check();
  expect(wifi.formattedWifiPrice()).toBe('$8.00 or 800 TavroPoints');
  await buy(wifi);
  await lastValueFrom(wifi.upgradeAccess(true));
  expect([wifi.wifiAccess(), wifi.messagingAccess()]).toEqual([FULL_ACCESS, MessagingAccessState.FULL_ACCESS]);
  expect(await check()).toBe('FULL_ACCESS');
  expect((await airline.calls('guestWifiAccess')).length).toBe(1);
});

it('requests access again after a login that the first request has asked for', async () => {
  const { airline, wifi, check } = await start(grace);
  await takeOnBoard(airline, 'FLYING');
  await check();
  await buy(wifi);
  // A request that opens the login ends without an answer.
  vi.spyOn(TestBed.inject(VexaApiService), 'graphMutation').mockReturnValueOnce(EMPTY);
  expect(await lastValueFrom(wifi.upgradeAccess(true))).toBeNull();
  expect(wifi.isGranting()).toBe(false);
  await lastValueFrom(wifi.upgradeAccess());
  expect(wifi.wifiAccess()).toBe(FULL_ACCESS);
});

it('shows the price in whole points', () => {
  expect(formatWifiPrice(8.29)).toBe('$8.29 or 829 TavroPoints');
});

it('applies to one flight: on the next one nothing is bought, free or known', async () => {
  const { airline, wifi, check } = await start(grace);
  await takeOnBoard(airline, 'FLYING');
  await check();
  await buy(wifi);
  await lastValueFrom(wifi.upgradeAccess(true));
  await takeOnBoard(airline, 'LOADED');
  expect(await check()).toBe('BASIC_ACCESS');
  expect(wifi.messagingAccess()).toBe(MessagingAccessState.NO_ACCESS);
  expect(wifi.wifiTripInfo().wifiRetrieveBookingRequest?.recordLocator).toBe('LOADED');
});

it('shows the next traveller on the phone nothing about the previous one', async () => {
  const { airline, store, wifi, check } = await start(grace);
  await takeOnBoard(airline, 'FLYING');
  await check();
  // The answer for her arrives only after the first one for the next traveller.
  await airline.trouble({ operation: 'nextTrip', reverse: 2 });
  wifi.startAsyncTasks();
  await vi.waitFor(async () => expect(await airline.calls('nextTrip')).toHaveLength(2));
  signOut();
  expect(wifi.wifiTripInfo().booking).toBeUndefined();
  expect(await check()).toBe('LOGGED_OUT');
  await signIn(airline, 'dario@tavro.example');
  store.hasGottenCardholderDataSubject.next(true);
  expect(await check()).toBe('SPONSORED_ACCESS_ELIGIBLE');
  expect(await check()).toBe('SPONSORED_ACCESS_ELIGIBLE');
  expect(wifi.wifiTripInfo().wifiRetrieveBookingRequest).toEqual({ recordLocator: 'BUNDLE', lastName: 'Ricci' });
  expect(wifi.sponsoredInternetSubtitle()).toBe('Included In Bundle');
});

it('sells wifi to a traveller who has looked up a trip, and only offers the connection after the payment', async () => {
  const { airline, wifi, check, lookUp } = await start(undefined, 20);
  await takeOnBoard(airline, 'FLYING', { staysLocked: true });
  await lookUp('flying', 'Whitfield');
  expect(wifi.wifiTripInfo().wifiRetrieveBookingRequest?.recordLocator).toBe('FLYING');
  expect(await check()).toBe('BASIC_ACCESS');
  await buy(wifi);
  await expect(lastValueFrom(wifi.upgradeAccess(true))).rejects.toThrow('Device not upgraded');
  expect(wifi.wifiAccess()).toBe(UPGRADE_ERROR);
  expect((await airline.calls('GuestWifiAccessPublic')).length).toBe(3);
  wifi.resetAccessState();
  expect(wifi.wifiAccess()).toBe(SSR_COMMITTED);
  expect(await check()).toBe('SSR_COMMITTED');
  TestBed.inject(WifiTrip).forget();
  expect(await check()).toBe('LOGGED_OUT');
});

it('forgets a looked-up trip when the member logs out, but not when somebody logs in', async () => {
  const { airline, store, wifi, lookUp } = await start();
  await lookUp('FLYING', 'Whitfield');
  await signIn(airline, grace);
  expect(wifi.wifiTripInfo().wifiRetrieveBookingRequest).toEqual({ recordLocator: 'FLYING', lastName: 'Whitfield' });
  signOut();
  store.onLogOutSubject.next();
  expect([wifi.wifiTripInfo().wifiRetrieveBookingRequest, sessionStorage.getItem(StorageKey.WifiBookingLookup)]).toEqual([null, null]);
});

it('reads the price again when a card holder, who pays nothing, signs in', async () => {
  const { airline, store, wifi, check, lookUp } = await start();
  await takeOnBoard(airline, 'FLYING');
  await lookUp('FLYING', 'Whitfield');
  await check();
  expect(wifi.formattedWifiPrice()).toBe('$8.00 or 800 TavroPoints');
  await signIn(airline, grace);
  store.hasGottenCardholderDataSubject.next(false);
  const checked = check();
  // The app only learns during the check that she holds the card.
  setTimeout(() => {
    store.isCardHolderSubject.next(true);
    store.hasGottenCardholderDataSubject.next(true);
  }, 300);
  await checked;
  expect(wifi.formattedWifiPrice()).toBe('Cardmember Perk');
});

it('doesn’t sell wifi again while the first purchase is still unpaid', async () => {
  const { airline, wifi, check } = await start(grace);
  await takeOnBoard(airline, 'FLYING');
  await check();
  await lastValueFrom(wifi.sellWifi());
  await lastValueFrom(TestBed.inject(BookingCommitService).commitBookingGraphV2('unpaid'));
  expect((await lastValueFrom(wifi.sellWifi())).breakdown?.balanceDue).toBe(8);
  expect(await airline.calls('addSsrs')).toHaveLength(1);
});

it('offers the free wifi of one flight although wifi was paid for on the other', async () => {
  const { airline, store, wifi, check } = await start('maya@tavro.example');
  await takeOnBoard(airline, 'CHECKN');
  await check();
  const { wifiRetrieveBookingRequest: request, journeyKey } = wifi.wifiTripInfo();
  const [visits, ssrs] = [TestBed.inject(BookingVisits), TestBed.inject(SsrService)];
  const buyForOtherFlight = (booking: Booking, keep: () => void) =>
    ssrs.getSsrAvailability({ memberId: null, passengerKeys: [booking.passengers[0]!.value.passengerKey] }).pipe(
      switchMap(({ data }) => {
        const journeyKeys = booking.journeys.map((each) => each.journeyKey).filter((key) => key !== journeyKey);
        const [offer] = getAvailableSsrs(data?.ssrAvailability, { journeyKeys, ssrCodes: [SsrCode.Wifi] });
        return ssrs.addSsrs([{ ssrKey: offer!.passengersAvailability[0]!.value.ssrKey, count: 1 }]);
      }),
      tap(keep),
    );
  await lastValueFrom(visits.during(request!, buyForOtherFlight));
  await commitTrip();
  visits.letGo();
  // Holders of the airline's card pay nothing.
  store.isCardHolderSubject.next(true);
  expect(await check(true)).toBe('BASIC_ACCESS');
  await lastValueFrom(wifi.sellWifi());
  await lastValueFrom(TestBed.inject(BookingCommitService).commitBookingGraphV2('free'));
  visits.letGo();
  await vi.waitFor(async () => expect(await check(true)).toBe('SPONSORED_ACCESS_ELIGIBLE'));
});

it('forgets a looked-up trip that no longer exists, but not one that could not be read', async () => {
  sessionStorage.setItem(StorageKey.WifiBookingLookup, JSON.stringify({ recordLocator: 'GONEXX', lastName: 'Whitfield' }));
  const { airline, wifi, check } = await start();
  await takeOnBoard(airline, 'FLYING');
  await airline.trouble({ operation: 'bookingGet', status: 503 });
  expect([await check(), wifi.wifiTripInfo().wifiRetrieveBookingRequest?.recordLocator]).toEqual(['UNKNOWN', 'GONEXX']);
  expect([await check(), wifi.wifiTripInfo().wifiRetrieveBookingRequest]).toEqual(['LOGGED_OUT', null]);
});

it('accepts no trip for another day, even if it has the same route', async () => {
  const { airline, check, lookUp } = await start();
  await takeOnBoard(airline, 'LOADED');
  await lookUp('SHARED', 'Sato');
  expect(await check()).toBe('BOOKING_NOT_FOUND');
});

it('fails if the aircraft can’t be reached, once for all callers, and can be tried again', async () => {
  const { airline, wifi, check } = await start(grace);
  await takeOnBoard(airline, 'FLYING');
  await check();
  await buy(wifi);
  await land(airline);
  await check(true).catch(() => undefined);
  const asked = [lastValueFrom(wifi.upgradeAccess(true)), lastValueFrom(wifi.upgradeAccess())];
  const outcomes = await Promise.allSettled(asked);
  expect(outcomes.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(wifi.wifiAccess()).toBe(UPGRADE_ERROR);
  expect((await airline.calls('guestWifiAccess')).length).toBe(0);
});

it('asks again after a check without an answer', async () => {
  const { airline, check } = await start(grace);
  await takeOnBoard(airline, 'FLYING');
  await airline.trouble({ operation: 'employeeEligibility', status: 503 });
  expect(await check()).toBe('UNKNOWN');
  expect(await check()).toBe('BASIC_ACCESS');
});
