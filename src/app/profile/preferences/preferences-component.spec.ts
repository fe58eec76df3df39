import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { fillIn } from '../../../testing/fill-in';
import { shownText } from '../../../testing/shown-text';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { PrimaryResourcesService } from '../../core/stations/primary-resources-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { OOPS } from '../../ui/saving';
import { PreferencesComponent } from './preferences-component';

async function start(member: string) {
  const airline = new TestAirline();
  const showNotification = vi.fn<NotificationService['showNotification']>();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideIonicAngular({ animated: false }),
      provideRouter([]),
      new TestFlags({ [FeatureFlag.SmsMarketing]: true }).provider,
      { provide: AnalyticsService, useValue: { sendClickEvent: () => undefined } },
      { provide: BrowserService, useValue: {} },
      { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
    ],
  });
  await signIn(airline, `${member}@tavro.example`);
  const fixture = TestBed.createComponent(PreferencesComponent);
  await fixture.whenStable();
  const told = (text: string) => vi.waitFor(() => expect(showNotification.mock.calls.map(([each]) => each)).toContain(text));
  const profile = () => TestBed.inject(StoreService).snapshot().user!.profile;
  return {
    airline,
    fixture,
    told,
    profile,
    showNotification,
    ...fillIn(fixture),
    text: () => shownText(fixture.nativeElement as HTMLElement),
  };
}

it('sends only the message settings that have changed, and nothing when they were changed back', async () => {
  const { airline, labelled, tick, press, told, text, showNotification, button } = await start('maya');
  expect(text()).toContain('Texts will be sent to +1 (617) 555-0187.');
  await vi.waitFor(() => expect(labelled('Text me flight').checked).toBe(true));
  await tick('Text me Tavro marketing');
  await tick('Text me Tavro marketing');
  await press('Save Communication Preferences');
  expect([await airline.calls('updateCommunicationPreferences'), showNotification.mock.calls]).toEqual([[], []]);

  await tick('Text me flight');
  await airline.trouble({ operation: 'updateCommunicationPreferences', status: 503 });
  await press('Save Communication Preferences');
  await told(OOPS);
  expect([labelled('Text me flight').checked, button('Save Communication Preferences').disabled]).toEqual([false, false]);
  await tick('Text me Tavro marketing');
  await press('Save Communication Preferences');
  await told('Communication Preferences Saved!');
  const sent = (await airline.calls('updateCommunicationPreferences')).map(({ body }) => (body as { variables: object }).variables);
  expect(sent).toEqual([
    { preferencesInput: { preferences: { smsOperations: false } } },
    { preferencesInput: { preferences: { smsOperations: false, smsMarketing: true } } },
  ]);
  // Marketing texts can only be stopped by a text message.
  expect(labelled('Text me Tavro marketing').disabled).toBe(true);
});

it('doesn’t offer marketing to a child, or texts without a phone number', async () => {
  const { text, labelled } = await start('ivy');
  expect(text()).toContain("You don't have a saved phone number.");
  expect(text()).not.toMatch(/marketing|Opting out/);
  expect(labelled('Text me flight').disabled).toBe(true);
});

it('saves home airport and seat, and keeps the choice when the save fails', async () => {
  const { airline, fixture, told, profile, press, choose } = await start('noah');
  await firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources());
  await fixture.whenStable();
  await choose('Seat Preference', 'Aisle');
  await airline.trouble({ operation: 'updateProfile', status: 503 });
  await press('Save Travel Preferences');
  await told(OOPS);
  await press('Save Travel Preferences');
  await told('Travel Preferences Saved!');
  expect(profile()).toMatchObject({ seat: 'aisle', preferredOrigin: '' });
});
