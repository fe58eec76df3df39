/*
 * Shows a footnote with two links and opens them through the browser service, so that campaign
 * tags go along.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { SharedLinks } from '../../../core/config/shared-links';
import { BrowserService } from '../../../platform/browser/browser-service';

/**
 * Keeps a link's address together with the content tag that is reported for it, so the template
 * passes one object for both.
 */
const article = (path: string, content: string) => ({ address: SharedLinks.BaseFlytavroLink + path, content });

/** The footnote to "Change or cancel anytime*". */
@Component({
  selector: 'shared-flight-change-disclaimer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex gap-1 text-xs text-muted', '[class.max-w-96]': '!isMobile()' },
  template: `
    <span>*</span>
    <p>
      Flight
      <a class="underline" target="_blank" [href]="changes.address" (click)="open($event, changes)">changes and cancellations</a> permitted
      up to an hour prior to departure on eligible fares. Voluntary changes to
      <a class="underline" target="_blank" [href]="rewardTravel.address" (click)="open($event, rewardTravel)">Reward Travel</a> reservations
      are not permitted.
    </p>
  `,
})
export class FlightChangeDisclaimer {
  private readonly browser = inject(BrowserService);

  /**
   * Lifts the width limit that the host has otherwise.
   */
  readonly isMobile = input(false, { transform: booleanAttribute });

  protected readonly changes = article(
    '/support?a=Change-or-Cancel-a-Reservation---id--CEgnl60JTE2fW69hCE-2sQ',
    'changes_or_cancellations',
  );
  protected readonly rewardTravel = article(SharedLinks.FareRulesLink, 'Reward Travel');

  protected open(event: Event, { address, content }: ReturnType<typeof article>) {
    // Without this, the browser would follow the link as well and the page would open twice. The
    // `href` stays a real address, but without the tags.
    event.preventDefault();
    const utmTags = [
      { tag: 'utm_campaign', value: 'flight_change_disclaimer' },
      { tag: 'utm_content', value: content },
    ];
    // The result isn't waited for, so a failure to open the page isn't handled here.
    void this.browser.openPage(address, { utmTags });
  }
}
