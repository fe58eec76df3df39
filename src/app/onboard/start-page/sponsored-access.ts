import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, ignoreElements, map, of, switchMap } from 'rxjs';
import { VIASAT_CONFIG } from '../../core/config/config-tokens';
import { BrowserService } from '../../platform/browser/browser-service';
import { WifiService } from '../access/wifi-service';
import { OnboardNetworkService } from '../portal/onboard-network-service';

/** What the sponsors pay for, in the terms of their website. */
export enum EsiPortalTag {
  SPONSORED_INTERNET = 'els',
  SPONSORED_MESSAGING = 'esm',
}

/** Sends guests to the website whose sponsors pay for their internet access, or for their messages. */
@Injectable({ providedIn: 'root' })
export class SponsoredAccess {
  private readonly config = inject(VIASAT_CONFIG);
  private readonly wifi = inject(WifiService);
  private readonly portal = inject(OnboardNetworkService);
  private readonly browser = inject(BrowserService);

  /** Completes when the device has the sponsored access, or after waiting too long for it. Fails if the portal doesn't know the device. */
  redirectToESIPortal(tag: EsiPortalTag): Observable<never> {
    return this.findDeviceId().pipe(
      switchMap((deviceId) => {
        this.wifi.sendAnalyticsEvent('wifi_ad_portal');
        const query = new URLSearchParams({ deviceId, tag }).toString();
        void this.browser.openPage(`${this.config.sponsoredAccessUrl}/tavro/?${query}`, { isOnBoard: true });
        return this.pollForESIPolicyUpgrade(tag);
      }),
    );
  }

  private pollForESIPolicyUpgrade(tag: EsiPortalTag): Observable<never> {
    const { sponsoredInternetPolicy, promotedServicesPolicy } = this.config;
    const policy = tag === EsiPortalTag.SPONSORED_INTERNET ? sponsoredInternetPolicy : promotedServicesPolicy;
    return this.portal.startESIDeviceUpgradedPolling(policy).pipe(ignoreElements());
  }

  /** The check that found the device may have missed its id. */
  private findDeviceId(): Observable<string> {
    return defer(() => {
      const known = this.wifi.deviceInfo()?.deviceGuid;
      if (known) return of(known);
      return this.portal.getDevices().pipe(
        map((devices) => {
          const found = devices?.deviceList[0]?.deviceGuid;
          if (!found) throw new Error('Could not connect to WIFI.');
          return found;
        }),
      );
    });
  }
}
