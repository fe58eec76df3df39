import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom, Subject } from 'rxjs';
import { failureMessage } from '../../platform/notifications/failure-message';
import { ApiErrorCode, ApiErrors } from '../model/api-errors';
import { openOutcome } from '../navigation/open-outcome';
import { OPEN_TRIP } from '../navigation/open-trip';
import { duringCommit } from '../state/during-commit';
import { StoreService } from '../state/store-service';
import type { BookingRequest } from './booking-data-service';
import { BookingResetService } from './booking-reset-service';

export const NOTHING_CHARGED = 'Nothing was charged.';
/** For a payment that was refused because somebody else had changed the trip. */
export const OUTDATED_AND_UNPAID = `${ApiErrors.ERROR_MAP[ApiErrorCode.BookingChanged].displayMessage} ${NOTHING_CHARGED}`;

/**
 * Opens a trip again when the session's copy of it is out of date. If somebody else has changed the trip, the airline refuses every further
 * commit of that copy, too.
 */
@Injectable({ providedIn: 'root' })
export class OutdatedTrip {
  private readonly resets = inject(BookingResetService);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly message = failureMessage();

  private readonly left = new Subject<void>();
  /** Emits when the trip has been opened anew. A change that was begun with the outdated one must not continue. */
  readonly left$ = this.left.asObservable();

  /** Releases the trip, and opens its page, which reads it again. */
  async openAnew({ recordLocator, lastName }: BookingRequest, openTrip = this.openTrip): Promise<boolean> {
    // With a booking in hand, opening the trip would ask whether to discard it. Until it is released, the traveller stays on the page.
    await firstValueFrom(duringCommit(this.store, () => this.resets.letGo()));
    const hasLeft = await openOutcome(this.router, () => openTrip({ recordLocator, lastName }));
    if (hasLeft) this.left.next();
    return hasLeft;
  }

  /** Does the same, and tells the traveller there what has become of the trip (`newsOf`). */
  async showNews(news: string, trip: BookingRequest): Promise<boolean> {
    const hasLeft = await this.openAnew(trip);
    this.message.tell(news);
    return hasLeft;
  }
}
