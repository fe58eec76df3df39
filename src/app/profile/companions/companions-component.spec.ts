import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { TestAirline } from '../../../testing/airline';
import { fillIn } from '../../../testing/fill-in';
import { shownText } from '../../../testing/shown-text';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { OOPS } from '../../ui/saving';
import { CompanionsComponent } from './companions-component';

const showNotification = vi.fn<NotificationService['showNotification']>();
const dismiss = vi.fn<NotificationService['dismiss']>();
afterEach(() => TestBed.inject(DialogService).closeAll());

async function start(member = 'maya') {
  let toastId = 0;
  showNotification.mockReset().mockImplementation(() => Promise.resolve({ toastId: ++toastId }));
  dismiss.mockReset();
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideIonicAngular({ animated: false }),
      provideRouter([]),
      new TestFlags().provider,
      { provide: AnalyticsService, useValue: { sendClickEvent: () => undefined, sendModalViewEvent: () => undefined } },
      { provide: BrowserService, useValue: {} },
      { provide: NotificationService, useValue: { showNotification, dismiss } },
    ],
  });
  await signIn(airline, `${member}@tavro.example`);
  const updated = vi.fn();
  TestBed.inject(StoreService).savedContactsUpdated$.subscribe(updated);
  const fixture = TestBed.createComponent(CompanionsComponent);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const names = () => [...element.querySelectorAll('shared-companion-card')].map((card) => shownText(card as HTMLElement));
  await vi.waitFor(() => expect(element.querySelector('app-skeleton')).toBeNull());
  const dialog = () => {
    const pane = [...document.querySelectorAll<HTMLElement>('.cdk-overlay-pane')].at(-1)!;
    return { ...fillIn(fixture, pane), text: () => shownText(pane) };
  };
  const settled = () => TestBed.inject(ApplicationRef).whenStable();
  const isOpen = () => TestBed.inject(DialogService).openDialogs.length > 0;
  const told = (text: string) => vi.waitFor(() => expect(showNotification.mock.calls.map(([each]) => each)).toContain(text));
  return { airline, fixture, names, dialog, settled, isOpen, told, updated, text: () => shownText(element), ...fillIn(fixture) };
}

async function describeEva({ dialog, press }: Awaited<ReturnType<typeof start>>) {
  await press('Add Companion');
  const form = dialog();
  await form.type('Legal First Name', 'Eva');
  await form.type('Legal Last Name', 'Lind');
  await form.choose('Gender', 'Female');
  await form.type('Date of Birth', '05/01/1980');
  await form.type('Email', 'eva@lind.example');
  return form;
}

it.each([
  ['refused', { status: 503 }],
  ['made but its answer is lost', { lost: true }],
])('keeps the dialog and the typed values when an add is %s, and adds the companion once', async (_, trouble) => {
  const page = await start('noah');
  expect(page.text()).toContain('No Saved Companions Yet');
  const form = await describeEva(page);
  await page.airline.trouble({ operation: 'createProfileAndSavedContact', ...trouble });
  await form.press('Save Companion');
  await page.told('Unsuccessfully saved companion. Try again later.');
  expect([page.isOpen(), form.labelled('Email').value, page.updated.mock.calls]).toEqual([true, 'eva@lind.example', []]);
  await form.press('Save Companion');
  await page.told('Companion Saved!');
  expect(dismiss.mock.calls, 'only the failure is closed').toEqual([[{ toastId: 1 }]]);
  await page.settled();
  expect([page.isOpen(), page.names(), page.updated.mock.calls.length]).toEqual([false, ['Eva Lind'], 1]);
});

it('updates a companion, removes an emptied phone number, and refuses a name that is already listed', async () => {
  const page = await start('noah');
  const form = await describeEva(page);
  await form.type('Phone Number', '6175550100');
  await form.press('Save Companion');
  await vi.waitFor(() => expect(page.names()).toEqual(['Eva Lind']));

  const twice = await describeEva(page);
  await twice.press('Save Companion');
  await page.told('A companion with this name and date of birth already exists.');
  dismiss.mockReset();
  await twice.type('Legal First Name', 'Ewa');
  expect(dismiss.mock.lastCall, 'only this message is closed').toEqual([{ toastId: 2 }]);
  await twice.press('Cancel');

  await page.press('Edit Eva Lind');
  const edit = page.dialog();
  expect([edit.labelled('Date of Birth').value, edit.labelled('Phone Number').value]).toEqual(['05/01/1980', '(617) 555-0100']);
  await edit.type('Phone Number', '');
  await edit.type('Legal First Name', 'Evita');
  await edit.press('Save Changes');
  await vi.waitFor(() => expect(page.names()).toEqual(['Evita Lind']));
  const [call] = await page.airline.calls('updateProfile');
  const { phoneNumbersAttributes, emailsAttributes } = (call!.body as { variables: { input: { profile: Record<string, object[]> } } })
    .variables.input.profile;
  expect([phoneNumbersAttributes, emailsAttributes]).toMatchObject([
    [{ _destroy: true }],
    [{ address: 'eva@lind.example', _destroy: false }],
  ]);
});

describe('by a Tavry Rewards number', () => {
  async function typeNumber(page: Awaited<ReturnType<typeof start>>, number: string) {
    const form = await describeEva(page);
    await form.type('Phone Number', '12');
    await form.tick('Use a Tavry Rewards number');
    await form.type('Tavry Rewards Number', number);
    await form.press('Save Companion');
    return form;
  }

  it.each([
    ['2100001002', 'A saved companion with this Tavry Rewards® account Number already exists.'],
    ['2100001001', "You can't add yourself as a saved companion."],
  ])('refuses %s without asking the airline', async (number, words) => {
    const page = await start();
    await typeNumber(page, number);
    await page.told(words);
    expect([page.isOpen(), await page.airline.calls('createSavedContactByLoyalty')]).toEqual([true, []]);
  });

  it('links the companion’s own account, also after a failure, and doesn’t let the traveller edit it', async () => {
    const page = await start();
    await page.airline.trouble({ operation: 'createSavedContactByLoyalty', status: 503 });
    const form = await typeNumber(page, ' 2100 001 003');
    await page.told(OOPS);
    expect(form.labelled('Tavry Rewards Number').value).toBe('2100001003');
    await form.press('Save Companion');
    await page.told('Companion Saved!');
    await page.settled();
    expect(page.names().at(-1)).toBe('Priya Raman');
    await page.press('Info Priya Raman');
    expect(page.dialog().text()).toContain('Priya Raman will need to login and make changes');
  });
});

it('removes a companion, reports a failure, and shows a name as plain text', async () => {
  const page = await start();
  const { fixture } = page;
  const hostile = { id: '9', firstName: '<img src=x onerror=alert(1)>', lastName: 'X' };
  (
    fixture.componentInstance as unknown as { savedContacts: { update: (change: (list: object[]) => object[]) => void } }
  ).savedContacts.update((list) => [...list, hostile]);
  await fixture.whenStable();
  await page.press('Delete <img src=x onerror=alert(1)> X');
  expect(page.dialog().text()).toContain('delete <img src=x onerror=alert(1)> X from');
  await page.dialog().press('No, Go Back');

  await page.airline.trouble({ operation: 'deleteSavedContact', status: 503 });
  await page.press('Delete Theo Kline');
  await page.dialog().press('Yes, Delete Companion');
  await page.told(OOPS);
  expect(page.names()).toContain('Theo Kline');
  await page.press('Delete Theo Kline');
  await page.dialog().press('Yes, Delete Companion');
  await page.told('Companion Removed!');
  expect(page.names()).toEqual(['Lily Kline', 'Noah Bennett']);
});

it('distinguishes a list that could not be read from an empty one', async () => {
  const page = await start('noah');
  await page.airline.trouble({ operation: 'getSavedContacts', status: 503 });
  const fixture = TestBed.createComponent(CompanionsComponent);
  const again = fillIn(fixture);
  const text = () => shownText(fixture.nativeElement as HTMLElement);
  await vi.waitFor(() => again.button('Try Again'));
  expect(text()).not.toContain('Add Companion');
  await again.press('Try Again');
  await vi.waitFor(() => expect(text()).toContain('No Saved Companions Yet'));
  expect(again.button('Add Companion')).toBeTruthy();
});
