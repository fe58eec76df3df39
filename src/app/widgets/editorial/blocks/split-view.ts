/*
 * Lays out a picture and a text from one configuration object, which it hands on to the two
 * halves. With `fromCMS` the text half gets the editor's body, button and terms link; without it,
 * the element's own content is projected there. The button runs the action stored in the
 * configuration, while the terms link goes through ContentLinks.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ContentLinks } from '../../../core/cms/content-links';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../../ui/buttons/hyperlink';
import { TrackClick } from '../../../ui/track-click/track-click';
import type { SplitViewConfiguration } from './split-view-configuration';
import { isOnTheLeft } from './split-view-configuration';
import { SplitViewContent } from './split-view-content';
import { SplitViewImage } from './split-view-image';

/** A picture and text, side by side if there is enough room, otherwise with the picture first. */
@Component({
  selector: 'shared-split-view',
  imports: [ButtonsPrimary, Hyperlink, SplitViewContent, SplitViewImage, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-8 md:grid-cols-2 md:items-center' },
  template: `
    @let content = viewConfiguration().content;
    <shared-split-view-image [class.md:order-last]="!isImageLeft()" [viewConfiguration]="viewConfiguration()" />
    <shared-split-view-content [class]="maxWidth()" [content]="content">
      @if (fromCMS()) {
        <div class="leading-[1.4] [&_a]:underline [&_p+p]:mt-3 [&_ul]:list-disc [&_ul]:ps-5" [innerHTML]="content.bodyHtml"></div>
        @if (content.cta; as cta) {
          <button
            type="button"
            class="mt-4 w-full md:mt-6 md:w-auto"
            sharedButtonsPrimary
            sharedTrackClick
            [eventDetail]="content.headerText ?? ''"
            (click)="cta.action()"
          >
            {{ cta.text }}
          </button>
        }
        @if (content.terms; as terms) {
          <a class="mt-3 inline-block text-sm" sharedHyperlink [href]="terms.link" (click)="openTerms($event)">{{ terms.text }}</a>
        }
      } @else {
        <ng-content />
      }
    </shared-split-view-content>
  `,
})
export class SplitView {
  private readonly links = inject(ContentLinks);

  readonly viewConfiguration = input.required<SplitViewConfiguration>();
  /** Shows the body that an editor wrote, instead of the element's own content. */
  readonly fromCMS = input(false, { transform: booleanAttribute });
  /** A class for the half with the text. */
  readonly maxWidth = input('');

  /**
   * The picture comes first in the markup, so it is on top on narrow screens. From the `md` width,
   * false moves it to the end. An entry with position 'left' gets the slot LEFT_BOTTOM, which
   * gives true, and any other position gets RIGHT_BOTTOM, which gives false.
   */
  protected readonly isImageLeft = computed(() => isOnTheLeft(this.viewConfiguration().image.slot));

  protected openTerms(press: Event) {
    // Without this the browser would also follow the `href` itself, next to the opening through
    // ContentLinks.
    press.preventDefault();
    const { terms } = this.viewConfiguration().content;
    // The text of the terms becomes the value of `utm_content`, so a changed text also changes the
    // tag.
    this.links.open(terms?.link, [
      { tag: 'utm_campaign', value: 'marketing' },
      { tag: 'utm_content', value: terms?.text ?? '' },
    ]);
  }
}
