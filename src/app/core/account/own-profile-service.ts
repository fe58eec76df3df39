import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, of, switchMap, tap, throwError } from 'rxjs';
import { failureOf, isOutcomeUnknown } from '../api/failure';
import type { Profile } from '../model/account';
import { StoreService } from '../state/store-service';
import { delivered } from './delivered';
import type { GuardianConsent } from './user-service';
import { UserService } from './user-service';

export interface ProfileChange {
  /** Whether the store's user follows; else the caller keeps what the change delivers. */
  updateStore?: boolean;
  /** The profile as an earlier change delivered it, where the store doesn't know of that one. */
  stored?: Profile;
  guardianConsent?: GuardianConsent | null;
}

/**
 * Changes the traveller's own profile, and delivers it as it is then. When an answer was lost, the next change first reads what is stored
 * by now: an entry that has arrived without our knowing would be added a second time.
 */
@Injectable({ providedIn: 'root' })
export class OwnProfileService {
  private readonly users = inject(UserService);
  private readonly store = inject(StoreService);
  /** The profile whose last change may have been made or not. */
  private unsureOf?: string;

  change(describe: (stored: Profile) => Partial<Profile>, { updateStore = true, stored, guardianConsent }: ProfileChange = {}) {
    return defer(() => this.readStored(stored)).pipe(
      switchMap((profile) => this.send({ ...describe(profile), id: profile.id }, updateStore, guardianConsent)),
    );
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
