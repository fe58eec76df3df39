import type { Observable } from 'rxjs';

/** The purpose of an alert's button. An alert shows at most one button for each. */
export enum AlertButtonRole {
  Cancel = 'cancel',
  Confirm = 'confirm',
  Delete = 'delete',
}

export interface AlertButton {
  text: string;
  role: AlertButtonRole;
  /** Runs when the button is pressed. The alert closes when the returned stream completes, or at once if nothing is returned. */
  callback?: () => Observable<unknown> | void;
  cssClass?: string;
}
