import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { enterPage, leavePage } from '../../../testing/page-visit';
import { recordEvents } from '../../../testing/recorded-events';
import { TestFlags } from '../../../testing/test-flags';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { changeMemo, PendingCommit } from '../../core/booking/pending-commit';
import { MobileCancelRoutes } from '../../core/navigation/routes';
import { TokenRefreshService } from '../../core/session/token-refresh-service';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { CancelSummaryPage } from './cancel-summary-page';

it.each([
  ['back to the selection of flights if none was removed', false, 1],
  ['nowhere if a reload has cut off the cancellation, whose outcome leads on', true, 0],
])('leads %s', async (_, isSent, times) => {
  const airline = new TestAirline();
  const navigateBack = vi.fn(() => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags().provider,
      recordEvents().provider,
      provideRouter([{ path: '**', children: [] }]),
      provideIonicAngular({ animated: false }),
      { provide: NavController, useValue: { navigateBack } },
      { provide: AnalyticsService, useValue: {} },
      { provide: NotificationService, useValue: {} },
    ],
  });
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  const recordLocator = await airline.copyTrip('AHEADX', 'Walker');
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator, lastName: 'Walker' }));
  await TestBed.inject(Router).navigateByUrl(`${MobileCancelRoutes.NewFlights}/${recordLocator}`);
  const { booking } = TestBed.inject(StoreService).snapshot();
  if (isSent) TestBed.inject(PendingCommit).keep(`commit:token:${Date.now()}`, {}, changeMemo('cancellation', booking!, 'Not canceled.'));
  const fixture = TestBed.createComponent(CancelSummaryPage);
  fixture.componentRef.setInput('recordLocator', recordLocator);
  await enterPage(fixture);
  await vi.waitFor(() => expect((fixture.nativeElement as HTMLElement).textContent).toContain('What you cancel'));
  expect(navigateBack).toHaveBeenCalledTimes(times);
  await leavePage(fixture);
});
