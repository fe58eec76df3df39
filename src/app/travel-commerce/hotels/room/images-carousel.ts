import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, viewChild } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroPhoto } from '@ng-icons/heroicons/outline';
import type { HotelImage } from '../../../core/model/hotels/hotel-record';
import { Chevron } from '../../../ui/icons/chevron';
import { CustomSlide } from '../../../ui/slides/custom-slide';
import { CustomSlides } from '../../../ui/slides/custom-slides';
import { HotelPicture } from '../hotel-picture';

/** Not counting the cover. */
const MOST_IMAGES = 10;

const urlOf = (image: HotelImage | null | undefined) => image?.details?.[0]?.url;

/** Shows the pictures of a hotel or a room one at a time, in a loop. */
@Component({
  selector: 'shared-hotel-images-carousel',
  imports: [Chevron, CustomSlide, CustomSlides, HotelPicture, NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'relative block overflow-hidden', '[class.rounded-xl]': 'isRoomImage()' },
  template: `
    <figure>
      <shared-custom-slides [indicator]="false" [adjustHeight]="false">
        @for (image of slides(); track $index) {
          <shared-custom-slide
            ><app-hotel-picture class="h-60" [size]="1" [image]="image" [alt]="image.caption ?? ''"
          /></shared-custom-slide>
        } @empty {
          <shared-custom-slide><app-hotel-picture class="h-60" /></shared-custom-slide>
        }
      </shared-custom-slides>
    </figure>
    @if (showBanner() && bannerText()) {
      <p class="absolute inset-x-0 top-0 bg-ink-navy px-3 py-1.5 text-xs leading-4 font-semibold text-white">{{ bannerText() }}</p>
    }
    @if (slides().length > 1) {
      <button type="button" class="turn left-2" aria-label="Previous Image" (click)="turn(-1)">
        <shared-chevron class="size-5" direction="left" />
      </button>
      <button type="button" class="turn right-2" aria-label="Next Image" (click)="turn(1)"><shared-chevron class="size-5" /></button>
    }
    @if (isRoomImage() && slides().length > 1) {
      <p class="absolute right-2 bottom-2 flex items-center gap-1 rounded-full bg-ink-navy/80 px-2 py-0.5 text-xs text-white">
        <ng-icon size="14" role="img" aria-hidden="false" aria-label="Image indicator" [svg]="photo" />
        {{ (strip()?.focusedSlideIndex ?? 0) + 1 }} / {{ slides().length }}
      </p>
    }
  `,
  styles: `
    .turn {
      position: absolute;
      top: calc(50% - 22px);
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      border-radius: 50%;
      color: var(--color-ink-navy);
      background: radial-gradient(closest-side, rgb(255 255 255 / 90%) 80%, transparent 84%);
    }
  `,
})
export class HotelImagesCarousel {
  readonly images = input.required<readonly HotelImage[]>();
  /** Shown first, unless it already is the first picture. */
  readonly coverImage = input<HotelImage | null>();
  readonly isRoomImage = input(false, { transform: booleanAttribute });
  readonly showBanner = input(false, { transform: booleanAttribute });
  readonly bannerText = input<string | null>();

  protected readonly strip = viewChild(CustomSlides);
  protected readonly photo = heroPhoto;
  protected readonly slides = computed(() => {
    const [images, cover] = [this.images().slice(0, MOST_IMAGES), this.coverImage()];
    return cover && urlOf(cover) && urlOf(cover) !== urlOf(images[0]) ? [cover, ...images] : images;
  });

  protected turn(step: 1 | -1) {
    const strip = this.strip()!;
    const { length } = this.slides();
    const next = strip.focusedSlideIndex + step;
    if (next < 0 || next >= length) strip.scrollToSlide((next + length) % length);
    else if (step > 0) strip.next();
    else strip.previous();
  }
}
