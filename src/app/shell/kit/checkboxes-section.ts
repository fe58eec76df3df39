/*
 * Supplies the state for a page of checkbox samples: three form controls and one signal, covering
 * ticked, required, disabled and signal-driven boxes.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { Checkbox } from '../../ui/checkbox/checkbox';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { CheckboxV2Component } from '../../ui/checkbox/checkbox-v2-component';
import { FormCheckboxV3 } from '../../ui/checkbox/form-checkbox-v3';
import { FieldLabel } from '../../ui/form-field/field-label';
import { Sample } from './sample';

/** The four generations of checkboxes. */
@Component({
  selector: 'app-checkboxes-section',
  imports: [Checkbox, CheckboxInput, CheckboxV2Component, FieldLabel, FormCheckboxV3, ReactiveFormsModule, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './checkboxes-section.html',
})
export class CheckboxesSection {
  protected readonly news = new FormControl(true);
  /**
   * requiredTrue accepts nothing but true, so this control starts out invalid.
   */
  protected readonly rules = new FormControl(false, Validators.requiredTrue);
  /**
   * Disabling goes through the state object; Angular does not validate a disabled control.
   */
  protected readonly disabled = new FormControl({ value: true, disabled: true });
  protected readonly isTicked = signal(true);

  constructor() {
    // A control normally becomes touched on blur; doing it here lets the error state be seen
    // without any interaction.
    this.rules.markAsTouched();
  }
}
