import { NgOptimizedImage } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RichTextConverterPipe } from '../../core/cms/rich-text-converter-pipe';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { ButtonsSecondaryDark } from '../../ui/buttons/buttons-secondary-dark';
import { Chevron } from '../../ui/icons/chevron';
import { CobrandBanner } from './cobrand-banner';

/** Advertises the airline's card on a light background. */
@Component({
  selector: 'shared-cobrand-skinny-banner-v2',
  imports: [ButtonsSecondary, ButtonsSecondaryDark, Chevron, NgOptimizedImage, RichTextConverterPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: '@container card block py-3! empty:hidden [&_.offer]:text-ink-navy [&_.small-print]:text-muted' },
  templateUrl: './cobrand-banner.html',
  styleUrl: './cobrand-banner.css',
})
export class CobrandSkinnyBannerV2 extends CobrandBanner {
  protected readonly isDark = false;
}
