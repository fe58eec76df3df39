/*
 * Renders a card for each list of snacks. Both lists have a tab of their own, so each card gets
 * the id of its list, and the host has none.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MenuCategoryCard } from './menu-category-card';
import { premiumSnacks, snacks } from './menu-lists';

/** All snacks that are sold separately. */
@Component({
  selector: 'shared-onboard-menu-three-across-snacks',
  imports: [MenuCategoryCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-4 md:flex-row md:items-start lg:gap-6' },
  template: `
    @for (category of categories; track category.id) {
      <app-menu-category-card [id]="category.id" [category]="category" />
    }
  `,
})
export class ThreeAcrossSnacks {
  protected readonly categories = [snacks, premiumSnacks];
}
