import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { concatMap, map } from 'rxjs';
import { getAssistanceChanges, getBookedAssistance } from '../../booking/assistance/assistance-changes';
import { SpecialAssistanceService } from '../../booking/assistance/special-assistance-service';
import { FreeCommit } from '../../booking/free-commit/free-commit';
import { BookingDataService, wholeBookingOf } from '../../core/booking/booking-data-service';
import type { Booking } from '../../core/model/booking/booking';
import { balancesOf, nextStep } from '../../core/navigation/flow';
import { bookingKinds, isWithAgency } from '../trip/booking-kinds';

/** The message for any failure on the page. */
export const NOT_SAVED = 'An error occurred while trying to save your changes. Please try again later.';

/**
 * Whether what is due is the price that the guests still owe to their travel agency. If the balance has changed, the session may have a
 * refused payment, which a commit would charge.
 */
function isLeftToAgency(saved: Booking, committed: Booking): boolean {
  const [now, before] = [balancesOf(saved), balancesOf(committed)];
  const isUnchanged = now.balanceDue === before.balanceDue && (now.pointsBalanceDue ?? 0) === (before.pointsBalanceDue ?? 0);
  return isUnchanged && isWithAgency({ booking: committed, ...bookingKinds(committed) });
}

/** Saves the assistance for a booked trip, and opens the next page. */
@Injectable({ providedIn: 'root' })
export class EditBookingService {
  private readonly assistance = inject(SpecialAssistanceService);
  private readonly bookings = inject(BookingDataService);
  private readonly freeCommit = inject(FreeCommit);
  private readonly router = inject(Router);

  /** Saves the guests' requests and emits the changed booking. Reads the booking first, because a failed try may have saved some. */
  save(): Observable<Booking> {
    return this.readBooking().pipe(
      concatMap((booking) => this.assistance.saveAssistanceSsrs(booking)),
      // Notes are saved in parallel with the rest, so the last answer may not be the latest booking.
      concatMap(() => this.readBooking()),
    );
  }

  /** Opens the next page for the saved booking. Resolves with whether that has succeeded. */
  async handleSaveChanges(saved: Booking, committed: Booking): Promise<boolean> {
    const isPaidLater = isLeftToAgency(saved, committed);
    const step = nextStep(this.router.url, balancesOf(saved));
    if (typeof step === 'object' && !isPaidLater) return this.router.navigate([step.route], { queryParamsHandling: 'preserve' });
    if (!this.hasChanges(saved, committed)) return this.freeCommit.leave(saved);
    const manifestComment = this.assistance.buildManifestComment(saved);
    return this.freeCommit.finish({ refused: NOT_SAVED, before: committed, manifestComment, isPaidLater });
  }

  /** Compares with the committed booking, so that saved requests still count as changes after a failed commit or a reload. */
  private hasChanges(saved: Booking, committed: Booking) {
    const changes = getAssistanceChanges(getBookedAssistance(committed), getBookedAssistance(saved));
    return Object.values(changes).some((ssrs: unknown[]) => ssrs.length > 0);
  }

  private readBooking(): Observable<Booking> {
    return this.bookings.getBookingFromState().pipe(map(wholeBookingOf));
  }
}
