/*
 * Turns a journey into a pricing request for one bag product and unwraps the answer. The carry-on
 * price goes through the more general bag pricing, which computes the travel time and has the
 * payload built.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, take } from 'rxjs';
import { NavApiService } from '../../../../core/api/nav-api-service';
import { getFlightDurationFromJourney } from '../../../../core/flight-status/flight-durations';
import type { AvailabilityJourney } from '../../../../core/model/flights/availability';

interface PricedProduct {
  /** In dollars. */
  price: number;
}

/** Requests the price of extras for a journey that isn't booked yet. */
@Injectable({ providedIn: 'root' })
export class ApoService {
  private readonly navApi = inject(NavApiService);

  /**
   * Takes the first product of the answer, as the payload asks for just one. Further products
   * would be ignored.
   */
  getCarryOnPriceForJourney(journey: AvailabilityJourney): Observable<number> {
    return this.getBagPricing(journey).pipe(
      map(([bag]) => {
        // Thrown inside `map`, so subscribers get it as an error of the stream and not as an
        // exception from the method call.
        if (!bag) throw new Error('The carry-on bag has no price.');
        return bag.price;
      }),
    );
  }

  getBagPricing(journey: AvailabilityJourney): Observable<PricedProduct[]> {
    // The duration comes split, and the request wants minutes: 4 hours and 45 minutes become 285.
    const { hours, minutes } = getFlightDurationFromJourney(journey);
    return this.navApi.post<{ data: PricedProduct[] }>('apo/v1/pricing', this.mapBagPricesPayload(journey, hours * 60 + minutes)).pipe(
      take(1),
      map(({ data }) => data),
    );
  }

  /**
   * Each parameter takes a list, even for a single value. The minutes are sent as a number, the
   * departure exactly as the journey gives it.
   */
  mapBagPricesPayload({ designator }: AvailabilityJourney, minutes: number) {
    return {
      currencyCode: 'USD',
      stage: 0,
      externalBookingReference: '',
      inputParameters: [
        { code: 'JourneyTravelTime', values: [minutes] },
        { code: 'ChannelID', values: ['5'] },
        { code: 'RoleName', values: ['WWWA'] },
        { code: 'TripFirstTravelDate', values: [designator.departure] },
      ],
      valueTypes: ['Price'],
      products: [
        {
          productReference: 'COB-WMIB',
          source: 'NS',
          provider: 'SSR',
          code: 'COB',
          variation: 'COB',
          type: 'BAG',
          segmentProductRatio: 0,
          inputParameters: [
            { code: 'Touchpoint', values: ['LaunchTouchpoint_AllWebMobile'] },
            { code: 'PointOfSale', values: ['WMIB'] },
          ],
        },
      ],
    };
  }
}
