import { inject, Injectable } from '@angular/core';
import { BundleCode } from '../../../../core/model/booking/booking-codes';
import { LoyaltyFilter } from '../../../../core/model/booking/request-codes';
import type { AvailabilityJourney } from '../../../../core/model/flights/availability';
import { isNonVelmarA220 } from '../../../../core/model/flights/equipment';
import { subtractAmounts } from '../../../../core/model/money/amounts';
import { ModalService } from '../../../../ui/modal/modal-service';
import { AvailabilityHelperService } from '../../availability/availability-helper-service';
import { hasWifi } from '../../fare-cards/has-wifi';
import { pricePerGuest } from '../../fares/prices';
import type { SelectedFare } from '../../fares/selected-fare';
import { ApoService } from '../comparison/apo-service';
import { MobileNoFlexUpgradeModal } from './mobile-no-flex-upgrade-modal';
import { MobileQiraUpgradeModal } from './mobile-qira-upgrade-modal';

/** Offers the next higher bundle to a traveller who has chosen one. */
@Injectable({ providedIn: 'root' })
export class UpgradeOffers {
  private readonly search = inject(AvailabilityHelperService);
  private readonly apo = inject(ApoService);
  private readonly modals = inject(ModalService);

  /** Resolves with the fare the traveller wants, or with undefined if they closed the offer without an answer. */
  async offer(journey: AvailabilityJourney, chosen: SelectedFare, better: SelectedFare): Promise<SelectedFare | undefined> {
    const isBare = chosen.bundleCode === (BundleCode.NO as string);
    let answer!: (fare?: SelectedFare) => void;
    const answered = new Promise<SelectedFare | undefined>((resolve) => (answer = resolve));
    const modal = await this.modals.createModalWithAnalyticsEvent({
      component: isBare ? MobileNoFlexUpgradeModal : MobileQiraUpgradeModal,
      modalName: isBare ? 'noFlexUpgradeModal' : 'qiraUpgradeModal',
      componentProps: {
        upgradePrice: this.priceBetween(chosen, better),
        isPointsLoyalty: this.search.loyaltyType() === LoyaltyFilter.PointsOnly,
        hasNonVelmarFrame: isNonVelmarA220(journey),
        acceptClicked: () => answer(chosen),
        upgradeClicked: () => answer(better),
        ...(isBare ? { carryOnPrice: this.apo.getCarryOnPriceForJourney(journey) } : { hasWifi: hasWifi(journey) }),
      },
    });
    void modal.onDidDismiss().then(() => answer());
    await modal.present();
    const fare = await answered;
    // Doesn't wait for the modal to close.
    if (fare) void modal.dismiss(fare.bundleCode);
    return fare;
  }

  /** For one guest, in whole points or dollars. */
  private priceBetween(chosen: SelectedFare, better: SelectedFare) {
    const bundlesAsPoints = this.search.displayBundlesAsPoints();
    const [now, then] = [chosen, better].map((fare) => pricePerGuest(fare, bundlesAsPoints)[bundlesAsPoints ? 'points' : 'dollars']);
    return Math.ceil(subtractAmounts(then!, now!));
  }
}
