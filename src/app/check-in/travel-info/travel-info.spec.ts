import { aBooking } from '../../../testing/bookings';
import type { Passenger, TravelDocument } from '../../core/model/booking/booking';
import { beginsWithAll } from './apply-to-all';
import { countryOptions, filterCountries } from './country-options';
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

it('judges an infant by its own papers, and by the contact and address of who carries it', () => {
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

it.each<[string, Partial<Passenger>, Partial<typeof puntaCana>, boolean]>([
  ['everything is told', {}, {}, true],
  ['the country wants a postal code', {}, { postalCodeRequired: true }, false],
  ['the address is that of another stay', {}, { destination: 'CUN' }, false],
  ['the journey has no end abroad', { addresses: [contact, { ...stay, stationCode: undefined }] }, { destination: undefined }, false],
  ['nobody answers the phone', { addresses: [{ ...contact, phone: '' }, stay] }, {}, false],
  ['the passport has no expiry date', { travelDocuments: [{ ...passport, expirationDate: null }] }, {}, false],
  ['the residence is missing', { info: { nationality: 'US' } }, {}, false],
])('when %s', (_, change, destination, isReady) => {
  const booking = aBooking({ guests: [{ ...ready, ...change }] });
  expect(internationalInfoOf(booking, { ...puntaCana, ...destination }).every(isComplete)).toBe(isReady);
});

it('takes a begun passport for told above the form, and for missing in the hub', () => {
  const begun = [{ documentTypeCode: 'P' }];
  const booking = aBooking({ guests: [{ travelDocuments: begun }] });
  expect(hasPassport(begun)).toBe(false);
  expect(passengerInfoOf(booking, { paxKey: 'guest 0' }, puntaCana).hasPassport).toBe(true);
  expect(hasAddedSome(booking, puntaCana)).toBe(true);
  expect(hasAddedSome(aBooking({ guests: [{ infant: {} }] }), puntaCana)).toBe(false);
});

it.each([
  ['nobody has told anything', [], [[], [null, '']], true],
  ['the others have told the same', ['US', 'US'], [['US', 'US'], []], true],
  [
    'somebody has told something else',
    ['US', 'US'],
    [
      ['US', 'US'],
      ['KR', 'US'],
    ],
    false,
  ],
  ['somebody has told it who would lose it', [], [[], ['KR', 'US']], false],
])('offers one answer for all when %s', (_, own, others, isOffered) => {
  expect(beginsWithAll(own, others)).toBe(isOffered);
});

it('finds countries by what is shown of them, and takes the text as it stands', () => {
  const countries = countryOptions([
    { countryCode: 'KR', name: 'Korea, Republic of' },
    { countryCode: 'CC', name: 'Cocos (Keeling) Islands' },
  ]);
  const find = (text: string) => countries.filter((country) => filterCountries(text, country)).map(({ name }) => name);
  expect([find('kor'), find('kr'), find('republic'), find('(')]).toEqual([['Korea'], ['Korea'], [], ['Cocos (Keeling) Islands']]);
});
