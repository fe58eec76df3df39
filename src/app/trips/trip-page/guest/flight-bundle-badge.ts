/*
 * Finds the name for a guest's fare or bundle and shows it as a badge. A text that guestBundleText
 * knows is shown at once; otherwise the badge waits for the airline's resources and looks the
 * product class up there. While it waits, a skeleton takes its place.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { of, timeout } from 'rxjs';
import { BundleCode, ProductClass } from '../../../core/model/booking/booking-codes';
import { StoreService } from '../../../core/state/store-service';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import { guestBundleText } from './guest-bundle-text';
import { MobileClickTooltip } from './mobile-click-tooltip';

/** How long, in milliseconds, the badge waits for the airline's list of names. */
const NAMES_LIMIT = 5000;

/** Shows the name of a guest's fare or bundle on a journey. */
@Component({
  selector: 'shared-flight-bundle-badge',
  imports: [MobileClickTooltip, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'relative inline-flex shrink-0' },
  template: `
    @if (badgeText(); as text) {
      <span
        class="badgeElement inline-block max-w-[12.5em] truncate rounded-full bg-tint px-2.5 text-xs leading-6 font-semibold text-navy max-[21.5rem]:max-w-[10.4em]"
        [title]="text"
        >{{ text }}</span
      >
      <shared-mobile-click-tooltip elementClass="badgeElement" [textContent]="text" />
    } @else {
      <app-skeleton width="50px" height="12px" label="Loading the fare's name" />
    }
  `,
})
export class FlightBundleBadge {
  readonly productClass = input<string>(ProductClass.G);
  /**
   * The default applies only if the parent binds nothing. A bound null stays null.
   */
  readonly bundleCode = input<string | null | undefined>(BundleCode.QIRA);

  /**
   * Undefined while the list is awaited, null once the time is up. The limit holds for the first
   * value only, and after it has passed, a late list is no longer picked up.
   */
  private readonly resources = toSignal(inject(StoreService).primaryResources$.pipe(timeout({ first: NAMES_LIMIT, with: () => of(null) })));
  protected readonly badgeText = computed(() => {
    const text = guestBundleText(this.productClass(), this.bundleCode());
    const resources = this.resources();
    // Returning the empty text while the list is undefined keeps the skeleton on show.
    if (text || resources === undefined) return text;
    const known = resources?.productClasses.values.find(({ productClassCode }) => productClassCode === this.productClass());
    // Covers a missing list, an unknown class and an empty name: class "XY" then reads "Fare: XY".
    return known?.name || `Fare: ${this.productClass()}`;
  });
}
