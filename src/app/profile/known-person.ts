import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map, of } from 'rxjs';
import { PersonService } from '../core/account/person-service';
import { failureOf } from '../core/api/failure';
import type { Person } from '../core/model/account';
import { StoreService } from '../core/state/store-service';

/** The person to whom cards and credits belong, read anew where the last read has failed. Nothing for whom the reservation system doesn't know. */
export function knownPerson(): Observable<Person | null> {
  const [persons, store] = [inject(PersonService), inject(StoreService)];
  return defer(() => {
    const { person, user } = store.snapshot();
    if (person) return of(person);
    return persons.getPerson().pipe(
      map((reply) => {
        // Of a member who has one, nobody may say that there is nothing.
        if (user?.pssId && (!reply || reply.errors)) throw failureOf({ message: 'The person could not be read.' });
        return reply?.data?.person ?? null;
      }),
    );
  });
}
