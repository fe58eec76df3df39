/*
 * Renders both links as one phrase, each opening in a new tab.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SharedLinks } from '../../core/config/shared-links';
import { Hyperlink } from '../../ui/buttons/hyperlink';

/** Links to the two documents that a new member accepts. */
@Component({
  selector: 'app-terms-links',
  imports: [Hyperlink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <a sharedHyperlink target="_blank" rel="noopener" [href]="terms">Tavry Rewards<sup>®</sup> Terms and Conditions</a> and the
    <a sharedHyperlink target="_blank" rel="noopener" [href]="privacyNotice()">Tavro Privacy Notice</a>
  `,
})
export class TermsLinks {
  /**
   * Set by the parent, because the two dialogs that import this component hold different addresses
   * for the notice.
   */
  readonly privacyNotice = input.required<string>();

  protected readonly terms = SharedLinks.TavryRewardsLink;
}
