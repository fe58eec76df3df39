import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { Browser } from '@capacitor/browser';
import { Capacitor } from '@capacitor/core';
import { Subject } from 'rxjs';
import { openOfflinePage } from '../../core/navigation/offline-routes';
import { StoreService } from '../../core/state/store-service';
import { NetworkService } from '../network/network-service';
import type { BrowserOptions } from './browser-service';
import { BrowserService } from './browser-service';
import { isOwnSite, tagOwnSiteLink } from './own-site';
import { parseUrl } from './parse-url';

/** Opens pages in the phone's browser view above the app, or in a window if the app itself runs in a browser. */
@Injectable()
export class InAppBrowserService extends BrowserService {
  private readonly router = inject(Router);
  private readonly browserFinishedSubject = new Subject<void>();
  override readonly browserFinished$ = this.browserFinishedSubject.asObservable();
  private connected = true;
  /** The signed-in traveller's customer number. */
  private appId: string | null = null;
  /** The last page that was opened in a tab of its own. */
  private tab: Window | null = null;

  constructor() {
    super();
    inject(NetworkService).networkConnection$.subscribe(({ connected }) => (this.connected = connected));
    inject(StoreService).userNullable$.subscribe((user) => (this.appId = user?.customerNumber ?? null));
    void Browser.addListener('browserFinished', () => this.browserFinishedSubject.next());
  }

  override async openUrl(link: string, options: BrowserOptions = {}) {
    const { protocol, href: url } = parseUrl(link, document.baseURI) ?? {};
    if (!url || !['https:', 'http:', options.scheme].includes(protocol)) return false;
    if (!this.connected && !options.isOnBoard) {
      await openOfflinePage(this.router);
      return false;
    }
    const address = isOwnSite(url) ? tagOwnSiteLink(url, this.appId, options.utmTags) : url;
    if (options.useExternalBrowser) {
      window.open(address, '_system', 'noopener');
      return true;
    }
    const { presentationStyle = 'popover', target = '_blank' } = options;
    if (Capacitor.isNativePlatform()) await Browser.open({ url: address, presentationStyle, toolbarColor: '#001633' });
    else this.openTab(address, target);
    return true;
  }

  override async close() {
    const { tab } = this;
    this.tab = null;
    if (tab) return tab.close();
    try {
      await Browser.close();
    } catch (error) {
      console.warn('The browser was not closed, most likely because it was not open.', error);
    }
  }

  /** The page can't lead the app's own tab elsewhere. With "noopener" the app couldn't close the page. */
  private openTab(address: string, target: string) {
    const tab = window.open(address, target);
    if (!tab || tab === window) return;
    tab.opener = null;
    this.tab = tab;
  }
}
