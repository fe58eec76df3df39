/*
 * Builds a message dialog from the data its opener passes in, with default wording for a missing
 * title or text. The data sets the initial values of the inputs, while the template reads the icon
 * and the close button from it directly. A click goes through press, which runs the button's
 * callback or closes all dialogs.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { ButtonsPrimary } from '../buttons/buttons-primary';
import { ButtonsTertiary } from '../buttons/buttons-tertiary';
import { DialogService } from './dialog-service';
import { Modal } from './modal';
import { ModalAction } from './modal-action';
import { ModalIcon } from './modal-icon';

export interface AlertModalButton {
  /**
   * Also the tracking key in the template's loop, so labels should differ within one alert.
   */
  text: string;
  primary?: boolean;
  /** Without a callback, the button closes all dialogs. */
  callback?: () => unknown;
}

export interface AlertModalData {
  title?: string;
  /** May contain HTML, so text from outside must go through `escapeHtml` first. */
  text?: string;
  /**
   * Without this, the alert has no action buttons.
   */
  buttons?: readonly AlertModalButton[];
  /**
   * Counts as true when left out.
   */
  closeButton?: boolean;
  iconUrl?: string;
}

/** Shows the traveller a message, with any number of buttons. */
@Component({
  selector: 'alert-modal',
  imports: [ButtonsPrimary, ButtonsTertiary, Modal, ModalAction, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal [title]="title()" titleClass="mx-auto w-4/5" [closeButton]="data.closeButton ?? true">
      @if (data.iconUrl; as icon) {
        <div sharedModalIcon class="flex items-center justify-center">
          <img class="size-12 max-w-none" [src]="icon" alt="notification icon" />
        </div>
      }
      <div class="text-ink" [innerHTML]="text()"></div>
      <ng-container ngProjectAs="[sharedModalAction]">
        @for (button of buttons(); track button.text) {
          @if (button.primary) {
            <button type="button" sharedModalAction sharedButtonsPrimary (click)="press(button)">{{ button.text }}</button>
          } @else {
            <button type="button" sharedModalAction sharedButtonsTertiary (click)="press(button)">{{ button.text }}</button>
          }
        }
      </ng-container>
    </shared-modal>
  `,
})
export class AlertModal {
  private readonly dialogs = inject(DialogService);
  /**
   * Must stay above the inputs, whose initial values read it.
   */
  protected readonly data = inject<AlertModalData | null>(DIALOG_DATA) ?? {};

  /**
   * The || also replaces an empty title.
   */
  readonly title = input(this.data.title || 'Are you sure?');
  readonly text = input(this.data.text || 'Are you sure you want to do this?');
  readonly buttons = input(this.data.buttons ?? []);

  protected press({ callback }: AlertModalButton) {
    // The alert stays open unless the callback closes it; the return value is ignored.
    if (callback) callback();
    else this.dialogs.closeAll();
  }
}
