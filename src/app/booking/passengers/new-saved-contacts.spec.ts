import { TestBed } from '@angular/core/testing';
import { EMPTY, firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { ContactsService } from '../../core/account/contacts-service';
import { UserService } from '../../core/account/user-service';
import { NewTrip } from '../../core/booking/new-trip';
import type { Profile } from '../../core/model/account';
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
  const [contacts, { authenticatedSubject }] = [TestBed.inject(SavedContacts), TestBed.inject(StoreService)];
  authenticatedSubject.next(true);
  contacts.saveContacts([form('Bo')], []);
  contacts.saveContacts([form('Bo')], []);
  expect(createSavedContact).toHaveBeenCalledOnce();
  // The member may have deleted Bo in the meantime.
  TestBed.inject(NewTrip).end();
  contacts.saveContacts([form('Bo')], []);
  expect(createSavedContact).toHaveBeenCalledTimes(2);
  authenticatedSubject.next(false);
  authenticatedSubject.next(true);
  contacts.saveContacts([form('Bo')], []);
  expect(createSavedContact).toHaveBeenCalledTimes(3);
});

it('corrects the contact of a guest who is corrected, also after a reload, and adds another one for another person', async () => {
  const airline = new TestAirline();
  const start = async () => {
    TestBed.resetTestingModule().configureTestingModule({ providers: [airline.providers] });
    await signIn(airline);
  };
  const all = async () => (await firstValueFrom(TestBed.inject(ContactsService).getAllSavedContacts())).data!.savedContacts!.companions!;
  const save = (guest: GuestFormValue, known: readonly Profile[]) => TestBed.inject(SavedContacts).saveContacts([guest, form('Bo')], known);
  await start();
  const before = await all();
  const added = async () =>
    (await all())
      .slice(before.length)
      .map(({ firstName, emails }) => [firstName, ...emails!.map(({ address }) => address)].join(' '))
      .sort();

  save(form('Clra', { email: 'clra@example.com' }), before);
  // The first answer may still be on its way.
  save(form('Clara', { email: 'clara@example.com' }), before);
  await vi.waitFor(async () => expect(await added()).toEqual(['Bo', 'Clara clara@example.com']));
  await start();
  save(form('Claire'), await all());
  await vi.waitFor(async () => expect(await added()).toEqual(['Bo', 'Claire']));
  save(form('Dan', { dateOfBirth: '05/02/1980' }), await all());
  await vi.waitFor(async () => expect(await added()).toEqual(['Bo', 'Claire', 'Dan']));
});
