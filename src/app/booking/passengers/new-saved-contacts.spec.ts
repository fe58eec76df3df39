import { personToForm } from '../../core/model/forms/person-fields';
import type { GuestFormValue } from './guest-form';
import { getNewSavedContacts } from './new-saved-contacts';

const form = (firstName: string, part: Partial<GuestFormValue> = {}): GuestFormValue => ({
  ...personToForm({ firstName, lastName: 'Kline', gender: 'Female', dateOfBirth: '1990-04-01' }),
  companionId: '-1',
  loyaltyNumber: '',
  saveContact: true,
  ...part,
});

it('saves each ticked guest once, and nobody who is saved already', () => {
  const phoneNumber = { countryCallingCode: '506', nationalNumber: '8312 3456' };
  const forms = [form('Ann'), form('Bo', { phoneNumber, email: 'bo@example.com' }), form('BO '), form('Cy', { saveContact: false })];
  const known = [{ id: '1', firstName: 'Ann', lastName: 'Kline', gender: 'Female', birthdate: '1990-04-01T00:00:00' }];
  expect(getNewSavedContacts(forms, known)).toEqual([
    {
      firstName: 'Bo',
      middleName: null,
      lastName: 'Kline',
      gender: 'Female',
      birthdate: '1990-04-01',
      travelDocuments: [],
      phoneNumbers: [{ id: null, phoneType: 'Mobile', number: '83123456', countryCode: '+506' }],
      emails: [{ id: null, emailType: 'P', address: 'bo@example.com' }],
    },
  ]);
});
