import { inject, Injectable, signal } from '@angular/core';
import type { ExtrasInCart } from '../core/analytics/cart/cart-events';
import type { SelectedExtras, SelectedHotel } from '../core/analytics/ecommerce/selected-extras';
import { StoreService } from '../core/state/store-service';
import type { TravelCommerceItem } from '../core/model/booking/purchase';
import { carInCart } from './cars/car-items';
import { getProviderName } from './cars/car-providers';

/**
 * What the traveller buys beside the flight, for those who only tell of it. Hotels, insurance and the extras write their share here: behind
 * this class stand none of their services, so that the first screen need not load them.
 */
@Injectable({ providedIn: 'root' })
export class ChosenExtras implements SelectedExtras {
  private readonly store = inject(StoreService);

  /** The paid car that the traveller took out. It is cancelled when the change is saved. */
  readonly carToCancel = signal<TravelCommerceItem | undefined>(undefined);
  readonly hotel = signal<SelectedHotel | undefined>(undefined);
  /** In dollars; nothing while no insurance is being bought. */
  readonly insurancePremium = signal<number | undefined>(undefined);
  /** What having the booking refundable costs, and priority boarding; false while the traveller doesn't want it. */
  readonly ofopPrice = signal<ExtrasInCart['ofopPrice']>(false);
  readonly tqby = signal<ExtrasInCart['tqby']>(false);

  getCar() {
    return carInCart(this.store.travelCommerceOrderSubject.value, this.carToCancel());
  }

  getHotel() {
    return this.hotel();
  }

  getInsurancePremium() {
    return this.insurancePremium();
  }

  getRentalCompany(providerCode: string | null | undefined) {
    return getProviderName(providerCode);
  }
}
