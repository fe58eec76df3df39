import { booleanAttribute, Directive, inject, input, linkedSignal } from '@angular/core';
import type { CobrandSkinnyBanner as CobrandSkinnyBannerEntry } from '../../core/cms/cms-content';
import { ContentLinks } from '../../core/cms/content-links';
import { chooseCobrandBanner } from './choose-cobrand-banner';

/** What both looks of the strip for the airline's card have in common. */
@Directive()
export abstract class CobrandBanner {
  private readonly links = inject(ContentLinks);

  /** All there are: it chooses by itself. */
  readonly data = input<readonly CobrandSkinnyBannerEntry[] | null>();
  /** The traveller holds the card. */
  readonly showEarn = input(false, { transform: booleanAttribute });

  /** Stays when the list goes. */
  protected readonly banner = linkedSignal<
    readonly [readonly CobrandSkinnyBannerEntry[] | null | undefined, boolean],
    CobrandSkinnyBannerEntry | null
  >({
    source: () => [this.data(), this.showEarn()],
    computation: ([data, showEarn], previous) => (data ? chooseCobrandBanner(data, showEarn) : (previous?.value ?? null)),
  });

  protected openCta(link: string | null | undefined) {
    this.links.open(link, [{ tag: 'utm_campaign', value: 'home_cobrand_banner' }]);
  }

  protected openTerms(press: Event) {
    press.preventDefault();
    const { termsLinkUrl, termsLinkText } = this.banner() ?? {};
    this.links.open(termsLinkUrl, [
      { tag: 'utm_campaign', value: 'cobrand_promo' },
      { tag: 'utm_content', value: termsLinkText ?? '' },
    ]);
  }
}
