import { inject, Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { readSession, writeSession } from '../../platform/storage/session-storage';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { isTravelProBooking } from '../model/booking/booking-predicates';
import { StoreService } from '../state/store-service';

const IS_TRAVEL_PRO = 'isTravelPro';

/** Knows whether the current booking is a travel agent's. Its guests pay under easier rules. */
@Injectable({ providedIn: 'root' })
export class TravelProService {
  private readonly isTravelProSubject = new BehaviorSubject(false);
  /** Keeps its last value when the booking is reset, until the next booking comes. */
  readonly isTravelPro$ = this.isTravelProSubject.asObservable();
  /** Whether the booking is held and paid for later. */
  travelProPayLater = false;

  constructor() {
    inject(StoreService).booking$.subscribe((booking) => {
      this.isTravelPro = isTravelProBooking(booking);
      this.isTravelProSubject.next(this.isTravelPro);
    });
  }

  /** The same value as `isTravelPro$`, but it survives a reload of the page. */
  get isTravelPro(): boolean {
    return !!readSession(IS_TRAVEL_PRO);
  }

  set isTravelPro(value: boolean) {
    writeSession(IS_TRAVEL_PRO, value);
  }

  getAgencyId() {
    return readSession(AppStorageKey.TravelAgentNumber);
  }
}
