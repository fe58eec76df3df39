import { inject, Injectable, signal } from '@angular/core';
import type { ExtrasInCart } from '../core/analytics/cart/cart-events';
import type { SelectedExtras, SelectedHotel } from '../core/analytics/ecommerce/selected-extras';
import type { TravelCommerceItem } from '../core/model/booking/purchase';
import { StoreService } from '../core/state/store-service';
import { carInCart } from './cars/car-items';
import { getProviderName } from './cars/car-providers';
import { tellOfGivenUp } from './given-up-extras';

/**
 * The extras that the traveller buys with the flight, for pages that only show them. Hotels, insurance and the extras write theirs here, so
 * that the first screen doesn't have to load their services.
 */
@Injectable({ providedIn: 'root' })
export class ChosenExtras implements SelectedExtras {
  private readonly store = inject(StoreService);

  /** The paid car that the traveller removed. It is cancelled when the change is saved. */
  readonly carToCancel = signal<TravelCommerceItem | undefined>(undefined);
  readonly hotel = signal<SelectedHotel | undefined>(undefined);
  /** In dollars; undefined unless the traveller is buying insurance. */
  readonly insurancePremium = signal<number | undefined>(undefined);
  /** The price of a refundable booking, and of priority boarding; false if the traveller doesn't want it. */
  readonly ofopPrice = signal<ExtrasInCart['ofopPrice']>(false);
  readonly tqby = signal<ExtrasInCart['tqby']>(false);

  constructor() {
    tellOfGivenUp(this);
  }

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
