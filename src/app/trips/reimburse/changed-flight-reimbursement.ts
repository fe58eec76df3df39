import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { SharedLinks } from '../../core/config/shared-links';
import { inDollars } from '../../core/model/money/whole-prices';
import { BrowserService } from '../../platform/browser/browser-service';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';
import { ReimburseService } from './reimburse-service';
import { creditName, refundRows, worthOf } from './reimburse-words';

/** Shows the amount and where it goes, and asks for confirmation. It closes with `true` once the traveller confirms. */
@Component({
  selector: 'shared-changed-flight-reimbursement',
  imports: [ButtonsPrimary, Hyperlink, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal alignment="start" [title]="isRefund ? 'Booking Refund' : credit()">
      <p class="font-heading text-2xl font-semibold text-primary-dark">{{ worth() }}</p>
      @if (isRefund) {
        <ul class="my-3 divide-y divide-line border-y border-line" aria-label="refunded payments">
          @for (row of rows(); track $index) {
            <li class="flex justify-between gap-4 py-2 text-sm">
              <span>{{ row.description }}</span>
              @if (rows().length > 1) {
                <b class="whitespace-nowrap">{{ row.amount }}</b>
              }
            </li>
          }
        </ul>
      } @else if (reimburse.confirmation()?.carRefund; as refund) {
        <p class="my-3 flex justify-between gap-4 border-y border-line py-2 text-sm">
          Rental car, to your original form of payment <b>{{ inDollars(refund) }}</b>
        </p>
      }
      <p class="text-sm text-muted">
        {{ reimburse.confirmation()?.reimbursementMessage }} By selecting Confirm {{ method }}, you're acknowledging acceptance of our
        <button type="button" sharedHyperlink (click)="openTerms()">Terms of Use.</button>
      </p>
      <button type="button" id="ti-confirm-button" sharedModalAction sharedButtonsPrimary (click)="dialog.close(true)">
        Confirm {{ method }}
      </button>
    </shared-modal>
  `,
})
export class ChangedFlightReimbursement {
  protected readonly reimburse = inject(ReimburseService);
  protected readonly dialog = inject<DialogRef<boolean>>(DialogRef);
  private readonly browser = inject(BrowserService);

  protected readonly isRefund = this.reimburse.reimbursementMethod() === 'refund';
  protected readonly inDollars = inDollars;
  protected readonly method = this.isRefund ? 'Refund' : 'Credit';
  protected readonly worth = computed(() => {
    const { modalPointsTotal = 0, modalDollarTotal = 0 } = this.reimburse.confirmation() ?? {};
    return worthOf(modalPointsTotal, modalDollarTotal);
  });
  protected readonly credit = computed(() => {
    const { modalPointsTotal = 0, modalDollarTotal = 0 } = this.reimburse.confirmation() ?? {};
    return creditName(modalPointsTotal, modalDollarTotal);
  });
  protected readonly rows = computed(() => {
    const { refundedPayments = [], modalPointsTotal = 0 } = this.reimburse.confirmation() ?? {};
    return refundRows(refundedPayments, modalPointsTotal);
  });

  protected openTerms() {
    void this.browser.openPage(SharedLinks.BaseFlytavroLink + SharedLinks.TermsOfUseLink);
  }
}
