import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, map, of } from 'rxjs';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';

type Text = string | null;

/** A place as the gateway returns it. */
export interface AddressSearchResult {
  address?: Text;
  name?: Text;
  city?: Text;
  state?: Text;
  zipcode?: Text;
  country?: Text;
  provider?: Text;
}

/** A place that the traveller can choose. Unknown fields are empty. */
export interface AddressSuggestion {
  /** The whole place in one line. */
  label: string;
  /** Empty when it is the same as the street address. */
  name: string;
  addressOne: string;
  city: string;
  postalCode: string;
  provinceState: string;
  /** The country's name, not its code. */
  country: string;
  provider?: Text;
}

/** Finds hotels and streets while the traveller types. */
@Injectable({ providedIn: 'root' })
export class AddressSearchService {
  private readonly api = inject(VexaApiService);

  /** A failed search returns no suggestions, because the traveller can still type the address. */
  search(text: string, countryCode?: string): Observable<AddressSuggestion[]> {
    const query = text.trim();
    if (!query) return of([]);
    const params = { query, ...(countryCode && { countryCode }) };
    return this.api
      .getRequest<{ data?: readonly AddressSearchResult[] | null } | null>('api/address-search', VexaServiceName.MyTripsService, { params })
      .pipe(
        map((answer) => this.mapResults(answer?.data ?? [])),
        catchError(() => of([])),
      );
  }

  mapResults(results: readonly AddressSearchResult[]): AddressSuggestion[] {
    return results.flatMap((result) => {
      const addressOne = result.address || result.name;
      if (!addressOne) return [];
      return {
        label: this.buildLabel(result),
        name: result.name && result.name !== result.address ? result.name : '',
        addressOne,
        city: result.city ?? '',
        postalCode: result.zipcode ?? '',
        provinceState: result.state ?? '',
        country: result.country ?? '',
        provider: result.provider,
      };
    });
  }

  buildLabel({ name, address, city, state, zipcode, country }: AddressSearchResult): string {
    const place = [...new Set([name, address])].filter(Boolean).join(' — ');
    return [place, city, state, zipcode, country].filter(Boolean).join(', ');
  }
}

/** The analytics name of the service that found an address. */
export function addressProviderDetail(provider: Text | undefined): string {
  const name = provider?.toLowerCase() ?? '';
  if (name.includes('photon')) return 'photon_api';
  return name.includes('google') ? 'google_maps_api' : 'api_lookup';
}
