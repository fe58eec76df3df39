/*
 * Merges the amenities of the hotel and of the selected room and lists them under group titles.
 * The groups derive from the merged list, so both follow the hotel input. With no amenities the
 * template renders nothing, and the host's empty:hidden class then removes the block from the
 * layout.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { AmenityDisplayGroup, getAmenitiesOfGroup, getAmenityGroupTitle } from '../../../core/model/hotels/hotel-amenities';
import type { HotelProperty } from '../hotel-property';

/** The amenities of the hotel and the room, in groups. */
@Component({
  selector: 'shared-reservation-details-amenities',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block empty:hidden' },
  template: `
    @if (amenities().length) {
      <h3>Amenities</h3>
      @if (hotel().data.descriptions?.amenities; as description) {
        <p class="mt-1 border-b border-line pb-3">{{ description }}</p>
      }
      @for (group of groups(); track group.title) {
        <p class="mt-3 font-semibold">{{ group.title }}</p>
        @if (group.description) {
          <p class="mt-1 border-t border-line pt-2">{{ group.description }}</p>
        }
        <ul class="mt-1 list-disc space-y-1 pl-5">
          @for (name of group.names; track name) {
            <li>{{ name }}</li>
          }
        </ul>
      }
    }
  `,
})
export class ReservationAmenities {
  readonly hotel = input.required<HotelProperty>();

  /**
   * Hotel amenities come first. A missing list, or no selected room, counts as empty.
   */
  protected readonly amenities = computed(() => {
    const { data, selectedRoom } = this.hotel();
    return [...(data.amenities ?? []), ...(selectedRoom?.data.amenities ?? [])];
  });
  /**
   * Groups follow the order of the enum, and those without names are dropped. An amenity may
   * appear in more than one group: a bar is listed under both Food and drink and Things to do.
   */
  protected readonly groups = computed(() =>
    Object.values(AmenityDisplayGroup).flatMap((group) => {
      const names = getAmenitiesOfGroup(this.amenities(), group).map(({ name }) => name);
      // False for every group but Dining, which makes the template skip the paragraph.
      const description = group === AmenityDisplayGroup.Dining && this.hotel().data.descriptions?.dining;
      return names.length ? [{ title: getAmenityGroupTitle(group), description, names }] : [];
    }),
  );
}
