import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, of } from 'rxjs';
import { failWithoutAnswer } from '../../core/api/answer-limit';
import { isOutcomeUnknown } from '../../core/api/failure';
import { PersonService } from '../../core/account/person-service';
import type { StoredPayment } from '../../core/model/account';
import { digitsOf } from '../../core/model/forms/field-rule';
import type { PaymentInfo } from '../../core/model/payment/payment-info';
import { PaymentMethodType } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import type { PaymentMeans } from '../purchase/payment-means';

/** Of a stored card only the last digits are known. */
const isStoredAs = ({ accountNumber, expirationDate }: PaymentInfo, card: StoredPayment) =>
  digitsOf(card.accountNumber).slice(-4) === digitsOf(accountNumber).slice(-4) && card.expiration?.slice(0, 10) === expirationDate;

/** Stores the card that pays with the traveller's account, when they have asked for it. */
@Injectable({ providedIn: 'root' })
export class CardSaving {
  private readonly persons = inject(PersonService);
  private readonly store = inject(StoreService);

  /** A card that is refused pays all the same. One that nobody has answered for stops the payment before anything is paid. */
  save(means: PaymentMeans): Observable<unknown> {
    const { person } = this.store.snapshot();
    if (means.by !== 'card' || !means.save || !person) return of(null);
    const { info } = means;
    // It was stored by a press before this one.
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
    );
  }
}
