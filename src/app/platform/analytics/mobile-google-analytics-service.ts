import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { FirebaseAnalyticsPlugin } from '@capacitor-firebase/analytics';
import type { Observable } from 'rxjs';
import { catchError, distinctUntilChanged, filter, from, map, of, skipWhile } from 'rxjs';
import type { IdentityProfile } from '../../core/model/account';
import { NativePlugins } from '../device/native-plugins';
import { FeatureFlagIdService } from '../flags/feature-flag-id-service';
import type { AnalyticsTag } from './google-analytics-service';
import { GoogleAnalyticsService } from './google-analytics-service';

/** Sends events, screens and the traveller's properties to the phone's analytics. */
@Injectable()
export class MobileGoogleAnalyticsService extends GoogleAnalyticsService {
  private readonly plugins = inject(NativePlugins);

  constructor() {
    super();
    inject(FeatureFlagIdService).featureFlagId$.subscribe((value) => this.setUserProperty('growthbookAnonId', value));
    this.store.isCardHolder$.pipe(filter(Boolean)).subscribe(() => this.setUserProperty('cardholder', 'true'));
  }

  override pushTag({ event, ecommerce, ...fields }: AnalyticsTag) {
    if (!Capacitor.isNativePlatform()) {
      console.debug('Mobile Google analytics does not currently work in a browser');
      return;
    }
    if (event) this.logEvent(event, ecommerce ?? fields);
  }

  override getId(): Observable<{ instanceId: string }> {
    if (!Capacitor.isNativePlatform()) return of({ instanceId: browserId() });
    return from(this.plugins.analytics().then(({ FirebaseAnalytics }) => FirebaseAnalytics.getAppInstanceId())).pipe(
      map(({ appInstanceId }) => ({ instanceId: appInstanceId ?? '' })),
      catchError(() => of({ instanceId: '' })),
    );
  }

  override setUserId() {
    // Removes the id at sign-out. Before the first sign-in there is nothing to remove.
    this.store.customerNumberNullable$
      .pipe(
        map((customerNumber) => customerNumber || null),
        skipWhile((userId) => !userId),
        distinctUntilChanged(),
      )
      .subscribe((userId) => this.call((plugin) => plugin.setUserId({ userId })));
  }

  override handleNonPageView(screenName: string) {
    this.logEvent('view', { screen: screenName });
  }

  override handleAuthEvent(claims: IdentityProfile) {
    const { claimsOrigin } = this.config.auth0Config;
    const customerNumber = claims[`${claimsOrigin}/customer_number`];
    const programNumber = claims[`${claimsOrigin}/customer_program_number`];
    this.call((plugin) => plugin.setUserId({ userId: (customerNumber as string | undefined) ?? null }));
    this.getGAFormatedLoyalty().subscribe((loyalty) =>
      this.pushTag({
        event: claims['auth_event'] as string | undefined,
        method: claims['auth_method'],
        customer_number: customerNumber,
        customer_program_number: programNumber,
        ...loyalty,
      }),
    );
  }

  override pushPageView(screenName: string, screenClass: string) {
    const parameters = { ...this.getSharedPageViewParameters(), screen_name: screenName, screen_class: screenClass };
    const loyalty$ = parameters.logged_in ? this.getGAFormatedLoyalty() : of({});
    loyalty$.subscribe((loyalty) => this.logEvent('screen_view', { ...parameters, ...loyalty }));
  }

  private logEvent(name: string, params: object) {
    this.call((plugin) => plugin.logEvent({ name, params }));
  }

  private setUserProperty(key: string, value: string) {
    this.call((plugin) => plugin.setUserProperty({ key, value }));
  }

  /** Analytics never delays the traveller, and its failures are ignored. In a browser it has no keys. */
  private call(use: (plugin: FirebaseAnalyticsPlugin) => Promise<void>) {
    if (!Capacitor.isNativePlatform()) return;
    this.plugins
      .analytics()
      .then(({ FirebaseAnalytics }) => use(FirebaseAnalytics))
      .catch(() => undefined);
  }
}

/** The browser's own id, which is the last two parts of the analytics cookie. */
const browserId = () => (/(?:^|; )_ga=([^;]*)/.exec(document.cookie)?.[1] ?? '').split('.').slice(-2).join('.');
