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
  ['a complete profile', aUser(), withPassword, false],
  ['a complete profile without a token', aUser(), null, false],
  ['a blank name', aUser({ profile: { firstName: '  ' } }), withPassword, true],
  ['a name with an emoji', aUser({ profile: { lastName: 'Kline 🦄' } }), withPassword, true],
  ['no birthday', aUser({ profile: { birthdate: null } }), withPassword, true],
  ['an unverified login at another provider', aUser(), tokenOf('google-oauth2|1'), true],
  ['a verified login at another provider', aUser({ personalInfoVerified: true }), tokenOf('apple|1'), false],
])('decides whether to ask for missing profile details: %s', (_, user, token, asks) => {
  expect(shouldShowUserInfoModal(user, token)).toBe(asks);
});

it.each([
  [[{ address: 'maya@tavro.example', emailType: 'P' }], false],
  [[{ address: 'maya@work.example', emailType: 'W' }], true],
  [[{ address: 'x7f@privaterelay.appleid.com', emailType: 'P' }], true],
  [null, true],
])('needs an e-mail address in addition to %j: %s', (emails, isNeeded) => {
  expect(needEmail(emails)).toBe(isNeeded);
});

it.each([
  ['2015-03-02', null, true],
  ['2015-03-01', null, false],
  ['2015-03-02', { consent: true }, false],
  ['2015-03-02', { consent: false }, true],
  [null, null, false],
])(
  'on March 1, 2028, asks for a guardian’s consent if the traveller was born on %s and has the consent %j: %s',
  (birthdate, guardianConsent, asks) => {
    // In the first hours of a UTC day it is still the day before in America.
    vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2028-03-01T02:00:00Z') });
    vi.stubEnv('TZ', 'America/New_York');
    expect(shouldShowGuardianConsentModal(aUser({ guardianConsent, profile: { birthdate } }))).toBe(asks);
  },
);

it.each(['https://www.tavroairways.example/page/terms-of-use', 'https://x/home?code=1&state=2'])('shows no dialog at %s', (url) => {
  const user = aUser({ profile: { gender: null, birthdate: new Date().toISOString() } });
  expect([shouldShowUserInfoModal(user, withPassword, url), shouldShowGuardianConsentModal(user, url)]).toEqual([false, false]);
});

it.each([
  ['nobody signed in', null, null],
  ['a child with consent', aUser({ profile: { birthdate: '2020-01-01' }, guardianConsent: { consent: true } }), null],
  ['a child without consent', aUser({ profile: { birthdate: '2020-01-01' } }), 'guardianConsentModal'],
  ['a child with an incomplete profile', aUser({ profile: { birthdate: '2020-01-01', gender: null } }), 'userInfoModal'],
])('chooses the dialog for %s', (_, user, dialog) => {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2028-03-01T12:00:00Z') });
  expect(accountDialogFor(user, withPassword)).toBe(dialog);
});
