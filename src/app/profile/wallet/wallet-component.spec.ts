import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { fillIn } from '../../../testing/fill-in';
import { recordEvents } from '../../../testing/recorded-events';
import { shownText } from '../../../testing/shown-text';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { PersonService } from '../../core/account/person-service';
import type { Person } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { OOPS } from '../../ui/saving';
import { WalletComponent } from './wallet-component';

const showNotification = vi.fn<NotificationService['showNotification']>();
const told = () => showNotification.mock.calls.map(([text]) => text);
afterEach(() => TestBed.inject(DialogService).closeAll());

async function start(member = 'maya') {
  showNotification.mockClear();
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideIonicAngular({ animated: false }),
      provideRouter([]),
      new TestFlags().provider,
      recordEvents().provider,
      { provide: AnalyticsService, useValue: { sendClickEvent: () => undefined, sendModalViewEvent: () => undefined } },
      { provide: NotificationService, useValue: { showNotification, clear: () => undefined, dismiss: () => undefined } },
    ],
  });
  await signIn(airline, `${member}@tavro.example`);
  await firstValueFrom(TestBed.inject(PersonService).getPerson());
  const fixture = TestBed.createComponent(WalletComponent);
  const element = fixture.nativeElement as HTMLElement;
  await vi.waitFor(() => expect(element.querySelector('app-skeleton')).toBeNull());
  await fixture.whenStable();
  const list = (name: string) => [...element.querySelectorAll<HTMLElement>(`[aria-label="${name}"] > li`)].map(shownText);
  const dialog = () => {
    const pane = [...document.querySelectorAll<HTMLElement>('.cdk-overlay-pane')].at(-1)!;
    return { ...fillIn(fixture, pane), text: () => shownText(pane) };
  };
  const isOpen = async () => {
    await TestBed.inject(ApplicationRef).whenStable();
    return TestBed.inject(DialogService).openDialogs.length > 0;
  };
  const cards = () => list('Payment Methods');
  const stored = () => TestBed.inject(StoreService).snapshot().person!.storedPayments!;
  const outcome = (text: string) => vi.waitFor(() => expect(told()).toContain(text));
  return { airline, cards, stored, addresses: () => list('Saved Billing Addresses'), dialog, isOpen, outcome, ...fillIn(fixture) };
}

async function typeNumber(page: Awaited<ReturnType<typeof start>>, card: string, number: string) {
  await page.press(`Edit ${card}`);
  const form = page.dialog();
  form.labelled('Card Number').dispatchEvent(new Event('focus'));
  await form.type('Card Number', number);
  return form;
}
const VISA = 'Visa Card ending in ****1111';

it('adds a card with the full name and the last day of its month, and detects the kind from the number', async () => {
  const page = await start('noah');
  await page.press('Add Payment Method');
  const form = page.dialog();
  await form.type('Name on Card', 'Noah Q O’Hara');
  await form.type('Card Number', '4270 9100 0000 1003');
  await form.type('Expiration Date', '02/32');
  await form.press('Save Card');
  await page.outcome('Payment Details Saved!');
  expect(await page.isOpen()).toBe(false);
  expect(page.cards()).toEqual(["Tavro Easy® Visa Card - Noah Q O'Hara ****1003"]);
  expect(page.stored()[0]).toMatchObject({ paymentMethodCode: 'VB', expiration: '2032-02-29T00:00:00' });
});

it('keeps the old card when the new number is refused, and replaces it when another one is accepted', async () => {
  const page = await start();
  const before = page.cards();
  const form = await typeNumber(page, VISA, '4000 0000 0000 0036');
  await form.press('Save Changes');
  await vi.waitFor(() => expect(form.button('Save Changes').getAttribute('aria-disabled')).toBeNull());
  expect([await page.isOpen(), page.cards(), await page.airline.calls('removeStoredPayment')]).toEqual([true, before, []]);
  expect(form.labelled('Card Number').value).toBe('4000 0000 0000 0036');
  await form.type('Card Number', '4012 8888 8888 1881');
  await form.press('Save Changes');
  await page.outcome('Payment Details Saved!');
  expect(page.cards().map((card) => card.slice(-8))).toEqual(['****1881', '****4444']);
});

it('renews a card when the traveller types its own number again', async () => {
  const page = await start();
  const form = await typeNumber(page, VISA, '4111 1111 1111 1111');
  await form.type('Expiration Date', '11/33');
  await form.press('Save Changes');
  await page.outcome('Payment Details Saved!');
  expect(page.stored().filter(({ accountNumber }) => accountNumber!.endsWith('1111'))).toMatchObject([
    { expiration: '2033-11-30T00:00:00' },
  ]);
  expect(page.cards()).toHaveLength(2);
});

it('reports when the airline refuses to change or remove a card, although the answer contains the person', async () => {
  const page = await start('luis');
  await page.press('Edit Visa Card ending in ****0341');
  const form = page.dialog();
  expect(form.text()).toContain('You’re editing your saved Visa card ending in 0341.');
  await form.tick('Make default payment method');
  await form.press('Save Changes');
  await page.outcome(OOPS);
  showNotification.mockClear();
  await form.press('Remove from Saved Payments');
  await page.outcome(OOPS);
  expect([await page.isOpen(), page.cards().length]).toEqual([true, 2]);
});

it('keeps both cards listed and reports it when only the removal of the old one fails', async () => {
  const page = await start();
  const form = await typeNumber(page, VISA, '4012 8888 8888 1881');
  await page.airline.trouble({ operation: 'removeStoredPayment', status: 503 });
  await form.press('Save Changes');
  await page.outcome(OOPS);
  expect([await page.isOpen(), page.cards().length, told()]).toEqual([false, 3, [OOPS]]);
});

it('restores the masked number when no new one was typed, and updates the same card', async () => {
  const page = await start();
  const form = await typeNumber(page, 'Mastercard Card ending in ****4444', '');
  expect(form.labelled('Card Number').value).toBe('**** **** **** 4444');
  expect(form.button('Save Changes').disabled).toBe(true);
  await form.tick('Make default payment method');
  await form.press('Save Changes');
  await page.outcome('Payment Details Saved!');
  expect(page.cards()[0]).toContain('Mastercard');
  expect(await page.airline.calls('AddStoredPayment')).toEqual([]);
});

it('keeps the cards on the page when they can’t be read again, and still renews one by its own number', async () => {
  const page = await start();
  await page.airline.trouble({ operation: 'getPerson', status: 503 });
  await firstValueFrom(TestBed.inject(PersonService).getPerson());
  expect([page.cards().length, page.addresses().length]).toEqual([2, 1]);
  const form = await typeNumber(page, VISA, '4111 1111 1111 1111');
  await form.type('Expiration Date', '11/33');
  await form.press('Save Changes');
  await page.outcome('Payment Details Saved!');
  expect(
    page
      .cards()
      .map((card) => card.slice(-8))
      .sort(),
  ).toEqual(['****1111', '****4444']);
});

it.each([
  ['at once when the cards can be read again', 0],
  ['at the next press when they can’t', 1],
])('counts a removal whose answer was lost as done, %s', async (_, failedReads) => {
  const page = await start();
  await page.airline.trouble({ operation: 'removeStoredPayment', lost: true });
  if (failedReads) await page.airline.trouble({ operation: 'getPerson', status: 503 });
  await page.press(`Edit ${VISA}`);
  const form = page.dialog();
  await form.press('Remove from Saved Payments');
  if (failedReads) {
    await page.outcome(OOPS);
    await form.press('Remove from Saved Payments');
  }
  await page.outcome('Payment Method Removed!');
  expect([await page.isOpen(), page.cards().length, page.stored().length]).toEqual([false, 1, 1]);
});

it('counts a card as saved when only the answer was lost', async () => {
  const page = await start();
  await page.airline.trouble({ operation: 'AddStoredPayment', lost: true });
  const form = await typeNumber(page, VISA, '4012 8888 8888 1881');
  await form.press('Save Changes');
  await page.outcome('Payment Details Saved!');
  expect([told(), page.cards().map((card) => card.slice(-8))]).toEqual([['Payment Details Saved!'], ['****1881', '****4444']]);
});

describe('a billing address', () => {
  async function typeAddress(page: Awaited<ReturnType<typeof start>>) {
    await page.press('Add Billing Address');
    const form = page.dialog();
    await form.type('Address Line 1', '24 Harbor Street');
    await form.type('ZIP Code', '02110');
    await form.type('City', 'Boston');
    const state = form.labelled('State');
    state.value = 'Massachusetts';
    state.dispatchEvent(new Event('change'));
    await vi.waitFor(() => expect(form.button('Save Address').disabled).toBe(false));
    return form;
  }

  const listOf = (person: Person | null) => `nsk/v1/persons/${encodeURIComponent(person!.personKey)}/addresses`;

  it('stays in the dialog when the save fails, and can be saved again', async () => {
    const page = await start('noah');
    const form = await typeAddress(page);
    await page.airline.trouble({ operation: listOf(TestBed.inject(StoreService).snapshot().person), status: 503 });
    await form.press('Save Address');
    await page.outcome('An error occurred while creating your address. Please try again later.');
    expect([await page.isOpen(), form.labelled('Address Line 1').value]).toEqual([true, '24 Harbor Street']);
    await form.press('Save Address');
    await page.outcome('Address created successfully!');
    await vi.waitFor(() => expect(page.addresses()).toEqual(['24 Harbor Street Boston, MA 02110 UNITED STATES']));
  });

  it('is stored once when its answer and the list are lost and the traveller types it again in a new dialog', async () => {
    const page = await start('noah');
    const form = await typeAddress(page);
    const operation = listOf(TestBed.inject(StoreService).snapshot().person);
    await page.airline.trouble({ operation, lost: true });
    await page.airline.trouble({ operation, status: 503 });
    await form.press('Save Address');
    await page.outcome('An error occurred while creating your address. Please try again later.');
    await form.press('Cancel');
    await (await typeAddress(page)).press('Save Address');
    await page.outcome('Address created successfully!');
    await vi.waitFor(() => expect(page.addresses()).toEqual(['24 Harbor Street Boston, MA 02110 UNITED STATES']));
  });

  it('can be saved only after a change, and can be removed', async () => {
    const page = await start();
    await page.press('Edit Address');
    const form = page.dialog();
    expect([form.labelled('Address Line 2').value, form.button('Save Changes').disabled]).toEqual(['Apt 4', true]);
    await form.type('City', 'Salem');
    await form.press('Save Changes');
    await page.outcome('Address updated successfully!');
    await vi.waitFor(() => expect(page.addresses()).toEqual(['1 Pier Road Apt 4 Salem, MA 02210 UNITED STATES']));
    await page.press('Edit Address');
    await page.dialog().press('Remove This Billing Address');
    await page.outcome('Billing Address Removed!');
    await vi.waitFor(() => expect(page.addresses()).toEqual([]));
  });
});
