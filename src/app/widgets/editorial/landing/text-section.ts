import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { TextSectionEntry } from '../../../core/cms/cms-content';
import { RichTextConverterPipe } from '../../../core/cms/rich-text-converter-pipe';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { bandColor } from '../blocks/band-color';
import { EyebrowText } from '../blocks/eyebrow-text';

/** A section with text and a button, on its own or above a video or cards. */
@Component({
  selector: 'shared-text-section',
  imports: [ButtonsPrimary, EyebrowText, RichTextConverterPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'flex flex-col items-center px-6 py-10 text-center md:px-4 md:py-16',
    '[class]': 'color()',
    '[class.max-md:pt-0]': 'matchesPreviousColor()',
    '[class.pb-6!]': 'overridePadding()',
  },
  template: `
    @let section = data();
    @if (section.eyebrowText; as text) {
      <shared-eyebrow-text class="mb-2 text-[0.6875rem]! md:text-sm!">{{ text }}</shared-eyebrow-text>
    }
    @if (section.title; as title) {
      <h3 class="text-lg leading-6 text-balance">{{ title }}</h3>
    }
    @if (section.text; as text) {
      <div
        class="mt-3 max-w-[784px] [&_a]:underline [&_p+p]:mt-3 [&_ul]:list-disc [&_ul]:ps-5 [&_ul]:text-start"
        [innerHTML]="text.json | richTextConverter"
      ></div>
    }
    @if (section.ctaLink && section.ctaText; as text) {
      <button type="button" id="CTA-Button" class="mt-6 w-full md:w-auto" sharedButtonsPrimary (click)="linkClicked.emit(section.ctaLink)">
        {{ text }}
      </button>
    }
  `,
})
export class TextSection {
  readonly data = input.required<TextSectionEntry>();
  /** Whether the section above has the same colour, so that less space is needed between the two. */
  readonly matchesPreviousColor = input(false, { transform: booleanAttribute });
  /** Leaves less space below, for content that belongs to this section. */
  readonly overridePadding = input(false, { transform: booleanAttribute });
  readonly overrideBackgroundColor = input<string | null>();

  readonly linkClicked = output<string>();

  protected readonly color = computed(() => bandColor(this.overrideBackgroundColor() || this.data().backgroundColor));
}
