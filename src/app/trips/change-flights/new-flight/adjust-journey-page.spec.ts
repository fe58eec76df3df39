import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { of, throwError } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import type { FlightForSale } from '../../../../testing/availability';
import { anAvailability } from '../../../../testing/availability';
import { aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import { recordEvents } from '../../../../testing/recorded-events';
import { shownText } from '../../../../testing/shown-text';
import { TestFlags } from '../../../../testing/test-flags';
import type { SelectedFare } from '../../../booking/results/fares/selected-fare';
import { LowFareService } from '../../../booking/results/low-fares/low-fare-service';
import { failureOf } from '../../../core/api/failure';
import { AvailabilityService } from '../../../core/availability/availability-service';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import type { PrimaryResources } from '../../../core/model/resources';
import { AdjustJourneyRoutes } from '../../../core/navigation/routes';
import { StoreService } from '../../../core/state/store-service';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { DialogService } from '../../../ui/modal/dialog-service';
import { ModalService } from '../../../ui/modal/modal-service';
import { AdjustJourneyService } from '../adjust-journey-service';
import type { AdjustJourneyConfig } from '../adjusted-journey';
import { AdjustJourneyPage } from './adjust-journey-page';

const prices = { branded: 95, bundles: { EZU: 0, BZU: 40 } };
const out: FlightForSale[] = ['morning', 'noon'].map((key) => ({ ...prices, key }));
const back: FlightForSale[] = [{ ...prices, key: 'home', origin: 'DEN', destination: 'BOS', departure: '2030-03-09T10:00:00' }];
const lowFares = [9, 10, 11].map((day) => ({ date: `2030-03-${`${day}`.padStart(2, '0')}T00:00:00`, available: 9, soldOut: day === 10 }));
const booked = (journeyKey: string, origin: string, destination: string, day: string) =>
  aJourney({
    journeyKey,
    segments: [
      aSegment({ legs: [aLeg({ designator: { origin, destination, departure: `${day}T07:00:00`, arrival: `${day}T09:00:00` } })] }),
    ],
  });
const trip = {
  ...aLoadedTrip({
    booking: aBooking({
      journeys: [booked('old out', 'BOS', 'DEN', '2030-03-05'), booked('old back', 'DEN', 'BOS', '2030-03-09')],
      guests: [{ info: { dateOfBirth: '1990-01-01' } }],
    }),
  }),
};

/** Opens the page for one direction of a trip. `flags` tells which journeys change. */
async function open(
  flags: boolean[],
  route = AdjustJourneyRoutes.Outbound,
  newJourneys: AdjustJourneyConfig['newJourneys'] = [],
  laterBack = back,
  firstOut = out,
  stations: object[] = [],
) {
  const config = signal<AdjustJourneyConfig>({
    getBookingRequest: { recordLocator: 'K7QM2X', lastName: 'Kim' },
    bookingKey: 'key',
    isAdjustingJourneyFlags: flags,
    newJourneys,
  });
  const adjust = {
    adjustJourneyConfig: config,
    trip: signal(trip),
    initializeService: vi.fn<AdjustJourneyService['initializeService']>(() => of(trip)),
    setAdjustedJourneys: vi.fn<AdjustJourneyService['setAdjustedJourneys']>((newJourneys, newFares) =>
      config.update((before) => ({ ...before, newJourneys, newFares })),
    ),
    adjustJourneys: vi.fn<() => Observable<unknown>>(() => of(null)),
    checkRepriceCondition: () => flags.includes(false),
    getJourneyFarePriceDifferences: vi.fn(() => [0, 0]),
    originalPrices: signal([0, 1].map(() => ({ bundleCode: 'EZU', farePrice: 95, bundlePrice: 0 }))),
    allowFareOverride: signal(false),
    mayBeFree: signal(false),
    buddyDiscount: signal(null),
    committedBooking: signal(trip.booking),
    // With seats and a rental car, the traveller owes more than the difference of the fares.
    stateBooking: signal({ ...trip.booking, breakdown: { balanceDue: 61.2 } }),
    committedBookingLoyaltyType: signal(LoyaltyFilter.MonetaryOnly),
    hasSeatBySsrCode: () => false,
  };
  const getAvailability = vi.fn<AvailabilityService['getAvailability']>(({ beginDate, endDate }) =>
    of(anAvailability(beginDate === '2030-03-05' ? firstOut : out, endDate === '2030-03-11' ? laterBack : back)),
  );
  const clearAvailabilityCache = vi.fn();
  const answers: (boolean | undefined)[] = [];
  const openDialog = vi.fn((_: unknown, settings: { data?: unknown }) => ({ settings, closed: of(answers.shift()) }));
  const navigateForward = vi.fn(() => Promise.resolve(true));
  const showNotification = vi.fn<NotificationService['showNotification']>();
  let choose: ((fare: SelectedFare) => void) | undefined;
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      recordEvents().provider,
      new TestFlags().provider,
      provideRouter([{ path: '**', component: AdjustJourneyPage }]),
      { provide: AdjustJourneyService, useValue: adjust },
      { provide: AvailabilityService, useValue: { getAvailability, clearAvailabilityCache } },
      { provide: LowFareService, useValue: { getLowFaresEstimate: () => of({ data: { lowfareEstimate: { lowFares } } }) } },
      { provide: NavController, useValue: { navigateForward, navigateBack: navigateForward } },
      { provide: NotificationService, useValue: { showNotification, dismiss: vi.fn() } },
      { provide: DialogService, useValue: { open: openDialog } },
      { provide: AnalyticsService, useValue: {} },
      {
        provide: ModalService,
        useValue: {
          createModalWithAnalyticsEvent: ({ componentProps }: { componentProps: { fareFamilyContinue: typeof choose } }) => {
            choose = componentProps.fareFamilyContinue;
            return Promise.resolve({ present: vi.fn() });
          },
        },
      },
    ],
  });
  TestBed.inject(StoreService).primaryResourcesSubject.next({ allStations: { values: stations } } as unknown as PrimaryResources);
  const harness = await RouterTestingHarness.create();
  await harness.navigateByUrl(route, AdjustJourneyPage);
  const page = harness.routeNativeElement!;
  page.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await vi.waitFor(() => expect(shownText(page)).toMatch(/\d Available Result/));
  /** Selects the flight at a position in the list, with its bundle. */
  const take = async (place = 0) => {
    [...page.querySelectorAll<HTMLElement>('[aria-label^="Select Flight"]')][place]!.click();
    choose!({ fareKey: 'EZ', bundleCode: 'EZU', bundlePrice: 0, farePrice: 95 });
    await harness.fixture.whenStable();
  };
  const text = () => shownText(page);
  return {
    adjust,
    page,
    take,
    text,
    answers,
    openDialog,
    navigateForward,
    showNotification,
    getAvailability,
    clearAvailabilityCache,
  };
}

it('restores the booked flight in the session when the traveller refuses the higher price of the other one', async () => {
  const { adjust, take, answers, openDialog, navigateForward } = await open([true, false]);
  adjust.getJourneyFarePriceDifferences.mockReturnValue([30, 12.4]);
  answers.push(undefined, true);
  adjust.initializeService.mockClear();
  await take();
  expect(openDialog.mock.lastCall![1].data).toBe(62);
  expect(adjust.initializeService).toHaveBeenCalledExactlyOnceWith(true);
  expect(navigateForward).not.toHaveBeenCalled();

  await take(1);
  expect(adjust.adjustJourneys).toHaveBeenCalledTimes(2);
  expect(adjust.adjustJourneyConfig().newJourneys![0]!.journeyKey).toBe('noon');
  expect(navigateForward).toHaveBeenCalledExactlyOnceWith(AdjustJourneyRoutes.NewFlights);
});

it('warns above the flights when nobody knows whether the change is free of charge', async () => {
  const { adjust, text, page } = await open([true, false]);
  expect(text()).not.toContain("We can't check");
  adjust.mayBeFree.set(true);
  await vi.waitFor(() => expect(shownText(page)).toMatch(/We can't check right now .+ try again later\. 2 Available Results/));
});

it('doesn’t ask when the other flight doesn’t get more expensive', async () => {
  const { adjust, take, openDialog, navigateForward } = await open([true, false]);
  adjust.getJourneyFarePriceDifferences.mockReturnValue([30, -5]);
  await take();
  expect(openDialog).not.toHaveBeenCalled();
  expect(navigateForward).toHaveBeenCalledExactlyOnceWith(AdjustJourneyRoutes.NewFlights);
});

it('doesn’t sell the outbound flight yet if the return flight changes too', async () => {
  const { adjust, take, navigateForward } = await open([true, true]);
  expect(adjust.initializeService).toHaveBeenCalledExactlyOnceWith(true);
  await take();
  expect(adjust.adjustJourneys).not.toHaveBeenCalled();
  expect(navigateForward).toHaveBeenCalledExactlyOnceWith(AdjustJourneyRoutes.Return);
});

it.each([
  ['the old day, if the new outbound flight arrives before it', '2030-03-06', '2030-03-09', 'March 9'],
  ['the day on which the new outbound flight arrives, if that is later', '2030-03-12', '2030-03-12', 'March 12'],
])('searches return flights on %s', async (_, day, searched, shown) => {
  const chosen = { journeyKey: 'new', designator: booked('', 'BOS', 'DEN', day).designator, fares: [], segments: [] };
  const { getAvailability, text } = await open([true, true], AdjustJourneyRoutes.Return, [chosen]);
  expect(getAvailability.mock.lastCall![0].endDate).toBe(searched);
  expect(text()).toContain(shown);
});

it.each([
  ['09:00', '1 Available Result'],
  ['10:30', '0 Available Results For The Selected Departure Flight'],
])('offers the return flight at 10:00 only if the new outbound flight has landed: at %s', async (time, count) => {
  const { designator } = booked('', 'BOS', 'DEN', '2030-03-09');
  const chosen = { journeyKey: 'new', designator: { ...designator, arrival: `2030-03-09T${time}:00` }, fares: [], segments: [] };
  const { text } = await open([true, true], AdjustJourneyRoutes.Return, [chosen]);
  await vi.waitFor(() => expect(text()).toContain(count));
});

it('opens the next day with flights if the outbound flight lands after the last return flight', async () => {
  const { designator } = booked('', 'BOS', 'DEN', '2030-03-09');
  const chosen = { journeyKey: 'new', designator: { ...designator, arrival: '2030-03-09T22:00:00' }, fares: [], segments: [] };
  const nextBack = back.map((flight) => ({ ...flight, departure: '2030-03-11T10:00:00' }));
  const { getAvailability, text } = await open([true, true], AdjustJourneyRoutes.Return, [chosen], nextBack);
  expect(getAvailability.mock.calls.map(([{ endDate }]) => endDate)).toEqual(['2030-03-09', '2030-03-11']);
  expect(text()).toContain('March 11');
});

it('leads from a sold-out day to the next day with flights', async () => {
  const { page, text } = await open([true, false], AdjustJourneyRoutes.Outbound, [], back, []);
  expect(text()).toContain('Flights are sold out for this day');
  const button = () => [...page.querySelectorAll('button')].find(({ textContent }) => textContent.includes('See Flights on Sat, Mar 9'));
  await vi.waitFor(() => expect(button()).toBeTruthy());
  button()!.click();
  await vi.waitFor(() => expect(text()).toContain('2 Available Results'));
  expect(text()).toContain('March 9');
});

it('opens on the day of the outbound flight that the traveller has already chosen', async () => {
  const chosen = { journeyKey: 'new', designator: booked('', 'BOS', 'DEN', '2030-03-07').designator, fares: [], segments: [] };
  const { getAvailability, text } = await open([true, true], AdjustJourneyRoutes.Outbound, [chosen]);
  expect(getAvailability.mock.lastCall![0].beginDate).toBe('2030-03-07');
  expect(text()).toContain('March 7');
});

it('still offers today’s flights to a traveller further east, who already has another day', async () => {
  vi.stubEnv('TZ', 'Asia/Tokyo');
  // Eleven o'clock in the morning in Boston.
  vi.useFakeTimers({ now: new Date('2030-03-05T16:00:00Z'), toFake: ['Date'] });
  const boston = { stationCode: 'BOS', locationDetails: { timeZoneCode: 'America/New_York' } };
  const { getAvailability } = await open([true, false], undefined, [], back, out, [boston]);
  expect(getAvailability.mock.lastCall![0].beginDate).toBe('2030-03-05');
});

it('leads back to the selection of both flights when the new outbound flight is after the return flight', async () => {
  const late = { ...prices, key: 'late', departure: '2030-03-20T10:00:00', arrival: '2030-03-20T12:00:00' };
  const { adjust, take, navigateForward, showNotification } = await open([true, false], undefined, undefined, undefined, [late]);
  await take();
  expect(showNotification.mock.lastCall![0]).toContain('To move the whole trip, select both flights.');
  expect(navigateForward).toHaveBeenCalledExactlyOnceWith(AdjustJourneyRoutes.SelectFlights);
  expect(adjust.adjustJourneys).not.toHaveBeenCalled();
});

it('keeps the chosen outbound flight when the return flight is chosen', async () => {
  const { adjust, take } = await open([true, true], AdjustJourneyRoutes.Return);
  expect(adjust.initializeService).toHaveBeenCalledExactlyOnceWith(false);
  const chosen = { journeyKey: 'morning', designator: booked('', 'BOS', 'DEN', '2030-03-05').designator, fares: [], segments: [] };
  adjust.adjustJourneyConfig.update((config) => ({ ...config, newJourneys: [chosen] }));
  await take();
  expect(adjust.adjustJourneyConfig().newJourneys!.map((journey) => journey?.journeyKey)).toEqual(['morning', 'home']);
  expect(adjust.adjustJourneys).toHaveBeenCalledOnce();
});

it.each([
  ['a fare that is gone', 'B13', /just sold out/, 1],
  ['any other refusal', 'XX1', /^Unable to adjust journey\.$/, 0],
])('reports %s and offers the flights again', async (_, code, told, clearings) => {
  const { adjust, take, navigateForward, showNotification, text, clearAvailabilityCache } = await open([true, false]);
  adjust.adjustJourneys.mockReturnValue(throwError(() => failureOf({ code })));
  await take();
  expect(showNotification.mock.lastCall![0]).toMatch(told);
  expect(clearAvailabilityCache).toHaveBeenCalledTimes(clearings);
  expect(navigateForward).not.toHaveBeenCalled();
  await vi.waitFor(() => expect(text()).toContain('2 Available Results'));
});
