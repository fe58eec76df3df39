import { inject, Injectable } from '@angular/core';
import { concatMap, filter, map } from 'rxjs';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import { NavApiService } from '../../core/api/nav-api-service';
import type { CommittedTrip } from '../../core/booking/committed-booking';
import { leaveCommitsTo } from '../../core/booking/last-sent-commit';
import { HotelStorageKey } from '../../core/model/hotels/hotel-search';
import { SessionLife } from '../../core/session/session-life';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { forgetConversation } from '../../help/answers/forget-conversation';
import { BarclaysStorageKey } from '../../payment/card-offer/offer-model';
import { readSession, removeSession } from '../../platform/storage/session-storage';
import { AppStorageKey, StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { TripCopies } from '../../trips/trip/trip-copies';

/**
 * What the tab keeps of a trip for a reload. It opens the trip again or names a driver, and the services that keep it may not have been
 * used since the last reload.
 */
const TRIPS_IN_TAB = [
  StorageKey.CheckInTrip,
  StorageKey.LastNames,
  StorageKey.AdjustJourneyConfig,
  StorageKey.OvercapacityConfig,
  StorageKey.WifiBookingLookup,
  AppStorageKey.TcCancelData,
  AppStorageKey.TcCarOfChange,
];

/** Removes what members leave in the app and on the device: when they sign out, and at the latest when somebody else signs in. */
@Injectable({ providedIn: 'root' })
export class MemberTraces {
  private readonly store = inject(StoreService);
  private readonly storage = inject(StorageService);
  private readonly copies = inject(TripCopies);
  private readonly passes = inject(BoardingPassCacheService);
  private readonly session = inject(SessionService);
  private readonly life = inject(SessionLife);
  private readonly api = inject(NavApiService);

  follow() {
    const lastMember$ = () => this.storage.getItem<string>(AppStorageKey.LastMember);
    // A member's companions are stored with names and birthdays, and would count as guests of the next search.
    this.store.authenticated$.pipe(filter((isSignedIn) => isSignedIn === false)).subscribe(() => {
      this.storage.removeItem(AppStorageKey.SelectedCompanions);
      this.storage.removeItem(AppStorageKey.ScAcknowledgeData);
      // Remove it here, because the service that keeps it may not have been used since the app started.
      this.storage.removeItem(AppStorageKey.NextTripCache);
    });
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
      this.passes.deleteCachedBoardingPasses();
      this.forgetPlans();
      this.storage.removeItem(AppStorageKey.LastMember);
    });
    this.store.customerNumber$
      .pipe(concatMap((member) => lastMember$().pipe(map((last) => ({ member, last })))))
      .subscribe(({ member, last }) => {
        if (last === member) return;
        // Members who log out in another tab while they are paying leave the confirmation in this one.
        const before = last ?? readSession<CommittedTrip>(StorageKey.CommittedTrip)?.member;
        if (before && before !== member) {
          this.forgetTrips();
          this.forgetPlans();
          leaveCommitsTo(before);
        }
        this.storage.setItem(AppStorageKey.LastMember, member);
      });
  }

  private forgetTrips() {
    // An address may identify a trip.
    this.storage.removeItem(StorageKey.PreviousRoute);
    this.copies.forgetAll();
    TRIPS_IN_TAB.forEach(removeSession);
    // The offer says whether the bank would grant the member a credit card.
    this.storage.removeItem(BarclaysStorageKey.CHECKOUT_OFFER);
    // The conversation with the help stays in the window, even while its page is closed.
    forgetConversation();
    this.session.clearPassengerData();
  }

  private forgetPlans() {
    this.storage.removeItem(StorageKey.PastSearches);
    this.storage.removeItem(AppStorageKey.AvailabilityRequest);
    this.storage.removeItem(AppStorageKey.OutboundFlightKey);
    this.storage.removeItem(AppStorageKey.OutboundAgreedFare);
    this.storage.removeItem(HotelStorageKey.SELECTED_HOTEL);
    this.storage.removeItem(StorageKey.AppliedPromoCode);
    this.storage.removeItem(AppStorageKey.SelectedCompanions);
    removeSession(StorageKey.CommittedTrip);
    removeSession(AppStorageKey.TcOrderTrip);
  }
}
