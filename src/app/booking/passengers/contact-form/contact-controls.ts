import { FormGroup, Validators } from '@angular/forms';
import { CustomValidators } from '../../../core/model/forms/custom-validators';
import { LEGAL_NAME_RULES } from '../../../core/model/forms/name-rules';
import type { ContactFormValue } from '../contact-value';
import { TYPED_BY_HAND } from '../guest-form';
import { phoneControls, textControl } from '../passenger-form/guest-controls';

export type ContactGroup = ReturnType<typeof createContactControls>;

export const EMPTY_CONTACT: ContactFormValue = {
  contactId: '',
  firstName: '',
  lastName: '',
  email: '',
  phoneNumber: { countryCallingCode: '1', nationalNumber: '' },
};

export function createContactControls(value: ContactFormValue) {
  const group = new FormGroup({
    contactId: textControl(value.contactId, Validators.required),
    firstName: textControl(value.firstName, Validators.required, ...LEGAL_NAME_RULES),
    lastName: textControl(value.lastName, Validators.required, ...LEGAL_NAME_RULES),
    email: textControl(value.email, Validators.required, CustomValidators.email),
    phoneNumber: phoneControls(value.phoneNumber),
  });
  const { contactId, ...fields } = group.controls;
  // The fields are only for a new contact. They keep their values, disabled, while a companion is chosen.
  const follow = () => {
    for (const field of Object.values(fields)) {
      if (contactId.value === TYPED_BY_HAND) field.enable({ emitEvent: false });
      else field.disable({ emitEvent: false });
    }
  };
  group.addValidators((form) => (fields.firstName.enabled ? CustomValidators.nameValidator(form) : null));
  follow();
  contactId.valueChanges.subscribe(follow);
  group.updateValueAndValidity();
  return group;
}
