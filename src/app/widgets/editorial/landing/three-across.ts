/*
 * Shows the cards of one CMS block in a row, below a text section if the block has one. The
 * block's colour is applied to the host and also passed to the text section, where it takes
 * precedence over that section's own. Links pressed in the text or on a card leave through the
 * same output.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { LandingPageBlock } from '../../../core/cms/cms-content';
import { bandColor } from '../blocks/band-color';
import { SecondaryPromoCard } from '../blocks/secondary-promo-card';
import { TextSection } from './text-section';

/** Up to three cards in a row, with optional text above them. */
@Component({
  selector: 'shared-three-across',
  imports: [SecondaryPromoCard, TextSection],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', '[class]': 'color()' },
  template: `
    @if (data().textComponentReference; as text) {
      <shared-text-section
        overridePadding
        [data]="text"
        [matchesPreviousColor]="matchesPreviousColor()"
        [overrideBackgroundColor]="data().backgroundColor"
        (linkClicked)="linkClicked.emit($event)"
      />
    }
    <div
      class="mx-auto grid max-w-[1280px] gap-6 px-4 pb-10 md:auto-cols-fr md:grid-flow-col md:gap-4 md:px-6 md:pb-16"
      [class]="data().textComponentReference ? '' : matchesPreviousColor() ? 'md:pt-16' : 'pt-10 md:pt-16'"
    >
      @for (card of cards(); track card) {
        <shared-secondary-promo-component backgroundColor="no-bg" [data]="card" (linkClicked)="linkClicked.emit($event)" />
      }
    </div>
  `,
})
export class ThreeAcross {
  readonly data = input.required<LandingPageBlock & { __typename: 'ThreeAcrossComponent' }>();
  /**
   * With a text above, this is passed on to it. Without one it sets the space above the cards:
   * true leaves only 'md:pt-16', so narrow screens get none, and false adds 'pt-10'.
   */
  readonly matchesPreviousColor = input(false, { transform: booleanAttribute });

  readonly linkClicked = output<string>();

  protected readonly color = computed(() => bandColor(this.data().backgroundColor));
  /** An unpublished entry leaves a gap in the list. */
  protected readonly cards = computed(() => (this.data().cardComponentsCollection?.items ?? []).filter((card) => !!card));
}
