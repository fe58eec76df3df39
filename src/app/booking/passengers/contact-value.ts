import type { PersonFields } from '../../core/model/forms/person-fields';

/** The form of who answers for the booking. */
export interface ContactFormValue extends Pick<PersonFields, 'firstName' | 'lastName' | 'email' | 'phoneNumber'> {
  /** Empty while nobody is chosen, `TYPED_BY_HAND`, or a companion's id. */
  contactId: string;
}
