import { InjectionToken } from '@angular/core';

/** Whether the traveller asked their device for less motion. */
export const PREFERS_REDUCED_MOTION = new InjectionToken<boolean>('PREFERS_REDUCED_MOTION', {
  providedIn: 'root',
  // Some web views know no media queries.
  factory: () => 'matchMedia' in globalThis && matchMedia('(prefers-reduced-motion: reduce)').matches,
});
