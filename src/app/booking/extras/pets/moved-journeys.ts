import { inject, Injectable, signal } from '@angular/core';
import { StoreService } from '../../../core/state/store-service';

/** Journeys of the trip in hand to which guests were moved along with all their extras, so their pets already have places there. */
@Injectable({ providedIn: 'root' })
export class MovedJourneys {
  readonly keys = signal<readonly string[]>([]);

  constructor() {
    inject(StoreService).bookingReset$.subscribe(() => this.keys.set([]));
  }
}
