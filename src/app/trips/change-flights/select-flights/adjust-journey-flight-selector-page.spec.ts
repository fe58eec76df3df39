import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { of } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { fillIn } from '../../../../testing/fill-in';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import { enterPage } from '../../../../testing/page-visit';
import { shownText } from '../../../../testing/shown-text';
import type { SelfServableInfo } from '../../../core/booking/self-service/self-servable-info';
import { NOTHING_OPEN } from '../../../core/booking/self-service/self-servable-info';
import { SelfServableChoice } from '../../../core/model/booking/request-codes';
import { LegStatus } from '../../../core/model/wire-enums';
import { AdjustJourneyRoutes } from '../../../core/navigation/routes';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { CarCancelService } from '../../../travel-commerce/cars/car-cancel-service';
import { DialogService } from '../../../ui/modal/dialog-service';
import { ModalService } from '../../../ui/modal/modal-service';
import type { LoadedTrip } from '../../trip/trip-service';
import { FlightCancellationModalService } from '../../warnings/flight-cancellation-modal-service';
import { AdjustJourneyService } from '../adjust-journey-service';
import { UnableToEditJourneyModal } from '../new-flight/unable-to-edit-journey-modal';
import { AdjustJourneyFlightSelectorPage } from './adjust-journey-flight-selector-page';

const to = (destination: string, productClass = 'EZ') =>
  aJourney({
    journeyKey: destination,
    segments: [aSegment({ legs: [aLeg({ designator: { destination } })], fares: [{ productClass, passengerFares: [] }] })],
  });

/** Opens the page with a trip whose second flight the airline has cancelled. */
async function open(
  journeys = [to('DEN'), to('BOS')],
  flags: Partial<LoadedTrip['flags']> = {},
  selfServableChoices: readonly SelfServableChoice[] = [],
  unknown?: SelfServableInfo['unknown'],
) {
  const selfServableInfo = { ...NOTHING_OPEN, selfServableChoices, unknown };
  const trip = aLoadedTrip({ booking: aBooking({ journeys }), flightStatusResults: [], selfServableInfo });
  const journeyCanceledFlags = journeys.map((_, i) => i === 1);
  trip.flags = { ...trip.flags, ...{ journeyCanceledFlags, ...flags } };
  const adjustJourneyConfig = signal<{ isAdjustingJourneyFlags?: readonly boolean[] }>({});
  const setAdjustingJourneys = vi.fn((isAdjustingJourneyFlags: readonly boolean[]) => adjustJourneyConfig.set({ isAdjustingJourneyFlags }));
  const confirm = vi.fn<FlightCancellationModalService['confirm']>(() => of(true));
  const openDialog = vi.fn();
  const showNotification = vi.fn<NotificationService['showNotification']>();
  const navigateForward = vi.fn(() => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      {
        provide: AdjustJourneyService,
        useValue: {
          trip: signal(trip),
          committedBooking: signal(trip.booking),
          allowFareOverride: signal(selfServableChoices.includes(SelfServableChoice.FARE_OVERRIDE)),
          initializeService: () => of(trip),
          adjustJourneyConfig,
          setAdjustingJourneys,
          initialAdjustJourneyRoute: () => AdjustJourneyRoutes.Return,
        },
      },
      {
        provide: CarCancelService,
        // $30 of it are due at the rental desk.
        useValue: { decide: () => ({ summary: { total: 1264.5 }, charges: [{ collection: 'ExternalChargeable', amount: 30 }] }) },
      },
      { provide: FlightCancellationModalService, useValue: { confirm } },
      { provide: DialogService, useValue: { open: openDialog } },
      { provide: ModalService, useValue: {} },
      { provide: AnalyticsService, useValue: {} },
      { provide: NotificationService, useValue: { showNotification } },
      { provide: NavController, useValue: { navigateForward } },
    ],
  });
  const fixture = TestBed.createComponent(AdjustJourneyFlightSelectorPage);
  await enterPage(fixture);
  const element = fixture.nativeElement as HTMLElement;
  const toggle = async (destination: string) => {
    [...element.querySelectorAll('button')].find(({ textContent }) => textContent.includes(`Flight to ${destination}`))!.click();
    await fixture.whenStable();
  };
  const text = () => shownText(element);
  const comeBack = () => enterPage(fixture);
  return { comeBack, setAdjustingJourneys, confirm, openDialog, showNotification, navigateForward, toggle, text, ...fillIn(fixture) };
}

it('preselects the flight that the airline cancelled, and starts with it after the car warning', async () => {
  const { text, press, confirm, setAdjustingJourneys, navigateForward } = await open();
  expect(text()).toContain('1 TRIP SELECTED');
  await press('Continue');
  expect(confirm.mock.lastCall![2]!.text![1]).toContain('$1,234.50 will be refunded');
  expect(setAdjustingJourneys).toHaveBeenCalledExactlyOnceWith([false, true]);
  expect(navigateForward).toHaveBeenCalledExactlyOnceWith(AdjustJourneyRoutes.Return);
});

it('still has the flight selected that the traveller chose in place of the cancelled one when they come back', async () => {
  const { toggle, press, comeBack, setAdjustingJourneys } = await open();
  await toggle('BOS');
  await toggle('DEN');
  for (const visit of [1, 2]) {
    await press('Continue');
    expect(setAdjustingJourneys).toHaveBeenCalledTimes(visit);
    expect(setAdjustingJourneys).toHaveBeenLastCalledWith([true, false]);
    await comeBack();
  }
});

it('changes nothing if no flight is selected', async () => {
  const { toggle, press, confirm, showNotification } = await open();
  await toggle('BOS');
  await press('Continue');
  expect(showNotification.mock.lastCall![0]).toBe('You must select a trip to change');
  expect(confirm).not.toHaveBeenCalled();
});

it('shows the flights that can be changed, and a No Flex fare only if the airline has changed the flight', async () => {
  const { text } = await open([to('DEN', 'NO'), to('BOS', 'NO'), to('SEA')], { journeyAdjustableFlags: [true, true, false] });
  expect(text()).toContain('Flight to BOS');
  expect(text()).not.toMatch(/Flight to (DEN|SEA)/);
});

it.each([
  ['shows', [SelfServableChoice.FARE_OVERRIDE], '1 TRIP SELECTED'],
  ['hides', [SelfServableChoice.REFUND], 'Changes to this itinerary are not possible'],
])('%s a late No Flex flight if the airline offers %j', async (_, selfServableChoices, expected) => {
  const flags = { journeyCanceledFlags: [false], journeyDelayedFlags: [true] };
  const { text } = await open([to('DEN', 'NO')], flags, selfServableChoices);
  expect(text()).toContain(expected);
});

it.each([
  ['refuses only the flight with a redeemed upgrade', [], '1 TRIP SELECTED', true],
  ['accepts it if the airline moves it free of charge', [SelfServableChoice.FARE_OVERRIDE], '2 TRIPS SELECTED', false],
])('%s', async (_, choices, selected, isRefused) => {
  const upgraded = to('DEN');
  upgraded.segments[0]!.passengerSegment = aboard({ bundleCode: 'EZU' }, { bundleCode: 'BZUG' });
  const { toggle, text } = await open([upgraded, to('BOS')], {}, choices);
  await toggle('DEN');
  expect(text()).toContain(selected);
  expect(text().split("You can't change this flight")).toHaveLength(isRefused ? 2 : 1);
});

it.each([
  ['says', 'the airline has cancelled only the selected one', [SelfServableChoice.FARE_OVERRIDE], [false, true], true],
  ["doesn't say", 'the airline has cancelled both', [SelfServableChoice.FARE_OVERRIDE], [true, true], false],
  ["doesn't say", 'no change is free', [], [false, true], false],
])('%s that the other flight is free to change only now if %s', async (_, __, choices, journeyCanceledFlags, isSaid) => {
  const { toggle, text } = await open([to('DEN'), to('BOS')], { journeyCanceledFlags }, choices);
  const says = () => text().includes('Your other flight is free to change only now.');
  if (journeyCanceledFlags[0]) await toggle('DEN');
  expect(text()).toContain('1 TRIP SELECTED');
  expect(says()).toBe(isSaid);
  await toggle('DEN');
  expect(text()).toContain('2 TRIPS SELECTED');
  expect(says()).toBe(false);
});

it('sells no other flight for a cancelled one while nobody knows whether the airline offers one for nothing', async () => {
  const cancelled = aJourney({ segments: [aSegment({ legs: [aLeg({ legInfo: { status: LegStatus.Canceled } })] })] });
  const { text } = await open([to('DEN'), cancelled], {}, [], 'support');
  expect(text()).toContain('0 TRIPS SELECTED');
  expect(text()).toContain('Guest Support can tell you what your choices are.');
});

it('explains that a third flight can’t be changed here', async () => {
  const { toggle, openDialog, text } = await open([to('DEN'), to('BOS'), to('SEA')]);
  await toggle('SEA');
  expect(openDialog).toHaveBeenCalledExactlyOnceWith(UnableToEditJourneyModal, expect.anything());
  expect(text()).toContain('1 TRIP SELECTED');
});
