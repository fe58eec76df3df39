import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { CurrencyPipe, DecimalPipe, TitleCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { WindowSeatView } from '../../../../booking/success/window-seat-view';
import type { Passenger, ServiceCharge } from '../../../../core/model/booking/booking';
import { FEE_CODE_NAMES, FeeCode } from '../../../../core/model/booking/fee-codes';
import { nameOf } from '../../../../core/model/booking/guest-name';
import { addAmounts } from '../../../../core/model/money/amounts';
import { combineCharges } from '../../../../core/model/money/taxes-and-charges';
import { MobileProfileRoutes } from '../../../../core/navigation/routes';
import { OWN_ACCOUNT } from '../../../../payment/changes/credited-account';
import type { RefundSummary } from '../../../../payment/changes/refund-summary';
import { InfoButton } from '../../../../payment/trip-total/info-button';
import { PriceRow } from '../../../../payment/trip-total/price-row';
import { BaseModal } from '../../../../ui/modal/base-modal';
import { Tooltip } from '../../../../ui/tooltip/tooltip';
import type { removedPrices } from './removed-prices';
import { isTaxOrFee } from './removed-prices';

/** The guest's prices and the refund. */
export interface GuestRemovedData extends ReturnType<typeof removedPrices>, Omit<RefundSummary, 'refundsAndCredits'> {
  passenger: Passenger;
  reimbursements: RefundSummary['refundsAndCredits'];
  /** Empty if the credit is in a member's account. */
  creditHelp: string;
}

/** Confirms that a guest was removed from the trip, and shows the refund. */
@Component({
  selector: 'shared-guest-removed-modal',
  imports: [BaseModal, CurrencyPipe, DecimalPipe, InfoButton, PriceRow, RouterLink, TitleCasePipe, Tooltip, WindowSeatView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './guest-removed-modal.html',
})
export class GuestRemovedModal {
  protected readonly data = inject<GuestRemovedData>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef>(DialogRef);
  protected readonly flightCredits = MobileProfileRoutes.FlightCredits;
  protected readonly titleId = this.dialog.config.ariaLabelledBy ?? '';
  private readonly removed = [this.data.passenger, this.data.passenger.infant].flatMap((person) => (person ? [nameOf(person)] : []));
  protected readonly title = `${this.removed.join(' and ')} ${this.removed.length > 1 ? 'have' : 'has'} been removed.`;
  /** The page of flight credits lists only the traveller's own. */
  protected readonly isOwnCredit = this.data.creditAccount === OWN_ACCOUNT;

  private readonly fees = this.data.serviceCharges.filter(isTaxOrFee);
  /** Combines charges that apply to every flight. */
  protected readonly taxCharges = combineCharges(
    this.fees.filter(({ code }) => code !== (FeeCode.RentalCar as string)),
    ({ code, type }) => code || type || '',
    addAmounts,
  );
  protected readonly carCharges = this.fees.filter(({ code }) => code === (FeeCode.RentalCar as string));

  protected nameOf({ code, type }: ServiceCharge) {
    return FEE_CODE_NAMES[code ?? ''] ?? type ?? '';
  }
}
