import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, distinctUntilChanged, filter, map, of, shareReplay, switchMap, take, throwError, timeout, timer } from 'rxjs';
import { failureOf } from '../api/failure';
import { NavApiService } from '../api/nav-api-service';
import type { PersonAddress } from '../model/account';
import { StoreService } from '../state/store-service';
import type { AddressesReply } from './address-book';
import { AddressBook } from './address-book';

/** The longest wait for a person, since a member may not have one. */
const PATIENCE_MILLIS = 5000;

/** Reads and changes the addresses that the signed-in traveller has saved in the reservation system. */
@Injectable({ providedIn: 'root' })
export class AddressService {
  private readonly navApi = inject(NavApiService);
  private readonly book$ = inject(StoreService).personSubject.pipe(
    map((person) => person?.personKey),
    distinctUntilChanged(),
    map((personKey) => (personKey ? new AddressBook(this.navApi, personKey) : undefined)),
    shareReplay(1),
  );

  /** The saved addresses, once they have been read: empty without a person, and read again for the next one. */
  readonly addresses$: Observable<PersonAddress[]> = this.book$.pipe(
    switchMap((book, change) => book?.addresses$ ?? timer(change ? 0 : PATIENCE_MILLIS).pipe(map(() => []))),
    distinctUntilChanged((before, now) => JSON.stringify(before) === JSON.stringify(now)),
  );

  getNavAddresses(): Observable<AddressesReply> {
    return this.withBook(
      (book) => book.read(),
      () => of({ data: [] }),
    );
  }

  /** Saves a new address. The list doesn't include it until it is read again. */
  createNavAddress(address: PersonAddress): Observable<unknown> {
    return this.withBook((book) => book.create(address));
  }

  /** Saves a new address and reads the list again, so that the next form offers it. */
  addNavAddress(address: PersonAddress): Observable<unknown> {
    return this.createNavAddress(address).pipe(
      // The address is saved, even if the list can't be read right now.
      switchMap(() => this.getNavAddresses().pipe(catchError(() => of(null)))),
    );
  }

  /** Emits the changed list. */
  updateNavAddress(address: PersonAddress): Observable<AddressesReply> {
    return this.withBook((book) => book.update(address));
  }

  /** Emits the changed list. */
  deleteNavAddress(personAddressKey: string): Observable<AddressesReply> {
    return this.withBook((book) => book.delete(personAddressKey));
  }

  private withBook<T>(
    ask: (book: AddressBook) => Observable<T>,
    without = (): Observable<T> => throwError(() => failureOf({ message: 'There is no person whose address this could be.' })),
  ): Observable<T> {
    return this.book$.pipe(
      filter((book) => book !== undefined),
      take(1),
      timeout({ first: PATIENCE_MILLIS, with: () => of(undefined) }),
      switchMap((book) => (book ? ask(book) : without())),
    );
  }
}
