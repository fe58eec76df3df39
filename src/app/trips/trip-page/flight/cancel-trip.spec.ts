import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, lastValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { commitTrip, pollQuickly } from '../../../../testing/commit-trip';
import { nameGuests } from '../../../../testing/name-guests';
import { offerRefund } from '../../../../testing/offer-refund';
import { recordEvents } from '../../../../testing/recorded-events';
import { sellTrip } from '../../../../testing/sell-trip';
import { signIn, takeOverSession } from '../../../../testing/sign-in';
import { TestFlags } from '../../../../testing/test-flags';
import { BookingDataService } from '../../../core/booking/booking-data-service';
import { BookingResetService } from '../../../core/booking/booking-reset-service';
import { CommittedBooking } from '../../../core/booking/committed-booking';
import { TRIP_CHANGED } from '../../../core/booking/news-of';
import { TravelProService } from '../../../core/booking/travel-pro-service';
import { StoreService } from '../../../core/state/store-service';
import { BrowserService } from '../../../platform/browser/browser-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { DialogService } from '../../../ui/modal/dialog-service';
import { CancelService } from '../../cancel/cancel-service';
import type { UnderpaidCancelationData } from '../../cancel/underpaid-booking-cancelation-modal';
import { MANAGE_TRIP_PROVIDERS } from '../manage-trip-providers';
import { ManageTripService } from '../manage-trip-service';
import { TRIP_PAGE_PROVIDERS } from '../trip-page-providers';
import { CancelTrip } from './cancel-trip';

/** The parts of the trip's page that a cancellation needs. */
@Component({ providers: [TRIP_PAGE_PROVIDERS, MANAGE_TRIP_PROVIDERS], changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class Page {
  readonly manage = inject(ManageTripService);
  readonly cancel = inject(CancelTrip);
}

/** The traveller continues after every warning. */
async function start(member = 'hana') {
  const airline = new TestAirline();
  pollQuickly(airline);
  const told: string[] = [];
  const tell = (text: string) => Promise.resolve({ toastId: told.push(text) });
  const dismiss = vi.fn();
  const open = vi.fn<(modal: unknown, settings: { title: string; data: UnderpaidCancelationData }) => unknown>(() => ({
    closed: of(true),
  }));
  const lead = vi.fn<(path: string[]) => Promise<boolean>>(() => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags().provider,
      recordEvents().provider,
      provideRouter([]),
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell, dismiss } },
      { provide: NavController, useValue: { navigateForward: lead, navigateRoot: lead } },
      { provide: BrowserService, useValue: {} },
      { provide: DialogService, useValue: { open } },
    ],
  });
  await signIn(airline, `${member}@tavro.example`);
  const openTrip = async (recordLocator: string, lastName: string) => {
    const page = TestBed.createComponent(Page).componentInstance;
    await lastValueFrom(page.manage.initialize({ recordLocator, lastName, isOffline: false, fallbackRoute: '' }));
    const booked = () => firstValueFrom(TestBed.inject(BookingDataService).readCommitted({ recordLocator, lastName }));
    return { ...page, booked };
  };
  return { airline, told, dismiss, open, lead, openTrip };
}

it.each([
  ['lets the traveller select flights if another one can be cancelled too', [0], 'select-flights', 2],
  ['opens the summary if all flights are cancelled', [0, 1], 'new-flights', 0],
])('cancels the car first, and %s', async (_, indexes, page, left) => {
  const { airline, open, lead, openTrip } = await start();
  const { cancel } = await openTrip('FAMILY', 'Sato');
  cancel.cancelJourney(indexes);
  await vi.waitFor(() => expect(lead).toHaveBeenCalledOnce());
  expect(lead.mock.lastCall![0].slice(0, 2)).toEqual([`/tabs/my-trips/trip/cancel/${page}`, 'FAMILY']);
  expect(open.mock.calls.map(([, { title }]) => title)).toEqual(['hotelAndCarCancelModal']);
  expect(await airline.calls('CancelTravelCommerceCar')).toHaveLength(1);
  expect(TestBed.inject(StoreService).snapshot().booking!.journeys).toHaveLength(left);
});

it('warns about the hotel on the page, even if the hotel’s partner no longer answers', async () => {
  const { airline, open, openTrip } = await start();
  const { cancel } = await openTrip('FAMILY', 'Sato');
  await airline.trouble({ operation: 'booking', status: 503, times: 9 });
  cancel.cancelJourney([0]);
  await vi.waitFor(() => expect(open.mock.calls.map(([, { title }]) => title)).toEqual(['hotelAndCarCancelModal']));
});

it('cancels nothing if the airline has offered a refund since the page was loaded, and shows the choices', async () => {
  const { airline, told, lead, openTrip } = await start();
  const { cancel, manage } = await openTrip('FAMILY', 'Sato');
  const offer = offerRefund();
  cancel.cancelJourney([0, 1]);
  await vi.waitFor(() => expect(told).toEqual([TRIP_CHANGED]));
  expect(manage.trip()!.selfServableInfo).toBe(offer);
  expect([lead.mock.calls, await airline.calls('CancelTravelCommerceCar'), await airline.calls('deleteJourneys')]).toEqual([[], [], []]);
});

it('cancels nothing and opens no page if the traveller leaves the trip before it is loaded', async () => {
  const { airline, lead, openTrip } = await start();
  const { cancel, manage } = await openTrip('FAMILY', 'Sato');
  cancel.cancelJourney([0]);
  manage.leave();
  await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(1));
  expect(lead).not.toHaveBeenCalled();
  expect(await airline.calls('CancelTravelCommerceCar')).toEqual([]);
});

it('selects only the flight pressed last, although an earlier selection couldn’t be undone', async () => {
  const { airline, lead, openTrip } = await start('maya');
  const { cancel, manage } = await openTrip('AHEADX', 'Kline');
  const selection = TestBed.inject(CancelService);
  const press = async (index: number) => {
    lead.mockClear();
    cancel.cancelJourney([index]);
    await vi.waitFor(() => expect(lead).toHaveBeenCalledOnce());
    await firstValueFrom(selection.initializeService(lead.mock.lastCall![0][2]));
    await vi.waitFor(() => expect(manage.loading()).toBe(false));
    return selection.flights().map(({ isSelected }) => isSelected);
  };
  const goOnAndBack = async () => {
    await firstValueFrom(selection.cancelJourneys());
    await airline.trouble({ operation: 'bookingReset', status: 503 });
    await expect(firstValueFrom(selection.resetAndRetrieveBooking())).rejects.toThrow();
  };
  expect(await press(0)).toEqual([true, false]);
  await goOnAndBack();
  expect(await press(1)).toEqual([false, true]);
  [0, 1].forEach((index) => selection.selectJourney(index));
  await goOnAndBack();
  expect(await press(1)).toEqual([false, true]);
});

it('warns about the car of a late flight and cancels it, although the flight should have left by now', async () => {
  const { airline, open, lead, openTrip } = await start('nora');
  const { manage } = await openTrip('CARWTS', 'Lindqvist');
  const [leg] = manage.trip()!.booking.journeys[0]!.segments[0]!.legs;
  const booked = Date.parse(`${leg!.designator.departure}Z`) - leg!.legInfo!.departureTimeVariant! * 60_000;
  const now = new Date(booked + 10 * 60_000);
  await fetch(`${airline.address}/sandbox/clock`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ now: now.toISOString() }),
  });
  vi.useFakeTimers({ toFake: ['Date'], now });
  const { cancel } = await openTrip('CARWTS', 'Lindqvist');
  cancel.cancelJourney([0, 1]);
  await vi.waitFor(() => expect(lead).toHaveBeenCalledOnce());
  expect(open.mock.calls.map(([, { title }]) => title)).toEqual(['carCancelModal']);
  expect(await airline.calls('CancelTravelCommerceCar')).toHaveLength(1);
});

it.each([
  ['FAMILY', 'Sato', 'Log in to cancel your flight'],
  ['GROUND', 'Sato', 'Has your flight changed?'],
])('tells a signed-out guest why to log in before %s is cancelled', async (recordLocator, lastName, title) => {
  const { airline, open, openTrip } = await start();
  TestBed.inject(StoreService).authenticatedSubject.next(false);
  const { cancel } = await openTrip(recordLocator, lastName);
  cancel.cancelJourney([0]);
  await vi.waitFor(() => expect(open.mock.calls.map(([, { data }]) => data)).toMatchObject([{ title }]));
  expect(await airline.calls('bookingRetrieve')).toEqual([]);
});

it('cancels no flight if its car can’t be cancelled, and says so until the traveller tries again', async () => {
  const { airline, told, dismiss, lead, openTrip } = await start();
  await airline.trouble({ operation: 'CancelTravelCommerceCar', status: 503 });
  const { cancel, manage } = await openTrip('FAMILY', 'Sato');
  cancel.cancelJourney([0, 1]);
  await vi.waitFor(() => expect(told).toEqual(['Could not cancel car at this time.']));
  await vi.waitFor(() => expect(manage.loading()).toBe(false));
  expect([lead.mock.calls, await airline.calls('deleteJourneys')]).toEqual([[], []]);
  expect(dismiss).not.toHaveBeenCalled();
  cancel.cancelJourney([0, 1]);
  await vi.waitFor(() => expect(lead).toHaveBeenCalledOnce());
  expect(dismiss).toHaveBeenCalledExactlyOnceWith({ toastId: 1 });
});

/** Books a new trip and opens its page. With `isPaidLater`, nothing is paid for it. */
async function openNewTrip(openTrip: Awaited<ReturnType<typeof start>>['openTrip'], lastName: string, isPaidLater = false) {
  await sellTrip();
  await takeOverSession();
  await nameGuests(lastName);
  const agency = TestBed.inject(TravelProService);
  agency.isTravelPro = agency.travelProPayLater = isPaidLater;
  await commitTrip();
  agency.isTravelPro = agency.travelProPayLater = false;
  const { recordLocator } = TestBed.inject(StoreService).snapshot().booking!;
  await firstValueFrom(TestBed.inject(BookingResetService).resetBooking());
  return openTrip(recordLocator!, lastName);
}

it('cancels a trip that was never paid at once, and promises no refund', async () => {
  const { open, lead, openTrip } = await start();
  const { cancel, booked } = await openNewTrip(openTrip, 'Kline', true);
  cancel.cancelJourney([0]);
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
  expect(await open.mock.lastCall![1].data.cancelAll()).toBe(true);
  const { journeys, breakdown } = await booked();
  expect([journeys, breakdown!.balanceDue]).toEqual([[], 0]);
  expect(TestBed.inject(CommittedBooking).trip!.canceled).toMatchObject({ journeys: [{}], dollars: 0 });
  expect(lead.mock.lastCall![0][0]).toBe('/tabs/my-trips/trip/cancel/success');
});

it('cancels no trip that was paid elsewhere while the traveller was asked, because no refund was mentioned', async () => {
  const { told, open, openTrip } = await start();
  const { cancel, booked } = await openNewTrip(openTrip, 'Kline', true);
  cancel.cancelJourney([0]);
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
  const { recordLocator } = await booked();
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: recordLocator!, lastName: 'Kline' }));
  await commitTrip();
  // The dialog closes, too.
  expect(await open.mock.lastCall![1].data.cancelAll()).toBe(true);
  await vi.waitFor(() => expect(told).toEqual([TRIP_CHANGED]));
  expect((await booked()).journeys).toHaveLength(1);
});

it('shows what comes back before a partly paid trip is cancelled', async () => {
  const { open, lead, openTrip } = await start();
  const { cancel, booked } = await openNewTrip(openTrip, 'Short');
  cancel.cancelJourney([0]);
  await vi.waitFor(() => expect(lead).toHaveBeenCalledOnce());
  expect([lead.mock.lastCall![0][0], open.mock.calls]).toEqual(['/tabs/my-trips/trip/cancel/new-flights', []]);
  expect((await booked()).journeys).toHaveLength(1);
});

it('cancels only those flights of an unpaid trip that haven’t left, and leaves the others unpaid', async () => {
  const { airline, open, openTrip } = await start('nora');
  const { manage } = await openTrip('ONHOLD', 'Lindqvist');
  const [out, back] = manage.trip()!.booking.journeys;
  const now = Date.parse(`${back!.designator.departure}Z`) - 24 * 3_600_000;
  vi.useFakeTimers({ toFake: ['Date'], now });
  await airline.setClock(now);
  await signIn(airline, 'nora@tavro.example');

  const { cancel, booked } = await openTrip('ONHOLD', 'Lindqvist');
  cancel.cancelJourney([1]);
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
  const { isWholeTrip, cancelAll } = open.mock.lastCall![1].data;
  expect(isWholeTrip).toBe(false);
  expect(await cancelAll()).toBe(true);
  const { journeys, breakdown } = await booked();
  expect(journeys.map(({ journeyKey }) => journeyKey)).toEqual([out!.journeyKey]);
  expect(breakdown!.balanceDue).toBeGreaterThan(0);
});
