import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, concat, defer, EMPTY, ignoreElements, map, tap } from 'rxjs';
import { PendingCommit } from '../../core/booking/pending-commit';
import type { ExtraState, PurchasedExtra, PurchasedRoom, PurchaseRecord } from '../../core/booking/purchase-record';
import { extrasThatAre, withoutNames } from '../../core/booking/purchase-record';
import type { TravelCommerceItem } from '../../core/model/booking/purchase';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { ChosenExtras } from '../../travel-commerce/chosen-extras';
import type { HotelBookingResult } from '../../travel-commerce/hotels/expedia-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { PROTECTION_OPEN, TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import { addedByChange } from '../changes/added-by-change';
import type { PaymentMeans } from '../purchase/payment-means';
import { methodOf } from '../purchase/payment-means';
import type { Outcome } from './payment-handler';
import type { Press } from './payments-of-press';
import { typedEmail } from './typed-email';

/** The purchase of a trip of whose price the airline has charged only a part. */
interface HalfPaid {
  recordLocator: string | null | undefined;
  purchase: PurchaseRecord;
}

function halfPaidPurchase(recordLocator: string | undefined) {
  const halfPaid = readSession<HalfPaid>(StorageKey.ExtrasLeft);
  return halfPaid?.recordLocator === recordLocator ? halfPaid?.purchase : undefined;
}

/**
 * Buys the extras that were chosen with a new flight once the flight is paid for: trip protection first, then the hotel room. Keeps the
 * purchase's record, from the press on.
 */
@Injectable({ providedIn: 'root' })
export class AfterCommit {
  private readonly insurance = inject(TcInsuranceService);
  private readonly hotels = inject(ExpediaService);
  private readonly chosen = inject(ChosenExtras);
  private readonly pending = inject(PendingCommit);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);

  /** The record of a purchase that begins now. */
  recordPurchase({ isNewBooking, recordLocator, original, means }: Press): PurchaseRecord {
    const { booking } = this.store.snapshot();
    const email = booking?.contacts?.[0]?.value.emailAddress || (isNewBooking ? typedEmail() : undefined);
    const car = this.carInOrder();
    const method = methodOf(means);
    if (isNewBooking) return { email, method, protection: this.chosenProtection(), room: this.chosenRoom(), car };
    // Once a half-paid trip has been loaded anew, the page takes the rest of its price, but no longer buys the extras chosen with it.
    const added = booking && original ? addedByChange(booking, original, this.store.travelCommerceOrderSubject.value) : undefined;
    return { email, method, added, ...halfPaidPurchase(recordLocator), car };
  }

  /**
   * Completes when both have answered. A failure here must not make the flight look unpaid, so each service reports its own.
   */
  buy(means: PaymentMeans, recordLocator: string): Observable<never> {
    if (means.by !== 'card') return EMPTY;
    const { info } = means;
    return concat(
      this.order('protection', () => this.chosenProtection() && this.insurance.purchase(info, recordLocator).pipe(map(stateOfProtection))),
      this.order(
        'room',
        () => this.chosenRoom() && this.hotels.bookHotel(info, recordLocator).pipe(map((result) => this.stateOfRoom(result))),
      ),
    );
  }

  /** Remembers the extras of a half-paid trip until the rest is paid. */
  keepForRest(outcome: Outcome, purchase?: PurchaseRecord) {
    if (outcome.is === 'booked' && halfPaidPurchase(outcome.recordLocator)) removeSession(StorageKey.ExtrasLeft);
    if (outcome.is !== 'refused' || !outcome.halfPaid || !purchase || !extrasThatAre(['chosen'], purchase).length) return;
    const halfPaid: HalfPaid = { recordLocator: outcome.halfPaid.recordLocator, purchase: withoutNames(purchase) };
    writeSession(StorageKey.ExtrasLeft, halfPaid);
  }

  /** Notes the state before and after the request, because a reload may cut it off. */
  private order(extra: 'protection' | 'room', send: () => Observable<ExtraState> | undefined): Observable<never> {
    return defer(() => {
      const answer$ = send();
      if (answer$) this.pending.noteExtra(extra, 'ordered');
      return answer$ ?? EMPTY;
    }).pipe(
      tap((state) => this.pending.noteExtra(extra, state)),
      ignoreElements(),
      catchError((error: unknown) => {
        this.errors.processError(error);
        return EMPTY;
      }),
    );
  }

  private chosenProtection(): PurchasedExtra | undefined {
    const premium = this.insurance.isPurchasingInsurance && this.insurance.totalPremium();
    return premium ? { state: 'chosen', price: premium } : undefined;
  }

  /** The order names the driver, and repeats the rental company's terms for each car. */
  private carInOrder(): TravelCommerceItem | undefined {
    const car = this.chosen.getCar();
    return car && { ...car, orderItemParticipantList: null, orderItemTermsConditionsList: null };
  }

  private chosenRoom(): PurchasedRoom | undefined {
    const chosen = this.hotels.getSelectedHotelIfEnabled();
    if (!chosen) return undefined;
    const { hotel, ...stay } = chosen.getValuesForStorage();
    // The other rooms and pictures could fill the tab's storage.
    const shown = { ...hotel, roomsAvailable: [], images: [chosen.primaryImage] };
    return {
      state: 'chosen',
      price: chosen.selectedRoom?.totalInclusivePrice ?? 0,
      stay: { hotel: { ...stay, hotel: shown }, booker: this.hotels.bookerDetails },
    };
  }

  private stateOfRoom(result: HotelBookingResult): ExtraState {
    if (this.hotels.isBookingError()) return 'refused';
    return 'error' in result ? 'ordered' : 'bought';
  }
}

/** `message` is what the traveller was told; null if the protection was bought. */
const stateOfProtection = (message: string | null): ExtraState =>
  message === null ? 'bought' : message === PROTECTION_OPEN ? 'ordered' : 'refused';
