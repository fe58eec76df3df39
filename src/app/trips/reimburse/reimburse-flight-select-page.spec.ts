import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { TestAirline } from '../../../testing/airline';
import { enterPage } from '../../../testing/page-visit';
import { recordEvents } from '../../../testing/recorded-events';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { ReimburseFlightSelectPage } from './reimburse-flight-select-page';
import { ReimburseService } from './reimburse-service';

it.each([
  ['NEWDAY', true],
  ['CREDIT', false],
])('says that the other flight of %s is refundable only now: %s', async (recordLocator, isSaid) => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags().provider,
      recordEvents().provider,
      provideRouter([]),
      { provide: NavController, useValue: { navigateForward: () => Promise.resolve(true) } },
      { provide: AnalyticsService, useValue: {} },
      { provide: NotificationService, useValue: {} },
    ],
  });
  await signIn(airline, 'nora@tavro.example');
  TestBed.inject(ReimburseService).beginReimburse({ recordLocator, lastName: 'Lindqvist' });
  const fixture = TestBed.createComponent(ReimburseFlightSelectPage);
  await enterPage(fixture);
  const text = () => (fixture.nativeElement as HTMLElement).textContent;
  await vi.waitFor(() => expect(text()).toContain('1 FLIGHT SELECTED'));
  expect(text().includes('Your other flight is refundable only now.')).toBe(isSaid);
});
