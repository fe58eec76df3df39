import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, toArray } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { sellTrip } from '../../../testing/sell-trip';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { PassengerService } from '../../core/guests/passenger-service';
import { personToForm } from '../../core/model/forms/person-fields';
import { StoreService } from '../../core/state/store-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { TcOrderService } from '../../travel-commerce/api/tc-order-service';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import type { GuestFormValue } from './guest-form';
import { FORMER_DRIVER, GuestSave } from './guest-save';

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
  const providers = [airline.providers, { provide: NotificationService, useValue: {} }];
  TestBed.configureTestingModule({ providers });
  await sellTrip({ infantCount: 1 });
  const store = TestBed.inject(StoreService);
  store.auth0TokenSubject.next((await airline.signIn()).accessToken);
  /** Loads the app again with the session's booking. */
  const reload = () => {
    const { token, auth0Token } = store.snapshot();
    TestBed.resetTestingModule().configureTestingModule({ providers });
    const { tokenSubject, auth0TokenSubject } = TestBed.inject(StoreService);
    tokenSubject.next(token);
    auth0TokenSubject.next(auth0Token);
    return firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
  };
  const save = (forms = [ann, bo]) => firstValueFrom(TestBed.inject(GuestSave).save(forms, { typed }).pipe(toArray()));
  const operations = async () => (await airline.calls()).map(({ operation }) => operation);
  return { airline, store, save, operations, reload };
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

async function rentCar() {
  const cars = TestBed.inject(TravelCommerceService);
  const offers = firstValueFrom(cars.tcAvailability$);
  cars.initialize();
  const [offer] = await offers;
  await firstValueFrom(cars.addCarToCart((offer!.budgetAvailability ?? offer!.avisAvailability)!));
}

/** The first name of the driver whom the rental company knows. */
async function driver() {
  const { data } = await firstValueFrom(TestBed.inject(TcOrderService).fetchOrder());
  return data!.orderItemList![0]!.orderItemParticipantList![0]!.firstName;
}

it('rents the car to the guest, even if it was chosen before the guests were entered, or if correcting them takes two tries', async () => {
  const { airline, save, store } = await open();
  await rentCar();
  await save();
  expect(await driver()).toBe('Ann');
  expect(store.travelCommerceOrderSubject.value!.orderCustomer).toMatchObject({ firstName: 'Cy' });
  await airline.trouble({ operation: 'updateInfants', code: 'MT16' });
  await expect(save([{ ...ann, firstName: 'Anna' }, bo])).rejects.toThrow();
  await save([{ ...ann, firstName: 'Anna' }, bo]);
  expect(await driver()).toBe('Anna');
});

it('tells the rental company who pays for the car, even if it heard only of the driver at first', async () => {
  const { airline, save, store } = await open();
  await rentCar();
  await airline.trouble({ operation: 'v1/order/customer', status: 503 });
  await expect(save()).rejects.toBe(FORMER_DRIVER);
  expect(await driver()).toBe('Ann');
  await save();
  expect(await driver()).toBe('Ann');
  expect(store.travelCommerceOrderSubject.value!.orderCustomer).toMatchObject({ firstName: 'Cy' });
});

describe('a guest who drives the rental car, and is replaced while its company doesn’t answer', () => {
  const catchUp = () => firstValueFrom(TestBed.inject(TravelCommerceService).catchUpDriver());
  const dee = aForm({ firstName: 'Dee', lastName: 'Lund', dateOfBirth: '03/03/1980' });
  const eli = aForm({ firstName: 'Eli', lastName: 'Moe', dateOfBirth: '06/06/1970' });

  it.each([
    ['has told the company', false],
    ['was loaded again and has told the company', true],
  ])('is no longer the driver if yet another guest takes that place after the payment page %s', async (_, isReloaded) => {
    const { airline, save, reload } = await open();
    await save();
    await rentCar();
    await airline.trouble({ operation: 'v1/order', status: 503 });
    await expect(save([{ ...ann, ...dee }, bo])).rejects.toBe(FORMER_DRIVER);
    if (isReloaded) await reload();
    await catchUp();
    expect(await driver()).toBe('Dee');
    await save([{ ...ann, ...eli }, bo]);
    expect(await driver()).toBe('Eli');
  });

  it('is no longer the driver either if the company heard of the next one, and only its answer was lost', async () => {
    const { airline, store, save } = await open();
    await save();
    TestBed.inject(TravelCommerceService).setCarDriver({
      firstName: 'Bo',
      lastName: 'Berg',
      birthDate: '1985-12-31',
      emailAddress: 'bo@b.no',
    });
    await rentCar();
    const { key } = store.travelCommerceOrderSubject.value!.orderItemList![0]!;
    await airline.trouble({ operation: `v1/order/items/${key}/participants`, lost: true });
    await expect(save([ann, dee])).rejects.toBe(FORMER_DRIVER);
    expect(await driver()).toBe('Dee');
    await save([ann, eli]);
    expect(await driver()).toBe('Eli');
  });

  it('is no longer the driver if the rest of that save has failed, and the traveller goes on to the payment page', async () => {
    const { airline, save } = await open();
    await save();
    await rentCar();
    await airline.trouble({ operation: 'updateInfants', code: 'MT16' });
    await expect(save([{ ...ann, ...dee }, bo])).rejects.toThrow();
    await catchUp();
    expect(await driver()).toBe('Dee');
  });
});

it('reports a rejected save without any personal data of the guests', async () => {
  const { airline, save } = await open();
  await airline.trouble({ operation: 'addPax', code: 'B7', message: 'No such guest.' });
  await expect(save()).rejects.toThrow();
  const reports = airline.reportsText;
  expect(reports).toContain('addPax');
  for (const secret of ['Ann', 'Kline', 'TT123456', '1990-04-01', 'ann@example.com', '555-0123']) expect(reports).not.toContain(secret);
});
