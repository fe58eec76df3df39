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
import { findGuest, paxNameOf } from './travel-info';

/** Where a save leads: to the hub, or to what is missing next. */
export type AfterSave = 'return' | 'continue';

/** What a save has to send, by the booking as the airline has it: in the guests' order, nothing for who has told the same before. */
export type WritesFor = (booking: Booking) => readonly Observable<unknown>[];

export interface SaveDetails {
  /** Whether the writes change the booking, so that it must be read anew; they do unless told otherwise. */
  changesBooking?: (booking: Booking) => boolean;
  /** Runs once what was written is read anew, before the page leads on. */
  saved?: () => void;
}

export interface TravelStepPage {
  /** Whose step it is, and of which journey. One page may serve one guest after the other: only this changes then. */
  readonly query: Signal<HubQueryParams>;
  /** Undefined until there is one. On the way out the page keeps the one that it had. */
  readonly booking: Signal<Booking | undefined>;
  readonly load: VisitLoad<Booking>;
  /** The save under way, until its outcome has led on. */
  readonly busy: Signal<AfterSave | null>;
  save(writesFor: WritesFor, then: AfterSave, details?: SaveDetails): void;
  goToHub(): void;
}

const NOT_SAVED = 'An error occurred while updating your Guest information. Please try again later.';

/** What the pages of the four steps share. Ask for it where the page is made. */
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
          // The same step of the next guest is the same page, and its buttons must work again.
          return hasLed && path() !== before;
        },
      });
    },
    goToHub,
  };
}
