/*
 * Turns the text in `travelers` into badges: a single gray one if it equals `ALL_TRAVELERS`,
 * otherwise one for each name. With `showBadge` off it renders nothing, and the `empty:hidden`
 * class then hides the host.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { Badge } from '../../widgets/badge/badge';
import { ALL_TRAVELERS } from './requirement-cards';

/** Shows whom a requirement concerns. */
@Component({
  selector: 'shared-traveler-badge',
  imports: [Badge],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-wrap gap-2 empty:hidden' },
  template: `
    @if (showBadge()) {
      @if (isAllTravelers()) {
        <shared-badge variant="pill-outline" color="gray">All Travelers</shared-badge>
      } @else {
        @for (name of travelerNames(); track $index) {
          <shared-badge variant="pill-outline" color="sky-blue">{{ name }}</shared-badge>
        }
      }
    }
  `,
})
export class TravelerBadge {
  readonly travelers = input.required<string>();
  readonly showBadge = input(true);

  protected readonly isAllTravelers = computed(() => this.travelers() === ALL_TRAVELERS);
  /**
   * Splits the names that the card builder joined: "Ada, Ben" gives two badges. Blank parts are
   * dropped, so they make no empty badge.
   */
  protected readonly travelerNames = computed(() =>
    this.travelers()
      .split(',')
      .map((name) => name.trim())
      .filter(Boolean),
  );
}
