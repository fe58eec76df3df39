/*
 * Shows a short line of text with a link to the bag prices, coloured for a light or a dark
 * background. The component handles clicks itself and opens the page through BrowserService,
 * adding campaign tags.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { SharedLinks } from '../../../core/config/shared-links';
import { BrowserService } from '../../../platform/browser/browser-service';
import { Hyperlink } from '../../../ui/buttons/hyperlink';

/** Links to the bag prices, since fares don't include them. */
@Component({
  selector: 'shared-bag-pricing-disclaimer',
  imports: [Hyperlink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-xs leading-6', '[class]': 'darkMode() ? "text-tint-strong" : "text-muted"' },
  template: `
    Optional
    <a
      sharedHyperlink
      target="_blank"
      rel="noopener"
      [href]="address"
      [variant]="darkMode() ? 'on-dark' : 'on-light'"
      (click)="open($event)"
      >bag pricing</a
    >
    may apply
  `,
})
export class BagPricingDisclaimer {
  private readonly browser = inject(BrowserService);

  readonly darkMode = input(false, { transform: booleanAttribute });

  /**
   * Used by both the link and the click handler, so that copying the link gives the same page as
   * clicking it.
   */
  protected readonly address = SharedLinks.BaseFlytavroLink + SharedLinks.BaggagePricingLink;

  protected open(event: Event) {
    // Without this, the browser would also follow the link and open the page a second time,
    // without the tags.
    event.preventDefault();
    void this.browser.openPage(this.address, {
      utmTags: [
        { tag: 'utm_campaign', value: 'baggage_disclaimer' },
        { tag: 'utm_content', value: 'bag_pricing' },
      ],
    });
  }
}
