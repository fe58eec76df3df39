import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  input,
  signal,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { NgIcon } from '@ng-icons/core';
import { heroWallet } from '@ng-icons/heroicons/outline';
import type { Observable } from 'rxjs';
import {
  catchError,
  concat,
  defer,
  EMPTY,
  filter,
  finalize,
  map,
  merge,
  of,
  repeat,
  Subject,
  switchMap,
  take,
  takeUntil,
  tap,
  timer,
} from 'rxjs';
import { errorCodeOf, errorEntryOf, NO_ANSWER } from '../../core/api/failure';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { ROUTE_PREFIX } from '../../core/config/config-tokens';
import { ApiErrorCode } from '../../core/model/api-errors';
import { lostFlightText } from '../../core/model/flights/lost-flight';
import { MINUTE } from '../../core/model/time/time-lengths';
import { openOfflinePage } from '../../core/navigation/offline-routes';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { CheckInPaths } from '../../core/navigation/paths';
import { MobileCheckInRoutes, MobileOtherRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { ScreenService } from '../../platform/device/screen-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NetworkService } from '../../platform/network/network-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { DialogService } from '../../ui/modal/dialog-service';
import { LoadFailure } from '../../ui/page/load-failure';
import { ownWayBack } from '../../ui/page/own-way-back';
import { pageVisits } from '../../ui/page/page-visits';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { CustomSlide } from '../../ui/slides/custom-slide';
import { CustomSlides } from '../../ui/slides/custom-slides';
import { Callout } from '../../widgets/callout/callout';
import { CheckInTripInHand } from '../flow/check-in-trip';
import type { BoardingPassCacheRecord } from '../saved-passes/boarding-pass';
import { BoardingPassCacheService } from '../saved-passes/boarding-pass-cache-service';
import type { PassTrip } from '../saved-passes/saved-pass-rules';
import { missingPartsOf, savedTripOf, tripOf } from '../saved-passes/saved-pass-rules';
import { BoardingPassCard } from './boarding-pass-card';
import type { BoardingPassErrorChoice } from './boarding-pass-error-modal';
import { BoardingPassErrorModal } from './boarding-pass-error-modal';
import { nameOn } from './boarding-pass-info';
import type { LoadedPasses } from './boarding-pass-load';
import { BoardingPassLoad, JOURNEY_GONE } from './boarding-pass-load';
import { OpenCart } from './open-cart';
import { OtherPasses } from './other-passes';
import { passCarousels } from './pass-carousels';
import { WalletPasses } from './wallet-passes';

/** How long a pass stays on screen before it is read again. */
const RENEWED_AFTER = 5 * MINUTE;

/** Why the passes are read: the traveller wants to see them, something has happened that may have changed them, or it is simply time. */
type Occasion = 'asked' | 'event' | 'time';

/** These failures mean that the guests can't board with the passes on screen. */
const PASS_IS_LOST: readonly string[] = [JOURNEY_GONE, ApiErrorCode.DocumentsUnverified];

function isWorthTelling(failure: unknown, occasion: Occasion) {
  if (occasion === 'time') return PASS_IS_LOST.includes(errorCodeOf(failure));
  // The connection at the gate comes and goes. The pass is on screen, and the traveller didn't ask for a newer one.
  return occasion === 'asked' || errorEntryOf(failure).code !== NO_ANSWER;
}

/** The boarding passes of a journey, bright enough for a scanner. Shows the saved ones at once, then the current ones from the airline. */
@Component({
  selector: 'app-boarding-passes',
  imports: [
    BoardingPassCard,
    ButtonsPrimary,
    Callout,
    CustomSlide,
    CustomSlides,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    LoadFailure,
    NgIcon,
    OtherPasses,
    RouterLink,
    Skeleton,
    Sky,
    TopNavbar,
  ],
  providers: [OpenCart, WalletPasses],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './boarding-passes-page.html',
  styleUrl: './boarding-passes-page.css',
})
export class BoardingPassesPage {
  private readonly load = inject(BoardingPassLoad);
  private readonly saved = inject(BoardingPassCacheService);
  private readonly cart = inject(OpenCart);
  private readonly tripInHand = inject(CheckInTripInHand);
  private readonly resets = inject(BookingResetService);
  private readonly store = inject(StoreService);
  private readonly network = inject(NetworkService);
  private readonly message = failureMessage();
  private readonly errors = inject(ErrorService);
  private readonly dialogs = inject(DialogService);
  private readonly router = inject(Router);
  private readonly prefix = inject(ROUTE_PREFIX);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly injector = inject(Injector);
  protected readonly wallets = inject(WalletPasses);

  /** The journey whose passes are shown; defaults to that of the saved passes. */
  readonly journeyKey = input<string>();
  /** The booking, if the address names it. */
  readonly recordLocator = input<string>();
  /** The guest whose pass each carousel shows first. */
  readonly passengerIndex = input<string>();
  /** Any value requests the saved passes. */
  readonly cache = input<string>();

  private readonly slides = viewChildren(CustomSlides);

  protected readonly state = signal<'loading' | 'ready' | 'failed' | 'tripless' | 'gone'>('loading');
  protected readonly loaded = signal<LoadedPasses | null>(null);
  protected readonly carousels = computed(() => {
    const loaded = this.loaded();
    return loaded ? passCarousels(loaded.shown, Number(this.passengerIndex()) || 0) : [];
  });
  protected readonly shownTrip = computed(() => {
    const shown = this.loaded()?.shown;
    return shown && tripOf(shown);
  });
  /** Why the guests can't travel with these passes; empty if they can. Saved passes don't know how late a flight is by now. */
  protected readonly lostText = computed(() => {
    const { shown: { flightStatusResult: status } = {}, useV2 } = this.loaded() ?? {};
    const isCurrent = useV2 !== undefined && this.connection()?.connected !== false;
    return status ? lostFlightText(status.journey, isCurrent ? status : null) : '';
  });
  protected readonly isSignedIn = toSignal(this.store.authenticated$);
  private readonly connection = toSignal(this.network.networkConnection$);
  protected readonly checkInSearch = MobileCheckInRoutes.Search;
  protected readonly walletDrawing = heroWallet;
  protected readonly nameOn = nameOn;

  /** The trip that no longer contains the flight. */
  private changedTrip?: BookingRequest;

  /** Each new task cancels the one still running. */
  private readonly work = new Subject<() => Observable<unknown>>();

  constructor() {
    const { entered$, left$, isShown, cameBack$ } = pageVisits();
    merge(entered$.pipe(map(() => () => this.open())), this.work)
      .pipe(
        switchMap((begin) => concat(defer(begin), this.keepCurrent()).pipe(takeUntil(left$))),
        takeUntilDestroyed(),
      )
      .subscribe();
    // Only a visible page refreshes: in the background it would push the trip that the traveller is buying out of the session.
    merge(this.network.offlineToOnline$, cameBack$.pipe(filter(() => !!this.loaded())))
      .pipe(
        filter(() => isShown() && this.state() !== 'failed'),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.work.next(() => this.renew()));
    // A traveller who comes back in the evening needs the passes for the flight back, not those from the morning. Without a network, nobody
    // knows whether the morning's flight has left, and its pass may be under the scanner.
    this.store.appIsOpen$
      .pipe(
        filter((isOpen) => isOpen && isShown() && !this.journeyKey() && this.connection()?.connected !== false),
        switchMap(() => this.load.findSaved()),
        filter((record) => this.isOtherThanShown(savedTripOf(record))),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.work.next(() => this.open()));
    // Signing out removes the passes. Any still loading would be saved for the next person who uses the phone.
    this.store.onLogOut$
      .pipe(
        filter((why) => why !== 'refused'),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.work.next(() => this.end()));
    this.lightUp(merge(entered$.pipe(map(() => true)), left$.pipe(map(() => false)), this.store.appIsOpen$.pipe(filter(isShown))));
    ownWayBack(() => this.goBack());
  }

  protected refresh({ target }: RefresherCustomEvent) {
    const end = () => void target.complete();
    if (this.state() === 'failed') return end();
    if (this.connection()?.connected === false) {
      end();
      return void openOfflinePage(this.router);
    }
    this.work.next(() => this.read().pipe(finalize(end)));
  }

  protected again() {
    this.loaded.set(null);
    this.work.next(() => this.read());
  }

  protected showTrip() {
    void this.openTrip(this.shownTrip()?.request ?? this.changedTrip!);
  }

  private isOtherThanShown(trip: PassTrip | null) {
    const shown = this.loaded()?.shown;
    return !!trip && !!shown && trip.journeyKey !== tripOf(shown).journeyKey;
  }

  private end(): Observable<never> {
    this.loaded.set(null);
    this.state.set('tripless');
    return EMPTY;
  }

  /** Shows the saved passes first, so that a traveller at the gate doesn't have to wait. */
  private open(): Observable<unknown> {
    this.cart.noteAtEntry(!!this.cache());
    this.loaded.set(null);
    this.state.set('loading');
    return this.load.findSaved(this.journeyKey(), this.recordLocator()).pipe(
      switchMap((record) => {
        if (!record || !savedTripOf(record)) return this.cache() && !this.journeyKey() ? this.missSaved(record) : this.read();
        this.show({ shown: record });
        return this.network.networkConnection$.pipe(
          take(1),
          switchMap(() => this.renew()),
        );
      }),
    );
  }

  /** Refreshes the passes unasked, but not offline and not while another trip is in hand. */
  private renew(occasion: Occasion = 'event'): Observable<unknown> {
    const shown = this.loaded()?.shown;
    if (shown && this.cart.isInTheWayOf(tripOf(shown))) return EMPTY;
    if (this.connection()?.connected === false) {
      // A booking left in hand would time out and take the traveller away from the pass.
      if (this.store.inProtectedFlow) this.resets.forget();
      return EMPTY;
    }
    // Without a pass on screen, the traveller is still waiting for the one they asked for.
    return this.read(shown ? occasion : 'asked');
  }

  /** A flight may be late or canceled while its pass is in view. */
  private keepCurrent(): Observable<unknown> {
    return timer(RENEWED_AFTER).pipe(
      switchMap(() => (this.loaded() && !document.hidden ? this.renew('time') : EMPTY)),
      repeat(),
    );
  }

  private read(occasion: Occasion = 'asked'): Observable<unknown> {
    const shown = this.loaded()?.shown;
    if (!shown) this.state.set('loading');
    if (occasion === 'asked') this.message.close();
    return (shown ? of(tripOf(shown)) : this.load.find(this.journeyKey(), this.recordLocator())).pipe(
      switchMap((trip) => {
        if (!trip) return this.end();
        return this.cart.makeWayFor(trip).pipe(switchMap((isFree) => (isFree ? this.readFor(trip, occasion) : this.stay())));
      }),
    );
  }

  private readFor(trip: PassTrip, occasion: Occasion): Observable<unknown> {
    return this.load.read(trip).pipe(
      tap((loaded) => {
        this.message.close();
        this.show(loaded);
      }),
      catchError((failure: unknown) => (isWorthTelling(failure, occasion) ? this.tellOf(failure, trip) : EMPTY)),
    );
  }

  /** Keeps the current passes on screen, or leaves the page if there are none. */
  private stay(): Observable<never> {
    if (!this.loaded()) this.goBack();
    return EMPTY;
  }

  private show(loaded: LoadedPasses) {
    const isFirst = !this.loaded();
    this.loaded.set(loaded);
    this.state.set('ready');
    // Newer passes don't take the traveller away from the one under the scanner.
    if (isFirst) afterNextRender(() => this.openWantedSlides(), { injector: this.injector });
  }

  private openWantedSlides() {
    this.slides().forEach((slides, i) => {
      const wanted = this.carousels()[i]?.initialSlide;
      if (wanted) slides.scrollToSlide(wanted);
    });
  }

  private missSaved(record: BoardingPassCacheRecord | null): Observable<never> {
    if (record) this.errors.processError(new Error('cached boarding pass issue'), { missing: missingPartsOf(record) });
    this.saved.refreshCachedBoardingPasses();
    this.tellUnable();
    void this.router.navigateByUrl(MobileOtherRoutes.Home);
    return EMPTY;
  }

  private tellOf(failure: unknown, trip: PassTrip): Observable<unknown> {
    const code = errorCodeOf(failure);
    if (code === JOURNEY_GONE) {
      this.changedTrip = trip.request;
      this.loaded.set(null);
      this.state.set('gone');
      return EMPTY;
    }
    if (code === ApiErrorCode.DocumentsUnverified) {
      void this.router.navigate([this.prefix + CheckInPaths.UnverifiedTravelDocs], { queryParams: { ...trip.request } });
      return EMPTY;
    }
    if (this.loaded()) {
      this.tellUnable(failure);
      return EMPTY;
    }
    this.errors.processError(failure);
    this.state.set('failed');
    return this.askHowToGoOn(trip);
  }

  /** Closes the dialog when the traveller leaves the page or tries again. */
  private askHowToGoOn({ request }: PassTrip): Observable<unknown> {
    const dialog = this.dialogs.open<BoardingPassErrorChoice>(BoardingPassErrorModal, { title: 'boardingPassErrorModal' });
    return dialog.closed.pipe(
      switchMap((choice) => (choice?.tryAgain ? this.read() : this.openTrip(request))),
      finalize(() => dialog.close()),
    );
  }

  private tellUnable(failure?: unknown) {
    this.message.tell('Unable to retrieve your boarding pass. Please try again.', { failure });
  }

  private goBack() {
    const { trip } = this.tripInHand;
    void (trip?.flowOrigin === 'my-trips' ? this.openTrip(trip) : this.router.navigateByUrl(MobileOtherRoutes.Home));
  }

  private lightUp(isRead$: Observable<boolean>) {
    const screen = inject(ScreenService);
    isRead$.pipe(takeUntilDestroyed()).subscribe((isRead) => (isRead ? screen.brightenScreen() : screen.dimScreen()));
  }
}
