import type { Signal } from '@angular/core';
import { inject, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { errorCodeOf } from '../core/api/failure';
import { wasTold } from '../core/api/refusal';
import { CatalogueMessages } from '../platform/notifications/catalogue-messages';
import type { NotificationOptions } from '../platform/notifications/notification-service';
import { NotificationService, NotificationType } from '../platform/notifications/notification-service';

export const OOPS = "Oops! That didn't go as planned. Please try again or contact us for support.";

export interface SaveOutcome<T> {
  /** The message after a successful save. A function may return null if `done` shows a message of its own. */
  saved: string | ((value: T) => string | null);
  /** Runs after a successful save, before the message is shown. */
  done?: (value: T) => unknown;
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
  const catalogue = inject(CatalogueMessages);
  const isSaving = signal(false);
  let closeFailure: (() => unknown) | undefined;
  const tell = (text: string, type: NotificationType, timeout: number | null) => {
    const options: NotificationOptions = timeout ? { type, timeout } : { type };
    return notifications.showNotification(text, options);
  };
  return {
    isSaving: isSaving.asReadonly(),
    run(save, { saved, done, failed = OOPS, timeout = 6000 }) {
      if (isSaving()) return;
      isSaving.set(true);
      // The last attempt's error stays until it is dismissed, and would still be there when this attempt has succeeded.
      closeFailure?.();
      closeFailure = undefined;
      // Stays undefined if the save ends without a value, because then nothing was sent.
      let outcome: (() => void) | undefined;
      save.subscribe({
        next: (value) => {
          outcome = () => {
            done?.(value);
            const words = typeof saved === 'string' ? saved : saved(value);
            if (words) void tell(words, NotificationType.Success, timeout);
          };
        },
        error: (failure: unknown) => {
          isSaving.set(false);
          if (wasTold(failure)) return void (closeFailure = () => catalogue.close(errorCodeOf(failure)));
          const message = tell(failed, NotificationType.Error, timeout);
          closeFailure = async () => notifications.dismiss(await message);
        },
        complete: () => {
          isSaving.set(false);
          outcome?.();
        },
      });
    },
  };
}
