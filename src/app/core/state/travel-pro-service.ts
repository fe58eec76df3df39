import { inject, Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import type { Booking } from '../model/booking';
import { SPECIAL_PRODUCT_CLASSES } from '../model/booking-codes';
import { readSession, writeSession } from '../session/session-storage';
import { StoreService } from './store-service';

const IS_TRAVEL_PRO = 'isTravelPro';
const TRAVEL_AGENT_NUMBER = 'travelAgentNumber';

/** Whether a travel agent made the booking. */
export const isTravelProBooking = (booking: Booking | null) =>
  (booking?.journeys ?? [])
    .flatMap((journey) => journey.segments)
    .flatMap((segment) => segment.fares ?? [])
    .some((fare) => SPECIAL_PRODUCT_CLASSES.some((special) => special === fare.productClass));

/** Tells whether the booking in hand is a travel agent's, whose guests pay under easier rules. */
@Injectable({ providedIn: 'root' })
export class TravelProService {
  private readonly isTravelProSubject = new BehaviorSubject(false);
  /** Keeps its last value when the booking is reset, until the next booking comes. */
  readonly isTravelPro$ = this.isTravelProSubject.asObservable();
  /** The booking is held, to be paid later. */
  travelProPayLater = false;

  constructor() {
    inject(StoreService).booking$.subscribe((booking) => {
      this.isTravelPro = isTravelProBooking(booking);
      this.isTravelProSubject.next(this.isTravelPro);
    });
  }

  /** As `isTravelPro$` tells it, also after a reload of the page. */
  get isTravelPro(): boolean {
    return !!readSession(IS_TRAVEL_PRO);
  }

  set isTravelPro(value: boolean) {
    writeSession(IS_TRAVEL_PRO, value);
  }

  getAgencyId() {
    return readSession(TRAVEL_AGENT_NUMBER);
  }
}
