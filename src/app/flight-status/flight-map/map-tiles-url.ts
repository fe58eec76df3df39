/*
 * Resolves `/tiles` against the document's base address, which gives an absolute URL.
 */
import { InjectionToken } from '@angular/core';

export const MAP_TILES_URL = new InjectionToken('MAP_TILES_URL', { factory: () => new URL('/tiles', document.baseURI).href });
