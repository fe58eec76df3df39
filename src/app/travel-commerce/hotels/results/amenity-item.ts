import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { HotelAmenityCode } from '../../../core/model/hotels/hotel-amenities';

const amenities: Readonly<Partial<Record<string, readonly [icon: string, label: string]>>> = {
  [HotelAmenityCode.AirportTransfer]: ['airport-shuttle-icon', 'Airport Shuttle'],
  [HotelAmenityCode.FreeAirportTransfer]: ['airport-shuttle-icon', 'Airport Shuttle Included'],
  [HotelAmenityCode.Crib]: ['crib-icon', 'Cribs'],
  [HotelAmenityCode.FreeBreakfast]: ['restaurant-icon', 'Free Breakfast'],
  [HotelAmenityCode.FreeWifi]: ['free-wifi', 'Wi-Fi Included'],
  [HotelAmenityCode.Wifi]: ['free-wifi', 'Wi-Fi'],
  [HotelAmenityCode.Gym]: ['gym-icon', 'Gym'],
  [HotelAmenityCode.Kitchen]: ['kitchen-icon', 'Kitchen'],
  [HotelAmenityCode.Parking]: ['parking-icon', 'Free Parking'],
  [HotelAmenityCode.RestaurantInHotel]: ['restaurant-icon', 'Restaurant'],
  [HotelAmenityCode.SpaServices]: ['spa-icon', 'Spa'],
  [HotelAmenityCode.SwimmingPool]: ['pool-icon', 'Pool'],
};

/** An amenity of a hotel or a room, as an icon with a label. */
@Component({
  selector: 'shared-amenity-item',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-block whitespace-nowrap large-letters:whitespace-normal', '[class]': 'extraClasses()' },
  template: `
    @if (shown(); as shown) {
      <img class="inline-block size-5 align-[-5px]" alt="" [src]="'/assets/icons/' + shown[0] + '.svg'" />&nbsp;{{ shown[1] }}
    }
  `,
})
export class AmenityItem {
  readonly amenity = input<string>();
  readonly extraClasses = input('');

  protected readonly shown = computed(() => amenities[this.amenity() ?? '']);
}
