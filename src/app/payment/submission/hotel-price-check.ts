import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { defer, finalize, map, of, switchMap } from 'rxjs';
import { Flows } from '../../core/model/booking/booking-codes';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import type { PriceCheckResult } from '../../travel-commerce/hotels/price-check';
import type { HotelPriceCheckModalData } from '../../travel-commerce/hotels/stay/price-check-modal';
import { PriceCheckModal } from '../../travel-commerce/hotels/stay/price-check-modal';
import { DialogService } from '../../ui/modal/dialog-service';
import { PaymentService } from '../purchase/payment-service';

/** Checks the price of the hotel room once more before the traveller pays for a new trip with one. */
@Injectable({ providedIn: 'root' })
export class HotelPriceCheck {
  private readonly hotels = inject(ExpediaService);
  private readonly payments = inject(PaymentService);
  private readonly dialogs = inject(DialogService);
  private readonly router = inject(Router);

  /** Whether the payment may go on. Without a hotel it answers at once. */
  check(): Observable<boolean> {
    return defer(() => {
      const room = this.payments.isNewBooking() ? this.hotels.getSelectedHotelIfEnabled()?.selectedRoom : undefined;
      return room ? this.hotels.checkPrice(room.priceCheckLink).pipe(switchMap((result) => this.settle(result))) : of(true);
    });
  }

  private settle(result: PriceCheckResult): Observable<boolean> {
    if (result.isAvailable) return of(true);
    if ('newPrice' in result && result.newPrice <= result.oldPrice) {
      this.hotels.updateWithPriceCheckData(result.data);
      return of(true);
    }
    return this.ask(result);
  }

  /** Closing the question without an answer stops the payment. */
  private ask(result: PriceCheckResult): Observable<boolean> {
    return defer(() => {
      let goesOn = false;
      const choose = (act: () => void, isGoingOn: boolean) => () => {
        act();
        goesOn = isGoingOn;
        this.dialogs.closeAll();
      };
      const clear = () => this.hotels.clearSelectedHotel();
      const prices = 'newPrice' in result ? { new_price: result.newPrice, old_price: result.oldPrice } : {};
      const data: HotelPriceCheckModalData = {
        ...prices,
        sold_out: result.status === 'sold_out',
        hotel_name: this.hotels.selectedHotel()?.propertyName ?? '',
        checkout: true,
        confirmPriceChange: choose(() => this.hotels.updateWithPriceCheckData(result.data), true),
        cancelPriceChange: choose(() => {
          clear();
          // The extras are already chosen, so the hotels page leads straight back here.
          void this.router.navigate([MobileBookingRoutes.Hotels], { queryParams: { flow: Flows.QuickEdit } });
        }, false),
        cancelAndContinue: choose(clear, true),
      };
      const dialog = this.dialogs.open(PriceCheckModal, { title: 'hotelPriceCheckModal', data });
      return dialog.closed.pipe(
        map(() => goesOn),
        finalize(() => dialog.close()),
      );
    });
  }
}
