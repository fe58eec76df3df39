import { InjectionToken } from '@angular/core';
import { lazily } from '../../platform/loading/lazily';

/** Brings the library that draws maps: 250 kB, for which nobody waits who sees none. */
export const MAP_LIBRARY = new InjectionToken('MAP_LIBRARY', { factory: () => () => lazily(() => import('maplibre-gl')) });
