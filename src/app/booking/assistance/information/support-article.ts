/*
 * Turns a link in the help texts into a link to a help centre article. The template names the
 * article by its slug, and the address is built from that slug and the identifier stored for it.
 * The same address serves as the link's `href` and as the page that a click opens.
 */
import { computed, Directive, inject, input } from '@angular/core';
import { SharedLinks } from '../../../core/config/shared-links';
import { BrowserService } from '../../../platform/browser/browser-service';

/** The help centre's articles on assistance, with their identifiers there. */
const ARTICLES = {
  'Deaf-or-Hard-of-Hearing': '4Wg-tPc5BYv1oQ0eXNGkeA',
  'Mobility-Assistance-Wheelchair': 'A_M8iNnh494c6ROcsL79Bw',
  'Mobility-Assistance-Totally-Immobile': 'Um7-VQ48Ssk6-Nz_5emyzA',
  'Mobility-Assistance-Stow-on-Board': 'xlqG1FD9c2rp4uyu9x9OuA',
  'Mobility-Assistance-Wet-Cell-Battery-Wheelchair': '2Ei_FltLxNFvETiUY3cKqQ',
  'Mobility-Assistance-Dry-Cell-Battery-Wheelchair': 'xRmZClEC4G81O1gwHZIcpg',
  'Blind-or-Visually-Impaired': '5JQ2rL1_ly3QtXITQEmPfg',
  'Airport-Assistance-Disability-(non-wheelchair)-Assistance': 'CFG3WkdK4FIn7dLWMwh9HA',
  'Portable-Oxygen-Concentrators': 'ZpI0ptuRTziQgWPtWAIaRA',
  'Trained-Service-Animals': 'CeXJo7USykFJ4cDhklyDKw',
  Allergies: 'GA4QKgOyydKg56fBm5MnYw',
  'Other-Medical-Disability': 'Ph7_mO-Mp8IR4XpXd9X51Q',
  'Assistive-Devices': '4WoxLkWoniR2zb990EuI1w',
};

/** Opens an article of the help centre outside the app. */
@Directive({
  selector: 'a[appSupportArticle]',
  host: {
    class: 'underline',
    target: '_blank',
    rel: 'noopener noreferrer',
    '[href]': 'address()',
    '(click)': 'open($event)',
  },
})
export class SupportArticle {
  private readonly browser = inject(BrowserService);

  /**
   * Typed by the table's keys, so the lookup below has an identifier for each permitted slug.
   */
  readonly appSupportArticle = input.required<keyof typeof ARTICLES>();

  protected readonly address = computed(() => {
    const slug = this.appSupportArticle();
    return `${SharedLinks.BaseFlytavroLink}${SharedLinks.SupportLink}?a=${slug}---id--${ARTICLES[slug]}`;
  });

  protected open(event: Event) {
    // Without this the browser would follow the `href` too and open the article a second time. The
    // `href` still serves actions that don't fire a click, such as copying the link.
    event.preventDefault();
    void this.browser.openPage(this.address());
  }
}
