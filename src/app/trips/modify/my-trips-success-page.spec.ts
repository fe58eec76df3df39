import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { enterPage } from '../../../testing/page-visit';
import { shownText } from '../../../testing/shown-text';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { MyTripsSuccessPage } from './my-trips-success-page';

async function start() {
  const airline = new TestAirline();
  const openTrip = vi.fn(() => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([]),
      provideIonicAngular(),
      new TestFlags().provider,
      { provide: AnalyticsService, useValue: { trackClick: vi.fn() } },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: {} },
      { provide: BrowserService, useValue: {} },
      { provide: OPEN_TRIP, useValue: openTrip },
    ],
  });
  await signIn(airline, 'hana@tavro.example');
  return openTrip;
}

it.each<[string, (committed: CommittedBooking) => void, paid: string]>([
  ['', (committed) => committed.keepPaid([{ means: 'Visa ending in 1111', dollars: 45, points: 0 }]), 'Visa ending in 1111 \\$ 45'],
  [' that the app reads only now', (committed) => committed.keepEarlierPayments([]), 'Visa ending in 1111 \\$ [\\d,]+'],
])('confirms a paid change%s, and opens the trip with the guest’s last name', async (_, keepPayment, paid) => {
  const openTrip = await start();
  const store = TestBed.inject(StoreService);
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'FAMILY', lastName: 'Sato' }));
  TestBed.inject(CommittedBooking).keep('FAMILY', store.snapshot().booking);
  keepPayment(TestBed.inject(CommittedBooking));

  const page = TestBed.createComponent(MyTripsSuccessPage);
  const element = page.nativeElement as HTMLElement;
  await enterPage(page);
  await vi.waitFor(() => expect(store.snapshot().booking).toBeNull());
  await vi.waitFor(() => expect(shownText(element)).toMatch(new RegExp(`FAMILY.*Paid · ${paid}.*DEN to MIA.*MIA to DEN.*Avis`)));
  expect(shownText(element)).not.toMatch(/emailed|You will earn|Elevate|Upgrade/);
  element.querySelector<HTMLButtonElement>('#ti-view-booking-button')!.click();
  expect(openTrip).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ recordLocator: 'FAMILY', lastName: 'Sato' }));
});

it('names what was added, and shows when a late flight is expected', async () => {
  await start();
  const added = [{ title: 'DEN - LAS: 1 bag added', details: ['1 checked bag'] }];
  writeSession(StorageKey.CommittedTrip, { recordLocator: 'TARDYX', lastName: 'Sato', isInHand: false, purchase: { added } });
  const page = TestBed.createComponent(MyTripsSuccessPage);
  await enterPage(page);
  await vi.waitFor(() => expect(shownText(page.nativeElement as HTMLElement)).toMatch(/1 bag added 1 checked bag.* Was \d+:\d\d [ap]m/));
});

it('says that there is no change to confirm, and leads to My Trips', async () => {
  await start();
  const page = TestBed.createComponent(MyTripsSuccessPage);
  await enterPage(page);
  const element = page.nativeElement as HTMLElement;
  expect(shownText(element)).toContain('There is no change to confirm here.');
  const leave = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  const buttons = [...element.querySelectorAll<HTMLButtonElement>('.page-column button')];
  expect(buttons.map(({ textContent }) => textContent.trim())).toEqual(['Go to My Trips']);
  buttons[0]!.click();
  expect(leave).toHaveBeenCalledExactlyOnceWith('/tabs/my-trips');
});
