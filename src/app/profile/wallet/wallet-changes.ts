import { inject, Injectable } from '@angular/core';
import type { MonoTypeOperatorFunction, Observable } from 'rxjs';
import { catchError, map, of, switchMap } from 'rxjs';
import { delivered } from '../../core/account/delivered';
import { PersonReader } from '../../core/account/person-reader';
import { PersonService } from '../../core/account/person-service';
import { failureOf, isOutcomeUnknown } from '../../core/api/failure';
import type { Person, StoredPayment } from '../../core/model/account';
import type { CardFields } from './card-change';
import { cardOf, changeInPlace, hasNewNumber, isListed, isReplaced } from './card-change';

/**
 * Adds, changes and removes stored cards. A refused change leaves the card as it was. If an answer is lost, the cards are read again, and a
 * change that they show counts as made.
 */
@Injectable({ providedIn: 'root' })
export class WalletChanges {
  private readonly persons = inject(PersonService);
  private readonly person = inject(PersonReader);

  add(fields: CardFields): Observable<Person> {
    return this.withPerson(() => this.addFor(fields));
  }

  /** Emits false if a new card was added but the old one could not be removed, and true otherwise. */
  change(card: StoredPayment, fields: CardFields): Observable<boolean> {
    if (hasNewNumber(card, fields)) return this.replace(card, fields);
    const isSame = (each: StoredPayment) => each.storedPaymentKey === card.storedPaymentKey;
    return this.withPerson(() =>
      this.persons.editStoredPayment(changeInPlace(card, fields)).pipe(
        delivered(personOf),
        this.orAsRead(isOutcomeUnknown, (cards) => isListed(cardOf(fields), cards.filter(isSame))),
      ),
    ).pipe(map(() => true));
  }

  remove({ storedPaymentKey }: StoredPayment): Observable<Person> {
    const isGone = (cards: readonly StoredPayment[]) => !cards.some((each) => each.storedPaymentKey === storedPaymentKey);
    return this.withPerson(({ personKey }) =>
      this.persons.removeStoredPayment(storedPaymentKey, personKey).pipe(
        delivered(personOf),
        // The airline also refuses to remove a card that is already gone.
        this.orAsRead(() => true, isGone),
      ),
    );
  }

  /** Adds the new card first, so that the traveller doesn't lose the old one if the new number is refused. */
  private replace(card: StoredPayment, fields: CardFields): Observable<boolean> {
    return this.withPerson((before) =>
      this.addFor(fields).pipe(
        switchMap((after) => {
          if (!isReplaced(card, fields, before, after)) return of(true);
          return this.remove(card).pipe(
            map(() => true),
            catchError(() => of(false)),
          );
        }),
      ),
    );
  }

  private addFor(fields: CardFields): Observable<Person> {
    const card = cardOf(fields);
    return this.persons.addStoredPayment(card).pipe(
      map(orRefused),
      this.orAsRead(isOutcomeUnknown, (cards) => isListed(card, cards)),
    );
  }

  /** A card must never be sent without its owner. */
  private withPerson<T>(write: (person: Person) => Observable<T>): Observable<T> {
    return this.person.known().pipe(
      switchMap((person) => {
        if (!person) throw failureOf({ message: 'There is no person whose card this could be.' });
        return write(person);
      }),
    );
  }

  /** If a failed change may have been made (`isInDoubt`), reads the cards again. The change fails only if they don't show it. */
  private orAsRead(
    isInDoubt: (failure: unknown) => boolean,
    isMade: (cards: readonly StoredPayment[]) => boolean,
  ): MonoTypeOperatorFunction<Person> {
    return catchError((failure: unknown) => {
      if (!isInDoubt(failure)) throw failure;
      return this.persons.getPerson().pipe(
        map((reply) => {
          const person = reply?.errors ? null : reply?.data?.person;
          if (!person || !isMade(person.storedPayments ?? [])) throw failure;
          return person;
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
