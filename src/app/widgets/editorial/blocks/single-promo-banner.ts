/*
 * Derives from one CMS entry what the banner needs: whether it has a button, which picture fits
 * and the benefits as HTML. All three are computed signals, so a new entry refreshes them, and a
 * missing entry still gives usable values. A pressed link leaves through an output.
 */
import { NgOptimizedImage } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { SinglePromoBannerEntry } from '../../../core/cms/cms-content';
import { MarkdownPipe } from '../../../core/cms/markdown-pipe';
import { shortListToHtml } from '../../../core/cms/short-list';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { ButtonsSecondaryDark } from '../../../ui/buttons/buttons-secondary-dark';

/** A promotion as a wide banner, with text beside a picture. When its link is pressed, the page opens it. */
@Component({
  selector: 'shared-single-promo-banner',
  imports: [ButtonsLoading, ButtonsSecondary, ButtonsSecondaryDark, MarkdownPipe, NgOptimizedImage],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block empty:hidden' },
  templateUrl: './single-promo-banner.html',
  styleUrl: './single-promo-banner.css',
})
export class SinglePromoBanner {
  readonly data = input<SinglePromoBannerEntry | null>();
  readonly loading = input(false, { transform: booleanAttribute });

  readonly linkClicked = output<string>();

  protected readonly hasCta = computed(() => this.data()?.variation === 'with-cta');
  /**
   * The variation 'with-cta' takes `image32`. All others, and a missing entry, take `image169`.
   * The result is undefined when that picture isn't there.
   */
  protected readonly picture = computed(() => (this.hasCta() ? this.data()?.image32 : this.data()?.image169)?.url);
  protected readonly shortBenefits = computed(() => shortListToHtml(this.data()?.iconsAndBenefits ?? ''));

  protected handleLinkClicked(link: string | null | undefined) {
    // Missing and empty links stop here, so a listener never receives an empty string.
    if (link) this.linkClicked.emit(link);
  }
}
