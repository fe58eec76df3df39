/*
 * Shows a video from a CMS block in a frame, below a text section if the block has one. The
 * block's link passes through `videoAddress` with the configured hosts, and only an accepted
 * address becomes a frame. When it is refused, the text can still appear, without the video or its
 * padding.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import type { LandingPageBlock } from '../../../core/cms/cms-content';
import { CmsConfig } from '../../../core/config/config-tokens';
import { bandColor } from '../blocks/band-color';
import { TextSection } from './text-section';
import { videoAddress } from './video-address';

/** An embedded YouTube video, with optional text above it. */
@Component({
  selector: 'shared-youtube-embed',
  imports: [TextSection],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', '[class]': 'color()' },
  template: `
    @if (data().textComponentReference; as text) {
      <shared-text-section
        overridePadding
        [data]="text"
        [overrideBackgroundColor]="data().backgroundColor"
        (linkClicked)="linkClicked.emit($event)"
      />
    }
    @if (film(); as address) {
      <div
        class="px-4 pb-10 md:pb-16"
        [class]="data().textComponentReference ? '' : matchesPreviousColor() ? 'md:pt-16' : 'pt-10 md:pt-16'"
      >
        <iframe
          class="mx-auto aspect-video w-full max-w-[872px] rounded-card border-0 bg-status"
          allow="accelerometer; autoplay; clipboard-write; encrypted-media; gyroscope; picture-in-picture; web-share"
          allowfullscreen
          loading="lazy"
          [src]="address"
          [title]="data().altText ?? ''"
        ></iframe>
      </div>
    }
  `,
})
export class YoutubeEmbed {
  private readonly sanitizer = inject(DomSanitizer);
  private readonly hosts = inject(CmsConfig).videoHosts;

  readonly data = input.required<LandingPageBlock & { __typename: 'YoutubeComponent' }>();
  readonly matchesPreviousColor = input(false, { transform: booleanAttribute });

  readonly linkClicked = output<string>();

  protected readonly color = computed(() => bandColor(this.data().backgroundColor));
  /** A frame runs whatever is at its address, so only a checked address is allowed here. */
  protected readonly film = computed(() => {
    const address = videoAddress(this.data().youtubeEmbedLink, this.hosts);
    // Angular refuses a plain string as the address of a frame, hence the bypass, which switches
    // off its own check and must stay behind `videoAddress`. A null passes through and hides the
    // frame. Being computed, the wrapped address stays the same object until the link changes, so
    // the frame isn't reloaded.
    return address && this.sanitizer.bypassSecurityTrustResourceUrl(address);
  });
}
