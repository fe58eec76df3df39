import type { Signal } from '@angular/core';
import { computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { concat, ignoreElements, of, switchMap, tap } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import type { VisitLoad } from '../../ui/page/load-each-visit';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { ownWayBack } from '../../ui/page/own-way-back';
import { pageWrites } from '../../ui/page/page-writes';
import { HubBooking } from './hub-booking';
import { InternationalHubService } from './international-hub-service';
import type { HubQueryParams, TravelStep } from './travel-info';
import { findGuest, paxNameOf, STEP_NAMES } from './travel-info';

/** Where to go after a save: to the hub, or to the next missing step. */
export type AfterSave = 'return' | 'continue';

/**
 * The requests that a save sends, based on the airline's current booking: in the guests' order, and none for guests whose details haven't
 * changed.
 */
export type WritesFor = (booking: Booking) => readonly Observable<unknown>[];

export interface SaveDetails {
  /** Whether the writes change the booking, so that it must be read again. Defaults to true. */
  changesBooking?: (booking: Booking) => boolean;
  /** Runs after the changed booking has been read, before the next page opens. */
  saved?: () => void;
}

export interface TravelStepPage {
  readonly name: string;
  /** Whose step it is, and of which journey. When the same page serves the next guest, only this changes. */
  readonly query: Signal<HubQueryParams>;
  /** Undefined until there is one. The page keeps the last one while the traveller leaves. */
  readonly booking: Signal<Booking | undefined>;
  readonly load: VisitLoad<Booking>;
  /** The save in progress, until the next page has opened. */
  readonly busy: Signal<AfterSave | null>;
  save(writesFor: WritesFor, then: AfterSave, details?: SaveDetails): void;
  goToHub(): void;
}

const NOT_SAVED = 'An error occurred while updating your Guest information. Please try again later.';

/** Shared by the pages of the four steps. Call it while the page is being created. */
export function travelStep(step: TravelStep): TravelStepPage {
  const [hub, store, bookings, router] = [inject(InternationalHubService), inject(StoreService), inject(HubBooking), inject(Router)];
  const query = toSignal<HubQueryParams, HubQueryParams>(inject(ActivatedRoute).queryParams, { initialValue: {} });
  const load = loadEachVisit(() => bookings.read());
  const writes = pageWrites();
  const then = signal<AfterSave>('return');

  const save = (held: Booking, writesFor: WritesFor, { changesBooking, saved }: SaveDetails) =>
    bookings.readForWriting(held).pipe(
      switchMap((current) => {
        const all = writesFor(current).map((write) => write.pipe(ignoreElements()));
        if (all.length && (changesBooking?.(current) ?? true)) bookings.fallBehind(held);
        if (!bookings.isBehind(held)) return concat(...all, of(held));
        const { last } = paxNameOf(findGuest(held, query()).person);
        return concat(...all, bookings.readAnew(held, last).pipe(tap(saved)));
      }),
    );
  const goToHub = () => void hub.goToHub(query());
  ownWayBack(goToHub);
  const path = () => router.url.split(/[?#]/)[0];

  return {
    name: STEP_NAMES[step],
    query,
    booking: toSignal(store.booking$),
    load,
    busy: computed(() => (writes.isBusy() ? then() : null)),
    save(writesFor, next, details = {}) {
      const held = store.snapshot().booking;
      if (!held || writes.isBusy()) return;
      then.set(next);
      writes.run(save(held, writesFor, details), {
        failed: NOT_SAVED,
        done: async (saved) => {
          const before = path();
          const hasLed = await (next === 'return' ? hub.goToHub(query()) : hub.goToNextStep(step, saved, query()));
          // The next guest's step of the same kind is the same page, so its buttons must work again.
          return hasLed && path() !== before;
        },
      });
    },
    goToHub,
  };
}
