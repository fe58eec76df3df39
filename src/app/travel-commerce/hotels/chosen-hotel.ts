import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { filter, map, merge, of, Subject, switchMap, take, tap, timeout } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import { journeyKeysOf } from '../../core/model/booking/booking-keys';
import { digitsOf } from '../../core/model/forms/field-rule';
import type { HotelBooker } from '../../core/model/hotels/hotel-booker';
import { differencesFrom, getDefaultBooker } from '../../core/model/hotels/hotel-booker';
import type { StoredHotel } from '../../core/model/hotels/hotel-record';
import { HotelStorageKey } from '../../core/model/hotels/hotel-search';
import { StoreService } from '../../core/state/store-service';
import { StorageService } from '../../platform/storage/storage-service';
import { ChosenExtras } from '../chosen-extras';
import { HotelProperty } from './hotel-property';
import type { HotelRoom } from './hotel-room';

/** A stored hotel, with the trip that its room was chosen for and what the traveller has changed in the booker's details. */
type KeptHotel = StoredHotel & { journeyKeys?: string; booker?: Partial<HotelBooker> | null };

const KEY = HotelStorageKey.SELECTED_HOTEL;
/** How long a stored room waits for its booking. */
const PATIENCE_MILLIS = 5000;

/** The room that the traveller has chosen for the booking in hand, and who will check in. */
@Injectable({ providedIn: 'root' })
export class ChosenHotel {
  private readonly store = inject(StoreService);
  private readonly storage = inject(StorageService);
  private readonly extras = inject(ChosenExtras);

  private readonly chosen = signal<HotelProperty | null>(null);
  readonly hotel = this.chosen.asReadonly();
  private readonly changed = new Subject<void>();
  /** Emits after every choice, new price, restore and removal. */
  readonly changed$ = this.changed.asObservable();

  private readonly booking = toSignal(this.store.bookingNullable$);
  private readonly guest = computed(() => getDefaultBooker(this.booking()));
  /** Only what differs from the guest, who may still be corrected or replaced. */
  private readonly namedBooker = signal<Partial<HotelBooker> | null>(null);
  readonly booker = computed((): HotelBooker => ({ ...this.guest(), ...this.namedBooker() }));

  private journeyKeys = '';
  /** Whether the traveller has chosen or removed a room since the start, which overrides whatever is stored on the device. */
  private isDeviceOutdated = false;

  constructor() {
    const { bookingReset$, tokenExpired$, commitUnderWay, booking$ } = this.store;
    // Keeps the room while the traveller pays, because it is booked after the flight.
    merge(bookingReset$, tokenExpired$.pipe(filter(() => !commitUnderWay.value))).subscribe(() => {
      this.clear();
      this.nameBooker(null);
    });
    booking$.subscribe((booking) => {
      const isOther = booking.journeys.length > 0 && journeyKeysOf(booking) !== this.journeyKeys;
      if (isOther && this.chosen() && !commitUnderWay.value) this.clear();
    });
  }

  /** Chooses the room at the one rate that it is offered at. */
  choose(hotel: HotelProperty, room: HotelRoom) {
    this.keep(hotel.selectRoom(room.atItsRate()));
  }

  clear() {
    this.storage.removeItem(KEY);
    this.show(null);
  }

  /** Restores the room chosen before the app was closed, if its trip is still being booked. Completes when that is known. */
  restore(): Observable<void> {
    if (this.isDeviceOutdated) return of(undefined);
    return this.storage.getItem<KeptHotel>(KEY).pipe(
      switchMap((kept) =>
        kept
          ? this.store.booking$.pipe(
              filter(({ journeys }) => journeys.length > 0),
              take(1),
              tap((booking) => this.takeUp(kept, booking)),
              // Without a booking the question stays open, and the next page asks again.
              timeout({ first: PATIENCE_MILLIS, with: () => of(null) }),
            )
          : of(null),
      ),
      map(() => undefined),
    );
  }

  nameBooker(booker: HotelBooker | null) {
    this.namedBooker.set(booker && differencesFrom(this.guest(), { ...booker, phone: digitsOf(booker.phone) }));
    const hotel = this.chosen();
    if (hotel) this.write(hotel);
  }

  private takeUp(kept: KeptHotel, booking: Booking) {
    if (this.isDeviceOutdated) return;
    const belongs = !booking.recordLocator && !!kept.journeyKeys && kept.journeyKeys === journeyKeysOf(booking);
    if (!belongs) return this.clear();
    this.namedBooker.update((named) => named ?? kept.booker ?? null);
    this.keep(HotelProperty.fromStorage(kept));
  }

  private keep(hotel: HotelProperty) {
    this.journeyKeys = journeyKeysOf(this.store.snapshot().booking);
    this.write(hotel);
    this.show(hotel);
  }

  private write(hotel: HotelProperty) {
    const kept: KeptHotel = { ...hotel.getValuesForStorage(), journeyKeys: this.journeyKeys, booker: this.namedBooker() };
    this.storage.setItem(KEY, kept);
  }

  private show(hotel: HotelProperty | null) {
    this.isDeviceOutdated = true;
    this.chosen.set(hotel);
    this.extras.hotel.set(hotel ?? undefined);
    this.changed.next();
  }
}
