import { booleanAttribute, Directive, inject, input, linkedSignal } from '@angular/core';
import type { CobrandSkinnyBannerEntry } from '../../core/cms/cms-content';
import { ContentLinks } from '../../core/cms/content-links';
import { chooseCobrandBanner } from './choose-cobrand-banner';

/** Shared by both designs of the banner for the airline's card. */
@Directive()
export abstract class CobrandBanner {
  private readonly links = inject(ContentLinks);

  /** All banners; the component chooses one of them. */
  readonly data = input<readonly CobrandSkinnyBannerEntry[] | null>();
  /** The traveller holds the card. */
  readonly showEarn = input(false, { transform: booleanAttribute });

  /** Keeps the last banner when the list is gone. */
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
