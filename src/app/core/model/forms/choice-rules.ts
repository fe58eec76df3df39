import type { FormGroup, ValidatorFn } from '@angular/forms';

/** Whether the traveller wants trip insurance. Nothing is preselected, so the traveller has to answer. */
export enum InsuranceSelectionEnum {
  None = 'None',
  Yes = 'Yes',
  No = 'No',
}

export const insuranceSelectionValidator: ValidatorFn = ({ value }) =>
  value === InsuranceSelectionEnum.None ? { insuranceSelectionInvalid: true } : null;

/** For a group of checkboxes. */
export const requireCheckboxesToBeCheckedValidator =
  (minimum = 1): ValidatorFn =>
  (group) =>
    Object.values((group as FormGroup).controls).filter(({ value }) => value === true).length < minimum
      ? { requireCheckboxesToBeChecked: true }
      : null;

/** Applies a rule only while the condition is true; with `errorKey`, its errors are reported under that one key. */
export const conditionalValidator =
  (condition: () => boolean, rule: ValidatorFn, errorKey?: string): ValidatorFn =>
  (control) => {
    // Most conditions read the form, and a control joins its form only after it has been created.
    const errors = control.parent && condition() ? rule(control) : null;
    return errors && errorKey ? { [errorKey]: errors } : errors;
  };
