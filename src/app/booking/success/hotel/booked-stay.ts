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
import type { Booking } from '../../../core/model/booking/booking';
import { ConfirmationErrorState } from '../../../core/model/hotels/hotel-search';
import { ExpediaService } from '../../../travel-commerce/hotels/expedia-service';
import type { HotelBooker } from '../../../travel-commerce/hotels/hotel-booker';
import type { StoredHotel } from '../../../travel-commerce/hotels/hotel-property';
import { HotelProperty } from '../../../travel-commerce/hotels/hotel-property';
import { DialogService } from '../../../ui/modal/dialog-service';
import { HotelConfirmationModal } from './hotel-confirmation-modal';

const POLLING_INTERVAL = 5000;
const TIMEOUT_DURATION = 90_000;
const MODAL_CLOSE_TIME = 5000;

interface KeptRoom {
  hotel: StoredHotel;
  booker: HotelBooker;
  isRefused: boolean;
  isLate: boolean;
}

/**
 * The hotel room bought with the trip, and whether the hotel has confirmed it. Provided by the page, because the hotel service clears the
 * room along with the paid trip.
 */
@Injectable()
export class BookedStay {
  private readonly expedia = inject(ExpediaService);
  private readonly committed = inject(CommittedBooking);
  private readonly dialogs = inject(DialogService);

  readonly hotel = signal<HotelProperty | null>(null);
  readonly booker = signal<HotelBooker | null>(null);
  /** Whether the room couldn't be booked, so that nothing was paid for it. */
  readonly isRefused = signal(false);
  /** Whether the hotel hasn't confirmed the room in time. It may still do so. */
  private readonly isLate = signal(false);
  /** Whether the flight is booked but the room isn't yet. */
  readonly isPending = computed(() => this.isRefused() || this.isLate());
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

  /** Takes the room over from the purchase before it is cleared. */
  takeOver() {
    const hotel = this.expedia.getSelectedHotelIfEnabled();
    this.show(hotel, hotel && this.expedia.bookerDetails, { isRefused: this.expedia.isBookingError(), isLate: false });
    if (hotel) this.keep();
  }

  /** Restores the room after a reload. */
  restore(trip: CommittedTrip | null) {
    const kept = trip?.room as KeptRoom | undefined;
    const state = { isRefused: !!kept?.isRefused, isLate: !!kept?.isLate };
    this.show(kept ? HotelProperty.fromStorage(kept.hotel) : null, kept?.booker ?? null, state);
  }

  /**
   * Asks the hotel for its confirmation, and repeats that every few seconds until it has confirmed. Asks only once if the traveller has
   * already waited in vain before a reload.
   */
  watch(booking: Booking) {
    if (this.hotel() && !this.isRefused()) this.watched.next(booking);
  }

  private show(hotel: HotelProperty | null, booker: HotelBooker | null, { isRefused, isLate }: Pick<KeptRoom, 'isRefused' | 'isLate'>) {
    this.watched.next(null);
    this.hotel.set(hotel);
    this.booker.set(booker);
    this.isRefused.set(isRefused);
    this.isLate.set(isLate);
    this.itineraryId.set(undefined);
    this.propertyConfirmationNumber.set(undefined);
  }

  private keep() {
    const { hotel, ...stay } = this.hotel()!.getValuesForStorage();
    // Storing the other rooms and pictures could fill the tab's storage.
    const shown = { ...hotel, roomsAvailable: [], images: [this.hotel()!.primaryImage] };
    const state = { isRefused: this.isRefused(), isLate: this.isLate() };
    this.committed.keepRoom({ hotel: { ...stay, hotel: shown }, booker: this.booker()!, ...state } satisfies KeptRoom);
  }

  private watchOver(booking: Booking): Observable<unknown> {
    return this.isConfirmed(booking).pipe(
      switchMap((isConfirmed) => {
        if (!this.isLate()) return isConfirmed ? EMPTY : this.poll(booking);
        if (isConfirmed) this.setLate(false);
        return EMPTY;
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
    if (!isConfirmed) this.setLate(true);
  }

  private setLate(isLate: boolean) {
    this.isLate.set(isLate);
    this.keep();
  }
}
