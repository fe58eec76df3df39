import type { Signal } from '@angular/core';
import { inject, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { wasTold } from '../core/api/refusal';
import type { NotificationOptions } from '../platform/notifications/notification-service';
import { NotificationService, NotificationType } from '../platform/notifications/notification-service';

export const OOPS = "Oops! That didn't go as planned. Please try again or contact us for support.";

export interface SaveOutcome<T> {
  /** What the traveller reads when it is done; a function may leave the words to `done`. */
  saved: string | ((value: T) => string | null);
  /** What else follows then, before it is told. */
  done?: (value: T) => unknown;
  /** What the traveller reads of a failure that the catalogue has not told of by itself. */
  failed?: string;
  /** How long either is read, in milliseconds; null leaves it to the toast. */
  timeout?: number | null;
}

export interface Saving {
  /** From the press to the outcome. */
  readonly isSaving: Signal<boolean>;
  /** Saves, unless something is being saved already. */
  run<T>(save: Observable<T>, outcome: SaveOutcome<T>): void;
}

/**
 * Lets a card or a dialog save one thing at a time, and say so only when it is true. What has begun is brought to its end when the
 * traveller goes elsewhere meanwhile.
 */
export function savesOneByOne(): Saving {
  const notifications = inject(NotificationService);
  const isSaving = signal(false);
  const tell = (text: string, type: NotificationType, timeout: number | null) => {
    const options: NotificationOptions = timeout ? { type, timeout } : { type };
    void notifications.showNotification(text, options);
  };
  return {
    isSaving: isSaving.asReadonly(),
    run(save, { saved, done, failed = OOPS, timeout = 6000 }) {
      if (isSaving()) return;
      isSaving.set(true);
      // A save that ends without a value was never sent.
      let outcome: (() => void) | undefined;
      save.subscribe({
        next: (value) => {
          outcome = () => {
            done?.(value);
            const words = typeof saved === 'string' ? saved : saved(value);
            if (words) tell(words, NotificationType.Success, timeout);
          };
        },
        error: (failure: unknown) => {
          isSaving.set(false);
          if (!wasTold(failure)) tell(failed, NotificationType.Error, timeout);
        },
        complete: () => {
          isSaving.set(false);
          outcome?.();
        },
      });
    },
  };
}
