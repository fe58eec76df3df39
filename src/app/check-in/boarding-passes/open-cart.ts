import { inject, Injectable, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { defer, filter, finalize, from, map, of, switchMap } from 'rxjs';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { NewTrip } from '../../core/booking/new-trip';
import { StoreService } from '../../core/state/store-service';
import { giveUpCars } from '../../travel-commerce/cars/give-up-cars';
import { ConfirmationModal } from '../../ui/modal/confirmation-modal';
import { DialogService } from '../../ui/modal/dialog-service';
import type { PassTrip } from '../saved-passes/saved-pass-rules';
import { journeyOfPasses } from '../saved-passes/saved-pass-rules';

/**
 * Protects the trip that the traveller was buying or changing when the connection dropped. The airline issues passes in the same session,
 * so loading them would discard the open trip.
 */
@Injectable()
export class OpenCart {
  private readonly store = inject(StoreService);
  private readonly resets = inject(BookingResetService);
  private readonly newTrip = inject(NewTrip);
  private readonly dialogs = inject(DialogService);
  private readonly injector = inject(Injector);
  private wasOpen = false;

  constructor() {
    this.store.bookingNullable$
      .pipe(
        filter((booking) => !booking),
        takeUntilDestroyed(),
      )
      .subscribe(() => (this.wasOpen = false));
  }

  /** A check-in opens its own passes with the trip in hand. A traveller who requests saved passes has come from elsewhere. */
  noteAtEntry(asksForSaved: boolean) {
    this.wasOpen = asksForSaved && this.store.inProtectedFlow;
  }

  isInTheWayOf(trip: PassTrip): boolean {
    const { booking } = this.store.snapshot();
    return !!booking && (this.wasOpen || !journeyOfPasses(trip, booking));
  }

  /** Whether the session is free for the passes. Asks the traveller only if an open trip would be lost. */
  makeWayFor(trip: PassTrip): Observable<boolean> {
    return defer(() => (this.isInTheWayOf(trip) ? this.ask() : of(true)));
  }

  private ask(): Observable<boolean> {
    const dialog = this.dialogs.open<boolean>(ConfirmationModal, {
      title: 'discardOpenTripModal',
      data: {
        title: 'Discard your open trip?',
        text: 'You haven’t finished the trip you were working on. Loading your boarding pass now will discard all unsaved progress.',
        confirmText: 'Keep My Trip',
        cancelText: 'Discard and Load',
        onConfirm: () => dialog.close(false),
        onCancel: () => dialog.close(true),
      },
    });
    return dialog.closed.pipe(
      switchMap((isGivenUp) => (isGivenUp ? this.giveUp() : of(false))),
      finalize(() => dialog.close()),
    );
  }

  private giveUp(): Observable<boolean> {
    const isNew = !this.store.bookingSubject.value?.recordLocator;
    const gone = this.resets.letGo();
    if (isNew) this.newTrip.end();
    return from(gone).pipe(
      switchMap(() => giveUpCars(this.injector)),
      map(() => true),
    );
  }
}
