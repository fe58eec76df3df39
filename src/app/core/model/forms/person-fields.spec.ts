import type { Passenger } from '../booking/booking';
import type { KnownPerson, PersonFields } from './person-fields';
import { personFromForm, personOfGuest, personOfInfant, personOfProfile, personToForm } from './person-fields';
import { phoneDigits, phoneToSend, typedPhone } from './typed-phone';

// The known value, what the form shows, and what is sent back if nobody touches the form.
it.each<[keyof KnownPerson, string | null, keyof PersonFields, unknown, string | null]>([
  ['gender', 'Female', 'gender', 'Female', 'Female'],
  ['gender', 'XX', 'gender', '', null],
  ['gender', null, 'gender', '', null],
  ['dateOfBirth', '1990-04-01', 'dateOfBirth', '04/01/1990', '1990-04-01'],
  ['dateOfBirth', '1990-04-01T00:00:00Z', 'dateOfBirth', '04/01/1990', '1990-04-01'],
  ['dateOfBirth', '04/01/1990', 'dateOfBirth', '04/01/1990', '1990-04-01'],
  ['dateOfBirth', '0001-01-01T00:00:00', 'dateOfBirth', '', null],
  ['dateOfBirth', '1900-01-01', 'dateOfBirth', '', null],
  ['dateOfBirth', '2027-02-30', 'dateOfBirth', '', null],
  ['middleName', ' Ann ', 'middleName', ' Ann ', 'Ann'],
  ['knownTravelerNumber', 'TT123', 'knownTravelerNumber', 'TT123', 'TT123'],
  ['phone', '+1 2015550123', 'phoneNumber', { countryCallingCode: '1', nationalNumber: '2015550123' }, '+1 2015550123'],
  ['phone', '(201) 555-0123', 'phoneNumber', { countryCallingCode: '1', nationalNumber: '2015550123' }, '+1 2015550123'],
  ['phone', '12015550123', 'phoneNumber', { countryCallingCode: '1', nationalNumber: '2015550123' }, '+1 2015550123'],
  ['phone', '+506 8312 3456', 'phoneNumber', { countryCallingCode: '506', nationalNumber: '8312 3456' }, '+506 8312 3456'],
  ['phone', '50683123456', 'phoneNumber', { countryCallingCode: '', nationalNumber: '+50683123456' }, '+50683123456'],
  ['phone', null, 'phoneNumber', { countryCallingCode: '1', nationalNumber: '' }, null],
])('converts the %s %j to the form and back', (name, known, field, shown, sent) => {
  const form = personToForm({ [name]: known });
  expect(form[field]).toEqual(shown);
  expect(personFromForm(form)[name]).toBe(sent);
});

it('sends the apostrophe that the airline knows, not the curly one that phones type', () => {
  expect(personFromForm({ firstName: 'D’Arcy ', lastName: 'O‘Hara' })).toMatchObject({ firstName: "D'Arcy", lastName: "O'Hara" });
});

it.each([
  ['Adult', 'Guest', ['', '']],
  ['Child', 'Guest', ['', '']],
  ['Christopher', 'Guest', ['Christopher', 'Guest']],
])('fills in a name unless it is a placeholder: "%s %s"', (firstName, lastName, shown) => {
  const form = personToForm({ firstName, lastName });
  expect([form.firstName, form.lastName]).toEqual(shown);
});

it('reads guests, lap infants and profiles alike', () => {
  const guest: Passenger = {
    passengerKey: 'guest',
    name: { first: 'Ann', last: 'Kline' },
    info: { gender: 'Female', dateOfBirth: '1990-04-01' },
    addresses: [{ status: 'Contact', emailAddress: 'ann@example.com', phone: '+1 2015550123' }],
    travelDocuments: [{ documentTypeCode: 'K', number: 'TT123' }],
  };
  const fromGuest = personToForm(personOfGuest(guest));
  const fromProfile = personToForm(
    personOfProfile({
      firstName: 'Ann',
      lastName: 'Kline',
      gender: 'Female',
      birthdate: '1990-04-01',
      emails: [{ emailType: 'P', address: 'ann@example.com' }],
      phoneNumbers: [
        { phoneType: 'Home', countryCode: '+1', number: '2015550199' },
        { phoneType: 'Mobile', countryCode: '+1', number: '2015550123' },
      ],
      travelDocuments: [
        { documentTypeCode: 'P', number: 'passport' },
        { documentTypeCode: 'K', number: 'TT123' },
      ],
    }),
  );
  expect(fromGuest).toEqual(fromProfile);
  expect(fromGuest).toMatchObject({ firstName: 'Ann', dateOfBirth: '04/01/1990', email: 'ann@example.com', knownTravelerNumber: 'TT123' });
  const { name, info } = guest;
  expect(personToForm(personOfInfant({ name, ...info }))).toMatchObject({ lastName: 'Kline', gender: 'Female', dateOfBirth: '04/01/1990' });
});

it.each([
  ['1', '(201) 555-0123', '12015550123'],
  ['', '+50683123456', '50683123456'],
  ['1', '', null],
])('joins the digits of +%s %s', (countryCallingCode, nationalNumber, digits) => {
  expect(phoneDigits({ countryCallingCode, nationalNumber })).toBe(digits);
});

it.each([
  ['a number from abroad, which looks like one of the United States', '6582345678', {}, '6582345678'],
  ['a number that the field has only formatted', '+1 2015550123', { nationalNumber: '(201) 555-0123' }, '+1 2015550123'],
  ['another number', '6582345678', { countryCallingCode: '65', nationalNumber: '8234 5679' }, '+65 8234 5679'],
  ['no number', '6582345678', { nationalNumber: '' }, null],
  ['a first number', null, { nationalNumber: '(201) 555-0123' }, '+1 (201) 555-0123'],
])('sends %s', (_, stored, typed, sent) => {
  expect(phoneToSend({ ...typedPhone(stored), ...typed }, stored)).toBe(sent);
});
