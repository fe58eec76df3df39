import { Location } from '@angular/common';
import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, switchMap, tap } from 'rxjs';
import { CartEvents } from '../../core/analytics/cart/cart-events';
import { PressedPlaces } from '../../core/booking/pressed-places';
import { CurrentSpoilageService } from '../../core/booking/spoilage/current-spoilage-service';
import { AuthService } from '../../core/identity/auth-service';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import type { Place } from '../../core/model/booking/changed-places';
import { changedPlaces } from '../../core/model/booking/changed-places';
import { continuedJourney } from '../../core/model/booking/continued-journey';
import { FeatureFlag } from '../../core/model/feature-flag';
import { balancesOf, flowOf, isInTheMaking, isUnpaid, journeyToEdit, nextStep, wayOutOf } from '../../core/navigation/flow';
import { isReplacedOffline } from '../../core/navigation/offline-routes';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { getSoldBagSsrsPerJourney } from '../../core/requests/sold-bags';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { TripSum } from '../../travel-commerce/trip-sum';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { DialogService } from '../../ui/modal/dialog-service';
import { frozenWhile } from '../../ui/page/frozen-while';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { pageVisits } from '../../ui/page/page-visits';
import type { WayOn } from '../../ui/page/page-writes';
import { pageWrites } from '../../ui/page/page-writes';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { InternationalGovBanner } from '../../widgets/hero/international-gov-banner';
import { ContinueToLoginModal } from '../../widgets/login-prompt/continue-to-login-modal';
import { TotalBar } from '../../widgets/total-bar/total-bar';
import { leadOn } from '../free-commit/lead-on';
import { EditSearchService } from '../results/edit-search-service';
import { InternationalService } from '../results/international-service';
import { ModifySearchContainer } from '../search/modify/modify-search-container';
import { searchInHeader } from '../search/modify/search-in-header';
import type { JourneyPaxBags } from './bag-slots';
import { showsDifference } from './bags-flow';
import { BagsLoad } from './bags-load';
import { BagsSave } from './bags-save';
import type { LoadedBags } from './bags-service';
import { BagsService } from './bags-service';
import { BagsByGuest } from './by-guest/bags-by-guest';
import { BaggageSelectV2Component, getCardHeights } from './by-journey/baggage-select-v2';
import { BagsBreakdownComponent, getBreakdownHeight } from './by-journey/bags-breakdown';
import { chooseAgain } from './match-bags';
import { NoBagsAlert } from './no-bags/no-bags-alert';
import { SportingNote } from './sporting-note';

const NOT_SAVED = 'An error occurred while adding your bags. Please try again later.';

/** Lets guests choose their bags: in a new booking, on a booked trip, after a flight change and at check-in. */
@Component({
  selector: 'app-bags',
  imports: [
    BaggageSelectV2Component,
    BagsBreakdownComponent,
    BagsByGuest,
    ButtonsLoading,
    ButtonsPrimary,
    InternationalGovBanner,
    IonContent,
    LoadState,
    ModifySearchContainer,
    Skeleton,
    Sky,
    SportingNote,
    TopNavbar,
    TotalBar,
  ],
  providers: [BagsLoad, BagsSave, BagsService, CurrentSpoilageService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './bags-page.html',
})
export class BagsPage {
  protected readonly bags = inject(BagsService);
  private readonly bagsLoad = inject(BagsLoad);
  private readonly bagsSave = inject(BagsSave);
  private readonly pressed = inject(PressedPlaces);
  private readonly noBagsAlert = inject(NoBagsAlert);
  private readonly cart = inject(CartEvents);
  private readonly auth = inject(AuthService);
  private readonly dialogs = inject(DialogService);
  private readonly flags = inject(FeatureFlagService);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly navigation = inject(NavController);
  private readonly leadOn = leadOn();
  protected readonly searchForm = inject(EditSearchService);

  /** Includes the query, which names the journey and marks a quick edit. It changes between visits, because the outlet keeps the page. */
  protected readonly url = signal(this.router.url);
  protected readonly flow = computed(() => flowOf(this.url()));
  private readonly query = computed(() => this.router.parseUrl(this.url()).queryParamMap);
  /** The guest that was chosen during this visit. The bags may load again in between. */
  protected readonly chosenGuest = signal<string | null>(null);
  protected readonly firstGuest = computed(() => this.chosenGuest() ?? this.first()?.passengerKey);
  protected readonly load = loadEachVisit(() => {
    this.url.set(this.router.url);
    this.bags.reset();
    return this.bagsSave.settled$.pipe(
      switchMap(() => this.bagsLoad.read()),
      tap((loaded) => (loaded ? this.begin(loaded) : void this.navigation.navigateRoot(this.wayOut()))),
    );
  });
  private readonly writes = pageWrites({ exist: () => this.bags.isUnsaved() });
  protected readonly isSaving = this.writes.isBusy;

  private readonly variant = this.flags.getFeatureFlagValueSignal<number>(FeatureFlag.BagsRedesign);
  protected readonly isByJourney = computed(() => isInTheMaking(this.flow()) && [1, 2].includes(this.variant() ?? 0));
  private readonly hasSearchInHeader = searchInHeader();
  protected readonly showModifySearch = computed(() => this.hasSearchInHeader() && this.flow() === Flows.NewBooking);
  protected readonly needsApproval = inject(InternationalService).doesBookingRequireGovBanner;
  protected readonly stationInformation = toSignal(this.store.stationInformation$, { initialValue: {} });

  /** While the bags load, the booking tells how high the cards and the overview will be. */
  private readonly booking = toSignal(this.store.bookingNullable$, { initialValue: null });
  protected readonly cardHeights = computed(() => (this.isByJourney() ? getCardHeights(this.booking()) : [388]));
  protected readonly overviewHeight = computed(() => getBreakdownHeight(this.booking()));
  protected readonly hasPaidBags = computed(() => {
    if (this.bags.loaded()) return this.bags.getPaidKinds().length > 0;
    return this.load.state() === 'loading' && this.overviewHeight() > 0;
  });
  protected readonly journeys = computed(() => {
    const edited = this.bags.journeyPaxBags();
    return this.bags.loaded()?.stateBooking.journeys.filter(({ journeyKey }) => journeyKey in edited) ?? [];
  });
  protected readonly tabs = computed(() =>
    this.journeys().map((journey) => {
      const isOutbound = journey === this.bags.loaded()?.stateBooking.journeys[0];
      return { journey, label: isOutbound ? 'Outbound' : 'Return', id: isOutbound ? 'ti-outbound-flight' : 'ti-return-flight' };
    }),
  );
  /** The key of the journey whose tab was pressed during this visit. */
  private readonly pressedKey = signal<string | null>(null);
  /** The journey and the guest with which the visit begins. They stay the same while the bags are saved. */
  private readonly first = signal<Place | undefined>(undefined);
  protected readonly selectedJourney = computed(() => {
    const keyed = (key: string | null | undefined) => this.journeys().find(({ journeyKey }) => journeyKey === key);
    return keyed(this.pressedKey()) ?? keyed(this.first()?.journeyKey) ?? this.journeys()[0];
  });
  /** Prices are hidden when bags aren't fully refundable, since a paid bag's refund value would be misleading. */
  protected readonly hasSpoilage = computed(() => {
    const [loaded, journey] = [this.bags.loaded(), this.selectedJourney()];
    const paid = loaded && journey && continuedJourney(journey, loaded.stateBooking, loaded.committedBooking);
    return !!paid && (loaded.factors[paid.journeyKey] ?? 1) < 1;
  });

  protected readonly isModify = computed(() => this.flow() === Flows.ModifyBooking);
  protected readonly showsDifference = computed(() => showsDifference(this.flow()));
  protected readonly isInTheMaking = computed(() => isInTheMaking(this.flow()));
  protected readonly sum = inject(TripSum);
  protected readonly total = frozenWhile(
    this.writes.isBusy,
    computed(() => this.sum.soFar(this.bags.unsavedBagCost(), this.isInTheMaking() ? null : this.bags.loaded()?.committedBooking)),
  );
  protected readonly buttonText = computed(() =>
    this.isModify() && this.bags.hasChanges() && !this.bags.addedBagCost() ? 'Save Changes' : 'Continue',
  );

  private readonly cards = viewChild(BaggageSelectV2Component);
  private hasShownJourney = false;
  /** The bags that were chosen when the network was lost, or when the bags have to load again. */
  private interrupted: JourneyPaxBags | null = null;
  /** The traveller is asked only once, however often they visit the page. */
  private alertShown = false;
  private isAsking = false;

  constructor() {
    // Only once in each visit, so that the page doesn't jump when the bags load again.
    afterRenderEffect(() => {
      const [cards, journeyKey] = [this.cards(), this.query().get('journeyKey')];
      if (!cards || this.hasShownJourney) return;
      this.hasShownJourney = true;
      cards.show(journeyKey);
    });
    pageVisits()
      .left$.pipe(takeUntilDestroyed())
      .subscribe(() => {
        if (!isReplacedOffline(this.url(), this.router, this.location)) {
          this.interrupted = null;
          this.pressedKey.set(null);
          this.chosenGuest.set(null);
          this.hasShownJourney = false;
        } else if (this.bags.loaded()) this.interrupted = this.bags.journeyPaxBags();
        this.bags.reset();
      });
  }

  protected journeyChanged(journeyKey: string) {
    this.pressedKey.set(journeyKey);
  }

  /** Where Back leads when there is no page behind this one, and where travellers go whose trip isn't here. */
  protected wayOut() {
    return wayOutOf(this.url(), this.store.snapshot().booking);
  }

  protected async onSubmit() {
    if (this.isAsking || this.isSaving() || !this.bags.loaded()) return;
    if (this.hasBags() || this.alertShown) return this.save();
    this.isAsking = true;
    const goesOn = await this.noBagsAlert.ask(this.flow()).finally(() => (this.isAsking = false));
    if (!goesOn) return;
    this.alertShown = true;
    this.save();
  }

  protected readonly beforeLogin = (logIn: WayOn) => {
    if (!this.bags.isUnsaved()) void logIn();
    else this.writes.run(this.bagsSave.save(), { done: logIn, failed: NOT_SAVED });
  };

  private begin(loaded: LoadedBags) {
    if (!this.interrupted) {
      const first = this.firstOf(loaded);
      this.first.set(first);
      // Travellers who go on without a press find the same guest and flight when they come back.
      if (first) this.pressed.add('bags', loaded.stateBooking, first);
    }
    this.bags.setupBags({ ...loaded, journeyPaxBags: chooseAgain(loaded.journeyPaxBags, this.interrupted ?? {}) });
    this.interrupted = null;
  }

  /**
   * Travellers who go back find the guest and the flight of their last press, even if it has only restored what was there before. All others
   * begin where something has changed, preferably where they pressed last. The guest in the address stays there while the traveller chooses
   * bags for others, so it counts less than changed bags.
   */
  private firstOf({ stateBooking, committedBooking, journeyPaxBags, guests }: LoadedBags): Place | undefined {
    const all = stateBooking.journeys
      .filter(({ journeyKey }) => journeyKey in journeyPaxBags)
      .flatMap(({ journeyKey, segments }) =>
        guests.map(({ passengerKey }) => ({ journeyKey, segmentKey: segments[0]!.segmentKey, passengerKey })),
      );
    const isBack = this.router.lastSuccessfulNavigation()?.trigger === 'popstate';
    const last = isBack && this.pressed.lastOf('bags', stateBooking, all);
    if (last) return last;
    const [named, passengerKey] = [journeyToEdit(this.url()), this.query().get('passengerKey')];
    const onNamed = all.filter(({ journeyKey }) => journeyKey === named);
    const open = onNamed.length ? onNamed : all;
    const changed = changedPlaces('bags', stateBooking, committedBooking, isUnpaid(this.url())).filter(({ journeyKey }) =>
      open.some((place) => place.journeyKey === journeyKey),
    );
    const ofGuest = (places: readonly Place[]) => places.find((place) => place.passengerKey === passengerKey) ?? places[0];
    return this.pressed.lastOf('bags', stateBooking, changed) ?? ofGuest(changed) ?? ofGuest(open);
  }

  /** Includes bags already on the booking: travellers who remove their last bag know what they are doing. */
  private hasBags() {
    const sold = getSoldBagSsrsPerJourney(this.bags.loaded()!.stateBooking);
    const isSold = Object.values(sold).some((guests) => Object.values(guests).some((codes) => codes.length));
    return isSold || this.bags.getCarryOnSelectedCount() + this.bags.getCheckedSelectedCount() > 0;
  }

  private save() {
    const [loaded, changes, cost] = [this.bags.loaded(), this.bags.changes(), this.bags.addedBagCost()];
    if (!loaded || !changes) return;
    this.writes.run(this.bagsSave.save(), {
      done: (booking) => {
        if (cost > 0) this.cart.sendBagsAddToCartEvent(loaded.stateBooking, changes, loaded.ssrAvailability);
        return this.goOn(booking, loaded.committedBooking);
      },
      failed: NOT_SAVED,
    });
  }

  private goOn(booking: Booking, before: Booking): void | Promise<unknown> {
    const step = nextStep(this.url(), balancesOf(booking));
    const leadsToGuests = typeof step === 'object' && step.route === (MobileBookingRoutes.Passengers as string);
    if (leadsToGuests && this.store.authenticatedSubject.value === false) return this.logIn();
    return this.leadOn(step, before, NOT_SAVED);
  }

  /** Travellers log in before they enter the guests' names. */
  private async logIn() {
    const open = (isSignUp = false) =>
      firstValueFrom(this.auth.loginUser(MobileBookingRoutes.Passengers, isSignUp), { defaultValue: undefined });
    if (this.flags.isEnabledSync(FeatureFlag.DirectLogin)) return open();
    const dialog = this.dialogs.open<'login' | 'signup'>(ContinueToLoginModal, { title: 'continueToLoginModal' });
    const choice = await firstValueFrom(dialog.closed);
    if (choice) await open(choice === 'signup');
    // Whoever has left the page gets the bags at the next visit.
    if (!this.bags.loaded()) return;
    // Keeps the guest and the flight on screen.
    this.interrupted = this.bags.journeyPaxBags();
    this.load.again();
  }
}
