import { ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { take } from 'rxjs';
import { MobileCheckInRoutes, MobileOnboardExperienceRoutes } from '../../core/navigation/routes';
import { SessionRecoveryService } from '../../core/session/session-recovery-service';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { lazily } from '../../platform/loading/lazily';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { AppReset } from './app-reset';
import type { ExpiryNotices } from './expiry-notices';
import { NetworkCalls } from './network-calls';

/** Deals with the end of a session and of the time to buy: the traveller is told, and begins anew. */
@Injectable({ providedIn: 'root' })
export class SessionExpiry {
  private readonly recovery = inject(SessionRecoveryService);
  private readonly session = inject(SessionService);
  private readonly store = inject(StoreService);
  private readonly reset = inject(AppReset);
  private readonly calls = inject(NetworkCalls);
  private readonly notifications = inject(NotificationService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly errorHandler = inject(ErrorHandler);

  /** True from the end of a session until a new one is asked for. */
  isResetDue = false;

  setupSessionRecovery() {
    const tokenWillExpireHandler = () => this.renewSilently();
    this.recovery.handlerGroups.push(
      {
        routeFragments: [],
        default: true,
        tokenWillExpireHandler,
        tokenDidExpireHandler: () => this.untilReset(() => this.endSession()),
        purchaseTimerExpirationHandler: () => this.endPurchase(),
      },
      {
        routeFragments: ['wifi', 'onboard-experience'],
        tokenWillExpireHandler,
        tokenDidExpireHandler: () => this.untilReset(() => this.endOnboardSession()),
        purchaseTimerExpirationHandler: () => this.endOnboardPurchase(),
      },
    );
    this.recovery.initHandlerSubs();
    // With the first booking comes what tells of its end, which may be due when the network has gone.
    this.store.booking$.pipe(take(1)).subscribe(() => void this.loadNotices().catch(() => undefined));
  }

  /** The reservation system doesn't know the session any more. */
  async endRefusedSession() {
    if (this.store.bookingSubject.value) await this.notify((notices) => notices.closeEverything());
    this.reset.resetApp(true);
  }

  private renewSilently() {
    if (this.session.canRestoreSession()) this.calls.refreshNavTokenNetworkCalls();
    return Promise.resolve();
  }

  private async untilReset(end: () => Promise<void>) {
    this.isResetDue = true;
    await end().finally(() => (this.isResetDue = false));
  }

  private async endSession() {
    const booking = this.store.bookingSubject.value;
    // A boarding pass may be under the scanner.
    const isAtGate = this.router.url.includes(MobileCheckInRoutes.BoardingPasses);
    if (booking) {
      await this.notify((notices) => notices.reportLostCart(booking));
      await this.notify((notices) => (isAtGate ? notices.closeEverything() : notices.showDidExpireAlert()));
    }
    this.reset.resetApp(!!booking);
  }

  private async endPurchase() {
    const booking = this.store.bookingSubject.value;
    if (booking) {
      await this.notify((notices) => notices.reportLostCart(booking));
      await this.notify((notices) => notices.closeEverything());
    }
    await this.tellOfCart();
    this.reset.resetApp(!!booking);
  }

  private async endOnboardSession() {
    if (this.store.bookingSubject.value) {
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

  private tellOfCart() {
    return this.notifications.showSticky('Your cart has expired', { type: NotificationType.Error });
  }

  /** Whatever comes of it, the booking is over. */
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
