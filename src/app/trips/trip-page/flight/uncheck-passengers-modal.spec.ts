/*
 * Unchecks the guests of a flight through the real dialog against a simulated airline, and checks
 * the trip, the saved boarding passes and the messages afterwards. The helper signs in, loads a
 * trip that has a boarding pass and saves a pass for it on the device. The tests then let the
 * answer get lost, move the flight while the dialog is open, or cut the network before anything is
 * sent.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { lastValueFrom } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { recordEvents } from '../../../../testing/recorded-events';
import { signIn } from '../../../../testing/sign-in';
import { TestFlags } from '../../../../testing/test-flags';
import { BoardingPassCacheService } from '../../../check-in/saved-passes/boarding-pass-cache-service';
import { TRIP_CHANGED } from '../../../core/booking/news-of';
import { BrowserService } from '../../../platform/browser/browser-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { MANAGE_TRIP_PROVIDERS } from '../manage-trip-providers';
import { ManageTripService } from '../manage-trip-service';
import { TRIP_PAGE_PROVIDERS } from '../trip-page-providers';
import { CheckInFromTrip } from './check-in-from-trip';

/**
 * Provides the page's services at the component, so that the dialog's opener and the test share
 * one ManageTripService.
 */
@Component({ providers: [TRIP_PAGE_PROVIDERS, MANAGE_TRIP_PROVIDERS], changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class Page {
  readonly manage = inject(ManageTripService);
  readonly checkIn = inject(CheckInFromTrip);
}

async function open() {
  const airline = new TestAirline();
  // Passing and sticky messages end up in the same list, in the order in which they were shown.
  const told: string[] = [];
  const tell = (message: string) => Promise.resolve(told.push(message));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags().provider,
      recordEvents().provider,
      provideRouter([]),
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell, dismiss: () => undefined } },
      { provide: BrowserService, useValue: {} },
    ],
  });
  await signIn(airline, 'noah@tavro.example');
  const { manage, checkIn } = TestBed.createComponent(Page).componentInstance;
  await lastValueFrom(manage.initialize({ recordLocator: 'BOARDX', lastName: 'Bennett', isOffline: false, fallbackRoute: '' }));
  // Makes sure that a later [false] comes from the unchecking and not from the trip as it was
  // loaded.
  expect(manage.trip()!.hasBoardingPass).toEqual([true]);
  const button = () => [...document.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === 'Uncheck');
  // Opens the dialog, applies the change while it is open, and only then confirms. The dialog
  // takes its trip when it is created, so by the time its button is found, a change happens behind
  // its back.
  const press = async (change = () => Promise.resolve<unknown>(null)) => {
    checkIn.uncheckAllFromFlight(manage.trip()!.booking.journeys[0]!.journeyKey);
    const found = await vi.waitUntil(button);
    await change();
    found.click();
  };
  // Also waits until the dialog has closed. Where it stays open after a failure, this would time
  // out, so such a test has to use press.
  const uncheck = async (change?: () => Promise<unknown>) => {
    await press(change);
    await vi.waitFor(() => expect(button()).toBeUndefined());
  };
  const { booking, flightStatusResults } = manage.trip()!;
  const { recordLocator, journeys, passengers } = booking;
  const saved = TestBed.inject(BoardingPassCacheService);
  // A pass without segments is enough, because the tests only ask whether one is saved.
  const boardingPasses = { recordLocator, boardingPasses: [{ passenger: {}, segments: [] }] };
  saved.cacheBoardingPasses({ boardingPasses, flightStatusResult: flightStatusResults[0]!, passengers, comments: [] }, journeys);
  // Saving takes a while. Without this wait, a test could see no pass before it was ever stored
  // and take it for forgotten.
  await vi.waitFor(() => expect(saved.hasCachedBoardingPass()).toBe(true));
  return { airline, told, manage, saved, press, uncheck };
}

it.each([
  ['after the airline’s answer', {}, 'You have been unchecked from this flight.'],
  ['if the answer is lost', { lost: true }, "We couldn't confirm your change yet. Please check your trip before you try again."],
])('offers no void boarding pass %s', async (_, trouble, text) => {
  const { airline, told, manage, saved, uncheck } = await open();
  // The first row has no trouble to set up. In the second, the answer to unCheckin is lost, and
  // the outcome for the passes must be the same as after a success.
  if ('lost' in trouble) await airline.trouble({ operation: 'unCheckin', ...trouble });
  await uncheck();
  await vi.waitFor(() => expect(manage.trip()!.hasBoardingPass).toEqual([false]));
  expect(told).toEqual([text]);
  await vi.waitFor(() => expect(saved.hasCachedBoardingPass()).toBe(false));
});

it('shows the new time of a flight that has changed behind the dialog, and unchecks its guests at the next try', async () => {
  const { airline, told, manage, uncheck } = await open();
  let keys: string[] = [];
  // The airline gives the flight a new time and returns the journeys' new keys, so the key that
  // the dialog holds is out of date when it is confirmed.
  await uncheck(async () => (keys = await airline.postpone('BOARDX', 35)));
  await vi.waitFor(() => expect(manage.trip()!.booking.journeys.map(({ journeyKey }) => journeyKey)).toEqual(keys));
  await vi.waitFor(() => expect(told).toEqual([TRIP_CHANGED]));
  // The first try has unchecked nobody: the dialog told the news and closed instead of sending the
  // request.
  expect(manage.trip()!.hasBoardingPass).toEqual([true]);
  // This opens a second dialog, which takes the new key from the trip that has been read
  // meanwhile.
  await uncheck();
  await vi.waitFor(() => expect(manage.trip()!.hasBoardingPass).toEqual([false]));
});

it('keeps the boarding pass of a traveller without a network, because the airline still has them checked in', async () => {
  const { airline, told, saved, press } = await open();
  // The booking is read before the unchecking, so dropping this operation stops the change before
  // it is sent.
  await airline.trouble({ operation: 'bookingGet', dropped: true });
  await press();
  await vi.waitFor(() => expect(told).toEqual(['Unable to uncheck you from this flight at this time.']));
  // An empty list of calls proves that the airline never got the request, and so the saved pass
  // has to survive.
  expect([saved.hasCachedBoardingPass(), await airline.calls('unCheckin')]).toEqual([true, []]);
});
