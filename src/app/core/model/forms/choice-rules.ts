import type { FormGroup, ValidatorFn } from '@angular/forms';

/** Whether the traveller wants trip insurance; the answer is asked for, never chosen beforehand. */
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

/** Applies a rule only while the condition holds; with `errorKey` its errors stand under that one key. */
export const conditionalValidator =
  (condition: () => boolean, rule: ValidatorFn, errorKey?: string): ValidatorFn =>
  (control) => {
    // A condition mostly asks the form, which a control joins only after it was made.
    const errors = control.parent && condition() ? rule(control) : null;
    return errors && errorKey ? { [errorKey]: errors } : errors;
  };
