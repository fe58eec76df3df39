import type { Profile } from '../../core/model/account';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import { EmailType, PhoneType } from '../../core/model/booking/booking-codes';
import type { PersonFields } from '../../core/model/forms/person-fields';
import { personFromForm, personOfGuest, personOfInfant, personOfProfile, personToForm } from '../../core/model/forms/person-fields';
import { typedName } from '../../core/model/forms/typed-name';
import type { PageCompanion } from './companion-choice';
import { companionOf, getCompanionsToShow, pickCompanion } from './companion-choice';
import type { GuestDraft } from './guest-drafts';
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

/** The values of a guest's form for a companion. */
export const companionToForm = (companion: Profile) =>
  withPerson(personToForm(personOfProfile(companion)), companion.id, companion.loyaltyNumber ?? '');

/** The person in a guest's form, as a companion to save. */
export function formToCompanion(form: PersonFields): Partial<Profile> {
  const { firstName, middleName, lastName, gender, dateOfBirth, email, knownTravelerNumber } = personFromForm(form);
  const number = form.phoneNumber.nationalNumber.replace(/\D/g, '');
  return {
    firstName,
    middleName,
    lastName,
    gender,
    birthdate: dateOfBirth,
    travelDocuments: knownTravelerNumber ? [{ id: '', number: knownTravelerNumber, documentTypeCode: 'K' }] : [],
    ...(number && {
      phoneNumbers: [{ id: null, phoneType: PhoneType.Mobile, number, countryCode: `+${form.phoneNumber.countryCallingCode}` }],
    }),
    ...(email && { emails: [{ id: null, emailType: EmailType.Personal, address: email }] }),
  };
}

/** The companions in the drafts, for as long as the saved contacts aren't known. */
export const draftedCompanions = (drafts: readonly (GuestFormValue | null)[]): Profile[] =>
  drafts.flatMap((draft) =>
    draft?.companionId && draft.companionId !== TYPED_BY_HAND
      ? [{ ...formToCompanion(draft), id: draft.companionId, loyaltyNumber: draft.loyaltyNumber }]
      : [],
  );

/**
 * The values of a guest's form after "+ Add a new Guest" replaces a companion. Clears everything, above all the loyalty number, which would
 * put the ticket in the companion's name.
 */
export const typedByHand = (): GuestFormValue => withPerson(personToForm({}), TYPED_BY_HAND);

type Identity = Pick<PersonFields, 'firstName' | 'lastName' | 'dateOfBirth'>;

const nameAndBirthday = ({ firstName, lastName, dateOfBirth }: Identity) =>
  [firstName, lastName, dateOfBirth].map(typedName).join(' ').toLowerCase();

/** The companion with the same name and birthday as a person in a form. */
export const findSamePerson = <C extends Profile>(companions: readonly C[], person: Identity) =>
  companions.find((each) => nameAndBirthday(personToForm(personOfProfile(each))) === nameAndBirthday(person));

/** Takes over what has been corrected in the companion's details since the draft was kept, but leaves what was typed on this page. */
function withCorrections(draft: GuestDraft, companions: readonly Profile[]): GuestDraft {
  const before = draft.companion;
  const companion = companions.find(({ id }) => id === draft.companionId);
  if (!companion || !before) return draft;
  const corrected = Object.entries(personToForm(personOfProfile(companion))).filter(
    ([field, value]) => JSON.stringify(value) !== JSON.stringify(before[field as keyof PersonFields]),
  );
  return { ...draft, ...Object.fromEntries(corrected) };
}

export interface GuestStart {
  companions: readonly PageCompanion[];
  /** One for each guest of the booking, in the same order. */
  forms: GuestFormValue[];
}

/**
 * Fills the guests' forms at the start of a visit from the first available source: the draft in this tab, the assigned companion, or the
 * person on the booking, matched with a companion if possible. Otherwise the first guest is the member, and the others are typed by hand.
 */
export function startGuests(
  booking: Booking,
  companions: readonly PageCompanion[],
  memberId: string | undefined,
  drafts: readonly (GuestDraft | null)[] = [],
): GuestStart {
  // Only the drafts know who has taken whose place since the search.
  const isInDrafts = ({ id, selectedPassengerIndex }: PageCompanion) =>
    !!drafts[selectedPassengerIndex] || drafts.some((draft) => draft?.companionId === id);
  let assigned: readonly PageCompanion[] = companions.map((each) => (isInDrafts(each) ? { ...each, selectedPassengerIndex: -1 } : each));
  const offered = (passengerIndex: number) => getCompanionsToShow(assigned, passengerIndex, booking);
  const drafted = booking.passengers.map((_, passengerIndex) => {
    const kept = drafts[passengerIndex];
    if (!kept || !kept.companionId || kept.companionId === TYPED_BY_HAND) return kept;
    const draft = withCorrections(kept, assigned);
    // The person is no longer a companion, so the guest counts as typed by hand.
    if (!offered(passengerIndex).some(({ id }) => id === draft.companionId))
      return { ...draft, companionId: TYPED_BY_HAND, loyaltyNumber: '' };
    assigned = pickCompanion(assigned, { passengerIndex, companionId: draft.companionId });
    // The search doesn't know the member's own number.
    return { ...draft, loyaltyNumber: companionOf(assigned, passengerIndex)?.loyaltyNumber ?? '' };
  });
  const forms = booking.passengers.map(({ value }, passengerIndex): GuestFormValue => {
    const draft = drafted[passengerIndex];
    if (draft) return draft;
    const infant = infantFields(value);
    const choose = (companionId: string) => {
      assigned = pickCompanion(assigned, { passengerIndex, companionId });
      return { ...companionToForm(companionOf(assigned, passengerIndex)!), ...infant };
    };
    const companion = companionOf(assigned, passengerIndex);
    if (companion) return choose(companion.id);
    const known = personToForm(personOfGuest(value));
    if (known.firstName || known.lastName) {
      const same = findSamePerson(offered(passengerIndex), known);
      if (!same) return { ...withPerson(known, TYPED_BY_HAND), ...infant };
      const form = choose(same.id);
      return { ...form, knownTravelerNumber: form.knownTravelerNumber || known.knownTravelerNumber };
    }
    if (!passengerIndex && memberId && offered(0).some(({ id }) => id === memberId)) return choose(memberId);
    return { ...typedByHand(), ...infant };
  });
  return { companions: assigned, forms };
}
