/*
 * Renders fixed text in one of two layouts, a card with an image or a single small line, as the
 * inputs decide. It doesn't check whether the traveller holds the card, so that is up to the
 * parent.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Tells holders of the airline's credit card that the prices in points already include their discount. */
@Component({
  selector: 'shared-cardholder-discount-banner',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (variant() === 'full') {
      <div class="flex items-center gap-3 rounded-xl border border-tint-strong bg-tint p-3 text-sm leading-5 text-navy">
        <img class="h-10 w-16 flex-none" src="/assets/images/barclays_card.svg" alt="Tavro credit card" width="64" height="40" />
        <p>
          @if (showTitle()) {
            <b class="font-semibold">Cardmember Discount:</b>
          }
          @if (showThanks()) {
            Thanks for being a Tavro Easy® Visa® Cardmember!
          }
          You're saving 10% on your TavroPoints booking.
        </p>
      </div>
    } @else {
      <p class="text-xs leading-4 text-muted">You're saving 10% on your TavroPoints booking.</p>
    }
  `,
})
export class CardholderDiscountBanner {
  /**
   * Any value other than 'full' gives the small line, where the two flags below have no effect.
   */
  readonly variant = input('full');
  /**
   * `booleanAttribute` lets a template write the bare attribute `showTitle` for true.
   */
  readonly showTitle = input(false, { transform: booleanAttribute });
  readonly showThanks = input(false, { transform: booleanAttribute });
}
