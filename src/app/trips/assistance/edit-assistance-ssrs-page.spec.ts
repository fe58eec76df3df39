import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom, tap } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { commitTrip, pollQuickly } from '../../../testing/commit-trip';
import { nameGuests } from '../../../testing/name-guests';
import { recordEvents } from '../../../testing/recorded-events';
import { sellTrip } from '../../../testing/sell-trip';
import { shownText } from '../../../testing/shown-text';
import { NavApiService } from '../../core/api/nav-api-service';
import { BookingBalanceService } from '../../core/booking/booking-balance-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { SsrService } from '../../core/requests/ssr-service';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { EditAssistanceSsrsPage } from './edit-assistance-ssrs-page';
import { NOT_SAVED } from './edit-booking-service';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class OtherPage {}

const path = '/tabs/my-trips/trip/modify/assistance';
const NOTE = 'Insulin in a cool box';

interface Input {
  ssrKeys: { keys: object[] };
  manifestComment?: string;
}

/** Retrieves a copy of a demo trip, and returns the query for editing it. */
async function retrieveCopy(airline: TestAirline, copy: string) {
  const request = { recordLocator: await airline.copyTrip(copy, 'Kline'), lastName: 'Kline' };
  TestBed.inject(StoreService).tokenSubject.next((await firstValueFrom(TestBed.inject(NavApiService).getNewToken())).data!);
  const { data } = await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking(request));
  return `?${new URLSearchParams({ ...request, journeyKey: data!.booking!.journeys[0]!.journeyKey })}`;
}

/** Opens the page on which Ada and Ben Kline edit the assistance for their trip, or Ada Kline for a copy of a demo trip. */
async function start(copy?: string) {
  const airline = new TestAirline();
  pollQuickly(airline);
  const told: string[] = [];
  const tell = (text: string) => Promise.resolve(told.push(text));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      recordEvents().provider,
      provideIonicAngular({ mode: 'ios', useSetInputAPI: true, animated: false }),
      provideRouter([
        { path: path.slice(1), component: EditAssistanceSsrsPage },
        { path: '**', component: OtherPage },
      ]),
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn(), sendModalViewEvent: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell, dismiss: () => undefined } },
    ],
  });
  const buy = async () => {
    await sellTrip();
    await nameGuests();
    return commitTrip();
  };
  const query = copy ? await retrieveCopy(airline, copy) : await buy();
  const harness = await RouterTestingHarness.create();
  const page = () => harness.routeNativeElement!;
  const open = async (more = '') => {
    await harness.navigateByUrl(path + query + more);
    page().dispatchEvent(new CustomEvent('ionViewWillEnter'));
    await harness.fixture.whenStable();
    await vi.waitFor(() => expect(page().querySelector('[role=progressbar]')).toBeNull());
  };
  await open();
  const press = async (name: string, guest = 0) => {
    const labels = [...page().querySelectorAll<HTMLElement>('label, button')].filter((each) => shownText(each).startsWith(name));
    labels[guest]!.click();
    await harness.fixture.whenStable();
  };
  const box = (name: string) =>
    [...page().querySelectorAll('label')].find((label) => shownText(label).startsWith(name))!.querySelector('input')!;
  const write = (note: string) => {
    const field = page().querySelector('textarea')!;
    field.value = note;
    field.dispatchEvent(new Event('input'));
  };
  const sent = async (operation: string) =>
    (await airline.calls(operation)).map(({ body }) => (body as { variables: { input: Input } }).variables.input);
  const commits = async () => (await sent('commitBookingV2')).slice(copy ? 0 : 1);
  const router = TestBed.inject(Router);
  return { airline, router, told, open, page, press, box, write, sent, commits, text: () => shownText(page()) };
}

const tripPage = /^\/tabs\/my-trips\/trip\/\w{6}\/.*lastName=Kline$/;

it('commits the changes, also after a first refusal, and reports no personal details', async () => {
  const { airline, router, told, press, write, sent, commits } = await start();
  await press('Other Medical Disability', 1);
  write(NOTE);
  await airline.trouble({ operation: 'commitBookingV2', code: 'X1' });
  await press('Save Changes');
  await vi.waitFor(() => expect(told).toEqual([NOT_SAVED]));
  expect(airline.reportsText).not.toMatch(/Insulin|Kline/i);

  await press('Save Changes');
  await vi.waitFor(() => expect(told).toEqual([NOT_SAVED, 'Reservation updated.']));
  expect(router.url).toMatch(tripPage);
  const [added, ...others] = await sent('addSsrs');
  expect([added!.ssrKeys.keys, others]).toEqual([[{ ssrKey: expect.stringContaining('MEDA') as string, count: 1, note: NOTE }], []]);
  expect((await commits()).map(({ manifestComment }) => manifestComment)).toEqual([1, 2].map(() => `BEN KLINE: ${NOTE}`));
});

it('brings the assistance of the chosen guest into view, unless it is at the top', async () => {
  const { open } = await start();
  const [ada, ben] = TestBed.inject(StoreService)
    .snapshot()
    .booking!.passengers.map(({ value }) => value.passengerKey);
  const scroll = vi.spyOn(Element.prototype, 'scrollIntoView');
  await open(`&passengerKey=${ada}`);
  expect(scroll).not.toHaveBeenCalled();
  await open(`&passengerKey=${ben}`);
  expect(scroll.mock.contexts.map((card) => shownText(card as HTMLElement))).toEqual([expect.stringMatching(/^Ben Kline/)]);
});

it('commits changes that were saved before a reload', async () => {
  const { airline, told, open, press, commits } = await start();
  await press('Service Animal');
  await airline.trouble({ operation: 'commitBookingV2', code: 'X1' });
  await press('Save Changes');
  await vi.waitFor(() => expect(told).toEqual([NOT_SAVED]));
  await open();
  await press('Save Changes');
  await vi.waitFor(() => expect(told).toEqual([NOT_SAVED, 'Reservation updated.']));
  expect(await commits()).toHaveLength(2);
});

it('requests a service only once when the answer was lost, and reports no personal details', async () => {
  const { airline, told, press, write, sent, router } = await start();
  await press('Other Medical Disability');
  write(NOTE);
  await airline.trouble({ operation: 'addSsrs', lost: true });
  await press('Save Changes');
  await vi.waitFor(() => expect(told).toEqual([NOT_SAVED]));
  expect(airline.reportsText).not.toMatch(/Insulin|Kline/i);
  await press('Save Changes');
  await vi.waitFor(() => expect(router.url).toMatch(tripPage));
  expect(await sent('addSsrs')).toHaveLength(1);
});

it('disables services that are not offered, but lets guests remove the ones they have', async () => {
  const { airline, told, open, press, text, box, sent, commits, router } = await start();
  await press('Service Animal');
  await airline.trouble({ operation: 'commitBookingV2', code: 'X1' });
  await press('Save Changes');
  await vi.waitFor(() => expect(told).toEqual([NOT_SAVED]));

  const ssrService = TestBed.inject(SsrService);
  const read = ssrService.getSsrAvailability.bind(ssrService);
  vi.spyOn(ssrService, 'getSsrAvailability').mockImplementation((input) =>
    read(input).pipe(
      tap(({ data }) => {
        for (const journey of data!.ssrAvailability!.journeySsrs)
          journey.ssrs = journey.ssrs.filter(({ ssrCode }) => !['SVAN', 'PPOC'].includes(ssrCode));
      }),
    ),
  );
  await open();
  expect(text()).toContain('Portable Oxygen Concentrator Not available online for this flight.');
  expect(['Portable Oxygen', 'Service Animal', 'Hearing'].map((name) => [box(name).disabled, box(name).checked])).toEqual([
    [true, false],
    [false, true],
    [false, false],
  ]);
  await press('Service Animal');
  await press('Save Changes');
  await vi.waitFor(() => expect(router.url).toMatch(tripPage));
  expect([await sent('removeSsrs'), await commits()].map(({ length }) => length)).toEqual([1, 1]);
});

it('doesn’t send incomplete requests', async () => {
  const { press, text, sent, router } = await start();
  await press('Mobility Support');
  await press('Other Medical Disability');
  await press('Save Changes');
  expect(text()).toContain('*Text entry is required');
  await press('Other Medical Disability');
  await press('Save Changes');
  expect(text()).toContain('*At least one option must be selected.');
  expect([router.url.split('?')[0], await sent('addSsrs')]).toEqual([path, []]);
});

it('marks only the question about mobility that is still open, and leads there', async () => {
  const { page, press, box, sent } = await start();
  for (const name of ['Mobility Support', 'Short Distances', 'Manual', 'Save Changes']) await press(name);
  expect([...page().querySelectorAll<HTMLElement>('[role=group] > .text-danger')].map(shownText)).toEqual([
    'Manual wheelchair stowage (Limit: 1 item per category)',
    '*At least one option must be selected.',
  ]);
  expect(page().querySelector('[data-mistake]')!.querySelectorAll('input')).toHaveLength(2);
  await vi.waitFor(() => expect(document.activeElement).toBe(box('Check chair at gate')));
  expect(await sent('addSsrs')).toEqual([]);
});

it('requires another option when the only mobility service is unticked, and lets guests remove mobility support as a whole', async () => {
  const { airline, told, open, press, text, sent, router } = await start();
  await press('Mobility Support');
  await press('Short Distances');
  await airline.trouble({ operation: 'commitBookingV2', code: 'X1' });
  await press('Save Changes');
  await vi.waitFor(() => expect(told).toEqual([NOT_SAVED]));

  await open();
  await press('Short Distances');
  await press('Save Changes');
  expect(text()).toContain('*At least one option must be selected.');
  await press('Mobility Support');
  await press('Save Changes');
  await vi.waitFor(() => expect(router.url).toMatch(tripPage));
  expect(await sent('removeSsrs')).toHaveLength(1);
});

it('saves assistance for a trip that a travel agency has sold, without charging its price', async () => {
  const { airline, told, press, sent, router } = await start('AGENCY');
  await press('Service Animal');
  await press('Save Changes');
  await vi.waitFor(() => expect(told).toEqual(['Reservation updated.']));
  expect(router.url).toMatch(tripPage);
  expect([(await sent('addSsrs')).length, await airline.calls('addPayments')]).toEqual([1, []]);
});

it('doesn’t commit a refused payment along with the assistance', async () => {
  const { press, commits, router } = await start('AGENCY');
  const { breakdown } = TestBed.inject(StoreService).snapshot().booking!;
  const card = { paymentMethodCode: 'VI', amount: breakdown!.balanceDue, currencyCode: 'USD', installments: 1 };
  const payment = { ...card, paymentFields: { ACCTNO: '4111111111111111' } };
  await firstValueFrom(TestBed.inject(BookingBalanceService).addPayments([payment], 'refused'));
  await press('Service Animal');
  await press('Save Changes');
  await vi.waitFor(() => expect(router.url).toContain('/modify/summary'));
  expect(await commits()).toEqual([]);
});

it('says that requests are for all flights, and saves for both what was booked for one', async () => {
  const { told, text, press, box, sent } = await start('STORMY');
  expect(text()).toContain('Your requests are for all flights of this trip.');
  expect(box('No Stairs').checked).toBe(true);
  await press('Save Changes');
  await vi.waitFor(() => expect(told).toEqual(['Reservation updated.']));
  expect((await sent('addSsrs')).map(({ ssrKeys }) => ssrKeys.keys)).toEqual([
    [{ ssrKey: expect.stringContaining('WCHS') as string, count: 1 }],
  ]);
});

it('opens the trip without a commit when nothing was changed', async () => {
  const { told, press, commits, router } = await start();
  await press('Save Changes');
  await vi.waitFor(() => expect(router.url).toMatch(tripPage));
  expect([told, await commits()]).toEqual([[], []]);
});

it('lets the traveller try again when the offers can’t be read', async () => {
  const { airline, open, press, text } = await start();
  await airline.trouble({ operation: 'ssrAvailability', status: 503 });
  await open();
  expect(text()).toContain("We couldn't load your special assistance.");
  await press('Try Again');
  await vi.waitFor(() => expect(text()).toContain('Ben Kline'));
});
