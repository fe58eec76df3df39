import type { PersonFields } from '../../core/model/forms/person-fields';

export interface ContactFormValue extends Pick<PersonFields, 'firstName' | 'lastName' | 'email' | 'phoneNumber'> {
  /** Empty until somebody is chosen, then `TYPED_BY_HAND` or a companion's id. */
  contactId: string;
}
