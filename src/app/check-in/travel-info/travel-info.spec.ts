import { aBooking } from '../../../testing/bookings';
import type { Passenger, TravelDocument } from '../../core/model/booking/booking';
import { beginsWithAll } from './apply-to-all';
import { countryOptions, filterCountries } from './country-options';
import type { DestinationInfo } from './travel-info';
import { hasAddedSome, hasPassport, internationalInfoOf, isComplete, passengerInfoOf } from './travel-info';

const passport: TravelDocument = {
  documentTypeCode: 'P',
  name: { first: 'Ada', last: 'Kline' },
  gender: 'Female',
  dateOfBirth: '1990-02-01',
  number: '123456789',
  expirationDate: '2031-02-01',
  issuedByCode: 'US',
};
const told = { nationality: 'US', residentCountry: 'US' };
const contact = { status: 'Emergency', companyName: 'Bo Berg', phone: '+1 2015550123' };
const stay = { status: 'InCountry', stationCode: 'PUJ', countryCode: 'DO', lineOne: 'Calle 1', city: 'Punta Cana' };
const ready: Partial<Passenger> = { info: told, travelDocuments: [passport], addresses: [contact, stay] };
const puntaCana = { destination: 'PUJ', destinationCountryCode: 'DO', postalCodeRequired: false };

it('checks an infant’s own documents, but the contact and address of the guest who carries it', () => {
  const infant = { name: { first: 'Mia', last: 'Kline' }, ...told, travelDocuments: [] };
  const booking = aBooking({ guests: [{ ...ready, passengerKey: 'P1', name: { first: 'Ada', last: 'Kline' }, infant }] });
  const [ada, mia] = internationalInfoOf(booking, puntaCana);
  expect([ada!.name, isComplete(ada!)]).toEqual(['Ada Kline', true]);
  expect(mia).toEqual({
    identifier: 'P1infant',
    name: 'Mia Kline',
    nationalityResidenceComplete: true,
    passport: false,
    emergencyContact: true,
    destinationAddress: true,
  });
});

it.each<[string, Partial<Passenger>, Partial<DestinationInfo>, boolean]>([
  ['everything is filled in', {}, {}, true],
  ['the country requires a postal code', {}, { postalCodeRequired: true }, false],
  ['the address belongs to another destination', {}, { destination: 'CUN' }, false],
  [
    'the journey has no destination abroad',
    { addresses: [contact, { ...stay, stationCode: undefined }] },
    { destination: undefined },
    false,
  ],
  ['the contact has no phone number', { addresses: [{ ...contact, phone: '' }, stay] }, {}, false],
  ['the passport has no expiry date', { travelDocuments: [{ ...passport, expirationDate: null }] }, {}, false],
  ['the passport has expired', { travelDocuments: [{ ...passport, expirationDate: '2020-02-01' }] }, {}, false],
  ['the passport ends on the day of the flight', {}, { departure: '2031-02-01T23:50:00' }, true],
  ['the passport ends the day before the flight', {}, { departure: '2031-02-02T00:10:00' }, false],
  [
    'the passport ended after the flight',
    { travelDocuments: [{ ...passport, expirationDate: '2020-02-01' }] },
    { departure: '2020-01-31T09:00:00' },
    true,
  ],
  ['the residence is missing', { info: { nationality: 'US' } }, {}, false],
])('decides whether a guest’s details are complete when %s', (_, change, destination, isReady) => {
  const booking = aBooking({ guests: [{ ...ready, ...change }] });
  expect(internationalInfoOf(booking, { ...puntaCana, ...destination }).every(isComplete)).toBe(isReady);
});

it('counts an incomplete passport as entered above the form, but as missing in the hub', () => {
  const begun = [{ documentTypeCode: 'P' }];
  const booking = aBooking({ guests: [{ travelDocuments: begun }] });
  expect(hasPassport(begun, puntaCana)).toBe(false);
  expect(passengerInfoOf(booking, { paxKey: 'guest 0' }, puntaCana).hasPassport).toBe(true);
  expect(hasAddedSome(booking, puntaCana)).toBe(true);
  expect(hasAddedSome(aBooking({ guests: [{ infant: {} }] }), puntaCana)).toBe(false);
});

it.each([
  ['nobody has entered anything', [], [[], [null, '']], true],
  ['the others have entered the same', ['US', 'US'], [['US', 'US'], []], true],
  [
    'somebody has entered something else',
    ['US', 'US'],
    [
      ['US', 'US'],
      ['KR', 'US'],
    ],
    false,
  ],
  ['it would overwrite another guest’s details', [], [[], ['KR', 'US']], false],
])('decides whether to offer one answer for all when %s', (_, own, others, isOffered) => {
  expect(beginsWithAll(own, others)).toBe(isOffered);
});

it('finds countries by their displayed name or code, and takes the text literally', () => {
  const countries = countryOptions([
    { countryCode: 'KR', name: 'Korea, Republic of' },
    { countryCode: 'CC', name: 'Cocos (Keeling) Islands' },
  ]);
  const find = (text: string) => countries.filter((country) => filterCountries(text, country)).map(({ name }) => name);
  expect([find('kor'), find('kr'), find('republic'), find('(')]).toEqual([['Korea'], ['Korea'], [], ['Cocos (Keeling) Islands']]);
});
