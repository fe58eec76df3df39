/*
 * Greets the member, names how many benefits are waiting, and either leads to the page for
 * choosing them or just closes. The texts are worked out once from the dialog data. Unlike the
 * other select benefits dialogs, this one handles its own buttons through the router and its
 * dialog reference, so the opener passes no callbacks.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { OtherPaths } from '../../core/navigation/paths';
import { MobileOtherRoutes } from '../../core/navigation/routes';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';
import { ModalIcon } from '../../ui/modal/modal-icon';
import { TavrySelectIconPlain } from './tavry-select-icon-plain';

export interface ReminderData {
  /** The number of benefits to choose. */
  count: number;
  /**
   * Decides which of two routes the claim button takes, since the app and the website have
   * separate paths to the page.
   */
  isMobileApp: boolean;
  /**
   * May be empty, in which case the title is "Congrats!" without a name.
   */
  firstName: string;
}

/** Reminds a member of benefits to choose, with a button that leads to them. */
@Component({
  selector: 'shared-select-benefits-reminder-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, Modal, ModalAction, ModalIcon, TavrySelectIconPlain],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal [title]="titleText">
      <shared-tavry-select-icon-plain sharedModalIcon class="text-primary" />
      <p>{{ bodyText }}</p>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="claimNow()">Claim Now</button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="cancel()">Skip This Today</button>
    </shared-modal>
  `,
})
export class SelectBenefitsReminderModal {
  private readonly router = inject(Router);
  private readonly dialog = inject<DialogRef>(DialogRef);
  private readonly data = inject<ReminderData>(DIALOG_DATA);

  protected readonly titleText = this.data.firstName ? `Congrats, ${this.data.firstName}!` : 'Congrats!';
  /**
   * Exactly 1 gives "claim 1 Tavry Select Benefit", and other counts give the plural, as in "claim
   * 3 Tavry Select Benefits".
   */
  protected readonly bodyText = `It's time for you to claim ${this.data.count} Tavry Select ${
    this.data.count === 1 ? 'Benefit' : 'Benefits'
  }. Take your pick of perks that fit how you fly.`;

  /**
   * Starts the navigation and closes the dialog without waiting for it to finish.
   */
  protected claimNow() {
    void this.router.navigateByUrl(this.data.isMobileApp ? MobileOtherRoutes.SelectBenefits : OtherPaths.SelectBenefits);
    this.dialog.close();
  }

  /**
   * Closes without a result and records nothing here, so whether the reminder appears again is for
   * the opener to decide.
   */
  protected cancel() {
    this.dialog.close();
  }
}
