/*
 * Lays out a bundle's text and picture, one above the other on narrow screens and side by side
 * from the md breakpoint. The badge with the saving is positioned against the host, so the name
 * keeps room on its right until the picture moves there.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Badge } from '../../widgets/badge/badge';
import { MenuPicture } from './menu-picture';

/** Products that are cheaper together. */
@Component({
  selector: 'shared-onboard-menu-bundle-card',
  imports: [Badge, MenuPicture],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'relative flex flex-col overflow-hidden rounded-card bg-status text-white shadow-card md:flex-row' },
  template: `
    <div class="flex flex-1 flex-col gap-2 p-5 lg:p-6">
      <h3 class="pr-20 text-xl text-white md:pr-0">{{ name() }}</h3>
      <p>{{ contents() }}</p>
      <p class="font-heading text-[2rem] leading-10 font-semibold">\${{ price() }}</p>
      @if (upsell(); as text) {
        <p class="text-sm text-white/75">{{ text }}</p>
      }
    </div>
    <app-menu-picture
      class="aspect-16/10 md:aspect-1220/1404 md:w-1/2"
      [wide]="imageUrl()"
      [narrow]="mobileImageUrl()"
      [text]="imageAltText()"
    />
    <shared-badge class="absolute top-4 right-4" variant="pill" color="green">Save \${{ save() }}</shared-badge>
  `,
})
export class BundleCard {
  readonly name = input.required<string>();
  readonly contents = input.required<string>();
  readonly price = input.required<number>();
  /**
   * Shown as it is given and not worked out from the price, so the caller has to keep the two
   * consistent.
   */
  readonly save = input.required<number>();
  /**
   * Without a text, or with an empty one, the paragraph is left out.
   */
  readonly upsell = input<string>();
  readonly imageUrl = input.required<string>();
  readonly mobileImageUrl = input<string>();
  readonly imageAltText = input('');
}
