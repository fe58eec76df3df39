import { inject, Injectable, Injector } from '@angular/core';
import type { Booking } from '../../core/model/booking/booking';
import { ErrorService } from '../../platform/errors/error-service';
import { lazily } from '../../platform/loading/lazily';
import { failureMessage } from '../../platform/notifications/failure-message';
import { MSG_UNABLE_TO_CHECKIN } from './unable-to-check-in';

/** Checks guests in from pages shared with other flows. Loads the check-in's script only when it is needed. */
@Injectable({ providedIn: 'root' })
export class LateCheckIn {
  private readonly injector = inject(Injector);
  private readonly message = failureMessage();
  private readonly errors = inject(ErrorService);

  /**
   * Commits the changes made on the way, and checks the guests in. Resolves with false when the page stays open, after telling the
   * traveller why.
   */
  async checkIn(): Promise<boolean> {
    return (await this.service())?.checkInPassengersWithCommitCheck() ?? false;
  }

  /** The same for a booking that a payment has just committed. `url` is the address of the page on which the traveller paid. */
  async checkInPaid(booking: Booking | null, url: string): Promise<boolean> {
    return (await this.service())?.checkInPassengers(booking, url) ?? false;
  }

  /** For a payment that was refused because somebody else had changed the trip. Opens the boarding passes or the trip. */
  async leadOnUnpaid(booking: Booking | null, url: string): Promise<boolean> {
    return (await this.service())?.leadOnUnpaid(booking, url) ?? false;
  }

  private async service() {
    this.message.close();
    try {
      const { CheckInService } = await lazily(() => import('./check-in-service'));
      return this.injector.get(CheckInService);
    } catch (failure) {
      this.errors.processError(failure);
      this.message.tell(MSG_UNABLE_TO_CHECKIN, { failure });
      return null;
    }
  }
}
