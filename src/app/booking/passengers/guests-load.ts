import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, combineLatest, defer, map, merge, of, shareReplay, switchMap, takeUntil, takeWhile, timer } from 'rxjs';
import { ContactsService } from '../../core/account/contacts-service';
import { dataOf } from '../../core/api/failure';
import { TripInHand } from '../../core/booking/trip-in-hand';
import { tickedCompanions } from '../../core/guests/ticked-companions';
import { completeMember } from '../../core/identity/profile-completeness';
import type { Profile, User } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';

/** The data that fills the guests' forms. */
export interface GuestsEntry {
  booking: Booking;
  /** Null while the account hasn't loaded or is incomplete. */
  user: User | null;
  /** Null while they aren't known, because they are slow or can't be loaded. */
  contacts: readonly Profile[] | null;
  /** The companions chosen in the flight search, or since then on the guests' page. Null if nobody has had the choice yet. */
  chosen: readonly Profile[] | null;
}

/** Travellers who type the guests by hand shouldn't have to wait for the companions. */
const PATIENCE_MILLIS = 2000;

/** Loads the current trip and the people who may travel on it. */
@Injectable({ providedIn: 'root' })
export class GuestsLoad {
  private readonly tripInHand = inject(TripInHand);
  private readonly store = inject(StoreService);
  private readonly contacts = inject(ContactsService);

  /** Emits null if there is no trip. If the member's account or the saved contacts are slow, emits again once they are there. */
  read(): Observable<GuestsEntry | null> {
    return combineLatest([this.tripInHand.read(), this.people()]).pipe(
      map(([booking, people]) => (booking?.journeys.length ? { booking, ...people } : null)),
    );
  }

  private people(): Observable<Omit<GuestsEntry, 'booking'>> {
    const chosen = tickedCompanions();
    return completeMember(this.store).pipe(
      takeWhile((user) => !user, true),
      switchMap((user) => (user ? this.savedContacts() : of(null)).pipe(map((contacts) => ({ user, chosen, contacts })))),
    );
  }

  private savedContacts(): Observable<readonly Profile[] | null> {
    const contacts$ = defer(() => this.contacts.getAllSavedContacts()).pipe(
      map((reply) => dataOf(reply).savedContacts?.companions ?? []),
      // The member can book without the saved contacts.
      catchError(() => of(null)),
      shareReplay(1),
    );
    const unknown$ = timer(PATIENCE_MILLIS).pipe(
      map(() => null),
      takeUntil(contacts$),
    );
    return merge(contacts$, unknown$);
  }
}
