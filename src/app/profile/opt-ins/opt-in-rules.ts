import { storedMobile } from '../../core/account/profile-entries';
import type { CommunicationPreferences, CommunicationWishes, Profile } from '../../core/model/account';
import { CommunicationPreferenceStatus } from '../../core/model/account';
import { ageOn, dayOf } from '../../core/model/time/calendar-day';

/** Which messages are ticked. */
export interface OptIns {
  smsOperations: boolean;
  smsMarketing: boolean;
  emailMarketing: boolean;
}

export const isUnder18 = ({ birthdate }: Partial<Profile>) => !!birthdate && ageOn(dayOf(new Date()), dayOf(birthdate)) < 18;

/** Marketing by text, once asked for, ends only by a text to the airline: its box can't be changed any more. */
const isMarketingOn = (profile: Partial<Profile>, { smsMarketing }: CommunicationPreferences) =>
  !!storedMobile(profile)?.number &&
  (smsMarketing === CommunicationPreferenceStatus.ENABLED || smsMarketing === CommunicationPreferenceStatus.PENDING);

export const storedOptIns = (profile: Partial<Profile>, preferences: CommunicationPreferences): OptIns => ({
  smsOperations: preferences.smsOperations === CommunicationPreferenceStatus.ENABLED,
  smsMarketing: isMarketingOn(profile, preferences),
  emailMarketing: !!preferences.emailMarketing,
});

export interface ContactChange {
  ticked: OptIns;
  /** What the traveller touched, whatever it is now. */
  touched: Readonly<Record<keyof OptIns | 'phoneNumber', boolean>>;
  hasValidPhone: boolean;
  /** A number takes the place of another one; a first number changes nothing. */
  hasPhoneChanged: boolean;
  isUnder18: boolean;
}

/** What must be told of the messages after a change of the contact: nothing that the traveller didn't touch. */
export function wishesOf({ ticked, touched, hasValidPhone, hasPhoneChanged, isUnder18 }: ContactChange): CommunicationWishes {
  const isPhoneTouched = touched.phoneNumber;
  const wishes: CommunicationWishes = {};
  if (touched.smsOperations || isPhoneTouched) wishes.smsOperations = hasValidPhone && ticked.smsOperations;
  // A consent is given for one number. It is never taken back from here.
  if (hasValidPhone && ticked.smsMarketing && !hasPhoneChanged && (touched.smsMarketing || isPhoneTouched)) wishes.smsMarketing = true;
  if (touched.emailMarketing) wishes.emailMarketing = !isUnder18 && ticked.emailMarketing;
  return wishes;
}
