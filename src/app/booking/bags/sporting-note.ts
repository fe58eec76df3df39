/*
 * Renders a short note with a link whose clicks are handed to the browser service instead of being
 * followed by the page itself.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SharedLinks } from '../../core/config/shared-links';
import { BrowserService } from '../../platform/browser/browser-service';
import { Hyperlink } from '../../ui/buttons/hyperlink';

/** Explains that sports equipment counts as a checked bag. */
@Component({
  selector: 'app-sporting-note',
  imports: [Hyperlink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-sm leading-6 text-muted' },
  template: `
    <p>Sporting equipment like golf clubs and skis are considered checked bags.</p>
    <p>
      Visit our <a sharedHyperlink target="_blank" rel="noopener" [href]="address" (click)="open($event)">Support Page</a> for more details.
    </p>
  `,
})
export class SportingNote {
  private readonly browser = inject(BrowserService);

  /**
   * Serves both the link's `href` and `open`, so the two can't point to different pages.
   */
  protected readonly address = SharedLinks.BaseFlytavroLink + SharedLinks.SportingEquipmentLink;

  /**
   * Without `preventDefault`, the link would also open its target itself. The campaign tags go
   * only into this call; `address` stays without them.
   */
  protected open(event: Event) {
    event.preventDefault();
    void this.browser.openPage(this.address, {
      utmTags: [
        { tag: 'utm_campaign', value: 'bags_page' },
        { tag: 'utm_content', value: 'Support_Page' },
      ],
    });
  }
}
