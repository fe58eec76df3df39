import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { SharedLinks } from '../core/config/shared-links';
import { BrowserService } from '../platform/browser/browser-service';
import { Hyperlink } from '../ui/buttons/hyperlink';

/** Links from the gender field to the airline's page about it. */
@Component({
  selector: 'app-learn-more',
  imports: [Hyperlink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'mt-1 block text-sm' },
  template: `<button type="button" role="link" sharedHyperlink (click)="open()">Learn More</button>`,
})
export class LearnMore {
  private readonly browser = inject(BrowserService);

  /** Identifies the form for the web site's analytics. */
  readonly campaign = input.required<string>();

  protected open() {
    const utmTags = [
      { tag: 'utm_campaign', value: this.campaign() },
      { tag: 'utm_content', value: 'Learn_More' },
    ];
    void this.browser.openPage(`${SharedLinks.BaseFlytavroLink}${SharedLinks.GenderIdentificationLink}`, { utmTags });
  }
}
