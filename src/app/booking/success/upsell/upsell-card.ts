import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { of, startWith, switchMap } from 'rxjs';
import type { Booking } from '../../../core/model/booking/booking';
import { isTravelProBooking } from '../../../core/model/booking/booking-predicates';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { IconSwitchHelper } from '../../../ui/icons/icon-switch-helper';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import { BundleUpsellCard } from './bundle-upsell-card';
import { BundleUpsellService } from './bundle-upsell-service';

/** Offers one more thing for the trip that was just booked. */
@Component({
  selector: 'shared-upsell-card',
  imports: [BundleUpsellCard, ButtonsPrimary, IconSwitchHelper, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (upgradeBundleCode(); as code) {
      <shared-bundle-upsell-card [upgradeBundleCode]="code" (ctaClicked)="openTrip.emit()" />
    } @else {
      <section class="card text-start">
        @if (upgradeBundleCode() === undefined) {
          <div class="flex h-[142px] flex-col gap-3">
            <app-skeleton height="24px" width="220px" label="Loading an offer" />
            <app-skeleton height="48px" />
            <app-skeleton height="48px" />
          </div>
        } @else {
          <div class="flex items-start justify-between gap-4">
            <div>
              <h2 class="mb-1.5 text-[17px] leading-6">Elevate Your Experience</h2>
              <ul class="text-sm leading-7">
                @for (offer of offers; track offer.label) {
                  <li class="flex items-center gap-2.5">
                    <span class="flex w-5 justify-center">
                      <shared-icon-switch-helper color="#0C4D9D" [iconName]="offer.icon" [width]="offer.size" [height]="offer.size" />
                    </span>
                    {{ offer.label }}
                  </li>
                }
              </ul>
            </div>
            <img class="size-21 shrink-0" width="84" height="84" src="/assets/icons/UpsellElevate.svg" alt="" />
          </div>
        }
        <button
          type="button"
          sharedButtonsPrimary
          size="lg"
          class="mt-3 w-full"
          [disabled]="upgradeBundleCode() === undefined"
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

  readonly recordLocator = input.required<string>();
  /** Nothing while the offer must wait. */
  readonly booking = input<Booking | null>();

  /** The traveller wants to see what can be done with the trip. */
  readonly openTrip = output();

  private readonly trip = computed(() => ({ recordLocator: this.recordLocator(), booking: this.booking() }));
  /** Undefined while it is asked for; null when there is no upgrade to offer. */
  protected readonly upgradeBundleCode = toSignal(
    toObservable(this.trip).pipe(
      switchMap(({ recordLocator, booking }) => {
        if (!booking) return of(undefined);
        if (isTravelProBooking(booking)) return of(null);
        return this.upgrades.getUpgradeBundleCode(recordLocator, booking).pipe(startWith(undefined));
      }),
    ),
  );

  protected readonly offers = [
    { icon: 'personal-item-icon', size: 18, label: 'Add a carry-on' },
    { icon: 'two-checked-bags-icon', size: 20, label: 'Add checked bags' },
    { icon: 'seat-velmar-icon', size: 20, label: 'Upgrade your seat' },
    { icon: 'plus-icon', size: 20, label: 'And more!' },
  ];
}
