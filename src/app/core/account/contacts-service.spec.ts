/*
 * Takes ContactsService through one sequence against a TestAirline: list the companions, add one
 * by details and one by number, then remove the first. The steps build on each other, and each
 * list is requested anew.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { ContactsService } from './contacts-service';

it('adds companions by their details and by Tavry Rewards number, and removes them', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  const service = TestBed.inject(ContactsService);
  // Priya signs in only to learn her number. The member who signs in next is the one who saves her
  // as a companion.
  const { customerProgramNumber: loyaltyNumber } = await signIn(airline, 'priya@tavro.example');
  await signIn(airline);
  const names = async () =>
    (await firstValueFrom(service.getAllSavedContacts())).data?.savedContacts?.companions?.map((each) => each.firstName);
  expect(await names()).toEqual(['Theo', 'Lily', 'Noah']);

  const phoneNumbers = [{ number: '', phoneType: 'Mobile' }];
  const described = await firstValueFrom(service.createSavedContact({ firstName: 'Ada', lastName: 'Kline', phoneNumbers }));
  const priya = { loyaltyNumber, firstName: 'Priya', lastName: 'Raman', gender: 'Female', birthdate: '1993-11-02' };
  await firstValueFrom(service.createSavedContactByLoyaltyNumber(priya));
  expect(await names()).toEqual(['Theo', 'Lily', 'Noah', 'Ada', 'Priya']);

  const { id } = described.data!.createProfileAndSavedContact!.profile!;
  // The leading zeros show that the id is sent as a decimal number: "007" would become 7.
  await firstValueFrom(service.deleteSavedContact(`00${id}`));
  expect(await names()).toEqual(['Theo', 'Lily', 'Noah', 'Priya']);
});
