import { inject, Injectable } from '@angular/core';
import type { AlertButton } from './alert-button';
import { CustomAlert } from './custom-alert';
import { ModalService } from './modal-service';

export interface AlertSettings {
  iconPath?: string;
  header?: string;
  subheader?: string;
  /** May contain HTML, so text from outside must go through `escapeHtml` first. */
  message?: string;
  buttons: readonly AlertButton[];
  backdropDismiss?: boolean;
  /** The alert's name in analytics. */
  modalName?: string;
}

/** Opens the app's own alert boxes. */
@Injectable({ providedIn: 'root' })
export class AlertService {
  private readonly modals = inject(ModalService);

  /** Creates an alert; the caller presents it. */
  create({ modalName = 'custom-alert-modal', backdropDismiss = true, ...content }: AlertSettings) {
    return this.modals.createModalWithAnalyticsEvent({
      component: CustomAlert,
      componentProps: { ...content, backdropDismiss },
      cssClass: 'custom-alert auto-height',
      backdropDismiss,
      modalName,
      text: [content.header, content.subheader, content.message].join('\n'),
    });
  }

  /** Like `create`, for a message with several parts, separated by empty lines. */
  createWithMultiMessage({ messages, ...settings }: Omit<AlertSettings, 'message'> & { messages: readonly (string | null | undefined)[] }) {
    return this.create({ ...settings, message: messages.filter(Boolean).join('<br/><br/>') });
  }
}
