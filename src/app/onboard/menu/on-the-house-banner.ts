/*
 * Shows the free drinks next to a credit for the coffee, without any inputs or state. Each drink
 * is drawn with a dot in front of it, and the list is shifted left by exactly the width of one
 * dot, out of a box that clips it. Wherever the list wraps, the first dot of the row therefore
 * disappears; `w-6` and `-ml-6` have to change together.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { complimentaryDrinks } from './menu-lists';

/** The free drinks, and the brand of the coffee. */
@Component({
  selector: 'shared-on-the-house-banner',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card flex flex-col gap-4 md:flex-row md:items-center md:gap-6 lg:p-6!' },
  template: `
    <div class="flex-1">
      <h2 class="text-xl">On the House</h2>
      <!-- Cuts off the dot at the beginning of each line. -->
      <div class="mt-1 overflow-hidden">
        <ul class="-ml-6 flex flex-wrap text-ink-navy">
          @for (item of items; track item) {
            <li class="flex whitespace-nowrap">
              <span class="w-6 text-center text-primary" aria-hidden="true">•</span>
              <span>{{ item }}</span>
            </li>
          }
        </ul>
      </div>
      <p class="mt-1 text-sm text-muted">Sweetener and creamer available upon request.</p>
    </div>
    <div class="border-t border-line md:self-stretch md:border-t-0 md:border-l" aria-hidden="true"></div>
    <div class="flex flex-1 flex-col items-center gap-2 text-center text-sm">
      <p>Proudly pouring Harbor Lantern Coffee, Daybreak blend</p>
      <img
        class="h-[52px] md:h-14"
        src="assets/images/onboard-menu/coffee-partner.svg"
        width="200"
        height="56"
        alt="Harbor Lantern Coffee"
      />
    </div>
  `,
})
export class OnTheHouseBanner {
  /**
   * A field, because a template can only read members of its class. The names also serve as the
   * keys for `track`, so they have to be unique.
   */
  protected readonly items = complimentaryDrinks;
}
