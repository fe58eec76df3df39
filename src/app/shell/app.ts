import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { AuthService } from '../core/identity/auth-service';
import { TokenRefreshService } from '../core/session/token-refresh-service';
import { NetworkService } from '../platform/network/network-service';

/** The root of every screen. */
@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ion-app><ion-router-outlet /></ion-app>`,
})
export class App {
  constructor() {
    void inject(NetworkService).init();
    inject(AuthService);
    inject(TokenRefreshService).refresh().pipe(takeUntilDestroyed()).subscribe();
  }
}
