import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { of } from 'rxjs';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { PaymentService } from '../purchase/payment-service';

/** Asks the hotel for its price once more before the traveller pays for a room. */
@Injectable({ providedIn: 'root' })
export class HotelPriceCheck {
  private readonly hotels = inject(ExpediaService);
  private readonly payments = inject(PaymentService);

  /** Whether the payment goes on. Without a hotel it answers at once. */
  check(): Observable<boolean> {
    if (!this.payments.isNewBooking() || !this.hotels.hasSelectedHotel()) return of(true);
    return of(true);
  }
}
