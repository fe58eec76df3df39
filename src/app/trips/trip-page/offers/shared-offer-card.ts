/*
 * Prepares one offer for its template by settling which texts are shown. The offer is optional, so
 * every derived value also copes with its absence, as when only the loader is wanted.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';
import { Chevron } from '../../../ui/icons/chevron';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import { TrackClick } from '../../../ui/track-click/track-click';
import type { OfferCard } from './offer-card';

/** An offer as a row of a card, or a placeholder while it is loading. */
@Component({
  selector: 'shared-offer-card',
  imports: [ButtonsTextLink, Chevron, Skeleton, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './shared-offer-card.html',
})
export class SharedOfferCard {
  readonly offerCard = input<OfferCard>();
  readonly loader = input(false, { transform: booleanAttribute });

  /**
   * The label wins over the subtitle, even if it is an empty string, because `??` passes over only
   * null and undefined.
   */
  protected readonly eyebrow = computed(() => this.offerCard()?.label ?? this.offerCard()?.subtitle);
  protected readonly paragraph = computed(() => {
    const body = this.offerCard()?.body;
    return typeof body === 'string' ? body : undefined;
  });
  /**
   * A body is either one text or a list. A text goes to `paragraph` and leaves this empty; a list
   * does the reverse.
   */
  protected readonly bullets = computed(() => {
    const body = this.offerCard()?.body;
    return typeof body === 'string' ? [] : (body ?? []);
  });
}
