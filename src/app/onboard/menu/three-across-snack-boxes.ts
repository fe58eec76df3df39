/*
 * Renders one card for each box. Both boxes share a single tab, so the id it leads to sits on the
 * host and the cards get none.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MenuCategoryCard } from './menu-category-card';
import { funFavorites, powerPack } from './menu-lists';

/** The snack boxes and their contents. */
@Component({
  selector: 'shared-onboard-menu-three-across-snack-boxes',
  imports: [MenuCategoryCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { id: 'snack-boxes', class: 'flex flex-col gap-4 md:flex-row md:items-start lg:gap-6' },
  template: `
    @for (box of boxes; track box.id) {
      <app-menu-category-card [category]="box" />
    }
  `,
})
export class ThreeAcrossSnackBoxes {
  protected readonly boxes = [funFavorites, powerPack];
}
