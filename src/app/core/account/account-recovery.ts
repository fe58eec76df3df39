import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { MobileBookingRoutes, MobileOtherRoutes, MobileProfileRoutes } from '../navigation/routes';
import { StoreService } from '../state/store-service';
import { LoyaltyService } from './loyalty-service';
import { PersonReader } from './person-reader';

/**
 * Reads the parts of the account that could not be read before, as soon as the traveller opens home, a booking page, a payment page or the
 * account.
 */
@Injectable({ providedIn: 'root' })
export class AccountRecovery {
  private readonly store = inject(StoreService);
  private readonly loyalty = inject(LoyaltyService);
  private readonly person = inject(PersonReader);

  openPage(path: string) {
    // Without a login, each request would open the login page.
    if (!this.store.authenticatedSubject.value) return;
    const isPayment = path.endsWith('/payment');
    const isBooking = path.startsWith(MobileBookingRoutes.Base) && !isPayment;
    if (!isPayment && !isBooking && !path.startsWith(MobileOtherRoutes.Home) && !path.startsWith(MobileProfileRoutes.Profile)) return;
    const { person, cardMembership, level, points } = this.store.accountKnowledgeSubject.value;
    const reads: (Observable<unknown> | false)[] = [
      person === 'failed' && this.person.known(),
      cardMembership === 'failed' && this.loyalty.getActiveSubprograms(),
      level === 'failed' && this.loyalty.getLoyaltyTier(),
      // All other pages read the points at each visit, and so does every page that uses the credits.
      points === 'failed' && isBooking && this.loyalty.getRedeemablePoints(),
    ];
    for (const read of reads) if (read) read.subscribe({ error: () => undefined });
  }
}
