import { inject, Injectable } from '@angular/core';
import { BookingGateway } from '../../core/booking/booking-gateway';

const CANCEL_CAR = {
  operationName: 'CancelTravelCommerceCar',
  query: `
    mutation CancelTravelCommerceCar($input: CancelTravelCommerceCarInput!) {
      cancelTravelCommerceCar(input: $input) { errorCode errorMessage }
    }`,
};

/** Gives the rental car of a booking back. The booking's next commit makes it true. */
@Injectable({ providedIn: 'root' })
export class CancelCarService {
  private readonly gateway = inject(BookingGateway);

  /** Whoever has to sign in for it gets a failure, and no silence. */
  cancelTravelCommerceCar(recordLocator: string) {
    return this.gateway.mutate(CANCEL_CAR, { recordLocator }, {});
  }
}
