import { computed, inject, Injectable, linkedSignal, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, defer, filter, finalize, map, of, shareReplay, switchMap, take, tap, timeout } from 'rxjs';
import { dataOf } from '../../core/api/failure';
import { BookingDataService } from '../../core/booking/booking-data-service';
import type { Booking } from '../../core/model/booking/booking';
import { FeatureFlag } from '../../core/model/feature-flag';
import type { CardType } from '../../core/model/forms/card-types';
import type { HotelBooker } from '../../core/model/hotels/hotel-booker';
import type { HotelBookingDetails, PriceCheckAnswer } from '../../core/model/hotels/hotel-record';
import { ConfirmationErrorState } from '../../core/model/hotels/hotel-search';
import type { PaymentInfo } from '../../core/model/payment/payment-info';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { isOutcomeOpen } from '../api/open-outcome';
import { mapPaymentOptions } from './card-brands';
import { ChosenHotel } from './chosen-hotel';
import { ExpediaApiService } from './expedia-api-service';
import type { HotelProperty } from './hotel-property';
import type { HotelConfirmation } from './hotel-requests';
import type { HotelRoom } from './hotel-room';
import type { PriceCheckResult } from './price-check';
import { bookingLinkOf, readPriceCheck } from './price-check';

/** The outcome of booking the room after the flight was paid for. */
export type HotelBookingResult = { recordLocatorLink: string; confirmationNumber: string } | { error: true; message: string };

const FLAG_PATIENCE_MILLIS = 1000;

const failed = (message: string): HotelBookingResult => ({ error: true, message });

/** Sells the chosen hotel room with the flight: checks its price, and books it once the flight is paid for. */
@Injectable({ providedIn: 'root' })
export class ExpediaService {
  private readonly api = inject(ExpediaApiService);
  private readonly chosen = inject(ChosenHotel);
  private readonly bookings = inject(BookingDataService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);

  /** Whether hotels are sold. Once on, it stays on, so that nobody loses a room in the middle of a purchase. */
  readonly hotelsFF = linkedSignal<boolean, boolean>({
    source: inject(FeatureFlagService).isEnabledSignal(FeatureFlag.HotelsMain),
    computation: (isOn, before) => isOn || !!before?.value,
  });
  /** After a reload the flags may come a little later than the page. */
  private readonly areHotelsSold$ = toObservable(this.hotelsFF).pipe(
    filter(Boolean),
    take(1),
    timeout({ first: FLAG_PATIENCE_MILLIS, with: () => of(false) }),
    shareReplay(1),
  );

  readonly selectedHotel = this.chosen.hotel;
  /** Emits after every choice, new price, restore and removal. */
  readonly selectedHotelChanged$ = this.chosen.changed$;
  readonly isHotelSelected = computed(() => !!this.selectedHotel());
  /** The link that books the room, which a price check returns. */
  readonly bookingLink = signal<string | undefined>(undefined);
  /** The cards that the hotel accepts, once known. */
  readonly paymentOptions = signal<readonly CardType[] | undefined>(undefined);
  readonly paymentProcessingCountry = signal<string | undefined>(undefined);
  readonly isLoadingPriceCheck = signal(false);

  /** True when the flight is booked, but the room isn't. */
  readonly isBookingError = signal(false);
  readonly itineraryId = signal<string | undefined>(undefined);
  readonly propertyConfirmationNumber = signal<string | undefined>(undefined);
  readonly confirmationErrorModalState = signal(ConfirmationErrorState.Polling);
  readonly isLoadingRetrieve = signal(false);
  /** The booking that the room was requested with. The store may have missed its commit. */
  private committed?: Booking;

  constructor() {
    this.selectedHotelChanged$.subscribe(() => this.forgetOffer());
  }

  /** Restores the room chosen before a restart. Completes when it is known whether there is one, after a few seconds at most. */
  initSelectedHotel(): Observable<void> {
    return defer(() => (this.hotelsFF() ? of(true) : this.areHotelsSold$)).pipe(
      switchMap((areSold) => (areSold ? this.chosen.restore() : of(undefined))),
    );
  }

  hasSelectedHotel() {
    return this.hotelsFF() && this.isHotelSelected();
  }

  getSelectedHotelIfEnabled() {
    return this.hasSelectedHotel() ? this.selectedHotel() : null;
  }

  selectHotelAndRoom(hotel: HotelProperty, room: HotelRoom) {
    this.chosen.choose(hotel, room);
  }

  clearSelectedHotel() {
    this.chosen.clear();
  }

  /** Who will check in at the hotel: the first adult of the trip, until the traveller names somebody else. */
  get bookerDetails(): HotelBooker {
    return this.chosen.booker();
  }

  set bookerDetails(booker: HotelBooker | null) {
    this.chosen.nameBooker(booker);
  }

  /** Checks whether the chosen room is still available at its price. */
  checkPrice(link: string): Observable<PriceCheckResult> {
    return defer(() => {
      const hotel = this.selectedHotel();
      this.isLoadingPriceCheck.set(true);
      return this.api.fetchPriceCheck(link, hotel?.occupancy ?? { adultCount: 1, childrenAges: [] }).pipe(
        map((answer) => readPriceCheck(answer, hotel?.selectedRoom)),
        tap((result) => {
          // The traveller may have chosen another room in the meantime.
          if (result.isAvailable && this.selectedHotel() === hotel) this.bookingLink.set(result.bookingLink);
        }),
        finalize(() => this.isLoadingPriceCheck.set(false)),
      );
    });
  }

  /** Accepts the new price from a price check. */
  updateWithPriceCheckData(answer: PriceCheckAnswer) {
    const hotel = this.selectedHotel();
    const room = hotel?.selectedRoom;
    if (!room?.occupancyPricing || !answer.occupancy_pricing) return;
    this.chosen.choose(hotel!, room.atPrice(answer.occupancy_pricing));
    // Choosing the room has cleared the old link.
    this.bookingLink.set(bookingLinkOf(answer));
  }

  /** The cards that the hotel accepts. */
  getPaymentOptions(room: HotelRoom): Observable<readonly CardType[]> {
    return defer(() => {
      const known = this.paymentOptions();
      if (known) return of(known);
      const hotel = this.selectedHotel();
      return this.api.fetchPaymentOptions(room.rate?.links?.payment_options?.href ?? '').pipe(
        map(({ valid_card_options: options, processing_country: country }) => {
          const cards = mapPaymentOptions(options ?? [], (brand) => this.errors.processError(new Error('Unknown card brand'), { brand }));
          if (this.selectedHotel() === hotel) {
            this.paymentProcessingCountry.set(country ?? undefined);
            this.paymentOptions.set(cards);
          }
          return cards;
        }),
      );
    });
  }

  /**
   * Books the chosen room after the flight, which was paid for under `recordLocator`. Never fails: `isBookingError` is set when there is no
   * room. If the answer is lost, `checkBookingConfirmed` finds out.
   */
  bookHotel(payment: PaymentInfo, recordLocator: string): Observable<HotelBookingResult> {
    return defer(() => {
      const hotel = this.getSelectedHotelIfEnabled();
      if (!hotel) return of(failed('No hotel selected to book.'));
      const [link, booker] = [this.bookingLink(), this.bookerDetails];
      return this.readCommitted(recordLocator).pipe(
        switchMap((booking) => {
          if (!link || !booking?.bookingKey) throw new Error(`The hotel room can't be booked without a ${link ? 'booking' : 'link'}`);
          this.committed = booking;
          return this.api.book(link, booking, payment, booker).pipe(
            switchMap(({ bookingRetrievalUrl, expediaConfirmationNumber }) => {
              if (!bookingRetrievalUrl || !expediaConfirmationNumber) throw new Error('The hotel partner has confirmed no room');
              return this.recordBooking({ bookingRetrievalUrl, expediaConfirmationNumber }, booking, hotel, booker);
            }),
          );
        }),
        catchError((failure: unknown) => {
          this.errors.processError(failure);
          if (!isOutcomeOpen(failure)) this.isBookingError.set(true);
          return of(failed('Failed to book the hotel.'));
        }),
      );
    });
  }

  /** Asks once whether the hotel has confirmed the room. */
  checkBookingConfirmed(booking?: Booking | null): Observable<boolean> {
    return defer(() => {
      const asked = booking ?? this.committed ?? this.store.snapshot().booking;
      if (!asked) throw new Error('There is no booking whose hotel could be confirmed');
      return this.getBookingStatus(asked);
    }).pipe(
      map((status) => {
        this.itineraryId.set(status.itinerary_id ?? undefined);
        this.propertyConfirmationNumber.set(status.property_confirmation_number ?? undefined);
        return !!status.expedia_confirmed;
      }),
    );
  }

  getBookingStatus(booking: Booking) {
    return this.api.getBookingStatus(booking);
  }

  /** The hotel booked with a trip; null when there is none. */
  getBookingDetails(bookingKey: string): Observable<HotelBookingDetails> {
    return defer(() => {
      this.isLoadingRetrieve.set(true);
      return this.api.getBookingDetails(bookingKey).pipe(finalize(() => this.isLoadingRetrieve.set(false)));
    });
  }

  /** A booking gets its key at the commit. If the store has missed that, reads the booking again. */
  private readCommitted(recordLocator: string): Observable<Booking | null> {
    const { booking } = this.store.snapshot();
    if (booking?.bookingKey && booking.recordLocator === recordLocator) return of(booking);
    const lastName = booking?.passengers[0]?.value.name?.last ?? '';
    return this.bookings.getBooking({ recordLocator, lastName }).pipe(
      map((reply) => dataOf(reply).booking ?? null),
      catchError(() => of(null)),
    );
  }

  /** The room is booked even if recording it fails. */
  private recordBooking(confirmation: HotelConfirmation, booking: Booking, hotel: HotelProperty, booker: HotelBooker) {
    const { bookingRetrievalUrl: recordLocatorLink, expediaConfirmationNumber: confirmationNumber } = confirmation;
    return this.api.recordBooking(confirmation, booking, hotel, booker).pipe(
      map((): HotelBookingResult => ({ recordLocatorLink, confirmationNumber })),
      catchError(() => of(failed('Failed to record the booking.'))),
    );
  }

  /** Link, cards and outcome belong to one room at one price. */
  private forgetOffer() {
    this.bookingLink.set(undefined);
    this.paymentOptions.set(undefined);
    this.paymentProcessingCountry.set(undefined);
    this.isBookingError.set(false);
    this.itineraryId.set(undefined);
    this.propertyConfirmationNumber.set(undefined);
    this.confirmationErrorModalState.set(ConfirmationErrorState.Polling);
    this.committed = undefined;
  }
}
