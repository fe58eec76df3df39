import type { PersonFields } from '../../core/model/forms/person-fields';

/** The `companionId` of a guest typed by hand. */
export const TYPED_BY_HAND = '-1';

/** The values of a guest's form, by control name. The drafts in the tab have the same shape. Dates are as typed, MM/DD/YYYY. */
export interface GuestFormValue extends PersonFields {
  /** Empty until somebody is chosen, then `TYPED_BY_HAND` or a companion's id. */
  companionId: string;
  loyaltyNumber: string;
  saveContact: boolean;
  infantFirstName?: string;
  infantMiddleName?: string;
  infantLastName?: string;
  infantGender?: string;
  infantDob?: string;
}

/** Picks a companion for a guest. `null` removes the current one; picking the same id again changes nothing. */
export interface CompanionPick {
  passengerIndex: number;
  companionId: string | null;
}
