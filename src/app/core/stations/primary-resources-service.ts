import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { StorageService } from '../../platform/storage/storage-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import type { PrimaryResources } from '../model/resources';
import { StoreService } from '../state/store-service';
import { PRIMARY_RESOURCES } from './resource-documents';
import { getAllStationsWithCityNames, getStationsWithCityNames } from './station-helper';

/** The lists as the gateway returns them. */
type Lists = { [Name in keyof PrimaryResources]: PrimaryResources[Name]['values'] };

interface Stored {
  /** Epoch milliseconds. */
  expiration: number;
  value: PrimaryResources;
}

const KEY = 'primaryResources';
const TIME_TO_LIVE = 30 * 60_000;

/** Loads the reference data that nearly every feature reads: cities, countries, routes, stations and product classes. */
@Injectable({ providedIn: 'root' })
export class PrimaryResourcesService {
  private readonly api = inject(VexaApiService);
  private readonly storage = inject(StorageService);
  private readonly store = inject(StoreService);

  /** Reads the data again, and saves it in the store and on the device. An answer without data changes neither, and emits null. */
  getPrimaryResources(): Observable<PrimaryResources | null> {
    const options = { withAuth: false, isPublic: true };
    return this.api
      .graphQuery<{ primaryResources?: Lists | null }>(PRIMARY_RESOURCES, VexaServiceName.BookingService, options)
      .pipe(map(({ data, errors }) => (data?.primaryResources && !errors ? this.keep(data.primaryResources) : null)));
  }

  /** The data saved on the device, unless it is older than half an hour. */
  getCachedPrimaryResources(): Observable<PrimaryResources | null> {
    return this.storage.getItem<Stored>(KEY).pipe(map((stored) => (stored && stored.expiration >= Date.now() ? stored.value : null)));
  }

  private keep({ cities, countries, markets, stations, allStations, productClasses }: Lists): PrimaryResources {
    const expiration = Date.now() + TIME_TO_LIVE;
    const value: PrimaryResources = {
      cities: { values: cities, expiration },
      countries: { values: countries, expiration },
      markets: { values: markets, expiration },
      stations: { values: stations, expiration },
      allStations: { values: allStations, expiration },
      productClasses: { values: productClasses, expiration },
    };
    getStationsWithCityNames(value);
    getAllStationsWithCityNames(value);
    this.storage.setItem(KEY, { expiration, value } satisfies Stored);
    this.store.primaryResourcesSubject.next(value);
    return value;
  }
}
