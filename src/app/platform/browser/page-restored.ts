import { filter, fromEvent } from 'rxjs';

/** Emits when the traveller goes back from another site, and the browser shows the app as it was instead of starting it anew. */
export const pageRestored = () => fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(filter(({ persisted }) => persisted));
