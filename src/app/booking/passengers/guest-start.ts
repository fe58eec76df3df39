import type { Booking, Passenger } from '../../core/model/booking/booking';
import type { PersonFields } from '../../core/model/forms/person-fields';
import { personOfGuest, personOfInfant, personOfProfile, personToForm } from '../../core/model/forms/person-fields';
import type { PageCompanion } from './companion-choice';
import { companionOf, getCompanionsToShow, pickCompanion } from './companion-choice';
import type { GuestFormValue } from './guest-form';
import { TYPED_BY_HAND } from './guest-form';

type InfantFields = Pick<GuestFormValue, 'infantFirstName' | 'infantMiddleName' | 'infantLastName' | 'infantGender' | 'infantDob'>;

const infantFields = ({ infant }: Passenger): InfantFields => {
  if (!infant) return {};
  const { firstName, middleName, lastName, gender, dateOfBirth } = personToForm(personOfInfant(infant));
  return {
    infantFirstName: firstName,
    infantMiddleName: middleName,
    infantLastName: lastName,
    infantGender: gender,
    infantDob: dateOfBirth,
  };
};

const withPerson = (person: PersonFields, companionId: string, loyaltyNumber = ''): GuestFormValue => ({
  ...person,
  companionId,
  loyaltyNumber,
  saveContact: false,
});

/** What a guest's form holds of a companion. */
export const companionToForm = (companion: PageCompanion) =>
  withPerson(personToForm(personOfProfile(companion)), companion.id, companion.loyaltyNumber ?? '');

/**
 * What a guest's form holds once "+ Add a new Guest" was picked in place of a companion. Nothing of the companion stays, and least of all
 * the loyalty number, under which the ticket would be theirs.
 */
export const typedByHand = (): GuestFormValue => withPerson(personToForm({}), TYPED_BY_HAND);

const nameAndBirthday = ({ firstName, lastName, dateOfBirth }: PersonFields) => `${firstName} ${lastName} ${dateOfBirth}`.toLowerCase();

export interface GuestStart {
  companions: readonly PageCompanion[];
  /** One for each guest of the booking, in its order. */
  forms: GuestFormValue[];
}

/**
 * Fills the guests' forms at the start of a visit. The first that there is: what the tab has kept, the companion in the guest's place,
 * whom the booking names, a companion or not; else the member for the first guest, and nobody for the others, to be typed by hand.
 */
export function startGuests(
  booking: Booking,
  companions: readonly PageCompanion[],
  memberId: string | undefined,
  drafts: readonly (GuestFormValue | null)[] = [],
): GuestStart {
  let assigned = companions;
  const forms = booking.passengers.map(({ value }, passengerIndex): GuestFormValue => {
    const infant = infantFields(value);
    const draft = drafts[passengerIndex];
    const offered = () => getCompanionsToShow(assigned, passengerIndex, booking);
    const choose = (companionId: string) => {
      assigned = pickCompanion(assigned, { passengerIndex, companionId });
      return { ...companionToForm(companionOf(assigned, passengerIndex)!), ...infant };
    };
    if (draft) {
      const isCompanion = draft.companionId && draft.companionId !== TYPED_BY_HAND;
      // Somebody who is no companion any more is typed by hand from now on.
      if (isCompanion && !offered().some(({ id }) => id === draft.companionId))
        return { ...draft, companionId: TYPED_BY_HAND, loyaltyNumber: '' };
      assigned = pickCompanion(assigned, { passengerIndex, companionId: isCompanion ? draft.companionId : null });
      return draft;
    }
    const companion = companionOf(assigned, passengerIndex);
    if (companion) return choose(companion.id);
    const known = personToForm(personOfGuest(value));
    if (known.firstName || known.lastName) {
      const same = offered().find((each) => nameAndBirthday(personToForm(personOfProfile(each))) === nameAndBirthday(known));
      if (!same) return { ...withPerson(known, TYPED_BY_HAND), ...infant };
      const form = choose(same.id);
      return { ...form, knownTravelerNumber: form.knownTravelerNumber || known.knownTravelerNumber };
    }
    if (!passengerIndex && memberId && offered().some(({ id }) => id === memberId)) return choose(memberId);
    return { ...typedByHand(), ...infant };
  });
  return { companions: assigned, forms };
}
