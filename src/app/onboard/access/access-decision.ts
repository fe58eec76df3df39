/*
 * Builds an Access record by passing one mutable Check through a chain of observables. The device
 * and the flight are read from the portal first, then a branch is picked and ends in a
 * WifiAccessState. On the way, the branches write policy, price, subtitle and ground link into the
 * check, and the state is merged in at the very end. WifiTrip is shared with the rest of the app
 * and is changed here too: its journey key has to be in place before a trip is judged.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, forkJoin, map, of, switchMap, take, tap, throwError, timeout } from 'rxjs';
import { isOutcomeUnknown } from '../../core/api/failure';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { VIASAT_CONFIG } from '../../core/config/config-tokens';
import type { Booking } from '../../core/model/booking/booking';
import { FeatureFlag } from '../../core/model/feature-flag';
import type { Station } from '../../core/model/resources';
import { MessagingAccessState, WifiAccessState } from '../../core/model/wifi-access-state';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { GroundLink } from '../portal/ground-link';
import { OnboardNetworkService } from '../portal/onboard-network-service';
import type { PortalFlight } from '../portal/portal-flight';
import { readFlight } from '../portal/portal-flight';
import type { Access } from './access-rules';
import { accessByPolicy, balanceOf, checkESIStatus, formatWifiPrice, isWifiBooked, whyItIsFree } from './access-rules';
import { knownCardHolder } from './known-card-holder';
import { NextTripReader } from './next-trip-reader';
import { WifiPriceLabel } from './wifi-documents';
import { WifiOffer } from './wifi-offer';
import { WifiTrip } from './wifi-trip';

/**
 * Limits the wait for the store in two places, with different results: without stations the check
 * goes on with an empty list, while without a user it ends as UNKNOWN.
 */
const PATIENCE_MILLIS = 5000;

const {
  BASIC_ACCESS,
  BOOKING_NOT_FOUND,
  CHARTER_ACCESS,
  EMPLOYEE_ACCESS,
  EMPLOYEE_PASSENGER,
  FULL_ACCESS,
  LIMITED_ACCESS,
  LOGGED_OUT,
  SPONSORED_ACCESS,
  SSR_COMMITTED_BALDUE,
  UNAVAILABLE,
  WAIVE_WIFI_FEE,
} = WifiAccessState;

/** What one check has found out so far. Nothing else can see it until the check has finished. */
interface Check {
  /**
   * Filled in step by step. A state that the device's policy puts here is only provisional,
   * because decide overwrites it with the final one.
   */
  access: Access;
  flight: PortalFlight | null;
  refresh: boolean;
}

/**
 * Finds out which internet access a traveller on board may have. It asks its questions in a fixed order, and stops at the first decisive
 * answer: what the device already has, whether the ground can be reached, what is free for everybody, and only then the trip.
 */
@Injectable({ providedIn: 'root' })
export class AccessDecision {
  private readonly config = inject(VIASAT_CONFIG);
  private readonly portal = inject(OnboardNetworkService);
  private readonly ground = inject(GroundLink);
  private readonly flags = inject(FeatureFlagService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);
  private readonly bookings = inject(BookingDataService);
  private readonly nextTrip = inject(NextTripReader);
  private readonly offer = inject(WifiOffer);
  private readonly trip = inject(WifiTrip);

  /** If a question can't be answered, the state is unknown and the traveller can try again. */
  decide(refresh = false): Observable<Access> {
    // Created for each call, so two checks that run at the same time don't write into each other's
    // results.
    const check: Check = {
      access: { messaging: MessagingAccessState.NO_ACCESS, subtitle: WifiPriceLabel.BASIC, groundLink: true },
      flight: null,
      refresh,
    };
    // The error handler comes before the last map, so even a failed check yields an Access, with
    // the state UNKNOWN and whatever was found before the failure, such as the device.
    return this.readCabin(check).pipe(
      switchMap(() => this.judge(check)),
      catchError((failure: unknown) => {
        this.errors.processError(failure);
        return of(WifiAccessState.UNKNOWN);
      }),
      map((state) => ({ ...check.access, state })),
    );
  }

  /**
   * All three questions run at once, and forkJoin waits until each has completed. If reading the
   * devices or the flight fails, the whole check fails; the stations have their own fallback.
   */
  private readCabin(check: Check): Observable<unknown> {
    return forkJoin([this.portal.getDevices(), this.portal.findFlightAgain(), this.readStations()]).pipe(
      tap(([devices, record, stations]) => {
        // Without a record the flight stays null, which judge treats as a case of its own.
        check.flight = record && readFlight(record, stations);
        // The first device in the list is taken to be this one. It is undefined if there is no
        // answer or the list is empty.
        check.access.device = devices?.deviceList[0];
      }),
    );
  }

  /**
   * Taking one value also completes the stream, which forkJoin needs before it can emit.
   */
  private readStations(): Observable<readonly Station[]> {
    return this.store.primaryResources$.pipe(
      take(1),
      timeout(PATIENCE_MILLIS),
      map(({ allStations }) => allStations.values),
      catchError(() => of([])),
    );
  }

  /**
   * The order matters, because each test relies on the earlier ones not having decided. Without a
   * flight, the check goes on only for a looked-up trip that already has a journey key, since
   * nothing here could work out the key without the flight.
   */
  private judge(check: Check): Observable<WifiAccessState> {
    const { access, flight } = check;
    const isLookedUp = this.trip.isLookedUp();
    if (!flight && !isLookedUp) {
      access.groundLink = false;
      return this.report('Flight info unavailable', UNAVAILABLE);
    }
    if (!flight && !this.trip.info().journeyKey) return of(BOOKING_NOT_FOUND);
    // The promoted services policy sets only the messaging access and leaves the state undefined,
    // so such a device goes on to the questions below.
    if (flight && access.device) Object.assign(access, accessByPolicy(access.device, this.config));
    if (access.state === FULL_ACCESS) {
      this.store.accessPolicyUpgradedSubject.next(true);
      return of(FULL_ACCESS);
    }
    if (access.state === SPONSORED_ACCESS) return this.tellWhySponsored(check);
    // The error handler stands before switchMap, so it covers the ground check alone. Failures of
    // the later questions still reach decide and aren't mistaken for a missing link.
    return this.ground.isAvailable().pipe(
      catchError(() => {
        access.groundLink = false;
        return of(false);
      }),
      switchMap((isLinked) => {
        if (!isLinked) return this.report('WiFi Ground connection not available.', LIMITED_ACCESS, check);
        if (this.flags.isEnabledSync(FeatureFlag.WaiveWifiFee)) return of(WAIVE_WIFI_FEE);
        if (flight?.isCharter) return of(CHARTER_ACCESS);
        return isLookedUp ? this.judgeLookedUpTrip(check) : this.judgeMember(check);
      }),
    );
  }

  /** The device is already online, so this only finds out why. */
  private tellWhySponsored({ access, flight }: Check): Observable<WifiAccessState> {
    if (!flight || !this.isSignedIn) return of(SPONSORED_ACCESS);
    return this.nextTrip.getBooking(flight).pipe(
      switchMap((booking) => {
        // A trip that the traveller has looked up takes precedence over the next trip and isn't
        // overwritten.
        if (booking && !this.trip.isLookedUp()) this.trip.setNextTripInfo(booking, flight);
        return booking ? this.tellWhyFree(access, booking) : of(undefined);
      }),
      catchError((failure: unknown) => {
        // A failure here costs only the subtitle; the state stays SPONSORED_ACCESS.
        this.errors.processError(failure);
        return of(undefined);
      }),
      map(() => SPONSORED_ACCESS),
    );
  }

  private judgeLookedUpTrip(check: Check): Observable<WifiAccessState> {
    const { flight, refresh } = check;
    const { booking: known, wifiRetrieveBookingRequest: request } = this.trip.info();
    // A booking already at hand is reused unless a refresh was asked for.
    const booking$ = known && !refresh ? of(known) : this.bookings.readCommitted(request!);
    return booking$.pipe(
      catchError((failure: unknown) => {
        // If it is unclear what happened, the trip is kept and the check ends as UNKNOWN, so a
        // later attempt can still use it.
        if (isOutcomeUnknown(failure)) return throwError(() => failure);
        // The booking no longer exists, so there is no point in keeping the looked-up trip.
        this.trip.forget();
        return of(null);
      }),
      switchMap((booking) => {
        // From here on the traveller is treated as if nothing had been looked up, so somebody who
        // isn't signed in ends at LOGGED_OUT.
        if (!booking) return this.judgeMember(check);
        // Without a flight there is nothing to match the booking against, and the journey key that
        // judge has already checked for is used.
        const isOnTrip = !flight || this.trip.applyBookingLegKeys(booking, flight);
        return isOnTrip ? this.judgeTrip(check, booking) : of(BOOKING_NOT_FOUND);
      }),
    );
  }

  private judgeMember(check: Check): Observable<WifiAccessState> {
    if (!this.isSignedIn) return of(LOGGED_OUT);
    // An employee is recognised before any trip is read, so this answer needs neither a flight nor
    // a booking.
    return this.store.user$.pipe(
      take(1),
      timeout(PATIENCE_MILLIS),
      switchMap(({ employeeId }) => (employeeId ? of(EMPLOYEE_ACCESS) : this.judgeNextTrip(check))),
    );
  }

  private judgeNextTrip(check: Check): Observable<WifiAccessState> {
    const { flight, refresh } = check;
    if (!flight) return of(LIMITED_ACCESS);
    return this.nextTrip.getBooking(flight, refresh).pipe(
      switchMap((booking) => {
        if (!booking) return of(BOOKING_NOT_FOUND);
        // This has to run before judgeTrip, which reads the journey key from the trip.
        return this.trip.setNextTripInfo(booking, flight) ? this.judgeTrip(check, booking) : of(BOOKING_NOT_FOUND);
      }),
    );
  }

  /**
   * If wifi is booked, the booking decides. With a balance of 8 the state is SSR_COMMITTED_BALDUE
   * and the price shows those 8 dollars; with a balance of 0 and a wifi fee above 0 it is
   * SSR_COMMITTED; with neither, the device's policy decides between the two states for free wifi.
   * If wifi isn't booked, an employee on the booking comes before the price.
   */
  private judgeTrip(check: Check, booking: Booking): Observable<WifiAccessState> {
    const { access } = check;
    const journeyKey = this.trip.info().journeyKey ?? '';
    if (isWifiBooked(booking, journeyKey)) {
      const state = checkESIStatus(booking, journeyKey, access.device, this.config);
      // This is the balance of the whole booking, so it may include more than the wifi.
      if (state === SSR_COMMITTED_BALDUE) access.price = formatWifiPrice(balanceOf(booking));
      // The subtitle is looked up for signed-in travellers only; for others it stays BASIC, even
      // if a bundle includes wifi.
      return this.isSignedIn ? this.tellWhyFree(access, booking).pipe(map(() => state)) : of(state);
    }
    const hasEmployee$ = this.isSignedIn ? this.nextTrip.hasEmployee(booking.recordLocator ?? '') : of(false);
    return hasEmployee$.pipe(switchMap((hasEmployee) => (hasEmployee ? of(EMPLOYEE_PASSENGER) : this.readPrice(check))));
  }

  /**
   * A failure to get the price is handled here and gives LIMITED_ACCESS, so it doesn't reach
   * decide and become UNKNOWN.
   */
  private readPrice(check: Check): Observable<WifiAccessState> {
    return this.offer.getPrice().pipe(
      map((price) => {
        // A holder of the airline's card pays nothing, and sees why.
        check.access.price = price ? formatWifiPrice(price) : WifiPriceLabel.CARDHOLDER;
        return BASIC_ACCESS;
      }),
      catchError((error: unknown) => this.report('WiFi Retrieve/SSR Error', LIMITED_ACCESS, check, error)),
    );
  }

  /**
   * The trip and the user are read after the wait for the card data, not before it, so changes
   * made in the meantime count.
   */
  private tellWhyFree(access: Access, booking: Booking): Observable<unknown> {
    return knownCardHolder(this.store).pipe(
      tap((isCardHolder) => {
        const { journeyKey } = this.trip.info();
        const { user } = this.store.snapshot();
        access.subtitle = whyItIsFree({ booking, journeyKey, user, isCardHolder }) ?? WifiPriceLabel.BASIC;
      }),
    );
  }

  private get isSignedIn() {
    return this.store.snapshot().authenticated;
  }

  /**
   * Logs the problem but emits an ordinary state, so the check goes on as a success. The flight is
   * added to the log only if a check is passed.
   */
  private report(message: string, state: WifiAccessState, check?: Check, error?: unknown): Observable<WifiAccessState> {
    this.errors.processError(new Error(message), { ...(check && { flight: nameOf(check.flight) }), ...(!!error && { error }) });
    return of(state);
  }
}

/**
 * Missing parts stay empty, so an unknown flight is logged as "--".
 */
const nameOf = (flight: PortalFlight | null) => [flight?.number, flight?.origin, flight?.destination].join('-');
