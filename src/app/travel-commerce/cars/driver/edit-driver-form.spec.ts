import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { of, Subject, throwError } from 'rxjs';
import { beforeEach } from 'vitest';
import { TestFlags } from '../../../../testing/test-flags';
import type { TravelCommerceParticipant } from '../../../core/model/booking/purchase';
import { StoreService } from '../../../core/state/store-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { TravelCommerceAction } from '../../api/order-codes';
import { TcOrderService } from '../../api/tc-order-service';
import { TravelCommerceService } from '../travel-commerce-service';
import { splitPhone } from './driver-fields';
import { EditDriverForm } from './edit-driver-form';

it.each([
  ['12015550123', '1', '2015550123'],
  ['2015550123', '1', '2015550123'],
  ['447911123456', '44', '7911123456'],
  ['+1 (201) 555-0123', '1', '2015550123'],
  [null, '1', ''],
])('reads the stored phone number %s as +%s %s', (stored, countryCallingCode, nationalNumber) => {
  expect(splitPhone(stored)).toEqual({ countryCallingCode, nationalNumber });
});

const maya: TravelCommerceParticipant = {
  firstName: 'Maya',
  lastName: 'Kim',
  birthDate: '1990-05-01T00:00:00',
  emailAddress: 'maya@example.com',
  phoneHome: '12015550123',
};
const inOrder = { key: 'seat', isPrimary: true, participantTypeCode: 'ADT' };

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 5, 15, 12) });
  return () => void vi.useRealTimers();
});

interface Opening {
  validateOnOpen?: boolean;
  hasCustomer?: boolean;
  write?: Observable<unknown>;
}

async function open(driver: TravelCommerceParticipant | null, { validateOnOpen, hasCustomer, write = of(null) }: Opening = {}) {
  const setCarDriver = vi.fn<(driver: TravelCommerceParticipant) => void>();
  const setOrderCustomer = vi.fn(() => of(null));
  const updateOrderParticipants = vi.fn<TcOrderService['updateOrderParticipants']>(() => write);
  const told: string[] = [];
  const events: string[] = [];
  const car = (key: string, orderItemCommitAction: number) => ({
    key,
    itemTypeCode: 'CAR',
    orderItemCommitAction,
    orderItemParticipantList: [inOrder],
  });
  const orderInState = {
    orderItemList: [car('paid', TravelCommerceAction.None), car('new', TravelCommerceAction.Create)],
    ...(hasCustomer && { orderCustomer: maya }),
  };
  TestBed.configureTestingModule({
    providers: [
      new TestFlags().provider,
      { provide: TravelCommerceService, useValue: { orderInState, setCarDriver } },
      { provide: TcOrderService, useValue: { setOrderCustomer, updateOrderParticipants } },
      { provide: NotificationService, useValue: { showNotification: (text: string) => told.push(text), dismiss: () => undefined } },
    ],
  });
  const fixture = TestBed.createComponent(EditDriverForm, {
    bindings: [
      inputBinding('driver', () => driver),
      inputBinding('validateOnOpen', () => !!validateOnOpen),
      ...['closeModalEmit', 'continueAfterSave'].map((name) => outputBinding(name, () => events.push(name))),
    ],
  });
  await fixture.whenStable();
  const root = fixture.nativeElement as HTMLElement;
  const type = async (name: string, value: string) => {
    const input = root.querySelector<HTMLInputElement>(`[formControlName=${name}]`)!;
    input.value = value;
    input.dispatchEvent(new Event('input'));
    input.dispatchEvent(new Event('blur'));
    await fixture.whenStable();
  };
  const button = root.querySelector<HTMLButtonElement>('button[type=submit]')!;
  const save = async () => {
    await fixture.whenStable();
    button.click();
    await fixture.whenStable();
  };
  const errors = () => [...root.querySelectorAll('app-error-messages')].map(({ textContent }) => textContent.trim()).filter(Boolean);
  return { fixture, root, type, button, save, errors, told, events, setCarDriver, setOrderCustomer, updateOrderParticipants };
}

it('saves the driver for the new car in the order, and the first time also the customer', async () => {
  const { type, button, save, events, ...calls } = await open(maya);
  expect(button.disabled).toBe(true);
  await type('birthDate', '06/15/2001');
  await save();
  const driver = { ...maya, ...inOrder, birthDate: '2001-06-15' };
  expect(calls.updateOrderParticipants).toHaveBeenCalledExactlyOnceWith('new', [driver]);
  expect(calls.setOrderCustomer).toHaveBeenCalledExactlyOnceWith(driver);
  expect(calls.setCarDriver).toHaveBeenCalledExactlyOnceWith(driver);
  expect(events).toEqual(['closeModalEmit']);
});

it('keeps a driver’s phone number from abroad when only the email address is corrected', async () => {
  // +65 8234 5678
  const { type, save, setCarDriver } = await open({ ...maya, phoneHome: '6582345678' });
  await type('emailAddress', 'kim@example.com');
  await save();
  expect(setCarDriver.mock.lastCall).toMatchObject([{ emailAddress: 'kim@example.com', phoneHome: '6582345678' }]);
});

it('shows missing details at once when opened for that, and continues after saving them', async () => {
  const { type, button, save, errors, events, setOrderCustomer } = await open(
    { ...maya, emailAddress: null },
    { validateOnOpen: true, hasCustomer: true },
  );
  expect(errors()).toEqual(['This field is required']);
  expect(button.disabled).toBe(true);
  await type('emailAddress', 'kim@example.com');
  await save();
  expect(events).toEqual(['closeModalEmit', 'continueAfterSave']);
  expect(setOrderCustomer).not.toHaveBeenCalled();
});

it('asks for all details when nobody on the trip may drive', async () => {
  const { errors } = await open(null, { validateOnOpen: true });
  expect(errors()).toHaveLength(4);
});

it.each([
  ['birthDate', '06/16/2001', 'Must be 25 years old or older'],
  ['birthDate', '02/30/1990', 'Please enter a valid date formatted as MM/DD/YYYY'],
  ['firstName', '4ever', 'Names cannot contain numbers or special characters (except hyphens).'],
])('refuses %s "%s"', async (field, value, text) => {
  const { type, button, errors } = await open(maya);
  await type(field, value);
  expect(errors().join()).toContain(text);
  expect(button.disabled).toBe(true);
});

it.each([
  { meanwhile: 'the form has closed', isNextTrip: false, named: ['Maja'] },
  { meanwhile: 'the next trip has begun', isNextTrip: true, named: [] },
])('locks the fields during a save, which names $named if $meanwhile by then', async ({ isNextTrip, named }) => {
  const answer = new Subject<null>();
  const { fixture, root, type, save, events, setCarDriver } = await open(maya, { write: answer });
  await type('firstName', 'Maja');
  await save();
  const isStill = (input: Element | null): boolean => !!input && ((input as HTMLElement).inert || isStill(input.parentElement));
  expect([...root.querySelectorAll('input')].every(isStill)).toBe(true);
  fixture.destroy();
  if (isNextTrip) TestBed.inject(StoreService).bookingResetSubject.next(null);
  answer.next(null);
  answer.complete();
  expect(setCarDriver.mock.calls.map(([{ firstName }]) => firstName)).toEqual(named);
  expect(events).toEqual([]);
});

it('keeps the typed driver when saving fails, shows an error, and can be saved again', async () => {
  const answer = new Subject<null>();
  const { type, button, save, told, events, setCarDriver, updateOrderParticipants } = await open(maya, { write: answer });
  await type('firstName', 'Maja');
  await save();
  await save();
  expect(updateOrderParticipants).toHaveBeenCalledOnce();

  answer.error(new Error('no answer'));
  await vi.waitFor(() => expect(told).toEqual(['An error occurred while saving your driver information. Please try again.']));
  expect([events, setCarDriver.mock.calls, button.disabled]).toEqual([[], [], false]);
  updateOrderParticipants.mockReturnValue(throwError(() => new Error('again')));
  await save();
  expect(updateOrderParticipants).toHaveBeenCalledTimes(2);
});
