import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, of, tap } from 'rxjs';
import { PersonService } from '../../core/account/person-service';
import { failWithoutAnswer } from '../../core/api/answer-limit';
import { isOutcomeUnknown } from '../../core/api/failure';
import type { StoredPayment } from '../../core/model/account';
import { digitsOf } from '../../core/model/forms/field-rule';
import type { PaymentInfo } from '../../core/model/payment/payment-info';
import { dateOf } from '../../core/model/time/calendar-day';
import { PaymentMethodType } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import type { PaymentMeans } from '../purchase/payment-means';

/** Only the last digits of a stored card are known. */
const isStoredAs = ({ accountNumber, expirationDate }: PaymentInfo, card: StoredPayment) =>
  digitsOf(card.accountNumber).slice(-4) === digitsOf(accountNumber).slice(-4) && dateOf(card.expiration) === expirationDate;

/** Stores the card of a payment in the traveller's account, if they have asked for that. */
@Injectable({ providedIn: 'root' })
export class CardSaving {
  private readonly persons = inject(PersonService);
  private readonly store = inject(StoreService);

  private isRefused = false;
  /** Whether the card of the last payment should have been stored, but wasn't. */
  get wasRefused() {
    return this.isRefused;
  }

  /** A card that the account refuses can still pay. Without an answer, the payment stops before anything is charged. */
  save(means: PaymentMeans): Observable<unknown> {
    const isWanted = means.by === 'card' && means.save;
    const { person } = this.store.snapshot();
    // Without the person, who may not have been read, the card has no account to go to.
    this.isRefused = isWanted && !person;
    if (!isWanted || !person) return of(null);
    const { info } = means;
    // An earlier press may have stored the card.
    if (info.storedPaymentKey || person.storedPayments?.some((card) => isStoredAs(info, card))) return of(null);
    return defer(() =>
      this.persons.addStoredPayment({
        accountName: JSON.stringify({ first: info.name?.first, last: info.name?.last }),
        accountNumber: digitsOf(info.accountNumber),
        default: false,
        expiration: info.expirationDate,
        paymentMethodCode: info.paymentMethodCode,
        paymentMethodType: PaymentMethodType.ExternalAccount,
      }),
    ).pipe(
      defaultIfEmpty(null),
      failWithoutAnswer(),
      catchError((failure: unknown) => {
        if (isOutcomeUnknown(failure)) throw failure;
        return of(null);
      }),
      tap((stored) => (this.isRefused = !stored)),
    );
  }
}
