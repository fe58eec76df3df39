import { inject, Injectable } from '@angular/core';
import type { Attributes, GrowthBook } from '@growthbook/growthbook';
import type { Observable } from 'rxjs';
import { forkJoin, map, switchMap, take, tap } from 'rxjs';
import { StoreService } from '../../core/state/store-service';
import type { Position } from '../device/location-service';
import { FeatureFlagAttributesService } from './feature-flag-attributes-service';
import { FeatureFlagIdService } from './feature-flag-id-service';

/** What the app knows about a visitor, apart from the device. */
export interface TargetingOptions {
  location?: Position;
  /** This installation's id in analytics. */
  gaId?: string;
  version?: string;
}

/** Tells the flag service about the visitor. New attributes are added to the existing ones. Sign-out removes only the customer number. */
@Injectable({ providedIn: 'root' })
export class FeatureFlagTargetingService {
  private readonly store = inject(StoreService);
  private readonly device = inject(FeatureFlagAttributesService);
  private readonly ids = inject(FeatureFlagIdService);
  private client?: GrowthBook;

  constructor() {
    this.store.onLogOut$.subscribe(() => void this.setAttributes({ customerNumber: null }));
  }

  setGrowthbookInstance(client: GrowthBook) {
    this.client = client;
  }

  /** Resolves when the client has read the variations stored for the attributes. Flags that are read earlier may get another variation. */
  async setAttributes(attributes: Attributes) {
    await this.client?.updateAttributes(attributes);
    this.store.growthbookUpdatedSubject.next();
  }

  setAllAttributes(options: TargetingOptions): Observable<void> {
    return this.settle(
      forkJoin([this.getAnonAttributes(options), this.getAuthenticatedAttributes(options)]).pipe(
        map(([anonymous, authenticated]) => ({ ...anonymous, ...authenticated })),
      ),
    );
  }

  setAnonAttributes(options: TargetingOptions): Observable<void> {
    return this.settle(this.getAnonAttributes(options));
  }

  getAnonAttributes({ version, ...options }: TargetingOptions): Observable<Attributes> {
    return this.ids.hasId().pipe(
      switchMap((hasId) => (hasId ? this.ids.getId() : this.ids.saveId())),
      map((anonId) => ({ ...this.device.getBaseAttributes(), anonId, ...whereabouts(options), ...(version && { version }) })),
    );
  }

  /** Waits until the store has the customer number. */
  getAuthenticatedAttributes(options: TargetingOptions): Observable<Attributes> {
    return this.store.customerNumber$.pipe(
      take(1),
      map((customerNumber) => ({ customerNumber, ...whereabouts(options) })),
    );
  }

  private settle(attributes$: Observable<Attributes>): Observable<void> {
    return attributes$.pipe(
      switchMap((attributes) => this.setAttributes(attributes)),
      tap(() => this.store.growthbookAuthenticatedAttributesSetSubject.next()),
    );
  }
}

const whereabouts = ({ location, gaId }: TargetingOptions) => ({
  ...(location && { latitude: location.latitude, longitude: location.longitude }),
  ...(gaId && { gaId }),
});
