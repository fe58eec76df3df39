import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { concatMap, map } from 'rxjs';
import { getAssistanceChanges, getBookedAssistance } from '../../booking/assistance/assistance-changes';
import { SpecialAssistanceService } from '../../booking/assistance/special-assistance-service';
import { BookingDataService, wholeBookingOf } from '../../core/booking/booking-data-service';
import type { Booking } from '../../core/model/booking/booking';
import { nextStep } from '../../core/navigation/flow';
import { FreeCommit } from '../../booking/free-commit/free-commit';

/** The page's words for whatever fails. */
export const NOT_SAVED = 'An error occurred while trying to save your changes. Please try again later.';

/** Writes the assistance for a booked trip, and knows where the traveller goes from there. */
@Injectable({ providedIn: 'root' })
export class EditBookingService {
  private readonly assistance = inject(SpecialAssistanceService);
  private readonly bookings = inject(BookingDataService);
  private readonly freeCommit = inject(FreeCommit);
  private readonly router = inject(Router);

  /** Delivers the booking with what the guests want. How much of a failed try has arrived, the airline knows: it is asked before, too. */
  save(): Observable<Booking> {
    return this.readBooking().pipe(
      concatMap((booking) => this.assistance.saveAssistanceSsrs(booking)),
      // Notes are written beside everything else: the last answer may be the older one.
      concatMap(() => this.readBooking()),
    );
  }

  /** Leads on from the saved booking. Whether another page shows then. */
  async handleSaveChanges(saved: Booking, committed: Booking): Promise<boolean> {
    const step = nextStep(this.router.url, { balanceDue: saved.breakdown?.balanceDue ?? 0 });
    if (typeof step === 'object') return this.router.navigate([step.route], { queryParamsHandling: 'preserve' });
    if (!this.hasChanges(saved, committed)) return this.freeCommit.leave(saved);
    const manifestComment = this.assistance.buildManifestComment(saved);
    return this.freeCommit.finish({ refused: NOT_SAVED, before: committed, manifestComment });
  }

  /** What was written stays a change until it is committed, also after a commit that failed and after a reload. */
  private hasChanges(saved: Booking, committed: Booking) {
    const changes = getAssistanceChanges(getBookedAssistance(committed), getBookedAssistance(saved));
    return Object.values(changes).some((ssrs: unknown[]) => ssrs.length > 0);
  }

  private readBooking(): Observable<Booking> {
    return this.bookings.getBookingFromState().pipe(map(wholeBookingOf));
  }
}
