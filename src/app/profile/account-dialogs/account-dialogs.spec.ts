/*
 * Tests the two account dialogs against an airline test double, from typed input to the
 * notification, the user in the store and the requests sent. Each test calls `open`, which signs a
 * member in, adjusts the profile in the store and only then opens the dialog, so the form starts
 * from the adjusted profile. Failures are set up through `airline.trouble` before a save, and a
 * second press then shows that another try succeeds.
 */
import type { Type } from '@angular/core';
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Observable } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { fillIn } from '../../../testing/fill-in';
import { recordEvents } from '../../../testing/recorded-events';
import { shownText } from '../../../testing/shown-text';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { AuthService } from '../../core/identity/auth-service';
import type { Profile } from '../../core/model/account';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { GuardianConsentModal } from './guardian-consent-modal';
import { UserInfoModal } from './user-info-modal';

// Dialogs are drawn in an overlay that belongs to the page, so they are closed here before the
// next test opens its own.
afterEach(() => TestBed.inject(DialogService).closeAll());

/**
 * Returns the dialog's surroundings with functions to use it. `told` retries until the text is
 * among the notifications so far, so it also passes for a message shown earlier. `isOpen` waits
 * for the app to settle before it counts the open dialogs, since closing may follow the
 * notification.
 */
async function open(content: Type<unknown>, member: string, profile: Partial<Profile> = {}, flags = new TestFlags()) {
  const airline = new TestAirline();
  const showNotification = vi.fn<NotificationService['showNotification']>();
  const events = recordEvents();
  // Runs on subscription, not on the call of `logoutUser`, so a count of 1 proves that the
  // sign-out was really started.
  const leave = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideIonicAngular({ animated: false }),
      flags.provider,
      events.provider,
      { provide: AuthService, useValue: { logoutUser: () => new Observable(leave) } },
      { provide: AnalyticsService, useValue: { sendClickEvent: () => undefined, sendModalViewEvent: () => undefined } },
      { provide: BrowserService, useValue: {} },
      { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
    ],
  });
  // The providers have to be configured before this, because the test bed accepts no more of them
  // once something has been injected.
  const user = await signIn(airline, `${member}@tavro.example`);
  const store = TestBed.inject(StoreService);
  store.userSubject.next({ ...user, profile: { ...user.profile, ...profile } });
  const dialogs = TestBed.inject(DialogService);
  const dialog = dialogs.open(content, { disableClose: true });
  const settled = () => TestBed.inject(ApplicationRef).whenStable();
  await settled();
  const pane = dialog.overlayRef.overlayElement;
  const told = (text: string) => vi.waitFor(() => expect(showNotification.mock.calls.map(([each]) => each)).toContain(text));
  const isOpen = async () => {
    await settled();
    return dialogs.openDialogs.length > 0;
  };
  return { airline, store, told, isOpen, leave, events, text: () => shownText(pane), ...fillIn({ whenStable: settled }, pane) };
}

// The first case fails after the profile is saved but before the store has it, so only the
// dialog's own copy can prevent duplicates. The second fails after the store has been updated,
// which fills the form again while the typed phone and traveler numbers must stay.
it.each(['verifyPersonalInfo', 'updateCommunicationPreferences'])(
  'adds phone and traveler number only once when %s fails on the first try',
  async (operation) => {
    const dialog = await open(UserInfoModal, 'omar', { gender: null });
    const { type, press, choose, told, isOpen, store, airline, events } = dialog;
    await choose('Gender', 'Male');
    await type('Phone Number', '6175550100');
    await type('Known Traveler Number', 'NN1234567');
    await airline.trouble({ operation, status: 503 });
    await press('Save');
    await told('An error occurred. Please try submitting your information again.');
    expect(await isOpen()).toBe(true);
    expect(events.sent.at(-1)).toMatchObject({ error_type: 'account_setup_failed', error_details: '503' });
    await press('Save');
    await told('Tavry Rewards® account saved!');
    const { profile, personalInfoVerified } = store.snapshot().user!;
    expect([await isOpen(), personalInfoVerified, profile.gender, profile.birthdate]).toEqual([false, true, 'Male', '1984-07-17']);
    expect(profile.phoneNumbers!.filter(({ number }) => number === '6175550100')).toHaveLength(1);
    expect(profile.travelDocuments!.map(({ number }) => number)).toEqual(['NN1234567']);
    expect(events.sent.at(-1)).toMatchObject({ event: 'account_setup_completed', phone_added: true, ktn_added: true, age_range: 'over18' });
  },
);

// The generated address leaves the email field empty, and the child's age makes the consent box
// required. The first save therefore stops in the form, and no `updateProfile` call may reach the
// airline.
it('requires a guardian’s consent for a child, and a real address in place of a generated one', async () => {
  const emails = [{ id: '1', address: 'x7f@privaterelay.appleid.com', emailType: 'P' }];
  const { text, press, tick, type, told, airline, store } = await open(UserInfoModal, 'ivy', { emails });
  expect(text()).not.toContain('Email me Tavro updates');
  await type('Contact Email', 'ivy@chen.example');
  await press('Save');
  expect(text()).toContain('*This field is required');
  expect(await airline.calls('updateProfile')).toEqual([]);
  await tick('*I confirm that I am the parent');
  await press('Save');
  await told('Tavry Rewards® account saved!');
  const { id, guardianConsent } = store.snapshot().user!;
  expect(guardianConsent).toEqual({ consent: true, userId: id });
  const [call] = await airline.calls('updateCommunicationPreferences');
  // The box for marketing emails starts ticked in the form, but `setupWishes` turns the wish off
  // for anyone under 18. `smsMarketing` is absent because the dialog doesn't ask about it here.
  expect((call!.body as { variables: { preferencesInput: { preferences: object } } }).variables.preferencesInput.preferences).toEqual({
    smsOperations: false,
    emailOperations: true,
    emailMarketing: false,
  });
});

// 33 letters are one too many, and 32 are just allowed. The flag is switched while the dialog is
// open, so the fields must change their order without it being opened again.
it('names the longest possible name, and asks for the birthday first if it also asks about marketing texts', async () => {
  const flags = new TestFlags();
  const { type, text } = await open(UserInfoModal, 'omar', {}, flags);
  await type('Legal First Name', 'O'.repeat(33));
  expect(text()).toContain('Must not be more than 32 characters');
  expect(text()).toMatch(/Gender.*Date of Birth/);
  flags.switch({ [FeatureFlag.SmsMarketing]: true });
  await type('Legal First Name', 'O'.repeat(32));
  expect(text()).not.toContain('Must not be more');
  expect(text()).toMatch(/Date of Birth.*Gender/);
});

it('saves a guardian’s consent, and keeps the dialog open when the airline refuses it', async () => {
  // In Los Angeles, midnight UTC on March 1, 2016 is still the afternoon of February 29, so a
  // birthday read as a moment in UTC would show the wrong day.
  vi.stubEnv('TZ', 'America/Los_Angeles');
  const { airline, text, button, tick, type, press, told, isOpen, store } = await open(GuardianConsentModal, 'ivy', {
    birthdate: '2016-03-01',
  });
  expect(text()).toContain('Ivy Chen born March 1, 2016');
  // The trailing space must be gone from the address that is sent in the end.
  await type("Parent or Legal Guardian's Email", 'mum@chen.example ');
  expect(button('Save').disabled).toBe(true);
  await tick('*I confirm');
  await airline.trouble({ operation: 'updateProfile', code: 'X9', message: 'No.' });
  await press('Save');
  await told('An error occurred. Please try submitting your information again.');
  expect([await isOpen(), store.snapshot().user!.guardianConsent]).toEqual([true, null]);
  await press('Save');
  await told('Parent/Guardian verified');
  expect([await isOpen(), store.snapshot().user!.guardianConsent!.consent]).toEqual([false, true]);
  expect((await airline.calls('updateProfile')).at(-1)!.body).toMatchObject({
    variables: { input: { guardianConsent: { consent: true, email: 'mum@chen.example' } } },
  });
});

it('signs out a traveller who doesn’t want to continue', async () => {
  const { press, isOpen, leave } = await open(GuardianConsentModal, 'ivy');
  await press('No Thanks, Log Out');
  expect([await isOpen(), leave.mock.calls.length]).toEqual([false, 1]);
});
