import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, finalize, from, of, switchMap, takeUntil, tap, throwError } from 'rxjs';
import { failureOf, isOutcomeUnknown } from '../api/failure';
import type { Profile } from '../model/account';
import { StoreService } from '../state/store-service';
import { delivered } from './delivered';
import type { GuardianConsent } from './user-service';
import { UserService } from './user-service';

export interface ProfileChange {
  /** Whether to update the user in the store. Otherwise the caller keeps the changed profile. */
  updateStore?: boolean;
  /** The profile that an earlier change returned, if the store wasn't updated then. */
  stored?: Profile;
  guardianConsent?: GuardianConsent | null;
}

/**
 * Changes the traveller's own profile, and emits the result. If an answer was lost, the next change reads the stored profile first: an
 * entry that was saved after all would be added a second time.
 */
@Injectable({ providedIn: 'root' })
export class OwnProfileService {
  private readonly users = inject(UserService);
  private readonly store = inject(StoreService);
  /** The id of the profile whose last change may or may not have been saved. */
  private unsureOf?: string;
  private last = Promise.resolve();

  /** Makes one change after another, whichever page asks for it: a late answer would bring back what a newer one has replaced. */
  change(describe: (stored: Profile) => Partial<Profile>, { updateStore = true, stored, guardianConsent }: ProfileChange = {}) {
    return defer(() => {
      const before = this.last;
      let end!: () => void;
      const isOver = new Promise<void>((resolve) => (end = resolve));
      this.last = before.then(() => isOver);
      return from(before).pipe(
        // Otherwise the change could reach the profile of the next traveller who signs in.
        takeUntil(this.store.onLogOut$),
        switchMap(() => this.readStored(stored)),
        switchMap((profile) => this.send({ ...describe(profile), id: profile.id }, updateStore, guardianConsent)),
        finalize(end),
      );
    });
  }

  private readStored(known = this.store.snapshot().user?.profile): Observable<Profile> {
    if (!known) return throwError(() => failureOf({ message: 'Nobody is signed in whose profile this could be.' }));
    return this.unsureOf === known.id ? this.users.updateProfile({ id: known.id }).pipe(delivered(profileOf)) : of(known);
  }

  private send(change: Partial<Profile> & { id: string }, updateStore: boolean, guardianConsent?: GuardianConsent | null) {
    return this.users.updateProfile(change, updateStore, guardianConsent).pipe(
      delivered(profileOf),
      tap({
        next: () => (this.unsureOf = undefined),
        error: (failure) => {
          if (isOutcomeUnknown(failure)) this.unsureOf = change.id;
        },
      }),
    );
  }
}

const profileOf = ({ updateProfile }: { updateProfile?: { profile?: Profile | null } | null }) => updateProfile?.profile;
