import type { PersonFields } from '../../core/model/forms/person-fields';

/** `companionId` of a guest who is typed by hand. */
export const TYPED_BY_HAND = '-1';

/** A guest's form, under the controls' own names; what the tab keeps of it has the same shape. Dates are as typed, MM/DD/YYYY. */
export interface GuestFormValue extends PersonFields {
  /** Empty while nobody is chosen, `TYPED_BY_HAND`, or a companion's id. */
  companionId: string;
  loyaltyNumber: string;
  saveContact: boolean;
  infantFirstName?: string;
  infantMiddleName?: string;
  infantLastName?: string;
  infantGender?: string;
  infantDob?: string;
}

/** A guest's form has chosen a companion. `null` lets go of the one it had; the same id twice changes nothing. */
export interface CompanionPick {
  passengerIndex: number;
  companionId: string | null;
}
