/*
 * Draws the picture of a split view from the shared configuration, and draws nothing when the
 * picture has no address.
 */
import { NgOptimizedImage } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { SplitViewConfiguration } from './split-view-configuration';

/** The half of a split view with the picture. */
@Component({
  selector: 'shared-split-view-image',
  imports: [NgOptimizedImage],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @let image = viewConfiguration().image;
    @if (image.url; as url) {
      <img
        class="max-h-[450px] min-h-[200px] w-full bg-tint-strong object-cover"
        [class.rounded-card]="image.rounded"
        [width]="width()"
        [height]="height()"
        [ngSrc]="url"
        [alt]="image.alt ?? ''"
      />
    }
  `,
})
export class SplitViewImage {
  /**
   * Takes the whole configuration, but reads only its `image` half.
   */
  readonly viewConfiguration = input.required<SplitViewConfiguration>();
  /** The picture's own size. */
  readonly width = input(785);
  /**
   * NgOptimizedImage needs a width and a height to reserve the space before the picture arrives.
   */
  readonly height = input(500);
}
