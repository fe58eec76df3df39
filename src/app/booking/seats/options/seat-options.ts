import { NgComponentOutlet } from '@angular/common';
import type { Type } from '@angular/core';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { EquipmentType } from '../../../core/model/flights/equipment';
import { getSeatClassProperties, SeatType } from '../../../core/seats/seat-class';
import type { SeatMapUnit } from '../../../core/seats/seat-map';
import { BatteryChargeIcon } from '../../../ui/icons/battery-charge-icon';
import { PowerOutletIcon } from '../../../ui/icons/power-outlet-icon';
import { RefreshmentsAvailableIcon } from '../../../ui/icons/refreshments-available-icon';
import { RefreshmentsIncludedIcon } from '../../../ui/icons/refreshments-included-icon';
import { SeatOutlineIcon } from '../../../ui/icons/seat-outline-icon';
import { SeatStorageIcon } from '../../../ui/icons/seat-storage-icon';
import { SeatVelmarIcon } from '../../../ui/icons/seat-velmar-icon';
import { TwoByTwoConfigIcon } from '../../../ui/icons/two-by-two-config-icon';
import { NON_VELMAR_POWER_DESCRIPTION, SEAT_OPTION_CARDS, SeatFeatures } from './seat-option-cards';

const icons: Readonly<Record<SeatFeatures, Type<unknown>>> = {
  [SeatFeatures.PITCH]: SeatOutlineIcon,
  [SeatFeatures.USB_AND_USB_C_POWER]: BatteryChargeIcon,
  [SeatFeatures.FREE_SNACKS]: RefreshmentsIncludedIcon,
  [SeatFeatures.PURCHASE_SNACKS]: RefreshmentsAvailableIcon,
  [SeatFeatures.ONE_TWENTY_VOLT_POWER]: PowerOutletIcon,
  [SeatFeatures.TWO_X_TWO_CONFIG]: TwoByTwoConfigIcon,
  [SeatFeatures.LEG_REST_AND_RECLINE]: SeatVelmarIcon,
  [SeatFeatures.IN_SEAT_STORAGE]: SeatStorageIcon,
};

/** The kinds of seats on a flight, and the features of each. */
@Component({
  selector: 'shared-seat-options',
  imports: [NgComponentOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col items-center gap-4 md:flex-row md:items-stretch md:justify-center' },
  template: `
    @for (card of seatsToDisplay(); track card.title) {
      <section class="w-full max-w-[365px] flex-1 rounded-card border-2 p-4 text-start" [style.border-color]="card.colorThemeHex">
        @if (!isNonVelmarA220()) {
          <img class="mb-3 h-32 w-full rounded-xl object-contain" [src]="'/' + card.imageSrc" alt="" />
        }
        <h4 class="mb-1 text-lg" [style.color]="card.colorThemeHex">{{ card.title }}</h4>
        <p class="text-sm">{{ card.seatDescription }}</p>
        @if (card.seatFeatureDescription) {
          <p class="text-sm">{{ card.seatFeatureDescription }}</p>
        }
        <ul class="mt-3 space-y-2 text-sm">
          @for (feature of card.features; track feature.description) {
            <li class="flex items-start gap-2">
              <span class="mt-0.5 flex size-4 shrink-0" aria-hidden="true"><ng-container [ngComponentOutlet]="feature.icon" /></span>
              {{ feature.description }}
            </li>
          }
        </ul>
      </section>
    }
  `,
})
export class SeatOptions {
  readonly units = input<readonly SeatMapUnit[] | null>();
  readonly equipmentType = input<string | null>();
  readonly isNonVelmarA220 = input(false, { transform: booleanAttribute });

  protected readonly seatsToDisplay = computed(() => {
    const units = this.units();
    if (!units) return [];
    const has = (mark: 'business' | 'premium') => units.some((unit) => getSeatClassProperties(unit)[mark]);
    const types = [
      ...(has('business') ? [SeatType.FirstClass] : []),
      ...(has('premium') ? [SeatType.ExtraLegroom] : []),
      SeatType.Standard,
    ];
    return types.map((type) => ({ ...SEAT_OPTION_CARDS[type], features: this.featuresOf(type) }));
  });

  private featuresOf(seatType: SeatType) {
    const isPower = (type: SeatFeatures) => type === SeatFeatures.USB_AND_USB_C_POWER;
    return SEAT_OPTION_CARDS[seatType].seatFeatures
      .filter(({ type }) => this.equipmentType() === EquipmentType.A220 || !isPower(type))
      .map(({ description, type }) => ({
        icon: icons[type],
        description: this.isNonVelmarA220() && isPower(type) ? NON_VELMAR_POWER_DESCRIPTION : description,
      }));
  }
}
