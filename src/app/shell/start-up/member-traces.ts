import { inject, Injectable } from '@angular/core';
import { concatMap, filter, map } from 'rxjs';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import { NavApiService } from '../../core/api/nav-api-service';
import type { CommittedTrip } from '../../core/booking/committed-booking';
import { leaveCommitsTo } from '../../core/booking/last-sent-commit';
import { NewTrip } from '../../core/booking/new-trip';
import { SessionLife } from '../../core/session/session-life';
import { StoreService } from '../../core/state/store-service';
import { readSession, writeSession } from '../../platform/storage/session-storage';
import { AppStorageKey, StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { TripCopies } from '../../trips/trip/trip-copies';

/** Set from a member's login until its end has removed their trips. */
const HAS_MEMBER_TRACES = 'hasMemberTraces';

/** Removes what members leave in the app and on the device: when they sign out, and at the latest when somebody else signs in. */
@Injectable({ providedIn: 'root' })
export class MemberTraces {
  private readonly store = inject(StoreService);
  private readonly storage = inject(StorageService);
  private readonly newTrip = inject(NewTrip);
  private readonly copies = inject(TripCopies);
  private readonly passes = inject(BoardingPassCacheService);
  private readonly life = inject(SessionLife);
  private readonly api = inject(NavApiService);

  follow() {
    const lastMember$ = () => this.storage.getItem<string>(AppStorageKey.LastMember);
    this.store.authenticated$.pipe(filter((isSignedIn) => isSignedIn === false)).subscribe(() => this.storage.removeAfter('no login'));
    // Begins before the next subscription forgets who the member was.
    this.store.onLogOut$
      .pipe(
        filter((why) => why !== 'refused'),
        concatMap(lastMember$),
      )
      .subscribe(leaveCommitsTo);
    this.store.onLogOut$.subscribe((why) => {
      this.forgetTrips();
      // The session usually ends with the login, and the next one is already starting.
      if (!this.life.isInHand(this.life.number)) this.api.deleteToken();
      // A refused login must not take anybody's boarding pass at the gate, or the confirmation of what they have just paid for.
      if (why === 'refused') return;
      this.storage.removeAfter('log-out');
      this.passes.deleteCachedBoardingPasses();
    });
    this.store.customerNumber$
      .pipe(concatMap((member) => lastMember$().pipe(map((last) => ({ member, last })))))
      .subscribe(({ member, last }) => {
        if (last !== member) this.replaceLast(member, last);
        writeSession(HAS_MEMBER_TRACES, true);
      });
  }

  private replaceLast(member: string, last: string | null) {
    // Members whose login ends while they are paying leave the confirmation in this tab.
    const confirmed = readSession<CommittedTrip>(StorageKey.CommittedTrip)?.member;
    const before = last ?? confirmed;
    if (before && before !== member) {
      // Once the last login has ended, its trips are gone. Any others were opened by the traveller who signs in now.
      if (confirmed || readSession(HAS_MEMBER_TRACES)) this.forgetTrips();
      this.storage.removeAfter('other member');
      leaveCommitsTo(before, true);
    }
    this.storage.setItem(AppStorageKey.LastMember, member);
  }

  private forgetTrips() {
    this.storage.removeAfter('login end');
    this.newTrip.end();
    this.copies.forgetAll();
  }
}
