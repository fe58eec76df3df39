import type { Signal } from '@angular/core';
import { InjectionToken } from '@angular/core';

/** What a field provides for its label and its control. */
export interface FormFieldFrame {
  readonly labelId: string;
  /** The id that the control gets if it has none of its own. */
  readonly controlId: string;
  /** The control's actual id. */
  readonly labelledId: Signal<string>;
  readonly showErrors: Signal<boolean>;
  /** Whether the control draws an icon of its own where the field would put its error icon. */
  setHasCustomIndicator(hasIndicator: boolean): void;
}

export const FORM_FIELD = new InjectionToken<FormFieldFrame>('FORM_FIELD');
