import { InjectionToken } from '@angular/core';
import { lazily } from '../../platform/loading/lazily';

/** Loads the library that draws maps. It has 250 kB, so it loads only when a map is shown. */
export const MAP_LIBRARY = new InjectionToken('MAP_LIBRARY', { factory: () => () => lazily(() => import('maplibre-gl')) });
