import { inject, Injectable } from '@angular/core';
import type { MonoTypeOperatorFunction, Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, map, of, share, switchMap, take, tap, timeout } from 'rxjs';
import { failureOf, isOutcomeUnknown } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { NavApiService } from '../api/nav-api-service';
import type { Person } from '../model/account';
import { StoreService } from '../state/store-service';
import { noteRead } from './note-read';
import { PERSON_KEY_QUERY, PERSON_QUERY } from './person-documents';
import { writeWhileSignedIn } from './write-while-signed-in';

export type PersonReply = GraphqlResult<{ person?: Person | null }>;

/** The longest wait for the user, who is only known once the session has been upgraded. */
const PATIENCE_MILLIS = 5000;

/**
 * Reads the signed-in traveller's person, to whom the stored cards, the flight credits and the addresses belong. If a read fails, the store
 * keeps the last person.
 */
@Injectable({ providedIn: 'root' })
export class PersonReader {
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);
  /** One read for everybody who needs the person at the same time. */
  private readonly readAgain$ = defer(() => this.read()).pipe(share());

  /** Reads the person again. Always emits one value: null if the traveller has no person, or if it could not be read. */
  read(): Observable<PersonReply | null> {
    return defer(() => {
      const { user } = this.store.snapshot();
      return (user?.pssId ? this.ask(user.pssId) : of(null)).pipe(
        catchError(() => of(null)),
        defaultIfEmpty(null),
        writeWhileSignedIn(this.store, (reply) => {
          if (!user) return;
          // A member with a key has a person, so a missing answer is a failure and not an empty account.
          if (user.pssId && (!reply || reply.errors)) noteRead(this.store, 'person', false);
          else this.keep(reply?.data?.person ?? null);
        }),
      );
    });
  }

  /**
   * The store's person, read again first if the last read failed. Null if the reservation system doesn't know the traveller. Fails if no
   * person could ever be read.
   */
  known(): Observable<Person | null> {
    return defer(() => {
      const { person } = this.store.snapshot();
      if (person && !this.hasFailed) return of(person);
      return this.store.user$.pipe(
        take(1),
        timeout({ first: PATIENCE_MILLIS }),
        switchMap(() => (this.store.accountKnowledgeSubject.value.person === 'known' ? of(null) : this.readAgain$)),
        map(() => {
          const { person: latest } = this.store.snapshot();
          if (!latest && this.hasFailed) throw failureOf({ message: 'The person could not be read.' });
          return latest;
        }),
      );
    });
  }

  keep(person: Person | null) {
    this.store.personSubject.next(person);
    noteRead(this.store, 'person', true);
  }

  /** A change whose answer was lost may have been made, so the person is read again before the next use. */
  doubtWithoutAnswer<T>(): MonoTypeOperatorFunction<T> {
    return tap({
      error: (failure) => {
        if (isOutcomeUnknown(failure) && this.store.snapshot().authenticated) noteRead(this.store, 'person', false);
      },
    });
  }

  private get hasFailed() {
    return this.store.accountKnowledgeSubject.value.person === 'failed';
  }

  private ask(userKey: string): Observable<PersonReply | null> {
    const request = { name: 'personKey', query: PERSON_KEY_QUERY, variables: { userKey } };
    return this.navApi.graph<{ user?: { personKey?: string | null } | null }>(request).pipe(
      map(({ data }) => data?.user?.personKey),
      switchMap((personKey) =>
        personKey
          ? this.navApi.graph<{ person?: Person | null }>({ name: 'getPerson', query: PERSON_QUERY, variables: { personKey } })
          : of(null),
      ),
    );
  }
}
