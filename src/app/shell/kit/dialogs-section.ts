/*
 * Opens sample dialogs, alerts and modals from one injectable that holds the calls to the overlay
 * services. The section's buttons call it, and so do the buttons inside the full modal, which lets
 * an alert or confirmation open above that modal. Dialogs open with a single call, while alerts
 * and modals are first created and then presented. Confirming the confirmation dialog leads on to
 * the alert.
 */
import { ChangeDetectionStrategy, Component, inject, Injectable } from '@angular/core';
import { timer } from 'rxjs';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { TextInput } from '../../ui/form-field/text-input';
import { AlertButtonRole } from '../../ui/modal/alert-button';
import type { AlertModalData } from '../../ui/modal/alert-modal';
import { AlertModal } from '../../ui/modal/alert-modal';
import { AlertService } from '../../ui/modal/alert-service';
import type { ConfirmationData } from '../../ui/modal/confirmation-modal';
import { ConfirmationModal } from '../../ui/modal/confirmation-modal';
import { DialogService } from '../../ui/modal/dialog-service';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';
import { ModalHelper } from '../../ui/modal/modal-helper';
import { ModalIcon } from '../../ui/modal/modal-icon';
import { ModalLayout } from '../../ui/modal/modal-layout';
import { ModalService } from '../../ui/modal/modal-service';
import { Select } from '../../ui/select/select';
import { SelectOption } from '../../ui/select/select-option';
import { Sample } from './sample';

/**
 * The number in front makes each of the twelve texts distinct. Both templates track their loops by
 * the text itself, so without it the keys would be duplicates.
 */
const lines = Array.from({ length: 12 }, (_, index) => `${index + 1}. Each guest may bring one personal item that fits under the seat.`);

/** A dialog with a long text, which fills the screen of a phone. */
@Component({
  selector: 'app-long-dialog',
  imports: [ButtonsPrimary, FieldLabel, FormField, Modal, ModalAction, ModalHelper, ModalIcon, Select, SelectOption],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="What you may bring on board this flight to San Diego" mobileFullScreen="full" alignment="start">
      <img sharedModalIcon src="assets/icons/app.svg" alt="" />
      <shared-form-field class="mb-3">
        <label sharedLabel>Seat</label>
        <shared-select placeholder="Choose a seat">
          <shared-option value="4A">4A</shared-option>
          <shared-option value="11C">11C</shared-option>
        </shared-select>
      </shared-form-field>
      <ul class="space-y-3">
        @for (line of lines; track line) {
          <li>{{ line }}</li>
        }
      </ul>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="dialogs.closeAll()">Got It</button>
      <p sharedModalHelper class="mt-3">Sizes are those of the bag with its wheels and handles.</p>
    </shared-modal>
  `,
})
class LongDialog {
  /**
   * The template's button calls closeAll on this service directly, so the dialog needs no
   * reference to itself.
   */
  protected readonly dialogs = inject(DialogService);
  protected readonly lines = lines;
}

/** A full modal, from which everything else can be opened above it. */
@Component({
  selector: 'app-full-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, FieldLabel, FormField, ModalLayout, Select, SelectOption, TextInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout>
      <h2 header-content class="mb-4 text-2xl">Flight Details</h2>
      <div body-content class="space-y-3 px-4 pb-4">
        <div class="card">
          <shared-form-field>
            <label sharedLabel>Your nickname</label>
            <input sharedInput />
          </shared-form-field>
        </div>
        <shared-select aria-label="Seat" placeholder="Choose a seat">
          <shared-option value="4A">4A</shared-option>
          <shared-option value="11C">11C</shared-option>
        </shared-select>
        @for (line of lines; track line) {
          <p class="card">{{ line }}</p>
        }
      </div>
      <div footer-content class="flex gap-2 p-4 shadow-bar">
        <button type="button" class="flex-1" sharedButtonsSecondary (click)="overlays.confirm()">Remove</button>
        <button type="button" class="flex-1" sharedButtonsPrimary (click)="overlays.alert()">Continue</button>
      </div>
    </booking-mobile-modal-layout>
  `,
})
class FullModal {
  /**
   * SampleOverlays is declared further down and itself names FullModal. This works because inject
   * runs when a modal is created, by which time the whole module has been evaluated; using the
   * class while the module loads, as in a static field, would fail.
   */
  protected readonly overlays = inject(SampleOverlays);
  protected readonly lines = lines;
}

/** Opens one of each, from the page or from another overlay. */
@Injectable({ providedIn: 'root' })
class SampleOverlays {
  /**
   * The class is provided in root, so the page and the full modal share one instance. It keeps no
   * state of its own beyond these services.
   */
  private readonly dialogs = inject(DialogService);
  private readonly alerts = inject(AlertService);
  private readonly modals = inject(ModalService);
  private readonly notifications = inject(NotificationService);

  /**
   * Shows the confirmation with its callbacks passed in the data, so the modal component needs to
   * know nothing of what follows. The result type is unknown since nothing here reads a result.
   */
  confirm() {
    this.dialogs.open<unknown, ConfirmationData>(ConfirmationModal, {
      title: 'kitConfirmation',
      data: {
        title: 'Remove Maya Lind?',
        text: 'She stays on the trips that are booked already.',
        confirmText: 'Remove',
        modalIcon: 'assets/icons/app.svg',
        dangerCta: true,
        // The void drops the promise, so the callback returns undefined and does not wait for the
        // alert to be presented.
        onConfirm: () => void this.alert(),
        // Cancelling calls closeAll on the service rather than closing one particular dialog.
        onCancel: () => this.dialogs.closeAll(),
      },
    });
  }

  /**
   * Passes no callbacks: the two buttons carry text, and one is marked as primary. The message
   * text contains markup, unlike the confirmation's.
   */
  tell() {
    this.dialogs.open<unknown, AlertModalData>(AlertModal, {
      title: 'kitMessage',
      data: {
        title: 'Your seats did not carry over',
        text: 'The new flight has another cabin. <b>Please choose again.</b>',
        buttons: [{ text: 'Choose Seats', primary: true }, { text: 'Not Now' }],
      },
    });
  }

  /**
   * The component brings its own title and content, so there is no data to pass, just a name in
   * the options.
   */
  openLongDialog() {
    this.dialogs.open(LongDialog, { title: 'kitLongText' });
  }

  /**
   * Builds an alert with two buttons. The first has a role and no callback; the second also runs
   * workWithNotice and hands its Observable back to the alert. The promise resolves when present
   * does.
   */
  async alert() {
    const alert = await this.alerts.create({
      header: 'This fare just sold out',
      message: 'Please choose another fare, or see what other days cost.',
      buttons: [
        { text: 'Other days', role: AlertButtonRole.Cancel },
        { text: 'Choose again', role: AlertButtonRole.Confirm, callback: () => this.workWithNotice() },
      ],
      modalName: 'kitAlert',
    });
    // Has to come second, as present is a method of the object that create resolves to.
    await alert.present();
  }

  /**
   * Imitates slow work for the alert's confirm button. The notice is requested at once and not
   * awaited. The returned timer is cold: its 1500 ms begin when something subscribes, after which
   * it emits once and completes.
   */
  private workWithNotice() {
    void this.notifications.showNotification('We look for other fares.', { type: NotificationType.Info });
    return timer(1500);
  }

  /**
   * Uses the same create-then-present order as the alert. The component is passed as a class, and
   * the modal service makes the instance.
   */
  async openFullModal() {
    const modal = await this.modals.createModalWithAnalyticsEvent({ component: FullModal, modalName: 'kitFullModal' });
    await modal.present();
  }
}

/** Dialogs, alerts and modals, each opened by its button. */
@Component({
  selector: 'app-dialogs-section',
  imports: [ButtonsSecondary, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="Dialogs">
      <div class="flex flex-wrap gap-3">
        <button type="button" sharedButtonsSecondary size="lg" (click)="overlays.confirm()">Confirmation</button>
        <button type="button" sharedButtonsSecondary size="lg" (click)="overlays.tell()">Message</button>
        <button type="button" sharedButtonsSecondary size="lg" (click)="overlays.openLongDialog()">Long text</button>
      </div>
    </app-sample>
    <app-sample name="Alert, with work that takes its time">
      <button type="button" sharedButtonsSecondary size="lg" (click)="overlays.alert()">Alert</button>
    </app-sample>
    <app-sample name="Full modal">
      <button type="button" sharedButtonsSecondary size="lg" (click)="overlays.openFullModal()">Flight Details</button>
    </app-sample>
  `,
})
export class DialogsSection {
  /**
   * The field is protected, not private, because the template calls its methods.
   */
  protected readonly overlays = inject(SampleOverlays);
}
