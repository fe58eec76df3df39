import type { ComponentFixture } from '@angular/core/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import dayjs from 'dayjs';
import { EMPTY, of, throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { chooseOption } from '../../../testing/choose-option';
import { enterPage, leavePage } from '../../../testing/page-visit';
import { sellTrip } from '../../../testing/sell-trip';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { IdentityTokens } from '../../core/api/identity-tokens';
import type { User } from '../../core/model/account';
import { getPassengerKeysFromBooking } from '../../core/model/booking/booking-keys';
import { ASSISTANCE_SSR_CODES } from '../../core/model/booking/ssr-codes';
import { dayOf } from '../../core/model/time/calendar-day';
import { getSsrs } from '../../core/requests/booked-ssrs';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { CarCart } from '../../travel-commerce/cars/car-cart';
import { SpecialAssistanceService } from '../assistance/special-assistance-service';
import { ExitRowNotice } from '../seats/prompts/exit-row-notice';
import { PassengersPage } from './passengers-page';

beforeEach(() => sessionStorage.clear());

const showNotification = vi.fn<NotificationService['showNotification']>(() => Promise.resolve({ toastId: 1 }));

async function start(wish?: Parameters<typeof sellTrip>[0]) {
  const airline = new TestAirline();
  showNotification.mockClear();
  const identity = {
    currentAuth0Token: '' as string | null,
    authTokenExpired: false,
    getAuth0Token: () => of(null),
    loginUser: vi.fn<IdentityTokens['loginUser']>(() => EMPTY),
  };
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([{ path: '**', children: [] }]),
      provideIonicAngular(),
      new TestFlags({}).provider,
      { provide: AnalyticsService, useValue: { sendClickEvent: () => {}, sendModalViewEvent: () => {} } },
      { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
      { provide: IdentityTokens, useValue: identity },
    ],
  });
  identity.currentAuth0Token = (await airline.signIn()).accessToken;
  await signIn(airline);
  const { booking } = await sellTrip(wish);
  const store = TestBed.inject(StoreService);
  await TestBed.inject(Router).navigateByUrl('/tabs/booking/passengers');
  return { airline, booking, identity, store };
}

function look(fixture: ComponentFixture<unknown>) {
  const element = fixture.nativeElement as HTMLElement;
  const find = (selector: string) => element.querySelector<HTMLInputElement>(selector)!;
  const type = (id: string, text: string) => {
    const field = find(`#${id}`);
    field.value = text;
    field.dispatchEvent(new Event('input'));
    field.dispatchEvent(new Event('blur'));
  };
  const choose = (id: string, text: string) => chooseOption(fixture, find(`#${id}`), ({ textContent }) => textContent.includes(text));
  const box = (text: string) =>
    [...element.querySelectorAll('label')].find((label) => label.textContent.includes(text))!.querySelector('input')!;
  const tick = async (text: string) => {
    box(text).click();
    await fixture.whenStable();
  };
  const press = async (text: string) => {
    [...element.querySelectorAll('button')].find((button) => button.textContent.includes(text))!.click();
    await fixture.whenStable();
  };
  const send = () => element.querySelector('form')!.dispatchEvent(new Event('submit'));
  return { element, find, type, choose, box, tick, press, send };
}

async function open() {
  const fixture = TestBed.createComponent(PassengersPage);
  void enterPage(fixture);
  const page = look(fixture);
  await vi.waitFor(() => expect(page.find('shared-passenger-form')).toBeTruthy());
  await fixture.whenStable();
  return { fixture, ...page };
}

const eva = { 'first-name-1': 'Eva', 'last-name-1': 'Lind', 'birthdate-pax-1': '05/01/1980' };

async function typeEva({ type, find, fixture }: Awaited<ReturnType<typeof open>>) {
  for (const [id, text] of Object.entries(eva)) type(id, text);
  await chooseOption(fixture, find('app-typed-guest .kit-select-trigger'), (option) => option.matches('[id]:last-of-type'));
}

it('keeps typed values when the companions load late and when the traveller comes back', async () => {
  const { airline } = await start();
  await airline.trouble({ operation: 'getSavedContacts', late: 3000 });
  const page = await open();
  page.type('first-name-1', 'Eva');
  await vi.waitFor(async () => {
    page.find('#companion-select-1').click();
    await page.fixture.whenStable();
    expect(document.body.textContent).toContain('Noah Bennett');
  });
  expect(page.find('#first-name-1').value).toBe('Eva');
  await page.press('Request Special Assistance');
  await page.tick('Service Animal');

  // Simulates a reload, after which only the drafts in the tab are left.
  page.fixture.destroy();
  const again = await open();
  expect(again.find('#first-name-1').value).toBe('Eva');
  expect(again.find('#companion-select-0').textContent).toContain('Maya Kline');
  await again.press('Request Special Assistance');
  await vi.waitFor(() => expect(again.box('Service Animal').checked).toBe(true));
  expect(again.box('Hearing Impaired').checked).toBe(false);
});

it('takes a Known Traveler Number with the hyphen and the blanks with which people write it', async () => {
  await start();
  const { type, find } = await open();
  type('ktn-pax-1', 'TT-123 4567');
  await vi.waitFor(() => expect(find('#ktn-pax-1').value).toBe('TT1234567'));
});

it.each([
  ['loads late', () => null],
  ['gets its name only now, after signing up', (member: User) => ({ ...member, profile: { id: member.profile.id } })],
  ['gets its birthday only now', (member: User) => ({ ...member, profile: { ...member.profile, birthdate: null } })],
])('adds the member whose account %s, and keeps what is typed by then', async (_, atFirst) => {
  const { store } = await start();
  const member = store.userSubject.value;
  store.userSubject.next(atFirst(member!));
  const page = await open();
  expect(page.find('#companion-select-0')?.textContent ?? '').not.toContain('Maya Kline');
  page.type('first-name-1', 'Eva');
  store.userSubject.next(member);
  await vi.waitFor(() => expect(page.find('#companion-select-0')?.textContent).toContain('Maya Kline'));
  expect(page.find('#guest-info-0').textContent).toMatch(/Date of Birth\s*\d/);
  expect(page.find('#first-name-1').value).toBe('Eva');
});

it('tells the guests apart in the names of their regions', async () => {
  await start();
  const { element, find } = await open();
  const names = [...element.querySelectorAll('shared-passenger-form > section')].map((region) =>
    region
      .getAttribute('aria-labelledby')!
      .split(' ')
      .map((id) => find(`#${id}`).textContent),
  );
  expect(names).toEqual([
    ['Adult Guest', '1 of 2'],
    ['Adult Guest', '2 of 2'],
  ]);
});

it('leads back to the search if a lap infant turns two before the flight', async () => {
  await start({ infantCount: 1 });
  const page = await open();
  const typeBirthday = async (daysBeforeBirthday: number) => {
    const born = dayjs().subtract(2, 'year').add(daysBeforeBirthday, 'day').format('MM/DD/YYYY');
    page.type('infant-dob-0', born);
    await page.fixture.whenStable();
  };
  await typeBirthday(200);
  expect(page.element.textContent).not.toContain('Modify Search');
  await typeBirthday(5);
  expect(page.element.textContent).toContain('This child needs a seat.');
  await page.press('Modify Search');
  await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/tabs/booking'));
});

it("saves a note typed right before submitting, and clears requests when another person takes the guest's place", async () => {
  const { booking, store } = await start();
  const page = await open();
  await typeEva(page);
  const [maya] = getPassengerKeysFromBooking(booking) as [string];
  await vi.waitFor(() => expect(TestBed.inject(SpecialAssistanceService).state()).toBe('ready'));
  await page.press('Request Special Assistance');
  await page.tick('Other Medical Disability');
  const note = page.find('textarea');
  note.value = 'Insulin, cooled';
  note.dispatchEvent(new Event('input'));
  page.send();
  await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/tabs/booking/extras'));
  const ssrs = getSsrs(store.snapshot().booking, { passengerKeys: [maya], ssrCodes: ASSISTANCE_SSR_CODES });
  expect(ssrs.map(({ ssrCode, note }) => [ssrCode, note])).toEqual([['MEDA', 'Insulin, cooled']]);
  expect(store.snapshot().booking!.passengers.map(({ value }) => value.name?.first)).toEqual(['Maya', 'Eva']);

  // Another person takes Maya's place.
  await leavePage(page.fixture);
  const again = await open();
  const wishes = () => TestBed.inject(SpecialAssistanceService).ssrsToSave()[maya]?.length;
  await vi.waitFor(() => expect(wishes()).toBe(1));
  await again.choose('companion-select-0', 'Noah Bennett');
  expect(wishes()).toBe(0);
});

it('checks the seats in exit rows once the guests’ birthdays are saved', async () => {
  await start();
  const showFor = vi.spyOn(TestBed.inject(ExitRowNotice), 'showFor');
  const page = await open();
  await typeEva(page);
  page.send();
  await vi.waitFor(() => expect(showFor).toHaveBeenCalledExactlyOnceWith(expect.anything(), '/tabs/booking/seats', {}));
  expect(dayOf(showFor.mock.calls[0]![0].passengers[1]!.value.info?.dateOfBirth)).toBe(19800501);
});

it.each([
  { what: 'is rejected', kind: 'status', value: 503 },
  { what: 'succeeds but the answer is lost', kind: 'lost', value: true },
])('saves only once when submitted twice, and keeps the typed values if the save $what', async ({ kind, value }) => {
  const { airline, store } = await start();
  const page = await open();
  await typeEva(page);
  await airline.trouble({ operation: 'addPax', [kind]: value });
  page.send();
  page.send();
  await vi.waitFor(() => expect(showNotification).toHaveBeenCalledOnce());
  expect(showNotification.mock.calls[0]![0]).toBe('We are unable to complete this request. Please try again.');
  expect(await airline.calls('addPax')).toHaveLength(1);
  expect(page.find('#first-name-1').value).toBe('Eva');

  page.send();
  await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/tabs/booking/extras'));
  const { passengers, contacts } = store.snapshot().booking!;
  expect(passengers.map(({ value: guest }) => guest.name?.first)).toEqual(['Maya', 'Eva']);
  // One contact of each kind.
  expect(contacts!.map(({ value: contact }) => contact.contactTypeCode).sort()).toEqual(['B', 'P']);
});

it('says that the guests are saved if only the rental company doesn’t answer, and finishes on the next try', async () => {
  await start();
  const page = await open();
  await typeEva(page);
  vi.spyOn(TestBed.inject(CarCart), 'updateDriver').mockReturnValueOnce(throwError(() => new Error('No answer')));
  page.send();
  await vi.waitFor(() => expect(showNotification).toHaveBeenCalledOnce());
  expect(showNotification.mock.calls[0]![0]).toMatch(/^Your guests are saved, .* your car still has its former driver/);
  page.send();
  await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/tabs/booking/extras'));
});

it('makes a traveller whose session has expired log in and come back, with nothing sent and nothing lost', async () => {
  const { airline, identity } = await start();
  const page = await open();
  await typeEva(page);
  const before = (await airline.calls()).length;
  identity.authTokenExpired = true;
  page.send();
  await vi.waitFor(() => expect(identity.loginUser).toHaveBeenCalledExactlyOnceWith('/tabs/booking/passengers'));
  await page.fixture.whenStable();
  expect(page.find('[form=guests-form]').getAttribute('aria-disabled'), 'the press is over').toBeNull();
  expect([(await airline.calls()).length, showNotification.mock.calls]).toEqual([before, []]);
  page.fixture.destroy();
  expect((await open()).find('#first-name-1').value).toBe('Eva');
});
