import { TestBed } from '@angular/core/testing';
import { EMPTY, firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { ContactsService } from '../../core/account/contacts-service';
import { UserService } from '../../core/account/user-service';
import { personToForm } from '../../core/model/forms/person-fields';
import { StoreService } from '../../core/state/store-service';
import type { GuestFormValue } from './guest-form';
import { getNewSavedContacts, SavedContacts } from './new-saved-contacts';

const form = (firstName: string, part: Partial<GuestFormValue> = {}): GuestFormValue => ({
  ...personToForm({ firstName, lastName: 'Kline', gender: 'Female', dateOfBirth: '1990-04-01' }),
  companionId: '-1',
  loyaltyNumber: '',
  saveContact: true,
  ...part,
});

it('saves each ticked guest once, except people who are already saved', () => {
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

it('saves a contact once per booking, and again for the next booking or for another member on the device', () => {
  const createSavedContact = vi.fn<ContactsService['createSavedContact']>(() => EMPTY);
  TestBed.configureTestingModule({
    providers: [
      { provide: ContactsService, useValue: { createSavedContact } },
      { provide: UserService, useValue: {} },
    ],
  });
  const [contacts, { authenticatedSubject, bookingResetSubject }] = [TestBed.inject(SavedContacts), TestBed.inject(StoreService)];
  authenticatedSubject.next(true);
  contacts.saveContacts([form('Bo')], []);
  contacts.saveContacts([form('Bo')], []);
  expect(createSavedContact).toHaveBeenCalledOnce();
  // The member may have deleted Bo in the meantime.
  bookingResetSubject.next();
  contacts.saveContacts([form('Bo')], []);
  expect(createSavedContact).toHaveBeenCalledTimes(2);
  authenticatedSubject.next(false);
  authenticatedSubject.next(true);
  contacts.saveContacts([form('Bo')], []);
  expect(createSavedContact).toHaveBeenCalledTimes(3);
});

it('corrects the contact of a guest who is corrected, and adds another one for another person', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  await signIn(airline);
  const [contacts, service] = [TestBed.inject(SavedContacts), TestBed.inject(ContactsService)];
  const added = async () => {
    const companions = (await firstValueFrom(service.getAllSavedContacts())).data?.savedContacts?.companions ?? [];
    return companions.slice(3).map(({ firstName, birthdate, emails }) => [firstName, birthdate, ...emails!.map(({ address }) => address)]);
  };
  const save = (...forms: GuestFormValue[]) => contacts.saveContacts(forms, []);
  const twin = form('Bo', { email: 'bo@example.com' });
  // The first answer may still be on its way when the name is corrected.
  save(form('Clra', { email: 'clara@example' }), twin);
  save(form('Clara', { email: 'clara@example.com' }), twin);
  await vi.waitFor(async () =>
    expect((await added()).sort()).toEqual([
      ['Bo', '1990-04-01', 'bo@example.com'],
      ['Clara', '1990-04-01', 'clara@example.com'],
    ]),
  );
  save(form('Dan', { dateOfBirth: '05/02/1980' }), twin);
  await vi.waitFor(async () => expect((await added()).map(([firstName]) => firstName).sort()).toEqual(['Bo', 'Clara', 'Dan']));
});
