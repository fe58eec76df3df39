import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { aBooking } from '../../../../testing/bookings';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import { recordEvents } from '../../../../testing/recorded-events';
import { TestFlags } from '../../../../testing/test-flags';
import { SelfServableReason } from '../../../core/booking/self-service/self-servable-info';
import { SelfServableChoice } from '../../../core/model/booking/request-codes';
import { FlightStatus } from '../../../core/model/flights/flight-status';
import { StoreService } from '../../../core/state/store-service';
import { BrowserService } from '../../../platform/browser/browser-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import type { LoadedTrip } from '../../trip/trip-service';
import { MANAGE_TRIP_PROVIDERS } from '../manage-trip-providers';
import { TRIP_PAGE_PROVIDERS } from '../trip-page-providers';
import { ManageTripService } from '../manage-trip-service';
import { FlightCard } from './flight-card';

const choices = {
  selfServableInfo: {
    selfServableReason: SelfServableReason.Iroped,
    selfServableChoices: [SelfServableChoice.REFUND],
    scheduleChanges: [],
  },
};

/** The buttons of a cancelled flight that are filled, and those that are outlined. */
async function buttonsOf(more: Partial<LoadedTrip>, isSignedIn = true) {
  const planned = aLoadedTrip({ booking: aBooking(), flightStatusResults: [] });
  const trip: LoadedTrip = {
    ...planned,
    flags: { ...planned.flags, journeyCanceledFlags: [true] },
    journeyStatusPacks: [{ status: FlightStatus.Cancelled, description: '', statuses: [] }],
    ...more,
  };
  // Who the customer is becomes known later than that somebody is signed in.
  const manage = { trip: signal(trip), customerNumber: signal(null), isLeft: () => false, left$: NEVER };
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      new TestFlags().provider,
      recordEvents().provider,
      TRIP_PAGE_PROVIDERS,
      MANAGE_TRIP_PROVIDERS,
      { provide: ManageTripService, useValue: manage },
      { provide: BrowserService, useValue: {} },
      { provide: NotificationService, useValue: {} },
    ],
  });
  TestBed.inject(StoreService).authenticatedSubject.next(isSignedIn);
  const fixture = TestBed.createComponent(FlightCard);
  fixture.componentRef.setInput('journeyIndex', 0);
  await fixture.whenStable();
  const named = (kind: string) =>
    [...(fixture.nativeElement as HTMLElement).querySelectorAll(`button[${kind}]`)].map(({ textContent }) => textContent.trim());
  return { filled: named('sharedButtonsPrimary'), outlined: named('sharedButtonsSecondary') };
}

const due = { booking: aBooking({ breakdown: { balanceDue: 25 } }) };

it.each<[string, Partial<LoadedTrip>, boolean, filled: string[], outlined: string[]]>([
  ['guests who have checked in', { ...choices, hasBoardingPass: [true] }, true, ['Refund or Rebook'], ['View Boarding Pass']],
  ['guests who still have to pay', { ...choices, ...due }, true, ['Refund or Rebook'], ['Pay Now']],
  ['a guest who isn’t signed in', { hasBoardingPass: [true] }, false, ['Log In for a Refund or Rebooking'], ['View Boarding Pass']],
  ['a member without choices, who needn’t log in', {}, true, [], []],
])('leads to the money first when a flight is cancelled: %s', async (_, trip, isSignedIn, filled, outlined) => {
  expect(await buttonsOf(trip, isSignedIn)).toEqual({ filled, outlined });
});
