import { inject, Injectable } from '@angular/core';
import { filter, first, map, withLatestFrom } from 'rxjs';
import { hasEnteredGuests } from '../../booking/passengers/guest-drafts';
import { lastSentCommit } from '../../core/booking/last-sent-commit';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { SessionLife } from '../../core/session/session-life';
import { StoreService } from '../../core/state/store-service';
import { NotificationType } from '../../platform/notifications/notification-service';
import { tripMessage } from '../../platform/notifications/trip-message';

/** Tells travellers to enter their guests again if a login has ended that they didn't end in this tab. */
@Injectable({ providedIn: 'root' })
export class LostGuests {
  private readonly store = inject(StoreService);
  private readonly life = inject(SessionLife);
  private readonly tellOfTrip = tripMessage();

  /** Emits as the login ends, because the member, the trip and the guests are gone right afterwards. */
  private readonly isLosingGuests$ = this.store.authenticated$.pipe(
    filter((isSignedIn) => isSignedIn === false),
    map(() => this.isLosingGuests()),
  );

  followRefusals() {
    const isRefused$ = this.store.onLogOut$.pipe(filter((why) => why === 'refused'));
    isRefused$.pipe(withLatestFrom(this.isLosingGuests$)).subscribe(([, isLosing]) => isLosing && this.tell('Your login has ended.'));
  }

  /** The traveller has logged out in another tab, and is about to be logged out in this one. */
  expectLogOut() {
    this.isLosingGuests$.pipe(first()).subscribe((isLosing) => isLosing && this.tell('You logged out in another tab.'));
  }

  private isLosingGuests() {
    // Travellers with a trip in hand are told that their session has ended.
    return !this.life.hasTrip && !haveGuestsPaid() && hasEnteredGuests(this.store.snapshot().user?.profile.id);
  }

  private tell(reason: string) {
    void this.tellOfTrip(`${reason} Please enter your guests again.`, NotificationType.Warning);
  }
}

/**
 * Whether the entered guests have just bought their trip, whose confirmation is about to open. A traveller who has paid for a booked trip's
 * change entered them for another trip.
 */
function haveGuestsPaid() {
  const sent = lastSentCommit();
  return !!sent?.isConfirmed && !sent.isEnded && sent.url.startsWith(MobileBookingRoutes.Payment);
}
