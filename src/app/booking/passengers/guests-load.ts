import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, combineLatest, defer, map, merge, of, shareReplay, switchMap, take, takeUntil, timer } from 'rxjs';
import { ContactsService } from '../../core/account/contacts-service';
import { dataOf } from '../../core/api/failure';
import { TripInHand } from '../../core/booking/trip-in-hand';
import type { Profile, User } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';

/** What the guests' forms start from. */
export interface GuestsEntry {
  booking: Booking;
  /** Nobody when the account can't be read. */
  user: User | null;
  contacts: readonly Profile[];
  /** The companions for whom the flights were searched. */
  chosen: readonly Profile[];
}

/** Whoever types by hand shouldn't wait for a list of companions. */
const PATIENCE_MILLIS = 2000;

/** Reads the trip in hand and the people who may be on it. */
@Injectable({ providedIn: 'root' })
export class GuestsLoad {
  private readonly tripInHand = inject(TripInHand);
  private readonly store = inject(StoreService);
  private readonly contacts = inject(ContactsService);
  private readonly storage = inject(StorageService);

  /** Delivers null without a trip. When the saved contacts take long it delivers twice, at first without them. */
  read(): Observable<GuestsEntry | null> {
    return combineLatest([this.tripInHand.read(), this.people()]).pipe(
      map(([booking, people]) => (booking?.journeys.length ? { booking, ...people } : null)),
    );
  }

  private people(): Observable<Omit<GuestsEntry, 'booking'>> {
    const chosen$ = this.storage.getItem<Profile[]>(AppStorageKey.SelectedCompanions).pipe(map((chosen) => chosen ?? []));
    return this.store.userNullable$.pipe(
      take(1),
      switchMap((user) =>
        combineLatest([chosen$, user ? this.savedContacts() : of([])]).pipe(map(([chosen, contacts]) => ({ user, chosen, contacts }))),
      ),
    );
  }

  private savedContacts(): Observable<readonly Profile[]> {
    const contacts$ = defer(() => this.contacts.getAllSavedContacts()).pipe(
      map((reply) => dataOf(reply).savedContacts?.companions ?? []),
      // The member can travel and type without them.
      catchError(() => of([])),
      shareReplay(1),
    );
    const none$ = timer(PATIENCE_MILLIS).pipe(
      map(() => []),
      takeUntil(contacts$),
    );
    return merge(contacts$, none$);
  }
}
