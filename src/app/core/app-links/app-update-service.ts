import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { filter, firstValueFrom, ReplaySubject, take } from 'rxjs';
import { BrowserService } from '../../platform/browser/browser-service';
import { NativePlugins } from '../../platform/device/native-plugins';
import { ErrorService } from '../../platform/errors/error-service';
import type { BookingAppUpdate } from '../cms/cms-content';
import { HomeCmsService } from '../cms/home-cms-service';
import { StoreService } from '../state/store-service';
import { isUpdateAvailable } from './is-update-available';

export interface AppUpdate {
  data: BookingAppUpdate;
  /** The app's page in the app store. */
  url: string;
}

/** Announces an update when the airline no longer supports the installed version. */
@Injectable({ providedIn: 'root' })
export class AppUpdateService {
  private readonly store = inject(StoreService);
  private readonly cms = inject(HomeCmsService, { optional: true });
  private readonly browser = inject(BrowserService);
  private readonly errors = inject(ErrorService);
  private readonly plugins = inject(NativePlugins);

  private readonly updateDataSubject = new ReplaySubject<AppUpdate | null>();
  /** The result of each check; null if the app is new enough. A late subscriber receives all of them. */
  readonly updateData$ = this.updateDataSubject.asObservable();
  readonly updateAvailable$ = this.updateData$.pipe(filter(StoreService.nullUndefinedFilter));

  currentAppVersion = '';
  updateUrl = '';
  /** False until a check gets an answer. Until then, it is repeated at the next connection. */
  initialized = false;

  async init() {
    if (!this.cms) return;
    await this.readVersion();
    try {
      const data = await firstValueFrom(this.cms.getAppUpdateInfo(), { defaultValue: null });
      this.initialized = true;
      this.updateDataSubject.next(data ? this.findUpdate(data) : null);
    } catch {
      // The failure has already been reported, and the check is repeated when the network is back.
    }
  }

  /** Opens the app's page in the app store, and checks again afterwards, because the app may still be too old. */
  openAppStoreEntry(url: string) {
    this.browser.browserFinished$.pipe(take(1)).subscribe(() => void this.init());
    void this.browser.openPage(url, { presentationStyle: 'fullscreen' });
  }

  private async readVersion() {
    if (!Capacitor.isNativePlatform()) return;
    try {
      const { App } = await this.plugins.app();
      this.currentAppVersion = (await App.getInfo()).version;
    } catch (error) {
      this.errors.processError(error);
    }
  }

  private findUpdate(data: BookingAppUpdate): AppUpdate | null {
    const entry = data[Capacitor.getPlatform() as 'ios' | 'android'];
    if (!entry) return null;
    this.updateUrl = entry.url;
    const isChecked = !this.store.environmentConfigSubject.value?.disableAppUpdateCheck;
    return isChecked && isUpdateAvailable(entry.minVersion, this.currentAppVersion) ? { data, url: entry.url } : null;
  }
}
