import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { fillIn } from '../../../testing/fill-in';
import { recordEvents } from '../../../testing/recorded-events';
import { TestFlags } from '../../../testing/test-flags';
import { NavApiService } from '../../core/api/nav-api-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { StoreService } from '../../core/state/store-service';
import { PrimaryResourcesService } from '../../core/stations/primary-resources-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { LocationService } from '../../platform/device/location-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { EmergencyContactPage } from './emergency-contact-page';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class OtherPage {}

const hub = '/tabs/my-trips/trip/international-hub';
const request = { recordLocator: 'ABROAD', lastName: 'Sato' };

interface Input {
  passengerKey: string;
}

/** Hana and Ken Sato fly to Mexico with Yui on Hana's lap, and tell whom to call. */
async function start(guest: string) {
  const airline = new TestAirline();
  const told: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      recordEvents().provider,
      new TestFlags().provider,
      provideIonicAngular({ mode: 'ios', useSetInputAPI: true, animated: false }),
      provideRouter([
        { path: `${hub.slice(1)}/emergency-contact`, component: EmergencyContactPage },
        { path: '**', component: OtherPage },
      ]),
      { provide: LocationService, useValue: {} },
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification: (text: string) => Promise.resolve(told.push(text)) } },
    ],
  });
  const session = await firstValueFrom(TestBed.inject(NavApiService).getNewToken());
  TestBed.inject(StoreService).tokenSubject.next(session.data!);
  const bookings = TestBed.inject(BookingDataService);
  await firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources());
  const { data } = await firstValueFrom(bookings.retrieveBooking(request));
  const { journeyKey } = data!.booking!.journeys[0]!;
  const harness = await RouterTestingHarness.create();
  await harness.navigateByUrl(`${hub}/emergency-contact?journeyKey=${encodeURIComponent(journeyKey)}&${guest}`);
  const page = harness.routeNativeElement!;
  page.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await harness.fixture.whenStable();
  const sent = async (operation: string) =>
    (await airline.calls(operation)).map(({ body }) => (body as { variables: { input: Input } }).variables.input.passengerKey);
  const contacts = async () =>
    (await firstValueFrom(bookings.readCommitted(request))).passengers.map(({ value }) =>
      (value.addresses ?? []).filter(({ status }) => status === 'Emergency').map(({ companyName, phone }) => `${companyName} ${phone}`),
    );
  const { url } = TestBed.inject(Router);
  const shown = () =>
    TestBed.inject(Router)
      .url.replace(hub, '')
      .replace(/journeyKey=[^&]*&?/, '');
  return { airline, told, page, sent, contacts, url, shown, ...fillIn(harness.fixture, page) };
}

it('saves one contact for everybody, and goes on to what is missing next', async () => {
  const { airline, sent, contacts, shown, type, press } = await start('paxKey=P1&infant=true');
  await type('Full Name', 'Aiko Mori');
  await type('Phone Number', '2015550123');
  await press('Save and Continue');
  await vi.waitFor(() => expect(shown()).toBe('/destination-address?paxKey=P1&infant=true'));
  expect(await sent('addPassengerAddress')).toEqual(['P1', 'P2']);
  expect(await contacts()).toEqual([['Aiko Mori +1 (201) 555-0123'], ['Aiko Mori +1 (201) 555-0123']]);
  expect(await airline.calls('bookingRetrieve')).toHaveLength(2);
});

it('keeps what was typed when a guest is refused, and adds nothing twice the next time', async () => {
  const { airline, told, page, sent, contacts, shown, type, press } = await start('paxKey=P1&infant=false');
  await type('Full Name', 'Aiko Mori');
  await type('Phone Number', '2015550123');
  await airline.trouble({ operation: 'addPassengerAddress', after: 1, code: 'X1' });
  await press('Save and Return');
  await vi.waitFor(() => expect(told).toEqual(['An error occurred while updating your Guest information. Please try again later.']));
  expect(page.querySelector('input')!.value).toBe('Aiko Mori');
  expect(JSON.stringify(airline.reports)).not.toMatch(/Aiko|555/);
  expect(await airline.calls('bookingRetrieve')).toHaveLength(1);

  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('?'));
  expect(await sent('addPassengerAddress')).toEqual(['P1', 'P2', 'P2']);
  expect((await contacts()).map(({ length }) => length)).toEqual([1, 1]);
});
