import { computed, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, combineLatest, distinctUntilChanged, map, of, startWith, switchMap, timer } from 'rxjs';
import { dataOf } from '../../../../core/api/failure';
import type { Booking, Journey } from '../../../../core/model/booking/booking';
import { unitsOfSeatMap } from '../../../../core/seats/seat-map';
import { SeatService } from '../../../../core/seats/seat-service';
import { UnitAvailability } from '../../../../core/seats/unit-codes';
import { StoreService } from '../../../../core/state/store-service';
import type { PassengerBundleUpgrade } from '../../../../loyalty/bundle-upgrade-availability';
import { readBundleUpgrades } from '../../../../loyalty/bundle-upgrade-availability';
import type { BundleUpgrade } from '../../../../loyalty/loyalty-benefits-service';
import { LoyaltyBenefitsService } from '../../../../loyalty/loyalty-benefits-service';
import { eachLoad } from '../../../trip/each-load';
import { TripService } from '../../../trip/trip-service';
import type { SeatUpgrades } from './seat-upgrades';
import { seatUpgradesOf } from './seat-upgrades';

/** Whether a guest can use one of the member's upgrades on a journey, and if so, which one. */
export type UpgradeQualification = { available: false } | { available: true; currentBundle: string; bundleUpgrade: BundleUpgrade };

interface Upgrades {
  /** The upgrades that the member has. */
  held: readonly BundleUpgrade[];
  /** The guests and journeys that can be upgraded. */
  fitting: readonly PassengerBundleUpgrade[];
}

const NO_UPGRADES: Upgrades = { held: [], fitting: [] };

/** How long the page may wait for the upgrades before it shows what it offers without them. */
const LONGEST_WAIT_MILLIS = 1000;

/** Finds out which guests of the current trip can use a member's bundle upgrades. Reads this again each time the trip is loaded. */
@Injectable({ providedIn: 'root' })
export class BundleUpgradeService {
  private readonly benefits = inject(LoyaltyBenefitsService);
  private readonly seats = inject(SeatService);

  /** The trip that the current upgrades belong to. They stay while the same trip reloads, so that nothing on the page moves. */
  private known = '';

  private readonly trip$ = eachLoad(inject(TripService).trip);
  /** Null until they are known. */
  private readonly answer = toSignal(
    combineLatest([this.trip$, inject(StoreService).authenticated$.pipe(distinctUntilChanged())]).pipe(
      switchMap(([trip, isSignedIn]) => {
        const code = trip && !trip.offlineView && isSignedIn ? trip.recordLocator : '';
        const isKnown = code === this.known;
        this.known = code;
        if (isSignedIn === null) return of(null);
        const answer$ = code ? this.read(code) : of(NO_UPGRADES);
        return isKnown ? answer$ : answer$.pipe(startWith(null));
      }),
    ),
    { initialValue: null },
  );
  private readonly upgrades = computed(() => this.answer() ?? NO_UPGRADES);
  private readonly hasWaited = toSignal(
    this.trip$.pipe(
      map((trip) => trip?.recordLocator),
      distinctUntilChanged(),
      switchMap(() =>
        timer(LONGEST_WAIT_MILLIS).pipe(
          map(() => true),
          startWith(false),
        ),
      ),
    ),
    { initialValue: false },
  );
  /** Whether an upgrade may still appear. What it would replace waits, so that nobody presses the wrong button. */
  readonly isAwaited = computed(() => !this.answer() && !this.hasWaited());
  readonly numberOfAvailableBundleUpgrades = computed(() => this.upgrades().held.length);

  /** Clears the upgrades during the next load, so that one that was just redeemed isn't offered again. */
  forget() {
    this.known = '';
  }

  passengerQualifies(journeyKey: string, passengerKey: string): UpgradeQualification {
    const { held, fitting } = this.upgrades();
    const offer = fitting.find((each) => each.journeyKey === journeyKey && each.passengerKey === passengerKey);
    return held[0] && offer ? { available: true, currentBundle: offer.currentBundle, bundleUpgrade: held[0] } : { available: false };
  }

  /** Whether a journey's better seats have room for everybody on the booking. */
  getFlightAvailableSeatUpgrades({ passengers }: Booking, journey: Journey): Observable<SeatUpgrades> {
    return this.seats.getSeatMapsStatelessBatch([{ journeyKey: journey.journeyKey }]).pipe(
      map(([batch]) => {
        const maps = batch?.data.mappedResponses[0]?.seatMaps;
        const openUnits = maps?.map(({ seatMap }) =>
          unitsOfSeatMap(seatMap).filter(({ availability }) => availability === UnitAvailability.Open),
        );
        return seatUpgradesOf(journey, passengers.length, openUnits);
      }),
    );
  }

  /** If this fails, there are no upgrades until the next visit. */
  private read(recordLocator: string): Observable<Upgrades> {
    const held$ = this.benefits.getBundleUpgrades().pipe(map(({ bundleUpgrades }) => bundleUpgrades ?? []));
    return combineLatest([held$, this.readFitting(recordLocator)]).pipe(
      map(([held, fitting]) => ({ held, fitting })),
      catchError(() => of(NO_UPGRADES)),
    );
  }

  private readFitting(recordLocator: string): Observable<PassengerBundleUpgrade[]> {
    return this.benefits.getLoyaltyBundleUpgradeAvailability(recordLocator).pipe(
      map((answer) => readBundleUpgrades(dataOf(answer).loyaltyBundleUpgradeAvailability?.passengerBundleInfo)),
      map((offers) => {
        const nameless = offers.filter(({ currentBundle }) => !currentBundle);
        if (nameless.length) console.error('[BundleUpgradeService] Missing current_bundle in response:', nameless);
        return offers.filter(({ currentBundle }) => currentBundle);
      }),
      catchError((error: unknown) => {
        console.error('[BundleUpgradeService] loyaltyBundleUpgradeAvailability HTTP error:', error, recordLocator);
        return of([]);
      }),
    );
  }
}
