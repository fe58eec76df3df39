import { inject } from '@angular/core';
import { Router } from '@angular/router';
import type { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { MobileOtherRoutes } from '../../core/navigation/routes';
import { BAR_TABS, TABS } from '../../core/navigation/tabs';
import { NativePlugins } from '../../platform/device/native-plugins';
import { FullPageLoaderService } from '../../platform/loading/full-page-loader-service';
import { PageHistory } from '../../ui/header/page-history';
import { BackPriority } from '../../ui/modal/back-priority';

/** The offline page stands in for another one, and leads there once the network is back. */
const LAST_PAGES: readonly string[] = [MobileOtherRoutes.Home, MobileOtherRoutes.Offline];

/** Makes Android's back button lead back to the home page, and from there out of the app. */
export function leaveByBackButton() {
  const plugins = inject(NativePlugins);
  const navigation = inject(NavController);
  const history = inject(PageHistory);
  const router = inject(Router);
  const loader = inject(FullPageLoaderService);
  // Replaces Ionic's own handler, which only knows the pages of the current tab, and does nothing on the first one.
  inject(Platform).backButton.subscribeWithPriority(BackPriority.App, async () => {
    const path = router.url.split(/[?#]/)[0]!;
    const isFirstInTab = BAR_TABS.some((tab) => TABS[tab].root === path);
    // Below the first page of a tab are only pages of a finished flow, which would lead here again.
    if (!isFirstInTab) {
      // Like the button in the header.
      if (history.leadsBack(navigation['topOutlet'] as IonRouterOutlet | undefined)) return navigation.back();
      if (await navigation.pop()) return;
    }
    // A full-page load removes parameters from the address when it ends, so the traveller must still be on its page.
    if (LAST_PAGES.includes(path) || loader.loading || !history.hasPageBehind) {
      const { App } = await plugins.app();
      await App.minimizeApp();
    } else if (isFirstInTab) await router.navigateByUrl(MobileOtherRoutes.Home);
    else navigation.back();
  });
}
