import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, toArray } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { sellTrip } from '../../../testing/sell-trip';
import { PassengerService } from '../../core/guests/passenger-service';
import { personToForm } from '../../core/model/forms/person-fields';
import { StoreService } from '../../core/state/store-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { TcOrderService } from '../../travel-commerce/api/tc-order-service';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import type { GuestFormValue } from './guest-form';
import { GuestSave } from './guest-save';

const aForm = (form: Partial<GuestFormValue>): GuestFormValue => ({
  ...personToForm({}),
  companionId: '-1',
  loyaltyNumber: '',
  saveContact: false,
  gender: 'Female',
  dateOfBirth: '04/01/1990',
  ...form,
});
const phoneNumber = { countryCallingCode: '1', nationalNumber: '(201) 555-0123' };
const ann = aForm({
  firstName: ' Ann ',
  middleName: 'May',
  lastName: 'Kline',
  email: 'ann@example.com',
  phoneNumber,
  knownTravelerNumber: 'TT123456',
  infantFirstName: 'Mia',
  infantLastName: 'Kline',
  infantGender: 'Female',
  infantDob: '02/01/2029',
});
const bo = aForm({ firstName: 'Bo', lastName: 'Berg', gender: 'Male', dateOfBirth: '12/31/1985' });
const typed = { contactId: '-1', firstName: 'Cy', lastName: 'Dahl', email: 'cy@example.com', phoneNumber };

async function open() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers, { provide: NotificationService, useValue: {} }] });
  await sellTrip({ infantCount: 1 });
  const store = TestBed.inject(StoreService);
  store.auth0TokenSubject.next((await airline.signIn()).accessToken);
  const save = (forms = [ann, bo]) => firstValueFrom(TestBed.inject(GuestSave).save(forms, { typed }).pipe(toArray()));
  const operations = async () => (await airline.calls()).map(({ operation }) => operation);
  return { airline, store, save, operations };
}

it('saves every typed field to the booking', async () => {
  const { save } = await open();
  const [booking] = await save();
  const [first, second] = booking!.passengers.map(({ value }) => value);
  expect(first).toMatchObject({
    name: { first: 'Ann', middle: 'May', last: 'Kline' },
    info: { gender: 'Female', dateOfBirth: '1990-04-01' },
    addresses: [{ emailAddress: 'ann@example.com', phone: '+1 (201) 555-0123' }],
    travelDocuments: [{ documentTypeCode: 'K', number: 'TT123456' }],
    infant: { name: { first: 'Mia', last: 'Kline' }, gender: 'Female', dateOfBirth: '2029-02-01' },
  });
  expect(second).toMatchObject({ name: { first: 'Bo', last: 'Berg' }, info: { gender: 'Male', dateOfBirth: '1985-12-31' }, infant: null });
  expect(booking!.contacts![0]!.value.name).toMatchObject({ first: 'Cy', last: 'Dahl' });
});

it('sends nothing more after an infant is rejected, and finishes on the next try', async () => {
  const { airline, save, operations } = await open();
  await airline.trouble({ operation: 'updateInfants', code: 'MT16' });
  await expect(save()).rejects.toThrow();
  expect((await operations()).at(-1)).toBe('updateInfants');
  const [booking] = await save();
  expect(booking!.passengers[0]!.value.infant!.name).toMatchObject({ first: 'Mia' });
  const [, again] = await airline.calls('addPax');
  // The first try has already saved the contact.
  const { variables } = again!.body as { variables: { input: { passengers: object[] } } };
  expect(variables.input.passengers.at(-1)).toMatchObject({ isPassenger: false, contactUpdate: true, phone: '12015550123' });
});

it('treats an answer with a missing infant as a failure', async () => {
  const { store, save, operations } = await open();
  const answer = { data: { addInfant: { infant: [undefined] }, bookingFromState: { booking: store.snapshot().booking! } } };
  vi.spyOn(TestBed.inject(PassengerService), 'passengerInfantsSetBatchGraph').mockReturnValue(of(answer));
  await expect(save()).rejects.toThrow('Error updating infant Guest info');
  expect((await operations()).at(-1)).toBe('addPax');
});

it('rents the car to the guest, even if it was chosen before the guests were entered, or if correcting them takes two tries', async () => {
  const { airline, save, store } = await open();
  const cars = TestBed.inject(TravelCommerceService);
  const offers = firstValueFrom(cars.tcAvailability$);
  cars.initialize();
  const [offer] = await offers;
  await firstValueFrom(cars.addCarToCart((offer!.budgetAvailability ?? offer!.avisAvailability)!));
  const driver = async () => {
    await firstValueFrom(TestBed.inject(TcOrderService).fetchOrder());
    return store.travelCommerceOrderSubject.value!.orderItemList![0]!.orderItemParticipantList![0]!.firstName;
  };
  await save();
  expect(await driver()).toBe('Ann');
  expect(store.travelCommerceOrderSubject.value!.orderCustomer).toMatchObject({ firstName: 'Cy' });
  await airline.trouble({ operation: 'updateInfants', code: 'MT16' });
  await expect(save([{ ...ann, firstName: 'Anna' }, bo])).rejects.toThrow();
  await save([{ ...ann, firstName: 'Anna' }, bo]);
  expect(await driver()).toBe('Anna');
});

it('reports a rejected save without any personal data of the guests', async () => {
  const { airline, save } = await open();
  await airline.trouble({ operation: 'addPax', code: 'B7', message: 'No such guest.' });
  await expect(save()).rejects.toThrow();
  const reports = airline.reportsText;
  expect(reports).toContain('addPax');
  for (const secret of ['Ann', 'Kline', 'TT123456', '1990-04-01', 'ann@example.com', '555-0123']) expect(reports).not.toContain(secret);
});
