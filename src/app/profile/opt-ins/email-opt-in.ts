/*
 * Shows the checkbox for email news, bound to a form control that the parent owns. An effect keeps
 * the control disabled until the parent reports that the stored setting is known.
 */
import { ChangeDetectionStrategy, Component, effect, input } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { ReactiveFormsModule } from '@angular/forms';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { FieldLabel } from '../../ui/form-field/field-label';
import { setEnabled } from './set-enabled';

/** Asks whether the traveller wants the airline's news by email. */
@Component({
  selector: 'app-email-opt-in',
  imports: [CheckboxInput, FieldLabel, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <label sharedLabel>
      <input sharedCheckbox type="checkbox" [formControl]="control()" />Email me Tavro marketing updates, including new routes, destinations
      and fare sales
    </label>
  `,
})
export class EmailOptIn {
  readonly control = input.required<FormControl<boolean>>();
  /** Whether the current setting has been read. */
  readonly isKnown = input(false);

  constructor() {
    // Runs again when the parent passes another control or `isKnown` changes. As `isKnown` starts
    // as false, the box can't be ticked before the stored value is there.
    effect(() => setEnabled(this.control(), this.isKnown()));
  }
}
