import { inject, Injectable } from '@angular/core';
import type { Profile } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';

/** Saves which of a member's companions are on the current trip, including the member. */
@Injectable({ providedIn: 'root' })
export class SavedCompanionsService {
  private readonly store = inject(StoreService);
  private readonly storage = inject(StorageService);

  /** Stored separately from the companions for the next search, which looking at a trip must not change. */
  storeSelectedCompanionsOnBooking(booking: Booking, companions: readonly Profile[] | null, key = AppStorageKey.AdjustSelectedCompanions) {
    const member = this.store.snapshot().user?.profile;
    const isGuest = ({ firstName, lastName }: Profile) =>
      booking.passengers.some(({ value: { name } }) => name?.first === firstName && name?.last === lastName);
    this.storage.setItem(key, [...(companions ?? []), ...(member ? [member] : [])].filter(isGuest));
  }
}
