/*
 * Shows an introduction and one card for each entry of `cards`, and hands a card's acknowledgement
 * on to the parent as the item key. It keeps no record of what was acknowledged: that comes back
 * down through `cards`, so the parent has to update the list.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { AirplaneIcon } from '../../ui/icons/airplane-icon';
import { DocumentCard } from './document-card';
import type { RequirementCard } from './requirement-cards';

/** Lists the destination's requirements. */
@Component({
  selector: 'shared-additional-documents',
  imports: [AirplaneIcon, DocumentCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3' },
  template: `
    <div class="card">
      <h2 class="text-lg">Additional Travel Requirements</h2>
      <p class="mt-1 text-sm">{{ introduction() }}</p>
    </div>
    @for (card of cards(); track card.itemKey) {
      <shared-document-card [card]="card" (acknowledge)="acknowledged.emit($event)" />
    }
    <p class="flex items-start gap-2 px-1 pt-1 text-sm text-muted">
      <shared-airplane-icon variant="outline" class="mt-0.5 size-4!" />You're responsible for meeting these requirements before your trip.
    </p>
  `,
})
export class AdditionalDocuments {
  readonly destinationCountry = input.required<string>();
  readonly cards = input.required<readonly RequirementCard[]>();

  readonly acknowledged = output<string>();

  /**
   * One card and the country Peru give "Review 1 item for your trip to Peru."; without a country
   * the sentence ends after "trip".
   */
  protected readonly introduction = computed(() => {
    const { length } = this.cards();
    const country = this.destinationCountry();
    return `Review ${length} item${length === 1 ? '' : 's'} for your trip${country ? ` to ${country}` : ''}.`;
  });
}
