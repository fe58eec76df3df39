import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { distinctUntilChanged, filter, map } from 'rxjs';
import { ReadAge } from '../../platform/loading/read-age';
import { HOUR } from '../model/time/time-lengths';
import { MobileBookingRoutes, MobileOtherRoutes, MobileProfileRoutes } from '../navigation/routes';
import { StoreService } from '../state/store-service';
import { LoyaltyService } from './loyalty-service';
import { PersonReader } from './person-reader';

/**
 * Reads the parts of the account that could not be read before, as soon as the traveller opens home, a booking page, a payment page or the
 * account. Also reads again what the member may have changed elsewhere: the stored cards, and whether they hold the airline's own one.
 */
@Injectable({ providedIn: 'root' })
export class AccountRecovery {
  private readonly store = inject(StoreService);
  private readonly loyalty = inject(LoyaltyService);
  private readonly person = inject(PersonReader);
  private readonly lastReads = { person: new ReadAge(HOUR), cardMembership: new ReadAge(HOUR) };

  constructor() {
    for (const part of ['person', 'cardMembership'] as const)
      this.store.accountKnowledgeSubject
        .pipe(
          map((knowledge) => knowledge[part]),
          distinctUntilChanged(),
          filter((knowledge) => knowledge === 'known'),
        )
        .subscribe(() => this.lastReads[part].renew());
  }

  openPage(path: string) {
    // Without a login, each request would open the login page. During a commit, the chosen card stays as it is.
    if (!this.store.authenticatedSubject.value || this.store.commitUnderWay.value) return;
    const isPayment = path.endsWith('/payment');
    const isBooking = path.startsWith(MobileBookingRoutes.Base) && !isPayment;
    if (!isPayment && !isBooking && !path.startsWith(MobileOtherRoutes.Home) && !path.startsWith(MobileProfileRoutes.Profile)) return;
    const { person, cardMembership, level, points } = this.store.accountKnowledgeSubject.value;
    const reads: (Observable<unknown> | false)[] = [
      person === 'failed' && this.person.known(),
      person === 'known' && this.isDue('person') && this.person.read(),
      (cardMembership === 'failed' || (cardMembership === 'known' && this.isDue('cardMembership'))) && this.loyalty.getActiveSubprograms(),
      level === 'failed' && this.loyalty.getLoyaltyTier(),
      // All other pages read the points at each visit, and so does every page that uses the credits.
      points === 'failed' && isBooking && this.loyalty.getRedeemablePoints(),
    ];
    for (const read of reads) if (read) read.subscribe({ error: () => undefined });
  }

  /** Whether it is time to read a known part again. Counts as read from then on, because a failure is noted and makes up for it. */
  private isDue(part: keyof typeof this.lastReads) {
    const isDue = this.lastReads[part].isTooOld();
    if (isDue) this.lastReads[part].renew();
    return isDue;
  }
}
