import { inject } from '@angular/core';
import type { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { NativePlugins } from '../../platform/device/native-plugins';
import { PageHistory } from '../../ui/header/page-history';
import { BackPriority } from '../../ui/modal/back-priority';

/** Sends the app to the background when Android's back button is pressed and there is no page to go back to. */
export function leaveByBackButton() {
  const plugins = inject(NativePlugins);
  const navigation = inject(NavController);
  const history = inject(PageHistory);
  // Replaces Ionic's own handler, which goes back too but does nothing on the first page.
  inject(Platform).backButton.subscribeWithPriority(BackPriority.App, async () => {
    // Like the button in the header.
    if (history.leadsBack(navigation['topOutlet'] as IonRouterOutlet | undefined)) return navigation.back();
    if (await navigation.pop()) return;
    const { App } = await plugins.app();
    await App.minimizeApp();
  });
}
