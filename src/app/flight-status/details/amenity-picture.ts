/*
 * Draws the icon that belongs to an amenity's name, by switching between the icon components. The
 * host is hidden from screen readers, so the meaning has to come from text next to it. A name
 * without a case draws nothing.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ExtraLegroomSeat } from '../../ui/icons/extra-legroom-seat';
import { VelmarSeat } from '../../ui/icons/velmar-seat';
import type { AmenityIcon } from '../amenities';
import { FoodAndDrink } from './icons/food-and-drink';
import { Power } from './icons/power';
import { StandardSeat } from './icons/standard-seat';
import { Wifi } from './icons/wifi';

/** The icon of an amenity on board. */
@Component({
  selector: 'app-amenity-picture',
  imports: [ExtraLegroomSeat, FoodAndDrink, Power, StandardSeat, VelmarSeat, Wifi],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block size-6 flex-none text-primary', 'aria-hidden': 'true' },
  template: `
    @switch (icon()) {
      @case ('velmar-seat') {
        <shared-velmar-seat />
      }
      @case ('extra-legroom-seat') {
        <shared-extra-legroom-seat />
      }
      @case ('standard-seat') {
        <shared-standard-seat />
      }
      @case ('power') {
        <shared-power />
      }
      @case ('wifi') {
        <shared-wifi />
      }
      @case ('food-and-drink') {
        <shared-food-and-drink />
      }
    }
  `,
})
export class AmenityPicture {
  /**
   * Required, so a template that leaves it out doesn't compile. When the name changes, the switch
   * replaces the icon.
   */
  readonly icon = input.required<AmenityIcon>();
}
