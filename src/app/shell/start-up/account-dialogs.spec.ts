import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { EMPTY } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn, signOut } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { AuthService } from '../../core/identity/auth-service';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { AccountDialogs } from './account-dialogs';

async function start(member: string) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideIonicAngular({ animated: false }),
      new TestFlags().provider,
      { provide: AuthService, useValue: { logoutUser: () => EMPTY } },
      { provide: BrowserService, useValue: {} },
      { provide: GoogleAnalyticsService, useValue: {} },
      { provide: NotificationService, useValue: {} },
    ],
  });
  await signIn(airline, `${member}@tavro.example`);
  TestBed.inject(AccountDialogs).follow();
  const dialogs = TestBed.inject(DialogService);
  return { dialogs, shows: (count: number) => vi.waitFor(() => expect(dialogs.openDialogs).toHaveLength(count)) };
}

it('keeps asking a child for a guardian’s consent until there is one, even after all dialogs were closed', async () => {
  const { dialogs, shows } = await start('ivy');
  await shows(1);
  dialogs.closeAll();
  await shows(0);
  await shows(1);
  const { userSubject } = TestBed.inject(StoreService);
  userSubject.next({ ...userSubject.value!, guardianConsent: { consent: true } });
  dialogs.closeAll();
  await shows(0);
  await new Promise((resolve) => setTimeout(resolve, 1500));
  expect(dialogs.openDialogs).toHaveLength(0);
});

it('closes the dialog when the traveller signs out', async () => {
  const { shows } = await start('ivy');
  await shows(1);
  signOut();
  await shows(0);
});
