import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { dataOf } from '../../api/failure';
import { VexaApiService } from '../../api/vexa-api-service';
import { VexaServiceName } from '../../api/vexa-service-name';
import { BY_SESSION_ON_GRAPH_PATH } from '../booking-gateway';
import { SPOILAGE_RATE } from './spoilage-documents';

/** The share of the price that is refunded, by journey key. A journey without an entry is refunded in full. */
export type SpoilageFactors = Readonly<Partial<Record<string, number>>>;

interface SpoilageAnswer {
  spoilageRateV2?: { spoilageRates?: { journeyKey: string; spoilageRate: number }[] | null } | null;
}

/** Reads how much of a booking's extras is refunded. */
@Injectable({ providedIn: 'root' })
export class SpoilageDataService {
  private readonly api = inject(VexaApiService);

  getSpoilageForBooking(recordLocator: string): Observable<SpoilageFactors> {
    const request = { ...SPOILAGE_RATE, variables: { recordLocator } };
    return this.api.graphQuery<SpoilageAnswer>(request, VexaServiceName.BookingService, BY_SESSION_ON_GRAPH_PATH).pipe(
      map((answer) => {
        const rates = dataOf(answer).spoilageRateV2?.spoilageRates ?? [];
        return Object.fromEntries(rates.map(({ journeyKey, spoilageRate }) => [journeyKey, 1 - spoilageRate]));
      }),
    );
  }
}
