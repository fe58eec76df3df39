/*
 * Draws a pill whose text and colours come from the room's refundTag, so the wording and the
 * choice of colour are decided in the room model and not here.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { HotelRoom } from '../hotel-room';

/**
 * The keys double as the values that fontSize accepts, so a new size needs only an entry here.
 */
const sizes = { xs: 'text-xs', sm: 'text-sm', base: 'text-base' };

/** A short label that says whether a room is refundable, and until when. */
@Component({
  selector: 'shared-hotel-room-refund-tag',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <span
      class="inline-block rounded-full px-2.5 py-0.5 font-semibold"
      [class]="sizes[fontSize()]"
      [style.color]="room().refundTag.textColor"
      [style.background]="room().refundTag.bgColor"
    >
      {{ room().refundTag.text }}
    </span>
  `,
})
export class HotelRoomRefundTag {
  readonly room = input.required<HotelRoom>();
  readonly fontSize = input<keyof typeof sizes>('sm');
  protected readonly sizes = sizes;
}
