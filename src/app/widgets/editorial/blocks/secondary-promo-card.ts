import { NgOptimizedImage, NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import type { SecondaryPromo } from '../../../core/cms/cms-content';
import { ContentLinks } from '../../../core/cms/content-links';
import { RichTextConverterPipe } from '../../../core/cms/rich-text-converter-pipe';
import { Arrow } from './arrow';

interface Theme {
  card: string;
  title: string;
  body: string;
  arrow: string;
  restriction: string;
}

const themes: Readonly<Partial<Record<string, Theme>>> = {
  'no-bg': { card: '', title: 'text-status', body: 'text-muted', arrow: '#1F74DF', restriction: 'text-muted' },
  'dark-blue': { card: 'bg-ink-navy', title: 'text-tint-strong', body: 'text-[#f4f4f4]', arrow: '#C1DDFF', restriction: 'text-[#b4b4b4]' },
  'tan-bg': { card: 'bg-[#fff5ed]', title: 'text-status', body: 'text-muted', arrow: '#001633', restriction: 'text-muted' },
  'light-blue': { card: 'bg-tint', title: 'text-ink-navy', body: 'text-primary-dark', arrow: '#002859', restriction: 'text-muted' },
};

/** A card with a picture, a title that may be a link, and some text. */
@Component({
  selector: 'shared-secondary-promo-component',
  imports: [Arrow, NgOptimizedImage, NgTemplateOutlet, RichTextConverterPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block rounded-lg', '[class]': 'theme().card' },
  template: `
    <ng-template #head>
      <span class="block aspect-[100/66] overflow-hidden bg-tint" [class]="isFramed() ? 'rounded-lg border border-line' : 'rounded-t-lg'">
        @if (data().image?.url; as url) {
          <img class="size-full object-cover" width="422" height="278" [ngSrc]="url" [alt]="alt()" />
        }
      </span>
      <span class="flex items-center gap-2 pt-3 font-heading text-xl leading-7 font-semibold" [class]="[theme().title, inset()]">
        {{ data().title }}
        @if (data().cardLink) {
          <shared-arrow direction="left" [height]="16" [color]="theme().arrow" />
        }
      </span>
    </ng-template>
    @if (data().cardLink; as link) {
      <button type="button" class="block w-full rounded-lg text-start" (click)="handleLinkClicked(link)">
        <ng-container [ngTemplateOutlet]="head" />
      </button>
    } @else {
      <ng-container [ngTemplateOutlet]="head" />
    }
    <div class="pt-1 pb-4" [class]="inset()">
      @if (plainBody(); as text) {
        <p [class]="theme().body">{{ text }}</p>
      } @else if (richBody(); as body) {
        <div [class]="theme().body" [innerHTML]="body.json | richTextConverter"></div>
      }
      @if (data().restrictionText; as text) {
        <a
          class="mt-2 inline-block py-1 text-xs underline"
          [class]="theme().restriction"
          [href]="data().restrictionLink"
          (click)="openRestriction($event, text)"
          >{{ text }}</a
        >
      }
    </div>
  `,
})
export class SecondaryPromoCard {
  private readonly links = inject(ContentLinks);

  readonly data = input.required<SecondaryPromo>();
  /** The name of a colour theme. */
  readonly backgroundColor = input<string | null>();

  readonly linkClicked = output<string>();

  protected readonly theme = computed(() => themes[this.backgroundColor() ?? ''] ?? themes['no-bg']!);
  protected readonly isFramed = computed(() => !this.theme().card);
  protected readonly inset = computed(() => (this.theme().card ? 'px-4' : ''));
  /** Left out if it repeats the title beside the picture, so that screen readers don't read it twice. */
  protected readonly alt = computed(() => {
    const { title, image, imageAltText } = this.data();
    const text = imageAltText || image?.description || '';
    return text === title ? '' : text;
  });
  protected readonly plainBody = computed(() => {
    const { body } = this.data();
    return typeof body === 'string' ? body : '';
  });
  protected readonly richBody = computed(() => {
    const { body } = this.data();
    return typeof body === 'object' ? body : null;
  });

  protected handleLinkClicked(link: string) {
    if (link) this.linkClicked.emit(link);
  }

  protected openRestriction(press: Event, text: string) {
    press.preventDefault();
    this.links.open(this.data().restrictionLink, [
      { tag: 'utm_campaign', value: 'secondary_promo' },
      { tag: 'utm_content', value: text },
    ]);
  }
}
