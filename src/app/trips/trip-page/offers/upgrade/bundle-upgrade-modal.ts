/*
 * Shows a dialog that compares two bundles and redeems a member's upgrade for one guest on one
 * journey. The upgradeType in the dialog's data selects the title and the comparison, while its
 * keys and benefit go into the request that redeem() sends. Success and a missing answer both end
 * in leave(), which reloads the trip and closes the dialog. A refusal leaves the dialog open with
 * a message, so that the member can try again.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';
import { UNCONFIRMED } from '../../../../booking/free-commit/unconfirmed-change';
import { errorCodeOf, errorEntryOf, NO_ANSWER } from '../../../../core/api/failure';
import { ApiErrorCode } from '../../../../core/model/api-errors';
import { FareBundleName } from '../../../../core/model/booking/booking-codes';
import type { BundleUpgrade } from '../../../../loyalty/loyalty-benefits-service';
import { LoyaltyBenefitsService } from '../../../../loyalty/loyalty-benefits-service';
import { failureMessage } from '../../../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../../../platform/notifications/notification-service';
import { ButtonsLoading } from '../../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../../ui/buttons/buttons-secondary';
import { Modal } from '../../../../ui/modal/modal';
import { ModalAction } from '../../../../ui/modal/modal-action';
import { CustomTable } from '../../../../widgets/fare-table/custom-table';
import { ManageTripService } from '../../manage-trip-service';
import { alreadyPaidNotes } from './already-paid';
import { BundleUpgradeService } from './bundle-upgrade-service';
import type { UpgradeType } from './upgrade-comparison';
import { UPGRADE_COMPARISONS } from './upgrade-comparison';
import { UPGRADE_FAILED } from './upgrade-failed';

/** The guest and the journey that can be upgraded. */
export interface BundleUpgradeInfo {
  journeyKey: string;
  passengerKey: string;
  recordLocator: string;
  bundleUpgrade: BundleUpgrade;
  passengerName: string;
  /** The station's code. */
  destination: string;
}

export interface BundleUpgradeModalData extends BundleUpgradeInfo {
  upgradeType: UpgradeType;
}

const NO_BETTER_SEAT = 'We cannot not upgrade your bundle at this time because we were not able to find an upgraded seat.';

const TITLES: Readonly<Record<UpgradeType, string>> = {
  qirer: `${FareBundleName.QIRER} awaits`,
  qirest: `Ready for ${FareBundleName.QIREST}?`,
};

/** Compares the bundles before and after an upgrade, and redeems it. */
@Component({
  selector: 'shared-manage-trip-bundle-upgrade-modal',
  imports: [ButtonsLoading, ButtonsPrimary, ButtonsSecondary, CustomTable, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './bundle-upgrade-modal.html',
})
export class BundleUpgradeModal {
  private readonly dialog = inject<DialogRef>(DialogRef);
  private readonly benefits = inject(LoyaltyBenefitsService);
  private readonly upgrades = inject(BundleUpgradeService);
  private readonly manage = inject(ManageTripService);
  private readonly notifications = inject(NotificationService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly message = failureMessage(this.destroyRef);
  private readonly data = inject<BundleUpgradeModalData>(DIALOG_DATA);

  /**
   * True from the press until the request ends. It is also the guard that keeps redeem() from
   * sending twice.
   */
  protected readonly processing = signal(false);
  protected readonly title = TITLES[this.data.upgradeType];
  /**
   * Has to stay above alreadyPaid, whose initializer reads comparison.bundle. Fields are
   * initialized from top to bottom, so data also has to come before all of these.
   */
  protected readonly comparison = UPGRADE_COMPARISONS[this.data.upgradeType];
  /** Stays as it was when the dialog opened, because the trip is reloaded behind it. */
  protected readonly alreadyPaid = this.readAlreadyPaid();

  protected close() {
    this.dialog.close();
  }

  protected redeem() {
    // A signal changes at once, but the button only with the next drawing. A second press in
    // between ends here instead of sending a second request.
    if (this.processing()) return;
    this.processing.set(true);
    // Takes away the message of a previous attempt, so that an old refusal isn't read as the
    // answer to this one.
    this.message.close();
    const { recordLocator: Pnr, journeyKey: JourneyKey, passengerKey: PassengerKey, bundleUpgrade } = this.data;
    // The flag is cleared on success, on failure and when the dialog is destroyed. After
    // destruction neither finish() nor tellFailure() runs.
    this.benefits
      .redeemBundleUpgrade({ Pnr, JourneyKey, PassengerKey }, bundleUpgrade)
      .pipe(
        finalize(() => this.processing.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: () => this.finish(),
        error: (failure: unknown) => this.tellFailure(failure),
      });
  }

  /**
   * Compares what is booked now with the bundle that the guest would get. Without a loaded trip
   * there is nothing to compare, so the list is empty.
   */
  private readAlreadyPaid() {
    const booking = this.manage.trip()?.booking;
    return booking ? alreadyPaidNotes(booking, this.data, this.comparison.bundle) : [];
  }

  private tellFailure(failure: unknown) {
    // The upgrade may have been redeemed, so another try would only be refused.
    if (errorEntryOf(failure).code === NO_ANSWER) return this.leave(UNCONFIRMED, NotificationType.Warning);
    // Only SeatNotAdded has a text of its own. Any other refusal gets the general one, and in both
    // cases the dialog stays open.
    this.message.tell(errorCodeOf(failure) === ApiErrorCode.SeatNotAdded ? NO_BETTER_SEAT : UPGRADE_FAILED);
  }

  private finish() {
    const { passengerName, destination } = this.data;
    // The name comes from the trip that is still loaded, before leave() starts the reload. MIA,
    // for example, gives "to Miami (MIA)". For a station that the trip doesn't know, only the code
    // in brackets remains.
    const station = this.manage.trip()?.stationInformation[destination]?.locationName ?? '';
    this.leave(`${passengerName} has been upgraded on this flight to ${station} (${destination}). Enjoy!`, NotificationType.Success);
  }

  /** Goes back to the trip and reloads it, so that it shows the actual state. */
  private leave(text: string, type: NotificationType) {
    // Has to happen before the reload. The service keeps showing its old upgrades while the trip's
    // code equals the one it remembers, so with that code cleared the next load starts without
    // any.
    this.upgrades.forget();
    this.manage.refreshBooking();
    // The promise is deliberately not awaited, so the dialog closes without waiting for the
    // notification.
    void this.notifications.showNotification(text, { type });
    this.close();
  }
}
