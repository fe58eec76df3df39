import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ButtonsPrimary } from '../../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../../ui/buttons/buttons-secondary';
import { CheckMarkIconV2 } from '../../../../ui/icons/check-mark-icon-v2';
import { XOutline } from '../../../../ui/icons/x-outline';
import { UiPrice } from '../../../../widgets/price/ui-price';
import { UpgradeOffer } from './upgrade-offer';

/** Offers Qirer to travellers who have chosen Qira. */
@Component({
  selector: 'shared-qira-upgrade-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, CheckMarkIconV2, UiPrice, XOutline],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './qira-upgrade-modal.html',
  styleUrl: './upgrade-offer.css',
})
export class QiraUpgradeModal extends UpgradeOffer {
  /** Whether the aircraft has wifi, which Qirer includes. */
  readonly hasWifi = input(true, { transform: booleanAttribute });

  protected readonly wifi = computed(() => (this.hasWifi() ? ['Free WiFi'] : []));
  /** Flights paid with points can't be changed. */
  protected readonly inBoth = computed(() => (this.isPointsLoyalty() ? ['Carry-on bag'] : ['Carry-on bag', 'Flight changes']));
}
