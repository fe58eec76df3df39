/*
 * Checks the pure rules for message settings: what is sent after an edit, which stored settings
 * count as ticked, and who is under 18. Most cases start from a change with everything ticked and
 * nothing edited, and override only what matters to them.
 */
import type { CommunicationPreferences, Profile } from '../../core/model/account';
import { CommunicationPreferenceStatus } from '../../core/model/account';
import type { ContactChange } from './opt-in-rules';
import { isUnder18, storedOptIns, wishesOf } from './opt-in-rules';

const none = { smsOperations: false, smsMarketing: false, emailMarketing: false };

/**
 * Everything is ticked by default, so a setting missing from the result was left out by a rule and
 * not for want of a tick. `touched` comes after `part` and is merged field by field, otherwise a
 * case's own `touched` would replace the defaults.
 */
const aChange = (part: Partial<ContactChange>): ContactChange => ({
  ticked: { ...none, smsOperations: true, smsMarketing: true, emailMarketing: true },
  hasValidPhone: true,
  hasPhoneChanged: false,
  isUnder18: false,
  ...part,
  touched: { ...none, phoneNumber: false, ...part.touched },
});
const phoneTouched = { ...none, phoneNumber: true };

// The second and third cases differ only in `hasPhoneChanged`: a first number takes the marketing
// consent with it, while a replacement drops it and keeps the flight alerts.
it.each<[string, Partial<ContactChange>, object]>([
  ['only the address', {}, {}],
  ['a first number', { touched: phoneTouched }, { smsOperations: true, smsMarketing: true }],
  ['another number', { touched: phoneTouched, hasPhoneChanged: true }, { smsOperations: true }],
  ['the phone number, which was removed', { touched: phoneTouched, hasPhoneChanged: true, hasValidPhone: false }, { smsOperations: false }],
  ['the email news', { touched: { ...phoneTouched, phoneNumber: false, emailMarketing: true } }, { emailMarketing: true }],
  [
    'the email news by a child',
    { touched: { ...phoneTouched, phoneNumber: false, emailMarketing: true }, isUnder18: true },
    { emailMarketing: false },
  ],
  ['marketing texts, which were unticked', { touched: { ...none, phoneNumber: false, smsMarketing: true }, ticked: none }, {}],
])('sends the right message settings after a change of %s', (_, change, wishes) => {
  // An explicit false is not equal to a missing setting here, so the cases tell "switch off" from
  // "don't send".
  expect(wishesOf(aChange(change))).toEqual(wishes);
});

it.each([
  [CommunicationPreferenceStatus.ENABLED, '6175550187', true],
  [CommunicationPreferenceStatus.PENDING, '6175550187', true],
  [CommunicationPreferenceStatus.PENDING, '', false],
  [CommunicationPreferenceStatus.DISABLED, '6175550187', false],
])('counts marketing texts that are %s with the number "%s" as requested: %s', (smsMarketing, number, isOn) => {
  // The third case passes an empty number, which must count as no phone even though the entry
  // exists.
  const profile: Partial<Profile> = { phoneNumbers: [{ id: '1', number, phoneType: 'Mobile' }] };
  const preferences: CommunicationPreferences = { smsMarketing };
  expect(storedOptIns(profile, preferences).smsMarketing).toBe(isOn);
});

it('compares birthdays as dates, without a time zone', () => {
  // Midnight in local time on 1 March 2028, as months count from zero. Only `Date` is faked, so
  // real timers keep running.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2028, 2, 1) });
  // The first traveller turns 18 on this very day, the second is 17 until tomorrow, and an unknown
  // birthday doesn't count as under 18.
  expect(['2010-03-01', '2010-03-02', null].map((birthdate) => isUnder18({ birthdate }))).toEqual([false, true, false]);
});
