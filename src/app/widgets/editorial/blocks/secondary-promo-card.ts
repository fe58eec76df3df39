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

/** How much room the card takes: a tall picture, a low one, or a small one beside the words. */
export type PromoShape = 'tall' | 'low' | 'row';

/** How wide the pictures of rows and low cards are. Both have the same text, because an image refuses another one after it is drawn. */
const sizes = '(width < 48rem) 25vw, 33vw';

interface Shape {
  host: string;
  picture: string;
  title: string;
  body: string;
  arrow: number;
  sizes?: string;
}

const shapes: Readonly<Record<PromoShape, Shape>> = {
  tall: { host: '', picture: 'aspect-[100/66]', title: 'pt-3 text-xl leading-7', body: 'pt-1 pb-4', arrow: 16 },
  low: { host: '', picture: 'aspect-2/1', title: 'pt-2 text-base', body: 'pb-3 text-[0.8125rem] leading-4.5', arrow: 12, sizes },
  row: {
    host: 'relative flex min-h-23 rounded-none! flex-col justify-center py-2.5 ps-29.5 large-letters:ps-0',
    picture: 'absolute inset-y-0 start-0 my-auto h-18 w-26 large-letters:static large-letters:mb-2',
    title: 'text-base leading-5.5',
    body: 'text-[0.8125rem] leading-4.5',
    arrow: 12,
    sizes,
  },
};

/** A card with a picture, a title that may be a link, and some text. */
@Component({
  selector: 'shared-secondary-promo-component',
  imports: [Arrow, NgOptimizedImage, NgTemplateOutlet, RichTextConverterPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block rounded-lg', '[class]': 'theme().card + " " + look().host' },
  template: `
    <ng-template #head>
      <span
        class="block overflow-hidden bg-tint"
        [class]="look().picture + (isFramed() ? ' rounded-lg border border-line' : ' rounded-t-lg')"
      >
        @if (data().image?.url; as url) {
          <img class="crop size-full" width="422" height="278" [sizes]="look().sizes" [ngSrc]="url" [alt]="alt()" />
        }
      </span>
      <span class="flex items-center gap-2 font-heading font-semibold" [class]="[theme().title, look().title, inset()].join(' ')">
        {{ data().title }}
        @if (data().cardLink) {
          <shared-arrow direction="left" [height]="look().arrow" [color]="theme().arrow" />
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
    <div [class]="look().body + ' ' + inset()">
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

  readonly shape = input<PromoShape>('tall');

  readonly linkClicked = output<string>();

  protected readonly theme = computed(() => themes[this.backgroundColor() ?? ''] ?? themes['no-bg']!);
  protected readonly look = computed(() => shapes[this.shape()]);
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
