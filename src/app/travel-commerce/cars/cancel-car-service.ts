import { inject, Injectable } from '@angular/core';
import { BookingGateway } from '../../core/booking/booking-gateway';

const CANCEL_CAR = {
  operationName: 'CancelTravelCommerceCar',
  query: `
    mutation CancelTravelCommerceCar($input: CancelTravelCommerceCarInput!) {
      cancelTravelCommerceCar(input: $input) { errorCode errorMessage }
    }`,
};

/** Cancels the rental car of a booking. The cancellation takes effect with the booking's next commit. */
@Injectable({ providedIn: 'root' })
export class CancelCarService {
  private readonly gateway = inject(BookingGateway);

  /** Fails, instead of staying silent, if the traveller has to sign in first. */
  cancelTravelCommerceCar(recordLocator: string) {
    return this.gateway.mutate(CANCEL_CAR, { recordLocator }, {});
  }
}
