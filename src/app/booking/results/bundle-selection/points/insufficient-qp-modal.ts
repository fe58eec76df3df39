/*
 * Shows a dialog about a points balance that is too low, with one button for dollars and one for
 * other flights. Title, text and callbacks arrive together as the dialog's data and become the
 * defaults of the inputs that the template reads. Unlike the title, the text is rendered as HTML,
 * which lets the opener emphasize a part of it.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { ButtonsPrimary } from '../../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../../ui/buttons/buttons-secondary';
import { ExclamationCircleV3 } from '../../../../ui/icons/exclamation-circle-v3';
import { Modal } from '../../../../ui/modal/modal';
import { ModalAction } from '../../../../ui/modal/modal-action';
import { ModalIcon } from '../../../../ui/modal/modal-icon';

/** The callbacks must close the dialog themselves. */
export interface InsufficientPointsData {
  title: string;
  /** May contain HTML, so values from outside must go through `escapeHtml` first. */
  subTitle: string;
  onSwitchToDollars: () => void;
  onCancel: () => void;
}

/** Tells travellers that their points don't cover the chosen flights. */
@Component({
  selector: 'shared-insufficient-qp-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, ExclamationCircleV3, Modal, ModalAction, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal [title]="title()">
      <shared-exclamation-circle-v3 sharedModalIcon class="size-12! text-primary" />
      <p [innerHTML]="subTitle()"></p>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="onSwitchToDollars()()">Switch to Dollars</button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="onCancel()()">Search New Flights</button>
    </shared-modal>
  `,
})
export class InsufficientQpModal {
  private readonly data = inject<InsufficientPointsData>(DIALOG_DATA);

  readonly title = input(this.data.title);
  /**
   * Bound to innerHTML, so bold tags take effect and a plain ampersand or angle bracket is parsed
   * as markup. Angular's sanitizer strips scripts from it.
   */
  readonly subTitle = input(this.data.subTitle);
  readonly onSwitchToDollars = input(this.data.onSwitchToDollars);
  /**
   * Run by the button labelled Search New Flights, so it reports a choice of other flights and not
   * a mere dismissal.
   */
  readonly onCancel = input(this.data.onCancel);
}
