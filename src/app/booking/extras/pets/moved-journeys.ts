import { Injectable, signal } from '@angular/core';

/** Journeys to which guests were moved along with all their extras, so their pets already have places there. */
@Injectable({ providedIn: 'root' })
export class MovedJourneys {
  readonly keys = signal<readonly string[]>([]);
}
