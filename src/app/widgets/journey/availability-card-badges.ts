import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { THRU_STOP_TERM } from '../../core/config/shared-texts';
import type { Journey } from '../../core/model/booking/booking';
import { isRedEye } from '../../core/model/time/station-time';
import { AvailabilityCardBadge } from './availability-card-badge';
import { bundleBadgeText } from './fare-badge-text';

/** Badges that sum up a journey: its stops, whether it is overnight, and the guests' fare or bundle. */
@Component({
  selector: 'shared-availability-card-badges',
  imports: [AvailabilityCardBadge],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-wrap justify-end gap-2.5' },
  template: `
    @for (text of texts(); track text) {
      <shared-availability-card-badge [badgeText]="text" />
    }
    @if (!hideBundle() && bundle(); as text) {
      <shared-availability-card-badge isBooked [badgeText]="text" />
    }
  `,
})
export class AvailabilityCardBadges {
  readonly journey = input.required<Journey>();
  readonly hideBundle = input(false, { transform: booleanAttribute });
  /** Shown instead of the guests' own bundle. */
  readonly bundleCode = input<string | null>();

  protected readonly texts = computed(() => {
    const { stops, segments, designator } = this.journey();
    // With 2 stops the first text is '2 Stops', with 1 it is '1 Stop', and with 0 it is dropped. A
    // segment with more than one leg lands on the way under the same segment, which adds the
    // through-stop text once, however many such segments there are.
    return [
      stops ? `${stops} ${stops > 1 ? 'Stops' : 'Stop'}` : '',
      segments.some(({ legs }) => legs.length > 1) ? `${THRU_STOP_TERM}: No plane change` : '',
      isRedEye(designator.departure, designator.arrival) ? 'Overnight flight' : '',
    ].filter(Boolean);
  });
  /**
   * A null or empty `bundleCode` falls back to the bundle of the first guest on the first segment.
   */
  protected readonly bundle = computed(() => bundleBadgeText(this.journey(), this.bundleCode()));
}
