/*
 * Turns the link of a card offer into free wifi and then the bank's page. It reads the device id
 * and the flight, uses both to fetch a commission id, waits until the portal has upgraded the
 * device, and only then tells WifiService and opens the link with that id. A step that fails ends
 * the chain with an error for the subscriber, so nothing after it runs.
 */
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { defer, forkJoin, map, retry, switchMap, tap } from 'rxjs';
import { StoreService } from '../../core/state/store-service';
import { BarclaysApplyService } from '../../payment/card-offer/barclays-apply-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { parseUrl } from '../../platform/browser/parse-url';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { WifiService } from '../access/wifi-service';
import { OnboardNetworkService } from '../portal/onboard-network-service';
import { readFlight } from '../portal/portal-flight';

/**
 * The portal client gives up on an answer after 5 seconds, so three unanswered reads and the two
 * pauses between them take about 17 seconds before apply fails.
 */
const DEVICE_READS = 3;
const PAUSE_MILLIS = 1000;

/** Lets guests on board apply for the airline's card. They need the internet for that, and get it for free. */
@Injectable({ providedIn: 'root' })
export class CardPromotion {
  private readonly portal = inject(OnboardNetworkService);
  private readonly store = inject(StoreService);
  private readonly applications = inject(BarclaysApplyService);
  private readonly wifi = inject(WifiService);
  private readonly notifications = inject(NotificationService);
  private readonly browser = inject(BrowserService);
  private readonly router = inject(Router);

  /** Opens the bank's page only if the traveller is still where they asked for it, because it replaces the app. */
  apply(link: string): Observable<unknown> {
    const { url } = this.router;
    // Reading the devices also leaves this device's address in OnboardNetworkService, which needs
    // it later to wait for the upgrade.
    return forkJoin([this.readDeviceId(), this.portal.getOnboardProgressInfo()]).pipe(
      switchMap(([deviceId, record]) => {
        if (!record) throw new Error('The aircraft does not answer.');
        // Undefined until the resources are loaded; readFlight then keeps the ICAO codes.
        const stations = this.store.snapshot().primaryResources?.allStations.values;
        const { flightId, number, origin, destination } = readFlight(record, stations);
        return this.applications.fetchEmployeeCommissionId({
          deviceId,
          tripId: flightId,
          flightNumber: Number(number),
          origin,
          destination,
        });
      }),
      switchMap((commission) => this.portal.startDeviceUpgradedPolling().pipe(map((device) => ({ commission, device })))),
      tap(({ commission, device }) => {
        this.wifi.initBarclaysFreeWifiUpgrade(device);
        void this.notifications.showSticky('WiFi enabled for you on this flight. Enjoy!', { type: NotificationType.Success });
        // A traveller who has moved on still gets the wifi and the message; only the bank's page
        // is not opened.
        if (this.router.url === url) this.open(link, commission);
      }),
    );
  }

  /** An editor's link may contain anything, so only web pages are opened. */
  private open(link: string, commission: string) {
    if (!/^https?:$/.test(parseUrl(link)?.protocol ?? '')) return;
    const separator = link.includes('?') ? '&' : '?';
    void this.browser.openPage(`${link}${separator}employeenumber=${encodeURIComponent(commission)}`, { target: '_self' });
  }

  private readDeviceId(): Observable<string> {
    return defer(() => this.portal.getDevices()).pipe(
      map((devices) => {
        const id = devices?.deviceList[0]?.deviceGuid;
        // getDevices answers null instead of failing, so a missing id has to be thrown for retry
        // to read again.
        if (!id) throw new Error('The portal does not know this device.');
        return id;
      }),
      retry({ count: DEVICE_READS - 1, delay: PAUSE_MILLIS }),
    );
  }
}
