import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import {
  catchError,
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  finalize,
  interval,
  map,
  of,
  startWith,
  Subject,
  switchMap,
  takeLast,
  takeUntil,
  takeWhile,
  tap,
  timer,
} from 'rxjs';
import type { CommittedTrip } from '../../../core/booking/committed-booking';
import { CommittedBooking } from '../../../core/booking/committed-booking';
import type { PurchasedRoom } from '../../../core/booking/purchase-record';
import { priceIfBought } from '../../../core/booking/purchase-record';
import type { Booking } from '../../../core/model/booking/booking';
import { ConfirmationErrorState } from '../../../core/model/hotels/hotel-search';
import { StoreService } from '../../../core/state/store-service';
import { ExpediaService } from '../../../travel-commerce/hotels/expedia-service';
import { HotelProperty } from '../../../travel-commerce/hotels/hotel-property';
import { DialogService } from '../../../ui/modal/dialog-service';
import { HotelConfirmationModal } from './hotel-confirmation-modal';

const POLLING_INTERVAL = 5000;
const TIMEOUT_DURATION = 90_000;
const MODAL_CLOSE_TIME = 5000;

/** The hotel room that was ordered with the trip, and whether the hotel has confirmed it. */
@Injectable()
export class BookedStay {
  private readonly expedia = inject(ExpediaService);
  private readonly committed = inject(CommittedBooking);
  private readonly dialogs = inject(DialogService);
  private readonly store = inject(StoreService);

  private readonly room = signal<PurchasedRoom | undefined>(undefined);
  private readonly stay = computed(() => this.room()?.stay);
  readonly hotel = computed(() => {
    const stay = this.stay();
    return stay ? HotelProperty.fromStorage(stay.hotel) : null;
  });
  readonly booker = computed(() => this.stay()?.booker ?? null);
  /** In dollars; 0 unless the room was bought. */
  readonly paid = computed(() => priceIfBought(this.room()));
  /** Whether the room couldn't be booked, so that nothing was paid for it. */
  readonly isRefused = computed(() => this.room()?.state === 'refused');
  /** Whether the flight is booked but the room isn't yet. */
  readonly isPending = computed(() => this.isRefused() || !!this.room()?.isLate);
  readonly itineraryId = signal<string | undefined>(undefined);
  readonly propertyConfirmationNumber = signal<string | undefined>(undefined);
  private readonly state = signal(ConfirmationErrorState.Polling);

  private readonly watched = new Subject<Booking | null>();

  constructor() {
    this.watched
      .pipe(
        // The trip is shown more than once while it loads; a second request would open a second dialog.
        distinctUntilChanged((before, booking) => !before === !booking && before?.recordLocator === booking?.recordLocator),
        switchMap((booking) => (booking ? this.watchOver(booking) : EMPTY)),
        takeUntilDestroyed(inject(DestroyRef)),
      )
      .subscribe();
  }

  /** Shows the room of this trip, unless the traveller has only chosen it. */
  show(trip: CommittedTrip | null) {
    const room = trip?.purchase?.room;
    this.watched.next(null);
    this.room.set(room?.state === 'chosen' ? undefined : room);
    this.itineraryId.set(undefined);
    this.propertyConfirmationNumber.set(undefined);
  }

  /**
   * Asks the hotel for its confirmation, and repeats that every few seconds until it has confirmed. Asks only once if the traveller has
   * already waited in vain before a reload.
   */
  watch(booking: Booking) {
    if (!this.hotel() || this.isRefused()) return;
    if (this.store.authenticatedSubject.value !== false) this.watched.next(booking);
    // Without a login, the request would open the login page in place of the confirmation.
    else if (this.room()?.state === 'ordered') this.note({ isLate: true });
  }

  /** Stops asking when the traveller leaves the page, because the dialog would block the next one. `watch` begins again. */
  stopWatching() {
    this.watched.next(null);
  }

  private watchOver(booking: Booking): Observable<unknown> {
    return this.isConfirmed(booking).pipe(
      switchMap((isConfirmed) => {
        if (isConfirmed) this.note({ state: 'bought', isLate: false });
        return isConfirmed || this.room()?.isLate ? EMPTY : this.poll(booking);
      }),
    );
  }

  /** A failed request counts as not confirmed. */
  private isConfirmed(booking: Booking): Observable<boolean> {
    return this.expedia.checkBookingConfirmed(booking).pipe(
      tap(() => {
        this.itineraryId.set(this.expedia.itineraryId());
        this.propertyConfirmationNumber.set(this.expedia.propertyConfirmationNumber());
      }),
      catchError(() => of(false)),
    );
  }

  private poll(booking: Booking) {
    return defer(() => {
      this.state.set(ConfirmationErrorState.Polling);
      const email = booking.contacts?.find(({ value }) => value.contactTypeCode === 'P')?.value.emailAddress ?? this.booker()?.email ?? '';
      const dialog = this.dialogs.open(HotelConfirmationModal, {
        title: 'hotelConfirmationErrorModal',
        data: { email, state: this.state.asReadonly() },
      });
      return interval(POLLING_INTERVAL).pipe(
        switchMap(() => this.isConfirmed(booking)),
        startWith(false),
        takeWhile((isConfirmed) => !isConfirmed, true),
        takeUntil(timer(TIMEOUT_DURATION)),
        takeLast(1),
        tap((isConfirmed) => this.end(isConfirmed)),
        filter(Boolean),
        switchMap(() => timer(MODAL_CLOSE_TIME)),
        map(() => dialog.close()),
        // Closes the dialog if the request is cancelled, because the traveller couldn't close it.
        finalize(() => {
          if (this.state() === ConfirmationErrorState.Polling) dialog.close();
        }),
      );
    });
  }

  private end(isConfirmed: boolean) {
    this.state.set(isConfirmed ? ConfirmationErrorState.Success : ConfirmationErrorState.Failed);
    this.note(isConfirmed ? { state: 'bought' } : { isLate: true });
  }

  private note(known: Partial<PurchasedRoom>) {
    const room = { ...this.room()!, ...known };
    this.room.set(room);
    this.committed.keepRoom(room);
  }
}
