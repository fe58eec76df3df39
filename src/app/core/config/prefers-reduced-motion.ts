import { InjectionToken } from '@angular/core';

/** Whether the traveller has set their device to reduce motion. */
export const PREFERS_REDUCED_MOTION = new InjectionToken<boolean>('PREFERS_REDUCED_MOTION', {
  providedIn: 'root',
  // Some web views don't support media queries.
  factory: () => 'matchMedia' in globalThis && matchMedia('(prefers-reduced-motion: reduce)').matches,
});
