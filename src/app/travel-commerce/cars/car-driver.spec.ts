import { aBooking } from '../../../testing/bookings';
import type { User } from '../../core/model/account';
import {
  chooseDriver,
  customerOf,
  driversOf,
  followGuests,
  getTemporaryPrimaryParticipant,
  isPrimaryParticipantBirhdateValid,
} from './car-driver';

beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 5, 15, 23, 30) }));

const guest = (first: string, dateOfBirth: string, customerNumber?: string, passengerTypeCode = 'ADT') => ({
  name: { first, last: 'Kline' },
  info: { dateOfBirth },
  customerNumber,
  passengerTypeCode,
});

const user = {
  customerNumber: '7',
  profile: {
    firstName: 'Adelaide',
    lastName: 'Kline',
    birthdate: '2001-06-15',
    emails: [{ address: 'own@example.com' }],
    phoneNumbers: [{ countryCode: '+52', number: '5512345678' }],
  },
} as User;

const contacts = [{ value: { contactTypeCode: 'P', name: { first: 'Con', last: 'Tact' }, emailAddress: 'contact@example.com' } }];

it.each([
  [
    'the signed-in guest, who turns 25 today',
    [guest('Ben', '1980-01-01'), guest('Ada', '2001-06-15', '7')],
    user,
    'Adelaide',
    'own@example.com',
  ],
  [
    'the first guest who is old enough when the signed-in guest is 24',
    [guest('Ada', '2001-06-16', '7'), guest('Ben', '1980-01-01')],
    user,
    'Ben',
    'own@example.com',
  ],
  [
    'the first guest when nobody is signed in',
    [guest('Ben', '1980-01-01'), guest('Ada', '2001-06-15')],
    null,
    'Ben',
    'contact@example.com',
  ],
  ['nobody when all are too young', [guest('Ada', '2001-06-16')], user, undefined, undefined],
])('chooses the driver: %s', (_, guests, signedIn, firstName, emailAddress) => {
  const driver = chooseDriver(aBooking({ guests, contacts }), signedIn);
  expect([driver?.firstName, driver?.emailAddress]).toEqual([firstName, emailAddress]);
});

it('gives the driver the phone number with its calling code', () => {
  const booking = aBooking({ guests: [guest('Ada', '2001-06-15', '7')] });
  expect(chooseDriver(booking, user)?.phoneHome).toBe('525512345678');
});

it('uses an adult as a placeholder while nobody may drive, and never a child', () => {
  const booking = aBooking({ guests: [guest('Cleo', '2018-01-01', undefined, 'CHD'), guest('Ada', '2005-01-01')] });
  expect(getTemporaryPrimaryParticipant(booking, user)).toMatchObject([{ firstName: 'Ada', emailAddress: 'own@example.com' }]);
});

it('takes the signed-in traveller, the booking’s contact or the driver as customer, and nobody without an email address', () => {
  const driver = { firstName: 'Dri', lastName: 'Ver', emailAddress: null };
  expect(customerOf(aBooking({ contacts }), user, driver)?.emailAddress).toBe('own@example.com');
  expect(customerOf(aBooking({ contacts }), null, driver)).toEqual({
    firstName: 'Con',
    lastName: 'Tact',
    emailAddress: 'contact@example.com',
  });
  expect(customerOf(aBooking(), null, driver)).toBeNull();
});

it.each([
  ['0001-01-01T00:00:00', false],
  ['1900-12-31', false],
  ['1901-01-01', true],
  [undefined, true],
])('accepts a driver born on %s: %s', (dateOfBirth, isValid) => {
  expect(isPrimaryParticipantBirhdateValid(aBooking({ guests: [{ info: { dateOfBirth } }] }))).toBe(isValid);
});

it.each([
  ['is replaced', [guest('Cleo', '1985-01-01'), guest('Ben', '1980-01-01')], 'Cleo'],
  ['is replaced by somebody too young', [guest('Cleo', '2005-01-01'), guest('Ben', '1980-01-01')], 'Ben'],
  ['and everybody else is too young now', [guest('Cleo', '2005-01-01'), guest('Dan', '2005-01-01')], undefined],
])('finds the next driver when the guest who was it %s', (_, guests, firstName) => {
  const before = aBooking({ guests: [guest('Ada', '1990-04-01'), guest('Ben', '1980-01-01')], contacts });
  const driver = followGuests(chooseDriver(before, null)!, [driversOf(before, null)], aBooking({ guests, contacts }), null);
  expect(driver?.firstName).toBe(firstName);
});

it('keeps the guest as driver who has exchanged places with another guest', () => {
  const [ada, ben] = [guest('Ada', '1990-04-01'), guest('Ben', '1980-01-01')];
  const before = aBooking({ guests: [ada, ben], contacts });
  const now = aBooking({ guests: [ben, ada], contacts });
  for (const driver of driversOf(before, null)) {
    expect(followGuests(driver!, [driversOf(before, null)], now, null)).toEqual(driver);
  }
});
