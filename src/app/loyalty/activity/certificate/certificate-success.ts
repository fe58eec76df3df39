import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { MobileBookingRoutes } from '../../../core/navigation/routes';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { AwardIcon } from '../../../ui/icons/award-icon';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ModalIcon } from '../../../ui/modal/modal-icon';

/** Says that the points of a certificate are in the member's account. */
@Component({
  selector: 'shared-feature-loyalty-certificate-success',
  imports: [AwardIcon, ButtonsPrimary, Modal, ModalAction, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Nice Work!" [closeButton]="false">
      <shared-award-icon sharedModalIcon class="text-primary" width="40" height="40" />
      <p>Your TavroPoints have landed in your account now. It’s time to book that flight.</p>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="book()">Book a Trip</button>
    </shared-modal>
  `,
})
export class CertificateSuccess {
  private readonly dialog = inject<DialogRef>(DialogRef);
  private readonly router = inject(Router);

  protected book() {
    this.dialog.close();
    void this.router.navigateByUrl(MobileBookingRoutes.Base);
  }
}
