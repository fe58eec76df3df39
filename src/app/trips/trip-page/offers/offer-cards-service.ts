/*
 * Supplies the trip's page with offer cards as signals. A load of the trip or a change of the
 * sign-in starts a selection, in which a feature flag decides between the gateway's offers and the
 * app's own rules. The cards and their source are published in one private signal, from which the
 * public ones are read. A click on a card leads to the editing of the journey that the cards were
 * selected for, or to the search for another trip.
 */
import { computed, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { catchError, combineLatest, distinctUntilChanged, forkJoin, map, of, startWith, switchMap, take, tap, timeout } from 'rxjs';
import { dataOf, failureOf } from '../../../core/api/failure';
import { BookingDataService, wholeBookingOf } from '../../../core/booking/booking-data-service';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { MobileBookingRoutes, MobileModifyRoutes } from '../../../core/navigation/routes';
import { StoreService } from '../../../core/state/store-service';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { eachLoad } from '../../trip/each-load';
import type { LoadedTrip } from '../../trip/trip-service';
import { EditTrip } from '../edit-trip';
import { ManageTripService } from '../manage-trip-service';
import { buildOfferCards } from './build-offer-cards';
import type { OfferPrices } from './legacy-offers';
import { isQirest, populateOfferCards } from './legacy-offers';
import type { OfferActions, OfferCard } from './offer-card';
import type { OfferJourney } from './offer-journey';
import { findOfferJourney } from './offer-journey';
import { TemptationApiService } from './temptation-api-service';
import { TripUpgradesApiService } from './trip-upgrades-api-service';
import { BundleUpgradeService } from './upgrade/bundle-upgrade-service';
import { UPGRADE_FAILED } from './upgrade/upgrade-failed';

/** The source of the cards, as reported to analytics. */
type ListSource = 'rules_generator' | 'dynamic_offers';

/**
 * Held in one object so that the cards, their source and the loading state change together.
 */
interface Offers {
  listSource: ListSource;
  cards: readonly OfferCard[];
  isLoading: boolean;
}

/**
 * Also the basis of the loading state. While `isLoading` is true, `listSource` is only this
 * default, because the real source is published together with the finished cards.
 */
const NO_OFFERS: Offers = { listSource: 'rules_generator', cards: [], isLoading: false };

/** How long, in milliseconds, to wait for the flag that decides on the source. */
const FLAG_LIMIT = 5000;

/** The offers beside a trip. Each load of the trip selects them again and cancels a selection that is still running. */
@Injectable()
export class OfferCardsService {
  private readonly manage = inject(ManageTripService);
  private readonly edit = inject(EditTrip);
  private readonly navigation = inject(NavController);
  private readonly bookings = inject(BookingDataService);
  private readonly api = inject(TripUpgradesApiService);
  private readonly temptation = inject(TemptationApiService);
  private readonly upgrades = inject(BundleUpgradeService);
  private readonly flags = inject(FeatureFlagService);
  private readonly store = inject(StoreService);

  /**
   * Undefined before the first value. Only `true` makes a member and only `false` rules one out,
   * so the signals below treat the time in between differently.
   */
  private readonly isMember = toSignal(this.store.authenticated$);
  /** Also true until it is known whether somebody is logged in. */
  readonly mayCome = computed(() => this.isMember() !== false);
  /** The journey that the offers are for, or null if there are none. Only members get offers. */
  readonly promotionJourney = computed(() => {
    const trip = this.manage.trip();
    return trip && !trip.offlineView && this.isMember() ? findOfferJourney(trip) : null;
  });
  /** Reserves the space for the offers while the trip is loading. */
  readonly areExpected = computed(() => !!this.isMember() && (!this.manage.trip() || !!this.promotionJourney()));

  /**
   * The subscription starts at once and may call `generateOffers` immediately, so the fields that
   * it reads have to be declared above. Until `hasLoaded` is true, the trip is passed as null,
   * because the page may still show it as it was before a change, and offers for that state could
   * be outdated.
   */
  private readonly offers = toSignal(
    combineLatest([eachLoad(this.manage.trip), this.store.authenticated$.pipe(distinctUntilChanged())]).pipe(
      switchMap(([trip]) => this.generateOffers(this.manage.hasLoaded() ? trip : null, this.promotionJourney())),
    ),
    { initialValue: { ...NO_OFFERS, isLoading: true } },
  );
  readonly offerCards = computed(() => this.offers().cards);
  readonly offerCardsLoading = computed(() => this.offers().isLoading);
  readonly listSource = computed(() => this.offers().listSource);

  /** Upgrades the trip's bundle in the session, and opens the summary with the price. */
  upgradeBundle({ journey: { journeyKey } }: OfferJourney, bundleCode: string) {
    // Nothing is sent here: the work is handed to `editBooking` as a function.
    const upgrade = () =>
      this.api.bundleUpgrade([{ journeyKey, bundleCode }]).pipe(
        tap((answer) => {
          const { bundleUpgrade } = dataOf(answer);
          // An answer that has both a payload and errors is a failure too. Throwing inside `tap`
          // ends the stream, so the booking is read from the state only after a successful
          // upgrade.
          if (!bundleUpgrade || answer.errors)
            throw failureOf(answer.errors?.[0] ?? { message: 'Bundle upgrade failed: no response payload' });
        }),
        switchMap(() => this.bookings.getBookingFromState()),
        map(wholeBookingOf),
      );
    this.edit.editBooking(journeyKey, MobileModifyRoutes.Summary, { showFareDiff: true }, upgrade, UPGRADE_FAILED);
  }

  private generateOffers(trip: LoadedTrip | null, offered: OfferJourney | null): Observable<Offers> {
    // Null means that the trip is still to come, so the cards count as loading. A loaded trip
    // without a suitable journey is a final result instead: no cards, and nothing to wait for.
    if (!trip) return of({ ...NO_OFFERS, isLoading: true });
    if (!offered) return of(NO_OFFERS);
    // The loading state at the end of this chain is emitted first and has no cards, so those of
    // the previous selection disappear before the flag and the prices are asked for.
    return this.isChosenByGateway().pipe(
      switchMap((isChosen) => {
        const listSource: ListSource = isChosen ? 'dynamic_offers' : 'rules_generator';
        const cards$ = isChosen ? this.dynamicCards(trip, offered) : this.legacyCards(trip, offered);
        // If the chosen source fails, the list is empty but keeps that source's name. The other
        // source isn't tried.
        return cards$.pipe(
          // The trip can be shown without offers, and the failure has already been reported.
          catchError(() => of([])),
          map((cards) => ({ listSource, cards, isLoading: false })),
        );
      }),
      startWith({ ...NO_OFFERS, isLoading: true }),
    );
  }

  private isChosenByGateway(): Observable<boolean> {
    // Taking one value fixes the source for this selection, even if the flag changes later.
    // Without a value after 5 seconds, the app's own rules apply.
    return this.flags.isEnabled(FeatureFlag.DynamicAncillaryOffers).pipe(take(1), timeout({ first: FLAG_LIMIT, with: () => of(false) }));
  }

  private dynamicCards({ recordLocator }: LoadedTrip, offered: OfferJourney): Observable<OfferCard[]> {
    // An answer without offers gives no cards. An offer that can't be turned into a card fails the
    // whole stream, which `generateOffers` also turns into an empty list.
    return this.temptation
      .evaluateOffers({ pnr: recordLocator, scope: 'journey', scopeKey: offered.journey.journeyKey })
      .pipe(map(({ data }) => buildOfferCards(data?.offers ?? [], this.actionsFor(offered))));
  }

  private legacyCards({ booking, nonrevBooking, recordLocator }: LoadedTrip, offered: OfferJourney): Observable<OfferCard[]> {
    // `forkJoin` waits for both requests and fails with either. If the seats can't be read, the
    // bag cards are therefore missing as well, although their rules need only the prices.
    const { journey, passengerSegments } = offered;
    // For guests with the best bundle, neither prices nor seats are needed.
    const facts$ = isQirest(passengerSegments[0]?.bundleCode)
      ? of({ prices: {}, seats: { canUpgradeFromQira: false, canUpgradeFromQirer: false } })
      : forkJoin({
          prices: this.pricesOn(journey.journeyKey, recordLocator),
          seats: this.upgrades.getFlightAvailableSeatUpgrades(booking, journey),
        });
    return facts$.pipe(
      map(({ prices, seats }) => populateOfferCards({ booking, nonrevBooking, prices, ...seats, ...offered }, this.actionsFor(offered))),
    );
  }

  private pricesOn(journeyKey: string, recordLocator: string): Observable<OfferPrices> {
    return this.api.getOfferCardInfo(recordLocator, [journeyKey]).pipe(
      map((answer) => {
        // Found by its key, not by its position in the answer.
        const journey = dataOf(answer).offerCardInfo?.journeyOffers?.find((each) => each.journeyKey === journeyKey);
        // A missing journey is a failure, whereas a journey without offers gives an empty price
        // list, with which only the next-trip card could be shown.
        if (!journey) throw failureOf({ message: 'There are no offers for the journey' });
        // An offer with the code `velmar` and the price 90 becomes `{ velmar: 90 }`. If a code
        // occurs twice, the last price wins.
        return Object.fromEntries((journey.offers ?? []).map(({ code, price }) => [code, price]));
      }),
    );
  }

  /**
   * The actions hold on to the journey for which the cards were selected, so a click can't edit a
   * different one if `promotionJourney` has changed since.
   */
  private actionsFor(offered: OfferJourney): OfferActions {
    return {
      qirestBundleAction: () => void this.navigation.navigateForward(MobileBookingRoutes.Base),
      editBagsAction: () => this.edit.editBookingBags(offered.journey.journeyKey),
      editSeatsAction: () => this.edit.editBookingSeats(offered.journey.journeyKey),
      upgradeBundle: (bundleCode) => this.upgradeBundle(offered, bundleCode),
    };
  }
}
