/*
 * Shows a login dialog whose texts and callbacks come from whoever opens it, while the labels of
 * its two buttons are fixed here. The opener passes one data object, whose fields become the
 * initial values of the inputs, and the template reads only those inputs. A click does nothing but
 * run the matching callback, so the opener decides what the answer means.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { ButtonsPrimary } from '../../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../../ui/buttons/buttons-secondary';
import { UserIcon } from '../../../../ui/icons/user-icon';
import { Modal } from '../../../../ui/modal/modal';
import { ModalAction } from '../../../../ui/modal/modal-action';
import { ModalIcon } from '../../../../ui/modal/modal-icon';

/** The callbacks must close the dialog themselves. */
export interface ContinueToLoginData {
  title: string;
  subTitle: string;
  onLogIn: () => void;
  onSwitchToDollars: () => void;
}

/** Asks the traveller to log in, because only members can pay with points, or to continue in dollars. */
@Component({
  selector: 'shared-continue-to-login-qp-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, Modal, ModalAction, ModalIcon, UserIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal [title]="title()">
      <shared-user-icon sharedModalIcon class="items-center justify-center rounded-full bg-tint text-primary" />
      <p>{{ subTitle() }}</p>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="onLogIn()()">Log In</button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="onSwitchToDollars()()">Switch to Dollars</button>
    </shared-modal>
  `,
})
export class ContinueToLoginQpModal {
  /**
   * Has to stay above the inputs: fields are initialized in order, and each input takes its
   * default from this object.
   */
  private readonly data = inject<ContinueToLoginData>(DIALOG_DATA);

  readonly title = input(this.data.title);
  readonly subTitle = input(this.data.subTitle);
  /**
   * The signal holds a function, hence the double call in the template: the first call reads the
   * callback, the second runs it.
   */
  readonly onLogIn = input(this.data.onLogIn);
  readonly onSwitchToDollars = input(this.data.onSwitchToDollars);
}
