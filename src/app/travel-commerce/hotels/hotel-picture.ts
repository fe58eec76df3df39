import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroBuildingOffice2 } from '@ng-icons/heroicons/outline';
import type { HotelImage } from '../../core/model/hotels/hotel-record';

/** One of the partner's pictures, cropped to the available space. Shows a drawn house if there is none, or if it fails to load. */
@Component({
  selector: 'app-hotel-picture',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block overflow-hidden bg-tint' },
  template: `
    @if (url(); as address) {
      <img class="crop size-full" loading="lazy" decoding="async" [src]="address" [alt]="alt()" (error)="lost.set(address)" />
    } @else {
      <span class="flex size-full items-center justify-center text-field"><ng-icon size="32" [svg]="house" /></span>
    }
  `,
})
export class HotelPicture {
  readonly image = input<HotelImage | null>();
  readonly alt = input('');
  /** Which of the picture's sizes to use, smallest first. Falls back to the first one. */
  readonly size = input(0);

  protected readonly house = heroBuildingOffice2;
  protected readonly lost = signal<string | undefined>(undefined);
  protected readonly url = computed(() => {
    const details = this.image()?.details ?? [];
    const url = details[this.size()]?.url || details[0]?.url;
    return url === this.lost() ? undefined : url;
  });
}
