import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { TestAirline } from '../../../testing/airline';
import { fillIn } from '../../../testing/fill-in';
import { shownText } from '../../../testing/shown-text';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import type { CommunicationPreferences } from '../../core/model/account';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { OOPS } from '../../ui/saving';
import { PasswordResetMessage } from './password-card';
import { PersonalDetailsComponent } from './personal-details-component';

const showNotification = vi.fn<NotificationService['showNotification']>();
const told = () => showNotification.mock.calls.map(([text]) => text);

async function start(member = 'maya') {
  showNotification.mockClear();
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideIonicAngular({ animated: false }),
      provideRouter([]),
      new TestFlags({ [FeatureFlag.SmsMarketing]: true }).provider,
      { provide: AnalyticsService, useValue: { sendClickEvent: () => undefined, sendModalViewEvent: () => undefined } },
      { provide: BrowserService, useValue: {} },
      { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
    ],
  });
  await signIn(airline, `${member}@tavro.example`);
  return { airline, store: TestBed.inject(StoreService), profile: () => TestBed.inject(StoreService).snapshot().user!.profile };
}

async function open() {
  const fixture = TestBed.createComponent(PersonalDetailsComponent);
  await fixture.whenStable();
  const page = fillIn(fixture);
  await vi.waitFor(() => expect(page.labelled('Email me').disabled).toBe(false));
  const saved = (text: string) => vi.waitFor(() => expect(told()).toContain(text));
  return { fixture, ...page, saved, text: () => shownText(fixture.nativeElement as HTMLElement) };
}

const inputs = async (airline: TestAirline, operation: string) =>
  (await airline.calls(operation)).map(
    ({ body }) => (body as { variables: { input: { profile: Record<string, unknown> } } }).variables.input,
  );

it('saves personal details without touching the legal name, the birthday or an unsaved traveler number', async () => {
  vi.stubEnv('TZ', 'America/Los_Angeles');
  const { airline, profile } = await start();
  const before = profile();
  const page = await open();
  expect(page.labelled('Date of Birth').value).toBe('06/21/1990');
  expect(page.labelled('Legal First Name').disabled).toBe(true);
  expect(page.button('Save Personal Details').disabled).toBe(true);
  await page.type('Known Traveler Number', 'TT-000 0001');
  await page.type('Preferred First Name', 'May');
  await page.press('Save Personal Details');
  await page.saved('Personal Details Saved!');
  expect(profile()).toEqual({ ...before, preferredFirstName: 'May' });
  expect((await inputs(airline, 'updateProfile'))[0]!.profile).toMatchObject({ firstName: 'Maya', birthdate: '1990-06-21' });
  // Typed, but not saved yet.
  expect(page.labelled('Known Traveler Number').value).toBe('TT0000001');
  await page.type('Known Traveler Number', ' ');
  await page.press('Save Travel Identification');
  await page.saved('Known traveler number saved!');
  expect(profile().travelDocuments).toEqual([]);
});

it('keeps a phone number that is being typed while another card saves, and then stores it once', async () => {
  const { airline, profile } = await start();
  const page = await open();
  await page.type('Phone Number', '6175550199');
  await page.type('Known Traveler Number', 'NN7654321');
  await page.press('Save Travel Identification');
  await page.saved('Known traveler number saved!');
  expect(page.labelled('Phone Number').value).toMatch(/555.?0199/);
  await page.press('Save Contact Information');
  await page.saved('Contact Information Saved!');
  expect(profile().phoneNumbers!.map(({ number }) => number)).toEqual(['6175550199']);
  expect(page.button('Save Contact Information').disabled).toBe(true);
  const preferences = (await airline.calls('updateCommunicationPreferences'))[0]!.body as {
    variables: { preferencesInput: { preferences: CommunicationPreferences } };
  };
  expect(preferences.variables.preferencesInput.preferences).toEqual({ smsOperations: true });
});

it('doesn’t apply the marketing consent to a new number, even if the traveller types during the save', async () => {
  const { airline } = await start();
  const page = await open();
  await page.tick('Text me Tavro marketing updates');
  await page.press('Save Contact Information');
  await page.saved('Contact Information Saved!');
  showNotification.mockClear();
  await page.type('Phone Number', '6175550199');
  // press() would wait for the answer.
  page.button('Save Contact Information').click();
  await page.type('Contact Email', 'may@kline.example');
  await page.saved('Contact Information Saved!');
  await page.fixture.whenStable();
  const box = page.labelled('Text me Tavro marketing updates');
  expect([box.checked, box.disabled]).toEqual([false, false]);
  showNotification.mockClear();
  await page.press('Save Contact Information');
  await page.saved('Contact Information Saved!');
  const wishes = (await airline.calls('updateCommunicationPreferences')).map(
    ({ body }) => (body as { variables: { preferencesInput: { preferences: object } } }).variables.preferencesInput.preferences,
  );
  expect(wishes).toEqual([{ smsMarketing: true }, { smsOperations: true }, { smsOperations: true }]);
});

it('stores a first phone number only once when the first answer was lost', async () => {
  const { airline, profile } = await start('grace');
  const page = await open();
  await page.type('Phone Number', '2065550100');
  await airline.trouble({ operation: 'updateProfile', lost: true });
  await page.press('Save Contact Information');
  await page.saved(OOPS);
  expect(page.labelled('Phone Number').value).toMatch(/555.?0100/);
  await page.press('Save Contact Information');
  await page.saved('Contact Information Saved!');
  expect(profile().phoneNumbers!.map(({ number }) => number)).toEqual(['2065550100']);
});

it('saves one card at a time, because a late answer would bring back the old values of another card', async () => {
  const { airline, profile } = await start();
  const page = await open();
  await page.type('Preferred First Name', 'May');
  await page.type('Contact Email', 'may@kline.example');
  await airline.trouble({ operation: 'updateProfile', late: 300 });
  // press() would wait for the answer.
  page.button('Save Personal Details').click();
  page.button('Save Contact Information').click();
  await page.saved('Personal Details Saved!');
  expect(await airline.calls('updateProfile')).toHaveLength(1);
  await page.press('Save Contact Information');
  await page.saved('Contact Information Saved!');
  expect([profile().preferredFirstName, profile().emails!.map(({ address }) => address)]).toEqual(['May', ['may@kline.example']]);
});

it('reports a failed save and keeps the typed values', async () => {
  const { airline, profile } = await start();
  const before = profile();
  const page = await open();
  await page.type('Preferred First Name', 'May');
  await airline.trouble({ operation: 'updateProfile', status: 503 });
  await page.press('Save Personal Details');
  await page.saved(OOPS);
  expect([page.labelled('Preferred First Name').value, page.button('Save Personal Details').disabled]).toEqual(['May', false]);
  expect(profile()).toBe(before);
});

it('doesn’t send message settings that could not be read, and can read them again', async () => {
  const { airline, profile } = await start();
  await airline.trouble({ operation: 'communicationPreferences', status: 503 });
  const fixture = TestBed.createComponent(PersonalDetailsComponent);
  const page = fillIn(fixture);
  await vi.waitFor(() => page.button('Try Again'));
  await page.type('Contact Email', 'may@kline.example');
  await page.press('Save Contact Information');
  await vi.waitFor(() => expect(told()).toEqual(['Contact Information Saved!']));
  expect(profile().emails!.map(({ address }) => address)).toEqual(['may@kline.example']);
  expect(await airline.calls('updateCommunicationPreferences')).toEqual([]);
  await page.press('Try Again');
  await vi.waitFor(() => expect(page.labelled('Email me').checked).toBe(true));
});

it('reports a password email that could not be sent', async () => {
  const { airline } = await start();
  const page = await open();
  await airline.trouble({ operation: 'dbconnections/change_password', status: 503 });
  await page.press('Send Password Reset Email');
  await vi.waitFor(() => expect(showNotification.mock.calls.map(([text]) => text)).toEqual([PasswordResetMessage.Error]));
  await page.press('Send Password Reset Email');
  await vi.waitFor(() => expect(document.body.textContent).toContain('check your email for password reset instructions'));
});
