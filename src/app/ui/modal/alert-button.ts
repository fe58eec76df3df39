import type { Observable } from 'rxjs';

/** What a button of an alert does; an alert shows one of each at most. */
export enum AlertButtonRole {
  Cancel = 'cancel',
  Confirm = 'confirm',
  Delete = 'delete',
}

export interface AlertButton {
  text: string;
  role: AlertButtonRole;
  /** Runs on the press, and the alert closes when it has ended: a stream that completes, or nothing to wait for. */
  callback?: () => Observable<unknown> | void;
  cssClass?: string;
}
