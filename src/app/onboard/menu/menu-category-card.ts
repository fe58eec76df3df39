/*
 * Passes a category's picture, header and price to the shared content card and projects the list
 * of items into it. Each item shows its name, with a badge if it is new, then its diet codes and
 * an optional note. An item without diet codes gets an empty list, so the codes component renders
 * nothing.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { DietCodes } from './diet-codes';
import type { MenuCategory } from './menu-lists';
import { NameWithNewBadge } from './name-with-new-badge';
import { ThreeAcrossContentCard } from './three-across-content-card';

/** One category of the menu, with everything in it. */
@Component({
  selector: 'app-menu-category-card',
  imports: [DietCodes, NameWithNewBadge, ThreeAcrossContentCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex min-w-0 flex-1 md:max-w-[411px]' },
  template: `
    @let category = this.category();
    <shared-three-across-content-card
      [imageUrl]="category.imageUrl"
      [imageAltText]="category.imageAltText"
      [headerText]="category.header"
      [headerSupplementText]="category.price"
    >
      <ul class="list-disc space-y-1.5 pl-5 marker:text-primary">
        @for (item of category.items; track item.name) {
          <li>
            @if (item.isNew) {
              <shared-name-with-new-badge [name]="item.name" />
            } @else {
              {{ item.name }}
            }
            <app-diet-codes [codes]="item.diet ?? []" />
            @if (item.note) {
              <i class="text-sm text-muted">{{ item.note }}</i>
            }
          </li>
        }
      </ul>
    </shared-three-across-content-card>
  `,
})
export class MenuCategoryCard {
  /**
   * The list tracks its items by name, so names should be unique within a category; Angular warns
   * about duplicate keys in development.
   */
  readonly category = input.required<MenuCategory>();
}
