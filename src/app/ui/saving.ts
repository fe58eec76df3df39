import type { Signal } from '@angular/core';
import { DestroyRef, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { failureMessage } from '../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../platform/notifications/notification-service';

export const OOPS = "Oops! That didn't go as planned. Please try again or contact us for support.";

export interface SaveOutcome<T> {
  /** The message after a successful save. A function may return null if `done` shows a message of its own. */
  saved: string | ((value: T) => string | null);
  /** Runs after a successful save, before the message is shown. */
  done?: (value: T) => unknown;
  /**
   * Opens a dialog in place of the message. Travellers who have gone to another page get the message, because the dialog would cover that
   * page. If there is none, the save was refused, and they get `failed`.
   */
  dialog?: (value: T) => unknown;
  /** The message after a failure, unless the error catalogue has already shown one. */
  failed?: string;
  /** How long the message is shown, in milliseconds. Null uses the toast's default. */
  timeout?: number | null;
}

export interface Saving {
  /** True from the press until the outcome is known. */
  readonly isSaving: Signal<boolean>;
  /** Does nothing while another save is running. */
  run<T>(save: Observable<T>, outcome: SaveOutcome<T>): void;
}

/**
 * Lets a card or a dialog save one thing at a time, and confirms a save only when it has succeeded. A save that has begun is completed even
 * if the traveller leaves the page.
 */
export function savesOneByOne(): Saving {
  const notifications = inject(NotificationService);
  const message = failureMessage(inject(DestroyRef));
  const router = inject(Router);
  const isSaving = signal(false);
  return {
    isSaving: isSaving.asReadonly(),
    run(save, { saved, done, dialog, failed = OOPS, timeout = 6000 }) {
      if (isSaving()) return;
      const { url } = router;
      isSaving.set(true);
      message.close();
      // Stays undefined if the save ends without a value, because then nothing was sent.
      let outcome: (() => void) | undefined;
      save.subscribe({
        next: (value) => {
          outcome = () => {
            done?.(value);
            if (dialog && router.url === url) return void dialog(value);
            const words = typeof saved === 'string' ? saved : saved(value);
            if (words) void notifications.showNotification(words, { type: NotificationType.Success, ...(timeout && { timeout }) });
            else if (dialog) message.tell(failed, { timeout });
          };
        },
        error: (failure: unknown) => {
          isSaving.set(false);
          message.tell(failed, { failure, timeout });
        },
        complete: () => {
          isSaving.set(false);
          outcome?.();
        },
      });
    },
  };
}
