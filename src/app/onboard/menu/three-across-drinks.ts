/*
 * Shows the three lists of drinks as cards in one row. The `slot-1` to `slot-3` attributes decide
 * where ThreeAcrossContent places each card, and a card without one would not appear. Each card
 * also gets the id of its list, which is where the tab of that name leads.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MenuCategoryCard } from './menu-category-card';
import { beerWine, liquorCocktails, sodaJuice } from './menu-lists';
import { ThreeAcrossContent } from './three-across-content';

/** All drinks for sale. */
@Component({
  selector: 'shared-onboard-menu-three-across-drinks',
  imports: [MenuCategoryCard, ThreeAcrossContent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <shared-three-across-content>
      <app-menu-category-card slot-1 [id]="sodaJuice.id" [category]="sodaJuice" />
      <app-menu-category-card slot-2 [id]="beerWine.id" [category]="beerWine" />
      <app-menu-category-card slot-3 [id]="liquorCocktails.id" [category]="liquorCocktails" />
    </shared-three-across-content>
  `,
})
export class ThreeAcrossDrinks {
  protected readonly sodaJuice = sodaJuice;
  protected readonly beerWine = beerWine;
  protected readonly liquorCocktails = liquorCocktails;
}
