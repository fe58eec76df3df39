import type { Profile, User } from '../model/account';
import { accountDialogFor, needEmail, shouldShowGuardianConsentModal, shouldShowUserInfoModal } from './profile-completeness';

const aUser = ({ profile, ...user }: Partial<Omit<User, 'profile'>> & { profile?: Partial<Profile> } = {}): User => ({
  id: '1',
  personalInfoVerified: false,
  ...user,
  profile: {
    id: '1',
    firstName: 'Maya',
    lastName: 'Kline',
    birthdate: '1990-06-21',
    gender: 'Female',
    emails: [{ address: 'maya@tavro.example', emailType: 'P' }],
    ...profile,
  },
});
const tokenOf = (sub: string) => `x.${btoa(JSON.stringify({ sub }))}.x`;
const withPassword = tokenOf('auth0|1');

it.each<[string, User, string | null, boolean]>([
  ['a whole profile', aUser(), withPassword, false],
  ['a whole profile without a token', aUser(), null, false],
  ['a blank name', aUser({ profile: { firstName: '  ' } }), withPassword, true],
  ['a name that is no name', aUser({ profile: { lastName: 'Kline 🦄' } }), withPassword, true],
  ['no birthday', aUser({ profile: { birthdate: null } }), withPassword, true],
  ['an unverified login at another provider', aUser(), tokenOf('google-oauth2|1'), true],
  ['a verified login at another provider', aUser({ personalInfoVerified: true }), tokenOf('apple|1'), false],
])('asks for the rest of a profile, or not, with %s', (_, user, token, asks) => {
  expect(shouldShowUserInfoModal(user, token)).toBe(asks);
});

it.each([
  [[{ address: 'maya@tavro.example', emailType: 'P' }], false],
  [[{ address: 'maya@work.example', emailType: 'W' }], true],
  [[{ address: 'x7f@privaterelay.appleid.com', emailType: 'P' }], true],
  [null, true],
])('needs an address beside %j: %s', (emails, isNeeded) => {
  expect(needEmail(emails)).toBe(isNeeded);
});

it.each([
  ['2015-03-02', null, true],
  ['2015-03-01', null, false],
  ['2015-03-02', { consent: true }, false],
  ['2015-03-02', { consent: false }, true],
  [null, null, false],
])('asks a guardian on March 1, 2028 for somebody born on %s with %j: %s', (birthdate, guardianConsent, asks) => {
  // The first hours of the day in UTC are still the day before in America.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2028-03-01T02:00:00Z') });
  vi.stubEnv('TZ', 'America/New_York');
  expect(shouldShowGuardianConsentModal(aUser({ guardianConsent, profile: { birthdate } }))).toBe(asks);
});

it.each(['https://www.tavroairways.example/page/terms-of-use', 'https://x/home?code=1&state=2'])('interrupts nobody at %s', (url) => {
  const user = aUser({ profile: { gender: null, birthdate: new Date().toISOString() } });
  expect([shouldShowUserInfoModal(user, withPassword, url), shouldShowGuardianConsentModal(user, url)]).toEqual([false, false]);
});

it.each([
  ['nobody', null, null],
  ['a child with a consent', aUser({ profile: { birthdate: '2020-01-01' }, guardianConsent: { consent: true } }), null],
  ['a child without one', aUser({ profile: { birthdate: '2020-01-01' } }), 'guardianConsentModal'],
  ['a child of whom more is missing', aUser({ profile: { birthdate: '2020-01-01', gender: null } }), 'userInfoModal'],
])('stops %s, or not', (_, user, dialog) => {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2028-03-01T12:00:00Z') });
  expect(accountDialogFor(user, withPassword)).toBe(dialog);
});
