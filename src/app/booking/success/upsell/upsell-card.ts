/*
 * Looks for one offer for a booking and shows it as a bundle card, a bag with its price, or a
 * general list of extras. The two inputs are joined into one signal, and each change of it starts
 * a new search that asks for a bundle upgrade first and for a bag only when there is none. While
 * the result is undefined a skeleton shows and the button is disabled; a result with neither offer
 * leads to the list. The card sells nothing itself: it emits the wanted bag or the wish to open
 * the trip.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { map, of, startWith, switchMap } from 'rxjs';
import type { Booking } from '../../../core/model/booking/booking';
import type { BundleCode } from '../../../core/model/booking/booking-codes';
import { isTravelProBooking } from '../../../core/model/booking/booking-predicates';
import { CHECKED_BAG_SSR_CODES, SsrCode } from '../../../core/model/booking/ssr-codes';
import { shortDollars } from '../../../core/model/money/whole-prices';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { IconSwitchHelper } from '../../../ui/icons/icon-switch-helper';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import type { BagOffer } from './bag-offer';
import { isBagMissing } from './bag-offer';
import { BundleUpsellCard } from './bundle-upsell-card';
import { BundleUpsellService } from './bundle-upsell-service';
import { UpsellService } from './upsell-service';

/**
 * The outcome of a finished search. A null bag means that nothing was found, which differs from a
 * missing Offer: { bag: null } shows the general list, undefined shows the skeleton.
 */
interface Offer {
  upgrade?: BundleCode;
  bag?: BagOffer | null;
}

/** Makes one further offer for the trip that has just been booked. */
@Component({
  selector: 'shared-upsell-card',
  imports: [BundleUpsellCard, ButtonsLoading, ButtonsSecondary, IconSwitchHelper, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (offer()?.upgrade; as code) {
      <shared-bundle-upsell-card [upgradeBundleCode]="code" (ctaClicked)="openTrip.emit()" />
    } @else if (offer()?.bag; as bag) {
      <section class="card text-start">
        <div class="flex items-start justify-between gap-4">
          <div>
            <h2 class="mb-1.5 text-[1.0625rem] leading-6">{{ bag.title }}</h2>
            <p class="text-sm text-pretty">{{ bag.body }}</p>
            <p class="mt-2 text-sm text-muted">
              <b class="font-heading text-xl font-semibold text-ink-navy">{{ shortDollars(bag.price) }}</b> one way
            </p>
          </div>
          <img class="size-21 shrink-0 large-letters:hidden" width="84" height="84" alt="" [src]="bag.imageSrc" />
        </div>
        <button
          type="button"
          sharedButtonsSecondary
          size="lg"
          class="mt-3 w-full"
          [sharedButtonsLoading]="isAdding()"
          (click)="bagWanted.emit(bag)"
        >
          Add to Booking
        </button>
      </section>
    } @else {
      <section class="card text-start">
        @if (offer() === undefined) {
          <div class="flex h-[142px] flex-col gap-3">
            <app-skeleton height="24px" width="220px" label="Loading an offer" />
            <app-skeleton height="48px" />
            <app-skeleton height="48px" />
          </div>
        } @else {
          <div class="flex items-start justify-between gap-4">
            <div>
              <h2 class="mb-1.5 text-[1.0625rem] leading-6">Elevate Your Experience</h2>
              <ul class="text-sm leading-7">
                @for (offer of offers(); track offer.label) {
                  <li class="flex items-center gap-2.5">
                    <span class="flex w-5 justify-center">
                      <shared-icon-switch-helper color="#0C4D9D" [iconName]="offer.icon" [width]="offer.size" [height]="offer.size" />
                    </span>
                    {{ offer.label }}
                  </li>
                }
              </ul>
            </div>
            <img class="size-21 shrink-0 large-letters:hidden" width="84" height="84" src="/assets/icons/UpsellElevate.svg" alt="" />
          </div>
        }
        <button
          type="button"
          sharedButtonsSecondary
          size="lg"
          class="mt-3 w-full"
          [disabled]="offer() === undefined"
          (click)="openTrip.emit()"
        >
          View Options in My Trips
        </button>
      </section>
    }
  `,
})
export class UpsellCard {
  private readonly upgrades = inject(BundleUpsellService);
  private readonly upsell = inject(UpsellService);

  readonly recordLocator = input.required<string>();
  /** Missing while the offer has to wait. */
  readonly booking = input<Booking | null>();

  /**
   * Set by the parent while it adds the bag, since the card can't see that work. It affects the
   * button of the bag offer only.
   */
  readonly isAdding = input(false);

  /**
   * Carries the whole offer, because UpsellService.addBag needs its ssrKey to sell exactly the bag
   * that was shown.
   */
  readonly bagWanted = output<BagOffer>();
  readonly openTrip = output();

  /**
   * Joined so that a change of either input restarts the search with a matching pair. The
   * switchMap below then drops the answer of the search before, which could belong to another
   * trip.
   */
  private readonly trip = computed(() => ({ recordLocator: this.recordLocator(), booking: this.booking() }));
  /** Undefined while loading. A member's upgrade takes precedence over a bag. */
  protected readonly offer = toSignal(
    toObservable(this.trip).pipe(
      switchMap(({ recordLocator, booking }) =>
        booking ? this.findOffer(recordLocator, booking).pipe(startWith(undefined)) : of(undefined),
      ),
    ),
  );

  /**
   * Templates reach only members of the class, so the imported function is exposed here.
   */
  protected readonly shortDollars = shortDollars;
  /** What can still be added in My Trips, without the bags that every guest has. */
  protected readonly offers = computed(() => {
    const booking = this.booking();
    // True as soon as one guest lacks one of the codes on one journey. If every guest has CB1 but
    // someone lacks CB2, 'Add checked bags' stays in the list. Without a booking nothing can be
    // ruled out, so both bag lines stay.
    const lacks = (codes: readonly SsrCode[]) => !booking || isBagMissing(booking, codes);
    return [
      ...(lacks([SsrCode.CarryOn]) ? [{ icon: 'personal-item-icon', size: 18, label: 'Add a carry-on' }] : []),
      ...(lacks(CHECKED_BAG_SSR_CODES) ? [{ icon: 'two-checked-bags-icon', size: 20, label: 'Add checked bags' }] : []),
      { icon: 'seat-velmar-icon', size: 20, label: 'Upgrade your seat' },
      { icon: 'plus-icon', size: 20, label: 'And more!' },
    ];
  });

  private findOffer(recordLocator: string, booking: Booking): Observable<Offer> {
    // These bookings skip the upgrade request altogether, but can still be offered a bag.
    const upgrade$ = isTravelProBooking(booking) ? of(null) : this.upgrades.getUpgradeBundleCode(recordLocator, booking);
    // The bag request starts only after the upgrade came back null, so a trip with an upgrade
    // causes no request for bags. Both services turn a failed request into null, and getBagOffer
    // also emits null when its visit ends without a value. Without that the offer would stay
    // undefined and the skeleton would never go away.
    return upgrade$.pipe(
      switchMap((upgrade) => (upgrade ? of({ upgrade }) : this.upsell.getBagOffer(booking).pipe(map((bag) => ({ bag }))))),
    );
  }
}
