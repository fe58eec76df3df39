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

  /** Delivers whether the old card is gone where a new number took its place; true where none did. */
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

  /** The new card comes first: a number that is refused must not cost the traveller the old one. */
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

  /** A person that could not be read last time is asked for once more: a card must never go out without its owner. */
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
