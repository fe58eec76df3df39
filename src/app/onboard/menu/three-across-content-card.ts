/*
 * Lays out a card from plain inputs: the heading with a muted supplement, then the picture, then
 * whatever the parent puts between the tags. It keeps no state and passes the picture's inputs
 * straight on to MenuPicture.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MenuPicture } from './menu-picture';

/** A picture with a heading above and a list below. */
@Component({
  selector: 'shared-three-across-content-card',
  imports: [MenuPicture],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block w-full min-w-0 flex-1 md:max-w-[411px]' },
  template: `
    <h3 class="text-lg">
      {{ headerText() }} <span class="font-sans text-base font-normal text-muted">{{ headerSupplementText() }}</span>
    </h3>
    <app-menu-picture
      class="my-3 aspect-767/467 rounded-xl border border-line"
      [wide]="imageUrl()"
      [narrow]="responsiveImageUrl()"
      [text]="imageAltText()"
    />
    <ng-content />
  `,
})
export class ThreeAcrossContentCard {
  readonly imageUrl = input('');
  readonly imageAltText = input('');
  /**
   * For narrow screens only. Without it, `imageUrl` serves every width.
   */
  readonly responsiveImageUrl = input<string>();
  readonly headerText = input('');
  readonly headerSupplementText = input('');
}
