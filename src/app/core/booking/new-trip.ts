import { inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { StorageService } from '../../platform/storage/storage-service';

/**
 * Ends a new trip, which alone deletes what travellers have entered for it: guests, contact, promo code, points and credits. Dropping its
 * booking doesn't, because another flight may take its place, or the traveller may only look at a booked trip in between.
 */
@Injectable({ providedIn: 'root' })
export class NewTrip {
  private readonly storage = inject(StorageService);

  private readonly endedSubject = new Subject<void>();
  /** Emits once everything is deleted, for services that also keep some of it in memory. */
  readonly ended$ = this.endedSubject.asObservable();

  /** Call it after its booking is dropped. */
  end() {
    this.storage.removeAfter('new trip end');
    this.endedSubject.next();
  }
}
