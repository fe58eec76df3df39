/*
 * Looks up a bundle in a fixed table and lists the features of its seat, with a picture below them
 * unless `hasNonVelmarFrame` is set. `seat` follows the `seatClass` input, and the template draws
 * nothing when the lookup finds no seat. Features hold their icons as component classes, which
 * `NgComponentOutlet` creates, so a new feature needs an entry in the table but no change to the
 * template.
 */
import { NgComponentOutlet } from '@angular/common';
import type { Type } from '@angular/core';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { SoldBundle } from '../../core/model/booking/bundles';
import { BundleCode } from '../../core/model/booking/bundles';
import { BatteryChargeIcon } from '../../ui/icons/battery-charge-icon';
import { PowerOutletIcon } from '../../ui/icons/power-outlet-icon';
import { RefreshmentsAvailableIcon } from '../../ui/icons/refreshments-available-icon';
import { RefreshmentsIncludedIcon } from '../../ui/icons/refreshments-included-icon';
import { SeatOutlineIcon } from '../../ui/icons/seat-outline-icon';
import { SeatStorageIcon } from '../../ui/icons/seat-storage-icon';
import { SeatVelmarIcon } from '../../ui/icons/seat-velmar-icon';
import { TwoByTwoConfigIcon } from '../../ui/icons/two-by-two-config-icon';

interface SeatClass {
  /**
   * A file name without folder or extension. The template completes it, so 'standard-seat' loads
   * '/assets/images/standard-seat.svg'.
   */
  photo: string;
  /**
   * The template tracks the list by `text`, so two features of the same seat must not have the
   * same text.
   */
  features: readonly { icon: Type<unknown>; text: string }[];
}

/**
 * `pitch(30)` gives the text '30" of Seat Pitch'.
 */
const pitch = (inches: number) => ({ icon: SeatOutlineIcon, text: `${inches}" of Seat Pitch` });
const power = { icon: BatteryChargeIcon, text: 'USB and USB-C Power Ports' };
const snacksForSale = { icon: RefreshmentsAvailableIcon, text: 'Snacks and Drinks available for Purchase' };

/**
 * The `Record` type demands an entry for each `SoldBundle`, so a code added to that type doesn't
 * compile until its seat is described here. Null states on purpose that a bundle has nothing to
 * show.
 */
const seatClasses: Readonly<Record<SoldBundle, SeatClass | null>> = {
  [BundleCode.NO]: null,
  [BundleCode.QIRA]: { photo: 'standard-seat', features: [pitch(30), power, snacksForSale] },
  [BundleCode.QIRER]: { photo: 'extra-legroom-seat', features: [pitch(33), power, snacksForSale] },
  [BundleCode.QIREST]: {
    photo: 'tavro-velmar-seat',
    features: [
      pitch(39),
      power,
      { icon: RefreshmentsIncludedIcon, text: 'Complimentary Snacks and Drinks (Including Alcohol)' },
      { icon: TwoByTwoConfigIcon, text: '2x2 Configuration' },
      { icon: PowerOutletIcon, text: '120-V AC Power' },
      { icon: SeatVelmarIcon, text: 'Generous Recline' },
      { icon: SeatStorageIcon, text: 'In-Seat Storage' },
    ],
  },
};

/** The features and a picture of the seat that comes with a bundle. */
@Component({
  selector: 'shared-seat-class-tooltip',
  imports: [NgComponentOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (seat(); as seat) {
      <div class="w-[245px] text-start text-xs text-ink">
        <ul class="space-y-1.5">
          @for (feature of seat.features; track feature.text) {
            <li class="flex items-center gap-2">
              <span class="flex size-4 shrink-0"><ng-container [ngComponentOutlet]="feature.icon" /></span>{{ feature.text }}
            </li>
          }
        </ul>
        @if (!hasNonVelmarFrame()) {
          <img class="mt-3 h-[306px] w-full rounded-xl object-cover" [src]="'/assets/images/' + seat.photo + '.svg'" alt="" />
        }
      </div>
    }
  `,
})
export class SeatClassTooltip {
  readonly seatClass = input.required<BundleCode | undefined>();
  /** Whether the aircraft has different seats from those in the pictures. */
  readonly hasNonVelmarFrame = input(false, { transform: booleanAttribute });

  protected readonly seat = computed(() => seatClasses[this.seatClass() as SoldBundle]);
}
