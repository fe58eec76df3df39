import { profileToProfileAttributes } from './profile-attributes';

it('turns an entry that lost its value into a removal, and drops one that never was', () => {
  const { emailsAttributes } = profileToProfileAttributes({
    emails: [{ id: '7', address: '' }, { address: '' }, { address: 'maya@tavro.example', emailType: 'P' }],
  });
  expect(emailsAttributes).toEqual([
    { id: '7', address: '', _destroy: true },
    { address: 'maya@tavro.example', emailType: 'P', _destroy: false },
  ]);
});

it('sends only addresses whose postal code can be one', () => {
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
