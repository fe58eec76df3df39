import type { DialogRef } from '@angular/cdk/dialog';
import type { Type } from '@angular/core';
import { inject, Injector, PendingTasks, runInInjectionContext } from '@angular/core';
import { Router } from '@angular/router';
import { ErrorService } from '../../platform/errors/error-service';
import { firstUse } from '../../platform/loading/first-use';
import { lazily } from '../../platform/loading/lazily';
import type { FailureMessage } from '../../platform/notifications/failure-message';
import { failureMessage } from '../../platform/notifications/failure-message';
import { afterPaint } from '../after-paint';
import type { DialogSettings } from './dialog-service';

const loadDialogs = () => import('./dialog-service');

/**
 * Opens dialogs whose code is loaded after the page: while the traveller reads, or at the latest when the dialog is opened. The dialogs use
 * the caller's injector. A dialog opens once the browser has painted the pressed button. Until then, further presses do nothing. It doesn't
 * open if the traveller has gone to another page before its code arrives.
 */
export function lateDialogs<Name extends string>(loads: Record<Name, () => Promise<Type<unknown>>>) {
  const [injector, pending] = [inject(Injector), inject(PendingTasks)];
  let isOpening = false;
  let message: FailureMessage | undefined;
  const all = [loadDialogs, ...Object.values<() => Promise<unknown>>(loads)];
  void firstUse.then(() => Promise.all(all.map((load) => load()))).catch(() => undefined);
  return async <Result>(name: Name, settings: DialogSettings<unknown, Result, unknown>): Promise<DialogRef<Result> | undefined> => {
    if (isOpening) return undefined;
    isOpening = true;
    message?.close();
    const done = pending.add();
    const path = () => injector.get(Router).url.split(/[?#]/)[0];
    const pressedOn = path();
    try {
      const [dialog, { DialogService }] = await Promise.all([lazily(loads[name]), lazily(loadDialogs), new Promise<void>(afterPaint)]);
      if (path() !== pressedOn) return undefined;
      return injector.get(DialogService).open<Result>(dialog, { injector, ...settings });
    } catch (failure) {
      injector.get(ErrorService).processError(failure);
      message ??= runInInjectionContext(injector, failureMessage);
      message.tell('This can’t be opened right now. Please try again.', { failure });
      return undefined;
    } finally {
      isOpening = false;
      done();
    }
  };
}
