import { storedMobile } from '../../core/account/profile-entries';
import type { CommunicationPreferences, CommunicationWishes, Profile } from '../../core/model/account';
import { CommunicationPreferenceStatus } from '../../core/model/account';
import { ageOn, dayOf } from '../../core/model/time/calendar-day';

/** The message settings that are ticked. */
export interface OptIns {
  smsOperations: boolean;
  smsMarketing: boolean;
  emailMarketing: boolean;
}

export const isUnder18 = ({ birthdate }: Partial<Profile>) => !!birthdate && ageOn(dayOf(new Date()), dayOf(birthdate)) < 18;

/** Once requested, marketing texts can only be stopped by texting the airline, so the box is disabled. */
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
  /** The fields that the traveller has edited, even if their values are the same again. */
  touched: Readonly<Record<keyof OptIns | 'phoneNumber', boolean>>;
  hasValidPhone: boolean;
  /** The new number replaces another one. A first number doesn't count as a change. */
  hasPhoneChanged: boolean;
  isUnder18: boolean;
}

/** The message settings to send after a change on the contact card. Leaves out everything that the traveller hasn't edited. */
export function wishesOf({ ticked, touched, hasValidPhone, hasPhoneChanged, isUnder18 }: ContactChange): CommunicationWishes {
  const isPhoneTouched = touched.phoneNumber;
  const wishes: CommunicationWishes = {};
  if (touched.smsOperations || isPhoneTouched) wishes.smsOperations = hasValidPhone && ticked.smsOperations;
  // A consent applies to one number only. It can't be withdrawn here.
  if (hasValidPhone && ticked.smsMarketing && !hasPhoneChanged && (touched.smsMarketing || isPhoneTouched)) wishes.smsMarketing = true;
  if (touched.emailMarketing) wishes.emailMarketing = !isUnder18 && ticked.emailMarketing;
  return wishes;
}
