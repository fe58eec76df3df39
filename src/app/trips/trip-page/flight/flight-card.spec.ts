/*
 * Renders the whole flight tab for a trip built in memory and checks which buttons come out filled
 * and which outlined. Each case hands a partial trip to one helper, which lays it over a trip with
 * a cancelled flight, puts stubs in place of the trip and platform services, and reads the button
 * labels back from the DOM. The first table covers a single cancelled flight, where a way to a
 * refund outranks paying and boarding; the second covers several flights that need the same
 * button.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import { recordEvents } from '../../../../testing/recorded-events';
import { TestFlags } from '../../../../testing/test-flags';
import { NOTHING_OPEN, SelfServableReason } from '../../../core/booking/self-service/self-servable-info';
import { SelfServableChoice } from '../../../core/model/booking/request-codes';
import { FlightStatus } from '../../../core/model/flights/flight-status';
import { LegStatus } from '../../../core/model/wire-enums';
import { StoreService } from '../../../core/state/store-service';
import { BrowserService } from '../../../platform/browser/browser-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import type { LoadedTrip } from '../../trip/trip-service';
import { MANAGE_TRIP_PROVIDERS } from '../manage-trip-providers';
import { ManageTripService } from '../manage-trip-service';
import { TRIP_PAGE_PROVIDERS } from '../trip-page-providers';
import { FlightTab } from './flight-tab';

const choices = {
  selfServableInfo: {
    selfServableReason: SelfServableReason.Iroped,
    selfServableChoices: [SelfServableChoice.REFUND],
    scheduleChanges: [],
  },
};

/**
 * Without flight status results, flightCardState falls back to the booked journey when it asks
 * whether the flight is lost, so the cancellation is put into the booking's own leg as well as
 * into the status pack.
 */
const cancelled = { journeys: [aJourney({ segments: [aSegment({ legs: [aLeg({ legInfo: { status: LegStatus.Canceled } })] })] })] };

/** The filled and the outlined buttons of a trip, whose flight is cancelled unless the trip says otherwise. */
async function buttonsOf(more: Partial<LoadedTrip>) {
  // The last spread is shallow: a case that sets the booking or selfServableInfo replaces that
  // whole object, which is why a case with its own booking has to repeat the cancelled journey.
  const trip: LoadedTrip = {
    ...aLoadedTrip({ booking: aBooking(cancelled), flightStatusResults: [] }),
    journeyStatusPacks: [{ status: FlightStatus.Cancelled, description: '', statuses: [] }],
    ...more,
  };
  // Who the customer is becomes known later than that somebody is signed in.
  const manage = {
    trip: signal(trip),
    customerNumber: signal(null),
    canRequestReceipt: signal(false),
    canAddProgramNumber: () => false,
    isLeft: () => false,
    left$: NEVER,
  };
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
  TestBed.inject(StoreService).authenticatedSubject.next(true);
  const fixture = TestBed.createComponent(FlightTab);
  await fixture.whenStable();
  const named = (kind: string) =>
    [...(fixture.nativeElement as HTMLElement).querySelectorAll(`button.kit-button-${kind}`)].map(({ textContent }) => textContent.trim());
  return { filled: named('primary'), outlined: named('secondary') };
}

/**
 * A positive balance makes nextActionOf answer 'Pay Now' before it looks at boarding passes,
 * unless the trip is a GDS booking that isn't near its flight.
 */
const due = { booking: aBooking({ ...cancelled, breakdown: { balanceDue: 25 } }) };

const signedOut: Partial<LoadedTrip> = { selfServableInfo: { ...NOTHING_OPEN, unknown: 'logIn' } };

// In the first two rows the open refund leaves no help to offer, and the lost flight keeps
// 'action' from being chosen, so mainButton reaches 'choice' and the next action is merely
// outlined. The signed-out guest gets 'help' instead. In the last row the help is 'support', which
// has no label, and there is nothing to pay, board or choose.
it.each<[string, Partial<LoadedTrip>, filled: string[], outlined: string[]]>([
  ['guests who have checked in', { ...choices, hasBoardingPass: [true] }, ['Refund or Rebook'], ['View Boarding Pass']],
  ['guests who still have to pay', { ...choices, ...due }, ['Refund or Rebook'], ['Pay Now']],
  ['a guest who isn’t signed in', { ...signedOut, hasBoardingPass: [true] }, ['Log In for a Refund or Rebooking'], ['View Boarding Pass']],
  ['a member without choices, who needn’t log in', {}, [], []],
])('leads to the money first when a flight is cancelled: %s', async (_, trip, filled, outlined) => {
  expect(await buttonsOf(trip)).toEqual({ filled, outlined });
});

const [journey] = aBooking().journeys;
const abroad = aJourney({ segments: [aSegment({ international: true, identifier: { carrierCode: 'Q3', identifier: '703' } })] });

it.each<[string, Parameters<typeof aBooking>[0], button: string]>([
  ['pay for the whole trip', { journeys: [journey!, { ...journey!, journeyKey: 'last' }], breakdown: { balanceDue: 25 } }, 'Pay Now'],
  [
    'ask for travel information',
    { journeys: [journey!, { ...abroad, journeyKey: 'out' }, { ...abroad, journeyKey: 'back' }], guests: [{}] },
    'Add International Travel Info',
  ],
])('fills only the first of several buttons that %s', async (_, booking, button) => {
  // This passes a complete trip, so its fields take the place of the cancelled defaults.
  const { filled, outlined } = await buttonsOf(aLoadedTrip({ booking: aBooking(booking), flightStatusResults: [] }));
  expect(filled).toEqual([button]);
  // Two flights need the button in both rows. One of them is filled, so exactly one outlined copy
  // must remain; other outlined buttons may be there, too.
  expect(outlined.filter((label) => label === button)).toHaveLength(1);
});
