import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { AuthService } from '../core/identity/auth-service';
import { firstScreen } from '../platform/errors/first-screen';
import { Frame } from './frame';
import { FullPageLoader } from './loading/full-page-loader';
import { LoginLoading } from './loading/login-loading';
import { NavigationProgress } from './loading/navigation-progress';
import { SignOutOfTabs } from './start-up/sign-out-of-tabs';
import { StartUp } from './start-up/start-up';

/** The app's root component. */
@Component({
  selector: 'app-root',
  imports: [Frame, FullPageLoader, IonApp, LoginLoading, NavigationProgress],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-app>
      <!-- Keeps the phone's status bar dark on every page. -->
      <div class="pointer-events-none fixed inset-x-0 top-0 z-1000 h-[env(safe-area-inset-top)] bg-status" aria-hidden="true"></div>
      @if (router.currentNavigation()) {
        <app-navigation-progress />
      }
      @if (auth.loggingIn) {
        <shared-login-loading />
      }
      <booking-mobile-full-page-loader [class]="auth.loggingIn ? 'hidden' : 'contents'">
        <ng-template><app-frame /></ng-template>
      </booking-mobile-full-page-loader>
    </ion-app>
  `,
})
export class App {
  protected readonly auth = inject(AuthService);
  protected readonly router = inject(Router);

  constructor() {
    const startUp = inject(StartUp);
    startUp.begin();
    inject(SignOutOfTabs).follow();
    void firstScreen.then(() => startUp.beginLater());
  }
}
