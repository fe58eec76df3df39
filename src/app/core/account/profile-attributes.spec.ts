/*
 * Checks how a partial profile becomes the lists of a nested update, by calling the conversion
 * directly with small literals and comparing what comes out.
 */
import { profileToProfileAttributes } from './profile-attributes';

it('removes a saved entry that has lost its value, and skips a new one without any', () => {
  const { emailsAttributes } = profileToProfileAttributes({
    emails: [{ id: '7', address: '' }, { address: '' }, { address: 'maya@tavro.example', emailType: 'P' }],
  });
  expect(emailsAttributes).toEqual([
    { id: '7', address: '', _destroy: true },
    { address: 'maya@tavro.example', emailType: 'P', _destroy: false },
  ]);
});

// The zip '??' fails at the first character of the pattern, and a missing zip is tested as empty
// text, so both addresses are dropped although their line1 is filled in.
it('sends only addresses with a plausible postal code', () => {
  const line1 = '1 Pier Road';
  const { addressesAttributes } = profileToProfileAttributes({ addresses: [{ line1, zip: '02210' }, { line1, zip: '??' }, { line1 }] });
  expect(addressesAttributes.map(({ zip }) => zip)).toEqual(['02210']);
});

it('always sends the five lists, and the profile without its owner', () => {
  expect(profileToProfileAttributes({ id: '1', userId: '2', seat: 'Aisle' })).toEqual({
    id: '1',
    seat: 'Aisle',
    emailsAttributes: [],
    phoneNumbersAttributes: [],
    addressesAttributes: [],
    socialMediaAttributes: [],
    travelDocumentsAttributes: [],
  });
});
