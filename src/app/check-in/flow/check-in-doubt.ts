import { inject, Injectable } from '@angular/core';
import { catchError, firstValueFrom, map, of, retry, takeUntil, tap, timer } from 'rxjs';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { BookingDataService, wholeBookingOf } from '../../core/booking/booking-data-service';
import type { Booking } from '../../core/model/booking/booking';
import { ErrorService } from '../../platform/errors/error-service';
import type { ToastReference } from '../../platform/notifications/notification-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';

const MSG_FINDING_OUT = 'The connection broke off. We’re finding out whether you’re checked in.';
/** The message when the booking couldn't be read either. */
export const MSG_IN_DOUBT = 'We don’t know yet whether you’re checked in. Please look at your trip again once you’re connected.';

const PAUSE_MILLIS = 3000;
const LONGEST_DOUBT_MILLIS = 60_000;

/** Finds out what became of a check-in whose answer was lost. */
@Injectable({ providedIn: 'root' })
export class CheckInDoubt {
  private readonly bookings = inject(BookingDataService);
  private readonly notifications = inject(NotificationService);
  private readonly errors = inject(ErrorService);

  /** Requests the booking until it arrives, for at most a minute. Resolves with null when it doesn't. */
  async settle(request: BookingRequest): Promise<Booking | null> {
    let notice: Promise<ToastReference> | undefined;
    const tell = () => (notice ??= this.notifications.showSticky(MSG_FINDING_OUT, { type: NotificationType.Info }));
    const read$ = this.bookings.retrieveBooking(request).pipe(
      map(wholeBookingOf),
      tap({ error: () => void tell() }),
      retry({ delay: PAUSE_MILLIS }),
      takeUntil(timer(LONGEST_DOUBT_MILLIS)),
      catchError((failure: unknown) => {
        this.errors.processError(failure);
        return of(null);
      }),
    );
    const booking = await firstValueFrom(read$, { defaultValue: null });
    this.notifications.dismiss(await notice);
    return booking;
  }
}
