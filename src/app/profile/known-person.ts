import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map, of } from 'rxjs';
import { PersonService } from '../core/account/person-service';
import { failureOf } from '../core/api/failure';
import type { Person } from '../core/model/account';
import { StoreService } from '../core/state/store-service';

/**
 * The person to whom cards and credits belong, read again if the last read failed. Null if the reservation system doesn't know the
 * traveller.
 */
export function knownPerson(): Observable<Person | null> {
  const [persons, store] = [inject(PersonService), inject(StoreService)];
  return defer(() => {
    const { person, user } = store.snapshot();
    if (person) return of(person);
    return persons.getPerson().pipe(
      map((reply) => {
        // This member has a person, so a missing answer is a failure and not an empty account.
        if (user?.pssId && (!reply || reply.errors)) throw failureOf({ message: 'The person could not be read.' });
        return reply?.data?.person ?? null;
      }),
    );
  });
}
