/*
 * Runs the seat service through whole visits against a simulated airline and compares the page's
 * choice with the seats on the booking. `start` sells a trip and returns the helpers: `open`
 * navigates and loads a visit, `tap` picks a seat, and `goOn` saves and then runs the continuation
 * it gets back. Alerts, dialogs and notifications are stubs that take their replies from `answers`
 * or write to `told`. A test arranges a failure with `airline.trouble` before the step that should
 * meet it. The last group starts from a paid trip, where the original seats matter as well.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { nameGuests } from '../../../testing/name-guests';
import { findJourney, sellTrip } from '../../../testing/sell-trip';
import { TestFlags } from '../../../testing/test-flags';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { AuthService } from '../../core/identity/auth-service';
import type { AvailabilityJourney } from '../../core/model/flights/availability';
import { getUnitSeatClass, SeatClass } from '../../core/seats/seat-class';
import type { SeatMapUnit } from '../../core/seats/seat-map';
import { getPassengerGroupFee, unitsOfSeatMap } from '../../core/seats/seat-map';
import { UnitAvailability } from '../../core/seats/unit-codes';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { AlertModal } from '../../ui/modal/alert-modal';
import type { AlertSettings } from '../../ui/modal/alert-service';
import { AlertService } from '../../ui/modal/alert-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { MobileSeatSelectionService } from './mobile-seat-selection-service';

/**
 * Each address of the test router leads to this empty page, so `router.url` can be checked without
 * the real pages. It starts no visit, which is why tests call `open` themselves.
 */
@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class Page {}

const NEW_BOOKING = '/tabs/booking/seats';
type Wish = Parameters<typeof sellTrip>[0];

/** Opens the seat page for two guests. `answers` names the button they press in each dialog. */
async function start({
  wish,
  answers = {},
  flags = {},
}: { wish?: Wish; answers?: Record<string, unknown>; flags?: Record<string, unknown> } = {}) {
  const airline = new TestAirline();
  // Notifications and alerts share this list in the order they appear, so comparing the whole list
  // also shows that nothing else was said. Dialogs opened through `DialogService` aren't recorded
  // here.
  const told: string[] = [];
  const tell = (text: string) => Promise.resolve(told.push(text));
  // Runs the callback of the chosen button while the alert is being created. Without an entry in
  // `answers` for the header, no button is pressed and the alert just counts as dismissed.
  const alert = ({ header, buttons }: AlertSettings) => {
    told.push(`${header} [${buttons.map(({ text }) => text).join(', ')}]`);
    buttons.find(({ text }) => text === answers[header!])?.callback?.();
    return Promise.resolve({ present: () => Promise.resolve(), onDidDismiss: () => Promise.resolve({}) });
  };
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags(flags).provider,
      provideRouter([{ path: '**', component: Page }]),
      { provide: AuthService, useValue: {} },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: PurchaseEvents, useValue: { sendSuccessfulPostBookingPurchase: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell } },
      { provide: AlertService, useValue: { create: alert } },
      { provide: DialogService, useValue: { open: (_: unknown, { title }: { title: string }) => ({ closed: of(answers[title]) }) } },
    ],
  });
  // The classes and the tuple's types must stay in the same order: the values are injected as
  // `unknown`, so the compiler wouldn't notice a swap.
  const [store, router, seats] = [StoreService, Router, MobileSeatSelectionService].map((each) => TestBed.inject<unknown>(each)) as [
    StoreService,
    Router,
    MobileSeatSelectionService,
  ];
  // Comes before any `open`, since `initialize` emits null and begins no visit when there is no
  // current trip.
  await sellTrip(wish);
  // Taking only the first value ends the subscription, so a trip sold later doesn't restart the
  // page until a test opens it again. A failed load rejects here.
  const open = async (url = NEW_BOOKING) => {
    await router.navigateByUrl(url);
    await firstValueFrom(seats.initialize(url));
  };
  // Reads the current flight's map on each call, so `free()[0]` can be another seat after a save.
  // Exit rows are left out because they can bring up a dialog before the seat is chosen.
  const free = (seatClass = SeatClass.ECONOMY) =>
    unitsOfSeatMap(seats.currentFlight()!.seatMap!.seatMap).filter(
      (unit) =>
        unit.availability === UnitAvailability.Open &&
        getUnitSeatClass(unit) === seatClass &&
        !unit.properties.some(({ code }) => code === 'EXITROW'),
    );
  // `guest` is a position in the passenger list. The map is spread into the tap for its
  // `seatmapReference`: a tap whose reference differs from the current flight's is ignored, as is
  // one made while the page is processing.
  const tap = (unit: SeatMapUnit, guest = 0) => {
    const { passengerKey, name } = seats.passengers()[guest]!;
    seats.selectSeat({ ...seats.currentFlight()!.seatMap!.seatMap, passengerKey, name, unit });
  };
  // Tells whether there was a way on, not whether the navigation succeeded. Null from
  // `reserveSeat` becomes false.
  const goOn = async () => {
    const way = await seats.reserveSeat();
    await way?.();
    return !!way;
  };
  const chosen = () => seats.selectedSeats().map(({ unit }) => unit.designator);
  /** The seats on the airline's booking, whatever the page shows. */
  const held = () =>
    store
      .snapshot()
      .booking!.journeys.flatMap(({ segments }) =>
        segments.flatMap(({ passengerSegment }) =>
          passengerSegment.flatMap(({ value }) => (value.seats ?? []).map(({ unitDesignator }) => unitDesignator)),
        ),
      );
  // Keeps the calls that change seats or services and the commits. A read such as
  // `bookingApoSeatMap` ends in "Map" and drops out.
  const sent = async () => (await airline.calls()).map(({ operation }) => operation).filter((name) => /Seat$|Ssrs$|^commit/.test(name));
  return { airline, store, router, seats, told, open, free, tap, goOn, chosen, held, sent };
}

it('labels the button "Save Changes" when the seats of a flight change are edited again from its summary', async () => {
  const { seats, open } = await start();
  const change = '/tabs/my-trips/trip/adjust-journey/seats';
  await open(change);
  expect(seats.continueButtonText()).toBe('Continue to Bags');
  // Only the query differs from the first visit, and no seat has been touched, so the new label
  // comes from the address alone.
  await open(`${change}?toSummaryPage=true`);
  expect(seats.continueButtonText()).toBe('Save Changes');
});

it('gives guests without a name the same names as the bags page', async () => {
  const { seats, open } = await start();
  await open();
  expect(seats.passengers().map(({ name }) => `${name?.first} ${name?.last}`)).toEqual(['Adult Guest 1', 'Adult Guest 2']);
});

it('begins each visit with the flight that the address names, or else with the first', async () => {
  const { seats, store, open } = await start();
  // Sells a trip with two flights. The default one leaves from DEN, so the flight from LAS has
  // index 1 and its journey key is the one put in the address.
  await sellTrip({ journeys: [await findJourney({}), await findJourney({ origin: 'LAS', destination: 'DEN', firstDay: 60 })] });
  const origin = () => seats.currentFlight()!.segment.designator.origin;
  const edit = `${NEW_BOOKING}?flow=quickEdit&journeyKey=${encodeURIComponent(store.snapshot().booking!.journeys[1]!.journeyKey)}`;
  await open(edit);
  expect(origin()).toBe('LAS');
  // Moves away from the flight in the address, so that the next `open(edit)` shows that a visit
  // sets the position anew instead of keeping the last one.
  seats.selectPreviousSeatMap();
  expect(origin()).toBe('DEN');
  await open(edit);
  expect(origin()).toBe('LAS');
  await open();
  expect(origin()).toBe('DEN');
});

it('saves only once when pressed twice, and continues', async () => {
  const { router, seats, open, free, tap, goOn, chosen, held, sent } = await start();
  await open();
  const [first, second] = free();
  tap(first!, 0);
  tap(second!, 1);
  expect(seats.paymentTotal()).toBeGreaterThan(0);
  // The first call sets `isReserving` before it waits for anything, so the second one finds it set
  // and gets null.
  expect(await Promise.all([goOn(), goOn()])).toEqual([true, false]);
  // Both lists are sorted because the booking and the page may order the seats differently.
  expect(held().sort()).toEqual(chosen().sort());
  // One call for each of the two guests; a second save would have made it four.
  expect(await sent()).toEqual(['addSeat', 'addSeat']);
  expect(router.url).toBe('/tabs/booking/bags');
});

it('shows the actual seats when the old seat was released but the new one was taken by somebody else', async () => {
  const { airline, router, seats, told, open, free, tap, goOn, chosen, held } = await start({
    answers: { confirmAutoAssignModal: { confirmed: true } },
  });
  await open();
  tap(free()[0]!);
  await goOn();
  // This visit starts from the seat on the booking, so the next tap replaces a held seat and the
  // save has to release one and add one.
  await open();
  expect(chosen()).toHaveLength(1);
  tap(free()[3]!);
  // Only the adding fails. The release before it goes through, which leaves the guest with neither
  // seat.
  await airline.trouble({ operation: 'addSeat', code: 'NV8' });
  expect(await goOn()).toBe(false);
  // The page drops the refused choice instead of showing it as if it were booked, and it is ready
  // for input again.
  expect([chosen(), held(), seats.processing()]).toEqual([[], [], false]);
  expect(told).toEqual(['Oops! This seat is not available. [Continue Without Seats, Change Seat]']);
  expect(router.url).toBe(NEW_BOOKING);
  // The airline's refusal is reported first, then the service's own error about the seats.
  expect(airline.reports.map(({ message }) => message)).toEqual(['NV8', 'The seats were not properly added.']);
  // The next choice is sent again.
  tap(free()[0]!);
  await goOn();
  expect(held()).toEqual(chosen());
});

it('turns to the guest whose seat was taken', async () => {
  const { airline, seats, open, free, tap, goOn, chosen } = await start();
  await open();
  const [first, second] = free();
  tap(first!, 0);
  tap(second!, 1);
  // With `after: 1` the first guest's seat is still added and the second guest's is refused.
  await airline.trouble({ operation: 'addSeat', code: 'NV8', after: 1 });
  expect(await goOn()).toBe(false);
  // The page starts over at the first chosen seat that the booking lacks, which belongs to guest
  // 1.
  expect([chosen(), seats.passengerIndex()]).toEqual([[first!.designator], 1]);
});

it('continues without a seat if the traveller wants to, after the page has loaded the actual seats', async () => {
  const answers = { 'Oops! This seat is not available.': 'Continue Without Seats' };
  const { airline, router, open, free, tap, goOn } = await start({ answers });
  await open();
  tap(free()[0]!);
  await airline.trouble({ operation: 'addSeat', code: 'NV8' });
  // Pressing the button runs `reserve` again, now with the seats the airline really has, so there
  // is nothing left to add. The answer also counts as consent to go without seats, so the empty
  // flight doesn't raise another question.
  expect(await goOn()).toBe(true);
  expect(router.url).toBe('/tabs/booking/bags');
});

// Both rows look like a failed save to the page. With the status the seat isn't booked, but in the
// lost case the airline has it all the same, so the page must read the booking instead of assuming
// either result.
it.each([
  { kind: 'status', value: 503, isHeld: false },
  { kind: 'lost', value: true, isHeld: true },
])('shows an error when a save fails ($kind), and the seats the airline has', async ({ kind, value, isHeld }) => {
  const { airline, seats, told, open, free, tap, goOn, chosen, held } = await start();
  await open();
  tap(free()[0]!);
  await airline.trouble({ operation: 'addSeat', [kind]: value });
  expect(await goOn()).toBe(false);
  expect(told).toEqual(["We couldn't save all your seats. Please check them and choose the missing ones again."]);
  expect(seats.processing()).toBe(false);
  expect(held()).toHaveLength(isHeld ? 1 : 0);
  expect(chosen()).toEqual(held());
});

it("shows an error when the service for a more expensive seat isn't available", async () => {
  const { airline, seats, told, open, free, tap, goOn, sent } = await start({
    wish: {
      // A journey without a count for this service doesn't fit, because comparing undefined with 2
      // gives false.
      fits: ({ segments }) => !!segments[0]!.legs[0]!.ssrs?.some(({ ssrNestCode, available }) => ssrNestCode === 'PECO' && available! > 2),
    },
  });
  await open();
  // Empties the list after loading. The map still offers the premium seat, but the save finds no
  // service to go with it.
  seats['visit'].update((visit) => ({ ...visit!, premiumEconomySsrs: [] }));
  tap(free(SeatClass.PREMIUM)[0]!);
  expect(await goOn()).toBe(false);
  expect(told).toEqual(["This seat can't be added right now. Please choose another one."]);
  // The save stops before it sends anything, so the booking is untouched.
  expect([await sent(), seats.processing()]).toEqual([[], false]);
  expect(await airline.calls('addSeat')).toEqual([]);
});

it("lets the traveller continue when the seats can't be loaded", async () => {
  const { airline, router, seats, open, sent } = await start();
  await airline.trouble({ operation: 'bookingApoSeatMap', status: 503 });
  await expect(open()).rejects.toThrow();
  // `begin` never ran, so only the error branch of `initialize` clears the loading state. Without
  // it, the page would stay busy.
  expect(seats.processing()).toBe(false);
  // `reserveSeat` would return null here because no visit was loaded, so this way on skips it.
  await seats.goOnWithoutSeats();
  expect([router.url, await sent()]).toEqual(['/tabs/booking/bags', []]);
});

it('releases a seat on a plane that stops on the way', async () => {
  // One segment with two legs: the plane lands on the way, but the flight stays a single entry in
  // the seat page's list.
  const stops = ({ segments }: AvailabilityJourney) => segments.length === 1 && segments[0]!.legs.length === 2;
  const { open, free, tap, goOn, chosen, held } = await start({
    wish: { origin: 'BOS', destination: 'SEA', fits: stops },
    answers: { confirmAutoAssignModal: { confirmed: true } },
  });
  await open();
  const [seat] = free();
  tap(seat!);
  await goOn();
  await open();
  expect(chosen()).toEqual([seat!.designator]);
  // Tapping the guest's own seat gives it up, so the next save only has to release it.
  tap(seat!);
  await goOn();
  expect(held()).toEqual([]);
});

it('saves in the background, and asks what to do when the traveller returns to a seat that was taken', async () => {
  const answers = { 'Oops! This seat is not available.': 'Continue Without Seats' };
  const { airline, router, seats, told, open, free, tap, goOn } = await start({ answers, flags: { 'optimistic-loading': true } });
  await open();
  tap(free()[0]!);
  await airline.trouble({ operation: 'addSeat', code: 'NV8' });
  // True although the seat will be refused: with this flag the page moves on without waiting for
  // the result of the save.
  expect(await goOn()).toBe(true);
  await vi.waitFor(async () => expect(await airline.calls('addSeat')).toHaveLength(1));
  // The refusal brings the traveller back to the seats. The question itself waits until the first
  // prompts of the new visit.
  await vi.waitFor(() => expect(router.url).toBe(NEW_BOOKING));
  await open();
  // True means that the traveller wants to go on without the seat. It also skips the other first
  // prompts.
  expect(await seats.showFirstPrompts(() => true)).toBe(true);
  expect(told).toEqual(['Oops! This seat is not available. [Continue Without Seats, Change Seat]']);
  expect(seats.selectedSeats()).toEqual([]);
  await goOn();
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/bags'));
});

it('says what to do when a save in the background fails, after which the page shows the actual seats', async () => {
  const { airline, router, told, open, free, tap, goOn, chosen } = await start({ flags: { 'optimistic-loading': true } });
  await open();
  tap(free()[0]!);
  await airline.trouble({ operation: 'addSeat', status: 503 });
  expect(await goOn()).toBe(true);
  // Unlike a taken seat, this failure is told right away, with no question kept for the next
  // visit.
  await vi.waitFor(() => expect(told).toEqual(["We couldn't save all your seats. Please check them and choose the missing ones again."]));
  await vi.waitFor(() => expect(router.url).toBe(NEW_BOOKING));
  await open();
  expect(chosen()).toEqual([]);
});

describe('on a booked trip', () => {
  /** Both guests have paid seats. */
  async function change() {
    const page = await start();
    const { airline, store, open, free, tap, goOn } = page;
    // Polling starts at once and repeats every 20 ms, so the tests don't wait long for the commit.
    // It may still go on for up to 20 seconds.
    airline.environment.kvqConfig.bookingCommitPollSettings = {
      maxPollDurationMilliseconds: 20_000,
      startPollDelayMilliseconds: 0,
      pollIntervalMilliseconds: 20,
    };
    await open();
    tap(free()[0]!, 0);
    tap(free()[1]!, 1);
    await goOn();
    await nameGuests();
    // Read after the seats are saved, so that the payment covers them too.
    const amount = store.snapshot().booking!.breakdown!.balanceDue;
    const payment = {
      paymentMethodCode: 'VI',
      amount,
      currencyCode: 'USD',
      installments: 1,
      paymentFields: { ACCTNO: '4111111111111111' },
    };
    await firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([payment]));
    const { journeyKey } = store.snapshot().booking!.journeys[0]!;
    // The tests begin with this visit, whose original seats are the two just paid for. The calls
    // made so far stay in the airline's list.
    await open(`/tabs/my-trips/trip/modify/seats?flow=modifyBooking&journeyKey=${encodeURIComponent(journeyKey)}`);
    return page;
  }
  // Finds a free seat that costs the first paid seat's guest more than before, or exactly the
  // same. If that seat cost 20, a fee of 25 is dearer and one of 20 is alike. Economy seats are
  // tried before premium ones.
  const alike = ({ seats, free }: Awaited<ReturnType<typeof start>>, isDearer: boolean) => {
    const [{ seatMap }, paid] = [seats.currentFlight()!, seats.originalSeats()[0]!];
    const priceOf = (unit: SeatMapUnit) => getPassengerGroupFee(seatMap!, paid.passengerKey, unit.group);
    return [...free(), ...free(SeatClass.PREMIUM)].find((unit) =>
      isDearer ? priceOf(unit) > paid.unit.price! : priceOf(unit) === paid.unit.price,
    )!;
  };

  it('commits a free change only once, and opens the trip even if the session could not be reset', async () => {
    const page = await change();
    const { airline, router, seats, told, tap, goOn, sent } = page;
    // The held seats equal the original ones, and what has been paid for adds nothing to the
    // total.
    expect([seats.hasChanges(), seats.paymentTotal()]).toEqual([false, 0]);
    tap(alike(page, false));
    expect([seats.continueButtonText(), seats.paymentTotal()]).toEqual(['Save Changes', 0]);
    await airline.trouble({ operation: 'bookingReset', status: 500 });
    // The purchase in `change` has already sent calls, so only those after this count belong to
    // the test.
    const before = (await sent()).length;
    await Promise.all([goOn(), goOn()]);
    // The old seat is released before the new one is added. Pressing twice still gives one round
    // and one commit.
    expect((await sent()).slice(before)).toEqual(['removeSeat', 'addSeat', 'commitBookingV2']);
    expect(told).toEqual(['Reservation updated.']);
    expect(router.url).toMatch(/^\/tabs\/my-trips\/trip\/\w{6}\/.+\?lastName=Kline$/);
  });

  it('says that seats are lost with their flight only while somebody who had one has none', async () => {
    const { seats, open } = await change();
    await open('/tabs/my-trips/trip/adjust-journey/seats?flow=adjustJourney&moveTrip=true');
    const dialogs = vi.spyOn(TestBed.inject(DialogService), 'open');
    await seats.showFirstPrompts(() => true);
    // The flow and `moveTrip=true` ask for the check, but both guests still have their seats, so
    // there is nothing to tell.
    expect(dialogs).not.toHaveBeenCalled();

    const booking = aBooking({ journeys: [aJourney({ journeyKey: 'new flight', segments: [aSegment()] })] });
    // Replaces only the current booking with one on a new flight. `originalBooking` keeps the paid
    // seats, and comparing the two shows which ones are lost.
    seats['visit'].update((visit) => ({ ...visit!, booking }));
    await seats.showFirstPrompts(() => true);
    expect(dialogs).toHaveBeenCalledExactlyOnceWith(AlertModal, expect.objectContaining({ title: 'noSeatCarryOverModal' }));
  });

  it('leads to the summary when a change costs money, and allows it to be undone', async () => {
    const page = await change();
    const { router, seats, open, tap, goOn, sent } = page;
    // Both are read before the tap, as the router moves on to the summary and the test needs this
    // address to come back.
    const [{ url }, [paid]] = [router, seats.originalSeats()];
    tap(alike(page, true));
    expect(seats.continueButtonText()).toBe('Checkout');
    const before = (await sent()).length;
    await goOn();
    // The dearer seat is saved in the session, but nothing is committed before the traveller has
    // paid.
    expect((await sent()).slice(before)).not.toContain('commitBookingV2');
    expect(router.url).toContain('/tabs/my-trips/trip/modify/summary?flow=modifyBooking');
    await open(url);
    tap(paid!.unit);
    // The choice equals the paid seats again while the session still holds the dearer one.
    // `hasChanges` therefore stays true, and with nothing to pay the button offers to save.
    expect([seats.hasChanges(), seats.continueButtonText()]).toEqual([true, 'Save Changes']);
  });

  it('counts a seat that has moved along to a new flight at the price paid for it', async () => {
    const { seats, tap } = await change();
    const paid = seats.originalSeats().map(({ unit }) => unit.price);
    // On the new flight, seats cost nothing today.
    const flights = seats.flights().map((flight) => ({ ...flight, seatMap: { ...flight.seatMap!, fees: [] } }));
    // Without an original booking, the seats count as held but not as paid on this trip, so their
    // prices enter the total.
    seats['visit'].update((visit) => ({ ...visit!, originalBooking: null, flights }));
    expect(paid[0]).toBeGreaterThan(0);
    expect(seats.selectedSeats().length).toBe(2);
    expect(seats.selectedSeatsState().map(({ unit }) => unit.price)).toEqual(paid);
    const before = seats.paymentTotal();
    // The guest gives the seat up and takes it again. Then the seat maps load anew.
    const { unit } = seats.selectedSeats()[0]!;
    // The first tap gives the seat up and the second takes it again. `choiceOf` then finds it
    // among the held seats and keeps the paid price, where the map would now give none.
    tap(unit);
    expect(seats.paymentTotal()).toBeLessThan(before);
    tap(unit);
    expect(seats.paymentTotal()).toBe(before);
    // Choosing again after the maps have loaded looks the price up in the same way, so the total
    // must not change.
    seats.chooseAgain(seats.selectedSeats());
    expect(seats.paymentTotal()).toBe(before);
  });

  it('turns to the guest whose bundle includes the missing seat', async () => {
    const { seats, told, tap, goOn } = await change();
    // With this bundle, the seats cost nothing.
    const flights = seats
      .flights()
      .map((flight) => ({ ...flight, bundleCodes: ['EZU', 'BZU'], seatMap: { ...flight.seatMap!, fees: [] } }));
    seats['visit'].update((visit) => ({ ...visit!, flights }));
    // Guest 1 taps their own seat and so gives it up, which leaves a gap in what the bundle
    // includes.
    tap(seats.originalSeats()[1]!.unit, 1);
    // The check for bundle seats fails before anything is saved, and the alert offers no way to
    // continue without the seat.
    expect(await goOn()).toBe(false);
    expect(told).toEqual(['Choose Your Seats [Choose Seats]']);
    expect(seats.passengerIndex()).toBe(1);
  });

  it("doesn't offer to continue without a seat that was paid for", async () => {
    const page = await change();
    const { airline, told, tap, goOn } = page;
    tap(alike(page, false));
    await airline.trouble({ operation: 'addSeat', code: 'NV8' });
    await goOn();
    // The paid seat was released before the new one was refused. Continuing would lose it without
    // the traveller knowing, so only the button for another seat is offered.
    expect(told).toEqual(['Oops! This seat is not available. [Change Seat]']);
  });
});
