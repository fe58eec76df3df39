import { inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, map, startWith, take, takeUntil, takeWhile } from 'rxjs';
import { leadsTo } from '../../core/navigation/flow';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { pageVisits } from './page-visits';
import { tripLeft } from './trip-left';

/** What the traveller has changed on the page since it was last saved. */
export interface UnsavedChanges {
  /** Asked when the traveller leaves the page. */
  exist: () => boolean;
  /** Drops them, if the page would otherwise show them again at the next visit. */
  drop?: () => void;
  /** What the traveller reads about them. Needed if other changes on the page count at once, because the trip doesn't stay as it was then. */
  notSaved?: string;
}

const NOT_SAVED = "Your last changes weren't saved, so your trip stays as it was.";
/** After a failure, the airline may still have received the changes, or a part of them. */
const MAYBE_NOT_SAVED = 'Your last changes may not have been saved. Please check your trip.';

/** Tells travellers who reach a later page that they haven't saved their changes to the page that calls this. */
export function unsavedChanges({ exist, drop, notSaved = NOT_SAVED }: UnsavedChanges) {
  const store = inject(StoreService);
  const router = inject(Router);
  const message = failureMessage();
  /** The page's address at the last visit. */
  let visited = '';
  /** Whether the last write has failed, until the traveller has been told what that means for the trip. */
  let hasFailed = false;
  pageVisits().entered$.subscribe(() => (visited = router.url));
  const isOn = (url: string) => url.split('?')[0] === visited.split('?')[0];

  return {
    /** Call this when a write begins. */
    begin() {
      hasFailed = false;
      message.close();
    },
    fail() {
      hasFailed = true;
    },
    /**
     * Call this when the traveller has left the page without saving. Going back to an earlier page says nothing, because the traveller still
     * passes this page, where the changes can be saved.
     */
    follow() {
      if (!exist() || !store.bookingSubject.value) return;
      router.events
        .pipe(
          filter((event) => event instanceof NavigationEnd),
          startWith(null),
          map(() => router.url),
          takeWhile((url) => !isOn(url)),
          filter((url) => leadsTo(visited, url)),
          take(1),
          takeUntil(tripLeft(store).pipe(filter(Boolean))),
        )
        .subscribe(() => {
          drop?.();
          message.tell(hasFailed ? MAYBE_NOT_SAVED : notSaved);
          hasFailed = false;
        });
    },
  };
}
