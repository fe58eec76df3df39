import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, finalize, forkJoin, of, takeUntil } from 'rxjs';
import { BookingDataService } from '../../../core/booking/booking-data-service';
import { lateDialogs } from '../../../ui/modal/late-dialogs';
import { TripReceiptService } from '../../receipt/trip-receipt-service';
import { ManageTripService } from '../manage-trip-service';
import { newsOfTrip } from '../news-of-trip';
import { TripNotice } from '../trip-notice';
import { ReceiptRequests } from './receipt-requests';

/** Prints the receipt of the trip on this page, or opens the dialog that emails it. */
@Injectable()
export class TripReceipts {
  private readonly manage = inject(ManageTripService);
  private readonly requests = inject(ReceiptRequests);
  private readonly bookings = inject(BookingDataService);
  private readonly receipts = inject(TripReceiptService);
  private readonly notice = inject(TripNotice);
  private readonly open = lateDialogs({ share: () => import('./share-receipt-modal').then((file) => file.ShareReceiptModal) });
  private readonly lifetime = inject(DestroyRef);

  /** True until the receipt is ready to print. */
  readonly isPrinting = signal(false);

  showShareItineraryReceipt() {
    const recordLocator = this.manage.trip()?.recordLocator;
    if (recordLocator) void this.open('share', { title: 'shareReceiptModal', data: { recordLocator } });
  }

  /** The amounts come from the airline, and the flights above them from the page, so nothing is printed if those have changed since. */
  printReceipt() {
    const trip = this.manage.trip();
    if (!trip || this.isPrinting()) return;
    const { booking, stationInformation, retrieveBookingRequest } = trip;
    this.isPrinting.set(true);
    this.notice.takeBack();
    const now$ = this.bookings.readCommitted(retrieveBookingRequest).pipe(catchError(() => of(booking)));
    forkJoin([this.requests.readReceipt(retrieveBookingRequest), now$])
      .pipe(
        finalize(() => this.isPrinting.set(false)),
        // The browser's print dialog would cover the page to which the traveller has gone.
        takeUntil(this.manage.left$),
        takeUntilDestroyed(this.lifetime),
      )
      .subscribe({
        next: ([{ data }, now]) => {
          const news = newsOfTrip(booking, now);
          if (news) this.manage.showNews(news);
          else if (data) this.receipts.printReceiptFromApi(booking, stationInformation, data);
          else this.tellOfFailure();
        },
        error: (failure: unknown) => this.tellOfFailure(failure),
      });
  }

  private tellOfFailure(failure?: unknown) {
    this.notice.tell('Unable to print your receipt at this time.', { failure });
  }
}
