import type { Signal } from '@angular/core';
import { InjectionToken } from '@angular/core';

/** What a field offers to the label and the control inside it. */
export interface FormFieldFrame {
  readonly labelId: string;
  /** The id that the control gets, unless it has one of its own. */
  readonly controlId: string;
  /** The id that the control has. */
  readonly labelledId: Signal<string>;
  readonly showErrors: Signal<boolean>;
  /** Whether the control draws a mark of its own at the row's end, where the field would put its error icon. */
  setHasCustomIndicator(hasIndicator: boolean): void;
}

export const FORM_FIELD = new InjectionToken<FormFieldFrame>('FORM_FIELD');
