import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { ButtonsLoading } from '../buttons/buttons-loading';
import { ButtonsPrimary } from '../buttons/buttons-primary';
import { ButtonsSecondary } from '../buttons/buttons-secondary';
import { Modal } from './modal';
import { ModalAction } from './modal-action';
import { ModalIcon } from './modal-icon';

/**
 * The texts and actions of a confirmation dialog. The actions close the dialog themselves. `onConfirm` runs once; if it returns a promise,
 * the traveller can try again after that has ended.
 */
export interface ConfirmationData {
  title?: string;
  /** May contain HTML, so text from outside must go through `escapeHtml` first. */
  text?: string;
  confirmText?: string;
  cancelText?: string;
  modalIcon?: string;
  dangerCta?: boolean;
  onConfirm: () => unknown;
  onCancel: () => unknown;
}

/** Returns the id of the text that describes the dialog. */
function describeDialog() {
  const { config } = inject(DialogRef);
  return (config.ariaDescribedBy = `${config.ariaLabelledBy}-text`);
}

/** Asks the traveller to confirm or cancel one action. */
@Component({
  selector: 'confirmation-modal',
  imports: [ButtonsLoading, ButtonsPrimary, ButtonsSecondary, Modal, ModalAction, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal [title]="title()" titleClass="mx-auto mb-3 w-4/5">
      @if (modalIcon(); as icon) {
        <img sharedModalIcon [src]="icon" alt="" />
      }
      <div [id]="textId" [innerHTML]="text()"></div>
      <button
        type="button"
        sharedModalAction
        sharedButtonsPrimary
        [danger]="dangerCta()"
        [sharedButtonsLoading]="isWorking()"
        (click)="confirm()"
      >
        {{ confirmText() }}
      </button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="onCancel()()">{{ cancelText() }}</button>
    </shared-modal>
  `,
})
export class ConfirmationModal {
  private readonly data = inject<ConfirmationData>(DIALOG_DATA);

  readonly title = input(this.data.title || 'Are you sure?');
  readonly text = input(this.data.text || 'Are you sure you want to do this?');
  readonly confirmText = input(this.data.confirmText || 'Yes I am sure');
  readonly cancelText = input(this.data.cancelText || 'No, Go Back');
  readonly modalIcon = input(this.data.modalIcon);
  readonly dangerCta = input(this.data.dangerCta ?? false);
  readonly onConfirm = input(this.data.onConfirm);
  readonly onCancel = input(this.data.onCancel);

  /** Screen readers read the text when the dialog opens, because it says what can't be undone. */
  protected readonly textId = describeDialog();
  protected readonly isWorking = signal(false);
  private isConfirmed = false;

  protected confirm() {
    if (this.isConfirmed) return;
    this.isConfirmed = true;
    const work = this.onConfirm()();
    if (!(work instanceof Promise)) return;
    this.isWorking.set(true);
    void work.finally(() => {
      this.isWorking.set(false);
      this.isConfirmed = false;
    });
  }
}
