import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, map, of, switchMap } from 'rxjs';
import { delivered } from '../../core/account/delivered';
import { PersonService } from '../../core/account/person-service';
import { failureOf } from '../../core/api/failure';
import type { Person, StoredPayment } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import type { CardFields } from './card-change';
import { cardOf, changeInPlace, hasNewNumber, isReplaced } from './card-change';

/** Adds, changes and removes stored cards. A refused change leaves the card as it was. */
@Injectable({ providedIn: 'root' })
export class WalletChanges {
  private readonly persons = inject(PersonService);
  private readonly store = inject(StoreService);

  add(fields: CardFields): Observable<Person> {
    return this.withPerson(() => this.persons.addStoredPayment(cardOf(fields)).pipe(map(orRefused)));
  }

  /** Emits false if a new card was added but the old one could not be removed, and true otherwise. */
  change(card: StoredPayment, fields: CardFields): Observable<boolean> {
    if (hasNewNumber(card, fields)) return this.replace(card, fields);
    return this.withPerson(() => this.persons.editStoredPayment(changeInPlace(card, fields)).pipe(delivered(personOf))).pipe(
      map(() => true),
    );
  }

  remove(card: StoredPayment): Observable<Person> {
    return this.withPerson(() =>
      this.persons.removeStoredPayment(card.storedPaymentKey, this.persons.getCurrentPersonKey()).pipe(delivered(personOf)),
    );
  }

  /** Adds the new card first, so that the traveller doesn't lose the old one if the new number is refused. */
  private replace(card: StoredPayment, fields: CardFields): Observable<boolean> {
    return defer(() => {
      const before = this.store.snapshot().person;
      return this.add(fields).pipe(
        switchMap((after) => {
          if (!isReplaced(card, fields, before, after)) return of(true);
          return this.remove(card).pipe(
            map(() => true),
            catchError(() => of(false)),
          );
        }),
      );
    });
  }

  /** Reads the person again if the last read failed, because a card must never be sent without its owner. */
  private withPerson<T>(write: () => Observable<T>): Observable<T> {
    return defer(() => {
      if (this.persons.getCurrentPersonKey()) return write();
      return this.persons.getPerson().pipe(
        switchMap(() => {
          if (!this.persons.getCurrentPersonKey()) throw failureOf({ message: 'There is no person whose card this could be.' });
          return write();
        }),
      );
    });
  }
}

const personOf = ({ getPerson }: { getPerson?: { person?: Person | null } | null }) => getPerson?.person;

function orRefused(person: Person | null): Person {
  if (!person) throw failureOf({ message: 'The card was not stored.' });
  return person;
}
