import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { HotelProperty } from '../hotel-property';
import { StayNote } from '../stay/stay-note';

/** The accessibility features of a hotel and its rooms. */
@Component({
  selector: 'shared-hotel-accessibility-tab',
  imports: [StayNote],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-5' },
  template: `
    <app-stay-note
      heading="Accessibility"
      text="If you have requests for specific accessibility needs, please contact the property using the information on the reservation confirmation received after booking."
    />
    <app-stay-note [heading]="hasBoth() ? 'Common areas' : ''" [list]="common()" />
    <app-stay-note [heading]="hasBoth() ? 'Rooms' : ''" [list]="inRooms()" />
  `,
})
export class HotelAccessibilityTab {
  readonly hotel = input.required<HotelProperty>();

  protected readonly common = computed(() => [...new Set(this.hotel().accessibilityAmenities)]);
  protected readonly inRooms = computed(() => {
    const names = this.hotel().rooms.flatMap(({ accessibilityAmenities }) => accessibilityAmenities);
    return [...new Set(names)].filter((name) => !this.common().includes(name));
  });
  protected readonly hasBoth = computed(() => this.common().length > 0 && this.inRooms().length > 0);
}
