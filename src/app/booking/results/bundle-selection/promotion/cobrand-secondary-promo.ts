/*
 * Loads the promotions from the CMS and shows the one that fits the traveller. Whether they hold
 * the card decides which type is picked, and a change of that status loads the collection again.
 * The result is a signal that the template and the link to the terms both read. It is undefined
 * while loading, after a failure and when no promotion fits.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, of, switchMap } from 'rxjs';
import type { AvailabilityPromo } from '../../../../core/cms/cms-content';
import { PromoType } from '../../../../core/cms/cms-content';
import { CmsService } from '../../../../core/cms/cms-service';
import { fixMarkdownImageUrls } from '../../../../core/cms/fix-markdown-image-urls';
import { MarkdownPipe } from '../../../../core/cms/markdown-pipe';
import { StoreService } from '../../../../core/state/store-service';
import { BrowserService } from '../../../../platform/browser/browser-service';

/** Advertises the airline's credit card or, to card holders, its benefits for this trip. */
@Component({
  selector: 'shared-cobrand-secondary-promo',
  imports: [DecimalPipe, MarkdownPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './cobrand-secondary-promo.html',
})
export class CobrandSecondaryPromo {
  private readonly cms = inject(CmsService);
  private readonly browser = inject(BrowserService);

  protected readonly promo = toSignal(
    inject(StoreService).isCardHolder$.pipe(
      switchMap((isCardHolder) =>
        this.cms.getAvailabilityPromoBannerCollection().pipe(
          map((promos) => {
            // Takes the first promotion of the wanted type, so the order from the CMS decides
            // between several.
            const promo = promos.find(({ promoType }) => promoType === (isCardHolder ? PromoType.COBRAND_EARN : PromoType.COBRAND_APPLY));
            // The status travels with the promotion, so the template can't combine the new status
            // with the old content.
            return promo && { ...fixMarkdownImageUrls(['iconsAndBenefits'], promo), isCardHolder };
          }),
          // The page works without the promotion.
          catchError(() => of(undefined)),
        ),
      ),
    ),
  );
  /** The editors' link is only used if it is secure. */
  protected readonly termsLink = computed(() => {
    const { restrictionLink } = this.promo() ?? {};
    return restrictionLink?.startsWith('https://') ? restrictionLink : null;
  });

  /**
   * Stops the browser from following the link itself, since the page is opened through
   * BrowserService with the campaign tags. Without this the terms could open twice.
   */
  protected openTerms(event: Event, link: string, { restrictionText }: AvailabilityPromo) {
    event.preventDefault();
    const utmTags = [
      { tag: 'utm_campaign', value: 'cobrand_promo' },
      { tag: 'utm_content', value: restrictionText ?? '' },
    ];
    void this.browser.openPage(link, { utmTags });
  }
}
