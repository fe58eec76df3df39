import { ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { take } from 'rxjs';
import { MobileCheckInRoutes, MobileOnboardExperienceRoutes } from '../../core/navigation/routes';
import type { EndedSession } from '../../core/session/session-life';
import { SessionEnd } from '../../core/session/session-life';
import { SessionRecoveryService } from '../../core/session/session-recovery-service';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { lazily } from '../../platform/loading/lazily';
import { tripMessage } from '../../platform/notifications/trip-message';
import { AppReset } from './app-reset';
import type { ExpiryNotices } from './expiry-notices';
import { NetworkCalls } from './network-calls';

/** Informs the traveller when the session or the time to buy has ended, and resets the app. */
@Injectable({ providedIn: 'root' })
export class SessionExpiry {
  private readonly recovery = inject(SessionRecoveryService);
  private readonly session = inject(SessionService);
  private readonly store = inject(StoreService);
  private readonly reset = inject(AppReset);
  private readonly calls = inject(NetworkCalls);
  private readonly tellOfTrip = tripMessage();
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly errorHandler = inject(ErrorHandler);

  setupSessionRecovery() {
    const tokenWillExpireHandler = () => this.renewSilently();
    this.recovery.handlerGroups.push(
      {
        routeFragments: [],
        default: true,
        tokenWillExpireHandler,
        tokenDidExpireHandler: (ended) => this.endSession(ended),
        purchaseTimerExpirationHandler: (ended) => this.endPurchase(ended),
      },
      {
        routeFragments: ['wifi', 'onboard-experience'],
        tokenWillExpireHandler,
        tokenDidExpireHandler: (ended) => this.endOnboardSession(ended),
        purchaseTimerExpirationHandler: () => this.endOnboardPurchase(),
      },
    );
    this.recovery.initHandlerSubs();
    // Load the notices with the first booking, because they may be needed after the network has gone.
    this.store.booking$.pipe(take(1)).subscribe(() => void this.loadNotices().catch(() => undefined));
  }

  private renewSilently() {
    if (this.session.canRestoreSession()) this.calls.refreshNavTokenNetworkCalls();
    return Promise.resolve();
  }

  private async endSession({ reason, hadTrip }: EndedSession) {
    // A traveller who has just bought the trip can continue to read about it.
    const isBought = !hadTrip && this.store.inProtectedFlow && reason !== SessionEnd.SignedOut;
    if (isBought) return this.calls.newNavTokenNetworkCalls();
    // The boarding pass may be under a scanner, and it needs no session.
    const isAtGate = this.router.url.includes(MobileCheckInRoutes.BoardingPasses);
    if (hadTrip) {
      await this.reportLostCart();
      await this.notify((notices) => (isAtGate ? notices.closeEverything() : notices.showDidExpireAlert()));
    }
    this.reset.resetApp(!isAtGate && (hadTrip || reason === SessionEnd.Refused));
  }

  private async endPurchase({ hadTrip }: EndedSession) {
    if (hadTrip) {
      await this.reportLostCart();
      await this.notify((notices) => notices.closeEverything());
    }
    await this.tellOfCart();
    this.reset.resetApp(hadTrip);
  }

  private async endOnboardSession({ hadTrip }: EndedSession) {
    if (hadTrip) {
      await this.notify((notices) => notices.showDidExpireAlert());
      await this.router.navigateByUrl(MobileOnboardExperienceRoutes.Base);
    }
    this.reset.resetApp(false);
  }

  private async endOnboardPurchase() {
    await this.tellOfCart();
    await this.router.navigateByUrl(MobileOnboardExperienceRoutes.Base);
    this.reset.resetApp(false);
  }

  /** After a reload only the session knew the trip, so there may be no booking to report. */
  private async reportLostCart() {
    const booking = this.store.bookingSubject.value;
    if (booking) await this.notify((notices) => notices.reportLostCart(booking));
  }

  private tellOfCart() {
    return this.tellOfTrip('Your cart has expired');
  }

  /** Continues after a failure, because the booking is over in any case. */
  private async notify(show: (notices: ExpiryNotices) => void | Promise<void>) {
    await this.loadNotices()
      .then(show)
      .catch((error: unknown) => this.errorHandler.handleError(error));
  }

  private async loadNotices() {
    const { ExpiryNotices } = await lazily(() => import('./expiry-notices'));
    return this.injector.get(ExpiryNotices);
  }
}
