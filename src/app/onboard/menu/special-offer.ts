/*
 * Frames a recommendation whose text the parent supplies through elements marked `header`,
 * `subheader` and `body`; content without one of these attributes isn't shown. The box for the
 * subheader vanishes when nothing is supplied for it. The picture's text is fixed, so the parent
 * only passes the addresses.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MenuPicture } from './menu-picture';

/** A recommendation, with its picture beside the text, or below it on a phone. */
@Component({
  selector: 'shared-special-offer',
  imports: [MenuPicture],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col overflow-hidden rounded-card bg-status text-white shadow-card md:max-w-[624px] md:flex-row' },
  template: `
    <div class="flex flex-1 flex-col gap-3 p-5 lg:p-6">
      <h3 class="text-2xl leading-8 text-white"><ng-content select="[header]" /></h3>
      <div class="font-semibold empty:hidden"><ng-content select="[subheader]" /></div>
      <ng-content select="[body]" />
    </div>
    <app-menu-picture
      class="aspect-16/10 md:aspect-1220/1404 md:w-1/2"
      text="Special Offer"
      [wide]="imageUrl()"
      [narrow]="mobileImageUrl()"
    />
  `,
})
export class SpecialOffer {
  readonly imageUrl = input('');
  /**
   * Used below 48rem; if it is missing, MenuPicture shows `imageUrl` there too.
   */
  readonly mobileImageUrl = input<string>();
}
