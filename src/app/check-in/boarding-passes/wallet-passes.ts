/*
 * Turns a tap on a wallet button into passes in the phone's wallet. Both public methods supply a
 * request and a way to deliver its answer, and share the path between them: check the connection,
 * make way in the session, ask the airline under a loading dialog, then deliver. Apple passes are
 * downloaded as zips, unpacked and given to the plugin, while a Google answer is a link that joins
 * a queue of pages. A failure on the way is logged and told to the traveller in one place.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import type { Observable, ObservableInput } from 'rxjs';
import { catchError, concatMap, defer, EMPTY, filter, finalize, firstValueFrom, map, Subject, switchMap, take, takeUntil } from 'rxjs';
import { BookingInitService } from '../../core/api/booking-init-service';
import { dataOf, failureOf } from '../../core/api/failure';
import { BookingVisits } from '../../core/booking/booking-visits';
import { openOfflinePage } from '../../core/navigation/offline-routes';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { PlatformService } from '../../platform/device/platform-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NetworkService } from '../../platform/network/network-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { pageVisits } from '../../ui/page/page-visits';
import type { WalletPassesInput } from '../saved-passes/boarding-pass-service';
import { BoardingPassService } from '../saved-passes/boarding-pass-service';
import type { PassTrip } from '../saved-passes/saved-pass-rules';
import { tripOf } from '../saved-passes/saved-pass-rules';
import type { LoadedPasses } from './boarding-pass-load';
import { filesInZip } from './files-in-zip';
import { LoadingBoardingPassModal } from './loading-boarding-pass-modal';
import { OpenCart } from './open-cart';
import { canPassToWallet, PassToWallet } from './pass-to-wallet';

type Wallet = 'Apple' | 'Google';

/** Older phones can't take several passes at once. */
const OLDEST_IOS = 15;

/** Adds a page's passes to the phone's wallet. Leaving the page cancels anything still running. */
@Injectable()
export class WalletPasses {
  private readonly passes = inject(BoardingPassService);
  private readonly visits = inject(BookingVisits);
  private readonly token = inject(BookingInitService);
  private readonly cart = inject(OpenCart);
  private readonly http = inject(HttpClient);
  private readonly browser = inject(BrowserService);
  private readonly analytics = inject(AnalyticsService);
  private readonly dialogs = inject(DialogService);
  private readonly notifications = inject(NotificationService);
  private readonly message = failureMessage();
  private readonly errors = inject(ErrorService);
  private readonly router = inject(Router);
  private readonly connection = toSignal(inject(NetworkService).networkConnection$);
  private readonly left$ = pageVisits().left$;

  /**
   * Stays null until the platform is known, and for good on a device that has neither wallet.
   */
  private readonly own = signal<Wallet | null>(null);
  /** The wallet that this phone supports. */
  readonly wallet = this.own.asReadonly();
  private readonly isGenerating = signal(false);
  readonly generatingDeviceWalletBoardingPasses = this.isGenerating.asReadonly();
  /**
   * Links waiting to be opened. The subscription in the constructor takes them in order.
   */
  private readonly pages = new Subject<string>();

  constructor() {
    const platform = inject(PlatformService);
    void platform.initialize().then(() => {
      // Only the major version counts: "14.8" is read as 14 and fails, "15.1" as 15 and passes. A
      // version that can't be read gives NaN, which fails the comparison too.
      if (platform.isAndroid()) this.own.set('Google');
      else if (platform.isIos() && parseInt(platform.operatingSystemVersion, 10) >= OLDEST_IOS && canPassToWallet()) this.own.set('Apple');
    });
    // Opens the wallet's pages one after another, because each covers the app until it is closed.
    this.pages
      .pipe(
        concatMap((page) => this.show(page).pipe(takeUntil(this.left$))),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  /**
   * The answer may hold several links, and a zip may hold several passes. They are flattened into
   * one list, so that the wallet is called once for all of them.
   */
  addToAppleWallet(loaded: LoadedPasses) {
    const ask = (input: WalletPassesInput) =>
      this.passes
        .getAppleWalletPasses(input, this.usesV2(loaded))
        .pipe(map((answer) => dataOf(answer).appleWalletPasses?.addToWalletLinks ?? []));
    this.add('Apple', loaded, ask, async (links) => {
      // Thrown inside the delivery, so it reaches the same error handler as a failed request.
      if (!links.length) throw failureOf({ message: 'There is nothing to download.' });
      // The downloads run side by side. If one of them fails, none of the passes is handed over.
      const zips = await Promise.all(links.map((link) => firstValueFrom(this.http.get(link, { responseType: 'arraybuffer' }))));
      const files = await Promise.all(zips.map(filesInZip));
      await this.handOver(files.flat().map(toBase64));
    });
  }

  addToGoogleWallet(loaded: LoadedPasses) {
    const ask = (input: WalletPassesInput) =>
      this.passes
        .getGoogleWalletPasses(input, this.usesV2(loaded))
        .pipe(map((answer) => dataOf(answer).googleWalletPasses?.addToWalletLink));
    // The link is only queued here. EMPTY adds nothing to wait for, so the loading dialog doesn't
    // stay open until the wallet's page is closed.
    this.add('Google', loaded, ask, (link) => {
      if (!link) throw failureOf({ message: 'There is no page to open.' });
      this.pages.next(link);
      return EMPTY;
    });
  }

  private usesV2({ shown, useV2 }: LoadedPasses) {
    // A loaded value of false is an answer too and is kept. Only null or undefined leaves the
    // choice to the service.
    return useV2 ?? this.passes.shouldUseBoardingPassV2(shown.flightStatusResult.journey);
  }

  /**
   * The steps that both wallets share. T ties the two callbacks together: what ask emits is what
   * deliver receives.
   */
  private add<T>(
    wallet: Wallet,
    { shown }: LoadedPasses,
    ask: (input: WalletPassesInput) => Observable<T>,
    deliver: (answer: T) => ObservableInput<unknown>,
  ) {
    this.analytics.sendClickEvent(`add_to_${wallet.toLowerCase()}_wallet`, 'click');
    // The click is counted before this check, so taps without a network are included. Until the
    // first network state arrives, connection() is undefined and counts as offline.
    if (!this.connection()?.connected) return void openOfflinePage(this.router);
    // A second tap during a running request would open another dialog and ask for the same passes
    // again.
    if (this.isGenerating()) return;
    const trip = tripOf(shown);
    // Emits false when the traveller keeps the open trip. The filter drops that, and nothing is
    // generated.
    this.cart
      .makeWayFor(trip)
      .pipe(filter(Boolean), takeUntil(this.left$))
      .subscribe(() => this.generate(wallet, trip, ask, deliver));
  }

  /** The airline creates the passes of the booking in the session. The session is released before they are downloaded. */
  private generate<T>(
    wallet: Wallet,
    { request, journeyKey }: PassTrip,
    ask: (input: WalletPassesInput) => Observable<T>,
    deliver: (answer: T) => ObservableInput<unknown>,
  ) {
    this.isGenerating.set(true);
    // Removes the message of an earlier failed attempt before the new one starts.
    this.message.close();
    const dialog = this.dialogs.open(LoadingBoardingPassModal, { title: 'loadingBoardingPassModal' });
    // Token and passes are requested inside the callback, as part of the visit to the booking. The
    // delivery is attached outside it, so that slow downloads don't belong to the visit.
    this.visits
      .during(request, () => this.token.waitForToken().pipe(switchMap((dotrezToken) => ask({ dotrezToken, journeyKey }))))
      .pipe(
        switchMap(deliver),
        takeUntil(this.left$),
        finalize(() => {
          // Runs on success, on failure and when the page is left, so the buttons can't stay
          // locked behind a finished request.
          this.isGenerating.set(false);
          dialog.close();
        }),
      )
      .subscribe({ error: (failure: unknown) => this.tellOf(failure, wallet, journeyKey) });
  }

  /**
   * Catches the plugin's failures itself. They don't reach tellOf, which would report that adding
   * the passes has failed.
   */
  private async handOver(base64: string[]) {
    try {
      await PassToWallet.addMultipleToWallet({ base64 });
    } catch (failure) {
      // A traveller who has closed the wallet's own sheet needs no message.
      if (!String((failure as Error | null)?.message).includes('100')) return;
      void this.notifications.showNotification('Boarding passes are already added to Wallet.', { type: NotificationType.Info });
    }
  }

  /**
   * The log gets the cause together with the text and the journey. The traveller's message gets
   * the text, with the failure passed along.
   */
  private tellOf(failure: unknown, wallet: Wallet, journeyKey: string) {
    const text = `Failed to add your boarding pass to ${wallet} Wallet. Please try again later.`;
    this.errors.processError(new Error(`${String(failure)} ${text}`), { journeyKey });
    this.message.tell(text, { failure, timeout: 5000 });
  }

  /**
   * Completes when the next page may open: in the app after the first report that the browser has
   * finished, otherwise as soon as the page has been opened.
   */
  private show(page: string): Observable<unknown> {
    return defer(() => this.browser.openUrl(page)).pipe(
      // A browser opens a window of its own, and doesn't report when it is closed.
      switchMap((isOpen) => (isOpen && Capacitor.isNativePlatform() ? this.browser.browserFinished$.pipe(take(1)) : EMPTY)),
      catchError((failure: unknown) => {
        // A page that can't be opened ends only its own turn. An error passed on from here would
        // end the whole queue, and later links would never open.
        this.errors.processError(failure);
        return EMPTY;
      }),
    );
  }
}

/**
 * Converts byte by byte, because btoa takes a string whose characters are all below 256. The bytes
 * 80 and 75 become "PK" and then "UEs=". Spreading a whole file into one fromCharCode call could
 * exceed the limit on arguments.
 */
const toBase64 = (file: Uint8Array) => btoa(Array.from(file, (byte) => String.fromCharCode(byte)).join(''));
