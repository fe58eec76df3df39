import { NgOptimizedImage } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RichTextConverterPipe } from '../../core/cms/rich-text-converter-pipe';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { ButtonsSecondaryDark } from '../../ui/buttons/buttons-secondary-dark';
import { Chevron } from '../../ui/icons/chevron';
import { CobrandBanner } from './cobrand-banner';

/** Advertises the airline's card on a dark background. */
@Component({
  selector: 'shared-cobrand-skinny-banner',
  imports: [ButtonsSecondary, ButtonsSecondaryDark, Chevron, NgOptimizedImage, RichTextConverterPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: '@container block rounded-card bg-ink-navy px-4 py-3 text-tint-strong empty:hidden [&_.offer]:text-white' },
  templateUrl: './cobrand-banner.html',
  styleUrl: './cobrand-banner.css',
})
export class CobrandSkinnyBanner extends CobrandBanner {
  protected readonly isDark = true;
}
