import type { Type } from '@angular/core';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { NavApiService } from '../app/core/api/nav-api-service';
import { BookingDataService } from '../app/core/booking/booking-data-service';
import { OPEN_TRIP } from '../app/core/navigation/open-trip';
import { StoreService } from '../app/core/state/store-service';
import { PrimaryResourcesService } from '../app/core/stations/primary-resources-service';
import { AnalyticsService } from '../app/platform/analytics/analytics-service';
import { LocationService } from '../app/platform/device/location-service';
import { NotificationService } from '../app/platform/notifications/notification-service';
import { TestAirline } from './airline';
import { fillIn } from './fill-in';
import { recordEvents } from './recorded-events';
import { TestFlags } from './test-flags';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class OtherPage {}

/** Hana and Ken Sato fly to Mexico, with Yui on Hana's lap. */
const request = { recordLocator: 'ABROAD', lastName: 'Sato' };

/** Opens a page of the international hub below one of the hub's two routes, with the trip in the session. */
export async function travelAbroad(
  page: Type<unknown>,
  address: string,
  hub: '/tabs/my-trips/trip/international-hub' | '/tabs/check-in/international-hub' = '/tabs/my-trips/trip/international-hub',
) {
  const airline = new TestAirline();
  const told: string[] = [];
  const tell = (text: string) => Promise.resolve(told.push(text));
  const openTrip = vi.fn(() => Promise.resolve(true));
  const [path = '', guest = ''] = address.split('?');
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      recordEvents().provider,
      new TestFlags().provider,
      provideIonicAngular({ mode: 'ios', useSetInputAPI: true, animated: false }),
      provideRouter([
        { path: (hub + path).slice(1), component: page },
        { path: '**', component: OtherPage },
      ]),
      { provide: LocationService, useValue: {} },
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell, dismiss: () => undefined } },
      { provide: OPEN_TRIP, useValue: openTrip },
    ],
  });
  const session = await firstValueFrom(TestBed.inject(NavApiService).getNewToken());
  TestBed.inject(StoreService).tokenSubject.next(session.data!);
  const bookings = TestBed.inject(BookingDataService);
  await firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources());
  const { data } = await firstValueFrom(bookings.retrieveBooking(request));
  const { journeyKey } = data!.booking!.journeys[0]!;
  const harness = await RouterTestingHarness.create();
  const element = () => harness.routeNativeElement!;
  const enter = async () => {
    element().dispatchEvent(new CustomEvent('ionViewWillEnter'));
    await harness.fixture.whenStable();
  };
  await harness.navigateByUrl(`${hub}${path}?journeyKey=${encodeURIComponent(journeyKey)}&${guest}`);
  await enter();
  return {
    airline,
    told,
    openTrip,
    enter,
    element: element(),
    journeyKey,
    readCommitted: () => firstValueFrom(bookings.readCommitted(request)),
    /** The router's current path below the hub, with its query. */
    shown: () => {
      const { url } = TestBed.inject(Router);
      const { queryParams } = TestBed.inject(Router).parseUrl(url);
      const query = Object.entries(queryParams).map(([name, value]) => (value === journeyKey ? 'of the journey' : `${name}=${value}`));
      return [url.split('?')[0]!.replace(hub, '') || 'hub', ...query].join(' ');
    },
    ...fillIn(harness.fixture, element()),
  };
}
