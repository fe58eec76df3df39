import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { retry } from 'rxjs';
import { PAYMENT_LIMIT } from '../../core/api/answer-limit';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import type { Booking } from '../../core/model/booking/booking';
import type { HotelBooker } from '../../core/model/hotels/hotel-booker';
import type { HotelAvailability, HotelBookingDetails, HotelOccupancy, PriceCheckAnswer } from '../../core/model/hotels/hotel-record';
import type { PaymentInfo } from '../../core/model/payment/payment-info';
import type { HotelProperty } from './hotel-property';
import type { HotelConfirmation } from './hotel-requests';
import { bookBody, occupancyList, recordBody, searchBody } from './hotel-requests';
import type { HotelSearchParams } from './search-params';

export interface PaymentOptions {
  valid_card_options?: readonly string[] | null;
  processing_country?: string | null;
}

/** The partner's progress with a booked room. */
export interface HotelBookingStatus {
  itinerary_id?: string | null;
  property_confirmation_number?: string | null;
  expedia_confirmed?: boolean | null;
}

const WITH_IDENTITY = { withAuth: true };

/** Sends the requests to the gateway's hotel service; nothing else does. Each subscription sends a request of its own. */
@Injectable({ providedIn: 'root' })
export class ExpediaApiService {
  private readonly api = inject(VexaApiService);

  fetchHotelAvailability(params: HotelSearchParams): Observable<HotelAvailability> {
    return this.post('availability', searchBody(params));
  }

  fetchHotelRegionAvailability(params: HotelSearchParams): Observable<HotelAvailability> {
    return this.post('region_availability', { regionID: params.property ?? '0', ...searchBody(params) });
  }

  fetchPaymentOptions(token: string): Observable<PaymentOptions> {
    return this.post('payment_options', { PaymentOptionsToken: token });
  }

  fetchPriceCheck(token: string, occupancy: HotelOccupancy): Observable<PriceCheckAnswer> {
    return this.post('price_check', { PriceCheckToken: token, Occupancy: occupancyList(occupancy) });
  }

  /** Charges the card for the room that a price check's link refers to. */
  book(link: string, booking: Booking, payment: PaymentInfo, booker: HotelBooker): Observable<Partial<HotelConfirmation>> {
    const body = bookBody(link, booking, payment, booker);
    return this.api.postRequest('book', VexaServiceName.HotelPaymentService, body, { ...WITH_IDENTITY, limit: PAYMENT_LIMIT });
  }

  /** Tells the airline which room was booked. Tries three times, because the room is already paid for. */
  recordBooking(confirmation: HotelConfirmation, booking: Booking, hotel: HotelProperty, booker: HotelBooker): Observable<unknown> {
    return this.post('record_booking', recordBody(confirmation, booking, hotel, booker)).pipe(retry({ count: 2, delay: 1000 }));
  }

  getBookingStatus({ bookingKey }: Booking): Observable<HotelBookingStatus> {
    return this.get('booking_status', bookingKey ?? '', true);
  }

  getBookingDetails(bookingKey: string): Observable<HotelBookingDetails> {
    return this.get('booking', bookingKey, false);
  }

  private post<T>(path: string, body: object): Observable<T> {
    return this.api.postRequest(path, VexaServiceName.HotelService, body, WITH_IDENTITY);
  }

  private get<T>(path: string, bookingKey: string, withAuth: boolean): Observable<T> {
    return this.api.getRequest(path, VexaServiceName.HotelService, { withAuth, params: { bookingKey } });
  }
}
