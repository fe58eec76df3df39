import { inject, Injectable } from '@angular/core';
import type { Profile } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';

/** Remembers which of a member's companions, the member among them, fly on the trip that is looked at. */
@Injectable({ providedIn: 'root' })
export class SavedCompanionsService {
  private readonly store = inject(StoreService);
  private readonly storage = inject(StorageService);

  /** Kept apart from the companions of the next search, whom nobody has picked by looking at a trip. */
  storeSelectedCompanionsOnBooking(booking: Booking, companions: readonly Profile[] | null, key = AppStorageKey.AdjustSelectedCompanions) {
    const member = this.store.snapshot().user?.profile;
    const isGuest = ({ firstName, lastName }: Profile) =>
      booking.passengers.some(({ value: { name } }) => name?.first === firstName && name?.last === lastName);
    this.storage.setItem(key, [...(companions ?? []), ...(member ? [member] : [])].filter(isGuest));
  }
}
