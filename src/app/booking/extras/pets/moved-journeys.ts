import { Injectable, signal } from '@angular/core';

/** The journeys to which guests were moved with all that they had: their pets have places there already. */
@Injectable({ providedIn: 'root' })
export class MovedJourneys {
  readonly keys = signal<readonly string[]>([]);
}
