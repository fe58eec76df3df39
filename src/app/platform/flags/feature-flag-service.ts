import type { Signal } from '@angular/core';
import { computed, DestroyRef, inject, Injectable, isDevMode, signal } from '@angular/core';
import type { Attributes, FeatureDefinition, TrackingCallback } from '@growthbook/growthbook';
import { GrowthBook, setPolyfills } from '@growthbook/growthbook';
import type { Observable } from 'rxjs';
import { combineLatest, filter, map, startWith, Subject, switchMap, takeUntil } from 'rxjs';
import { GROWTHBOOK_CONFIG, KVQ_CONFIG } from '../../core/config/config-tokens';
import type { ReadFlag } from '../../core/model/unread-flags';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../analytics/google-analytics-service';
import { ErrorService } from '../errors/error-service';
import { CustomStickyBucketService } from './custom-sticky-bucket-service';
import { FeatureFlagIdService } from './feature-flag-id-service';
import { FeatureFlagTargetingService } from './feature-flag-targeting-service';

/** How long the first screen waits for its flags. */
const START_TIMEOUT_MILLIS = 5000;
/** How often the flags are requested until their stream is connected. */
const POLL_INTERVAL_MILLIS = 30_000;
/** The client sends no further request while one is pending, which could last forever on a weak connection. */
const ANSWER_LIMIT_MILLIS = 10_000;

/** Provides the feature flags and their values. If the flag service doesn't answer, all features are off. */
@Injectable({ providedIn: 'root' })
export class FeatureFlagService {
  private readonly config = inject(KVQ_CONFIG);
  private readonly flagConfig = inject(GROWTHBOOK_CONFIG);
  private readonly store = inject(StoreService);
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly errors = inject(ErrorService);
  private readonly ids = inject(FeatureFlagIdService);
  private readonly targeting = inject(FeatureFlagTargetingService);
  private readonly stickyBucketService = inject(CustomStickyBucketService);

  private readonly destroyed = new Subject<void>();
  /** Counts the changes of flags and attributes, for signals that depend on them. */
  private readonly updates = signal(0);
  /** The flag service's client. Undefined if it couldn't be created. */
  growthbook?: GrowthBook;

  constructor() {
    this.store.growthbookUpdated$.pipe(takeUntil(this.destroyed)).subscribe(() => this.updates.update((count) => count + 1));
    inject(DestroyRef).onDestroy(() => this.destroy());
  }

  /** Resolves when the flags are ready, or when the first screen has waited long enough. Never fails. */
  async initialize() {
    try {
      this.growthbook = this.createClient();
      // A developer has many pages open, and each stream uses one of the few connections that a browser allows.
      await this.growthbook.init({ streaming: !isDevMode(), timeout: START_TIMEOUT_MILLIS, pollingInterval: POLL_INTERVAL_MILLIS });
      this.targeting.setGrowthbookInstance(this.growthbook);
      this.ids.featureFlagId$.pipe(takeUntil(this.destroyed)).subscribe((anonId) => void this.targeting.setAttributes({ anonId }));
      this.growthbook.setRenderer(() => this.store.growthbookUpdatedSubject.next());
      this.followTraveller();
    } catch (error) {
      this.reportFailure(error);
    }
  }

  /** Emits nothing until the flags or the attributes have changed for the first time. */
  isEnabled(flag: ReadFlag): Observable<boolean> {
    return this.store.growthbookUpdated$.pipe(map(() => this.isEnabledSync(flag)));
  }

  isEnabledSync(flag: ReadFlag): boolean {
    return this.growthbook?.isOn(flag) ?? false;
  }

  isEnabledSignal(flag: ReadFlag): Signal<boolean> {
    return this.following(() => this.isEnabledSync(flag));
  }

  getFeatureFlagValue<T>(flag: ReadFlag): Observable<T | null> {
    return this.nowAndLater(() => this.getFeatureFlagValueSync<T>(flag));
  }

  getFeatureFlagValueSync<T>(flag: ReadFlag): T | null {
    return (this.growthbook?.getFeatureValue(flag, null) ?? null) as T | null;
  }

  getFeatureFlagValueSignal<T>(flag: ReadFlag): Signal<T | null> {
    return this.following(() => this.getFeatureFlagValueSync<T>(flag));
  }

  getFlags(): Observable<Record<string, FeatureDefinition>> {
    return this.nowAndLater(() => this.growthbook?.getFeatures() ?? {});
  }

  /** Some flags depend on the page. */
  setRouteUrl(url: string) {
    void this.growthbook?.setURL(url);
    this.addAttributes({ url });
  }

  addAttributes(attributes: Attributes) {
    void this.targeting.setAttributes(attributes);
  }

  destroy() {
    this.growthbook?.destroy();
    this.destroyed.next();
  }

  private nowAndLater<T>(read: () => T): Observable<T> {
    return this.store.growthbookUpdated$.pipe(startWith(undefined), map(read));
  }

  private following<T>(read: () => T): Signal<T> {
    return computed(() => {
      this.updates();
      return read();
    });
  }

  private createClient() {
    const isProduction = this.config.envName === 'production';
    setPolyfills({ fetch: fetchInTime });
    return new GrowthBook({
      ...this.flagConfig,
      disableCache: !isProduction,
      enableDevMode: !isProduction,
      // An experiment changes flags, not pages: its scripts would run on the payment page too.
      disableJsInjection: true,
      disableCrossOriginUrlRedirectExperiments: true,
      stickyBucketService: this.stickyBucketService,
      trackingCallback: this.reportExposure,
    });
  }

  /** Runs in the background: the app waits for `initialize`, and only a running app knows whether somebody is signed in. */
  private followTraveller() {
    const isSignedIn$ = this.store.authenticated$.pipe(filter(StoreService.nullUndefinedFilter));
    combineLatest([isSignedIn$, this.analytics.getId()])
      .pipe(
        switchMap(([isSignedIn, { instanceId: gaId }]) => {
          const options = { gaId, version: this.config.version };
          return isSignedIn ? this.targeting.setAllAttributes(options) : this.targeting.setAnonAttributes(options);
        }),
        takeUntil(this.destroyed),
      )
      .subscribe({ error: (error: unknown) => this.reportFailure(error) });
  }

  /** The client calls this while a flag is being read, perhaps in a `computed`, which must not change other signals. */
  private readonly reportExposure: TrackingCallback = (experiment, result) =>
    queueMicrotask(() =>
      this.analytics.pushTag({
        event: 'experiment',
        experiment_key: experiment.key,
        experiment_name: experiment.name,
        variation_key: result.key,
        experiment_variation: result.name,
      }),
    );

  /** Lets everything that waits for flags continue without them. */
  private reportFailure(reason: unknown) {
    this.errors.processError(new Error('Failed to initialize Growthbook'), { reason });
    this.store.growthbookUpdatedSubject.next();
  }
}

const fetchInTime: typeof fetch = (url, options) => {
  const patience = new AbortController();
  setTimeout(() => patience.abort(), ANSWER_LIMIT_MILLIS);
  return fetch(url, { ...options, signal: patience.signal });
};
