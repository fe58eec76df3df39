import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideIonicAngular } from '@ionic/angular/provide';
import dayjs from 'dayjs';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { ISO_DATE_FORMAT } from '../../core/config/date-formats';
import { LoyaltyFilter } from '../../core/model/booking/request-codes';
import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { inCurrency } from '../../core/model/flights/availability-request';
import { PrimaryResourcesService } from '../../core/stations/primary-resources-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { providePlatform } from '../../platform/provide-platform';
import { AvailabilityHelperService } from '../results/availability/availability-helper-service';
import type { SearchDraft } from './flight-search';
import { FlightSearch } from './flight-search';
import { PassengerSelection } from './guests/passenger-selection';

const inDays = (count: number) => dayjs().add(count, 'day').format(ISO_DATE_FORMAT);
const aSearch = (dates: Partial<AvailabilityRequest> = {}): AvailabilityRequest => ({
  origin: 'BOS',
  destination: 'DEN',
  beginDate: '',
  endDate: null,
  passengers: { types: [{ type: 'ADT', count: 2 }] },
  infantCount: 0,
  ...dates,
});

const airline = new TestAirline();
beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      ...airline.providers,
      ...providePlatform(),
      provideIonicAngular({ animated: false, useSetInputAPI: true }),
      { provide: NotificationService, useValue: {} },
    ],
  });
});

async function start(request: SearchDraft, isWide = false) {
  const media = { matches: isWide, addEventListener: vi.fn(), removeEventListener: vi.fn() };
  vi.stubGlobal('matchMedia', () => media);
  await firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources());
  const searched = vi.fn<(request: AvailabilityRequest) => void>();
  const initialRequest = signal(request);
  const fixture = TestBed.createComponent(FlightSearch, {
    bindings: [inputBinding('initialRequest', initialRequest), outputBinding('searchSubmit', searched)],
  });
  const element = document.body.appendChild(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  const button = (name: string) =>
    [...element.querySelectorAll('button')].find((each) => (each.ariaLabel ?? each.textContent).replaceAll(/\s+/g, ' ').includes(name));
  const press = async (name: string) => {
    const found = await vi.waitFor(() => {
      expect(button(name)?.disabled, name).toBe(false);
      return button(name)!;
    });
    found.click();
    await fixture.whenStable();
  };
  return {
    button,
    press,
    element,
    searched,
    draft: () => fixture.componentInstance.draft(),
    guests: () => fixture.debugElement.query(By.directive(PassengerSelection)).componentInstance as PassengerSelection,
    pick: (day: string) => press(dayjs(day).format('dddd, MMMM D, YYYY')),
    marked: () => [...element.querySelectorAll('[aria-pressed=true][aria-label]')].map((day) => day.ariaLabel),
    stations: () => [...element.querySelectorAll<HTMLInputElement>('input[role=combobox]')].map(({ value }) => value),
    searchedDates: () => searched.mock.calls.map(([{ beginDate, endDate }]) => [beginDate, endDate]),
  };
}

it('keeps the dates of the initial search when the traveller only looks at the calendar', async () => {
  const dates = [inDays(20), inDays(27)] as const;
  const { press, searchedDates } = await start(aSearch({ beginDate: dates[0], endDate: dates[1] }));
  for (const name of ['Depart', 'Done', 'Search flights']) await press(name);
  expect(searchedDates()).toEqual([dates]);
});

it('requires new dates when those of the initial search have passed', async () => {
  const { press, button, marked } = await start(aSearch({ beginDate: inDays(-90), endDate: inDays(-80) }), true);
  expect(button('Search flights')!.disabled).toBe(true);
  await press('Depart');
  await vi.waitFor(() => expect(marked(), 'the soonest day alone').toHaveLength(1));
});

it('searches for the suggested day once it is pressed', async () => {
  const { press, marked, searchedDates } = await start(aSearch(), true);
  await press('One Way');
  await press('Depart');
  await vi.waitFor(() => expect(marked()).toHaveLength(1));
  const [proposed] = marked();
  await press(proposed!);
  expect(marked(), 'nothing more to pick').toEqual([]);
  await press('Search flights');
  expect(searchedDates()).toEqual([[dayjs(proposed).format(ISO_DATE_FORMAT), null]]);
});

it('searches a route even if its earliest day could not be loaded', async () => {
  await airline.trouble({ operation: 'lowfareSoonestDate', status: 503, times: 4 });
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const { press, pick, searchedDates } = await start(aSearch());
  await vi.waitFor(() => {
    vi.advanceTimersByTime(1000);
    expect(airline.reports).toHaveLength(4);
  });
  vi.useRealTimers();
  await press('Depart');
  await pick(inDays(8));
  await pick(inDays(12));
  await press('Search flights');
  expect(searchedDates()).toEqual([[inDays(8), inDays(12)]]);
});

it('clears the return date when the new departure is later', async () => {
  const { press, pick, button, element } = await start(aSearch({ beginDate: inDays(3), endDate: inDays(5) }));
  await press('Depart');
  await pick(inDays(6));
  await press('Done');
  expect(button('Return')!.textContent).toContain('Select Date');
  expect(button('Search flights')!.disabled).toBe(true);
  await press('Return');
  await pick(inDays(6));
  expect(element.querySelector('[aria-pressed=true][aria-label]')!.ariaLabel).toContain('Depart, Return');
  expect(button('Search flights')!.disabled).toBe(false);
});

it.each<[string, (string | number)[], number[]]>([
  ['both dates', ['Depart', 14, 21], [14, 21]],
  ['only the return', ['Return', 20], [12, 20]],
  ['only the departure', ['Depart', 14, 'Done'], [14, 17]],
  ['the return after switching from the departure', ['Depart', 'Return', 20], [12, 20]],
  ['a new return for a later departure', ['Depart', 20, 'Done', 'Return', 22], [20, 22]],
])('changes %s in the calendar next to the form, which then closes', async (_, presses, days) => {
  const { press, pick, element, searchedDates } = await start(aSearch({ beginDate: inDays(12), endDate: inDays(17) }), true);
  for (const each of presses) await (typeof each === 'number' ? pick(inDays(each)) : press(each));
  expect(element.querySelector('[data-date]')).toBeNull();
  await press('Search flights');
  expect(searchedDates()).toEqual([days.map(inDays)]);
});

it.each([false, true])('tells screen readers that the calendar now asks for the return, on a wide screen: %s', async (isWide) => {
  const { press, pick, element } = await start(aSearch(), isWide);
  await press('Depart');
  // Screen readers ignore a region that appears together with its text.
  const region = await vi.waitFor(() => {
    const found = [...element.querySelectorAll('[aria-live=polite]')].find(
      ({ textContent }) => textContent === 'Select Outbound Flight Date',
    );
    expect(found).toBeDefined();
    return found!;
  });
  await pick(inDays(8));
  expect([region.textContent, region.isConnected]).toEqual(['Select Return Flight Date', true]);
});

it.each([false, true])('accepts two days tapped before the page has rendered the first, on a wide screen: %s', async (isWide) => {
  const { press, button, searchedDates } = await start(aSearch(), isWide);
  const nameOf = (days: number) => dayjs().add(days, 'day').format('dddd, MMMM D, YYYY');
  await press('Depart');
  await vi.waitFor(() => expect(button(nameOf(12))).toBeDefined());
  for (const days of [8, 12]) button(nameOf(days))!.click();
  if (!isWide) await press('Done');
  await press('Search flights');
  expect(searchedDates()).toEqual([[inDays(8), inDays(12)]]);
});

it('requires a return date after switching from one way, and suggests none', async () => {
  const { press, pick, button } = await start(aSearch(), true);
  for (const name of ['One Way', 'Depart']) await press(name);
  await pick(inDays(8));
  for (const name of ['Roundtrip', 'Depart', 'Depart']) await press(name);
  expect(button('Return')!.textContent).toContain('Select Date');
  expect(button('Search flights')!.disabled).toBe(true);
});

it.each([
  ['a round trip without its return date', ['Depart', 8, 'Done'], ['Depart', 'Return']],
  ['a one-way trip without its date', ['One Way'], ['Depart']],
])('fills in a draft again: %s', async (_, presses, fields) => {
  const before = await start(aSearch());
  for (const each of presses) await (typeof each === 'number' ? before.pick(inDays(each)) : before.press(each));
  const dates = ({ element }: typeof before) =>
    [...element.querySelectorAll('booking-mobile-dates-selection-v3')].map(({ textContent }) => textContent.trim());
  const filledIn = dates(before);
  expect(filledIn).toEqual(fields.map((field) => expect.stringContaining(field) as string));
  const after = await start(before.draft());
  expect(dates(after)).toEqual(filledIn);
  expect(after.draft()).toEqual(before.draft());
});

it.each([false, true])('clears the dates when the route changes, and reuses them if confirmed, on a wide screen: %s', async (isWide) => {
  const dates = [inDays(20), inDays(27)] as const;
  const { press, button, searchedDates } = await start(aSearch({ beginDate: dates[0], endDate: dates[1] }), isWide);
  await press('Swap origin and destination');
  expect(button('Search flights')!.disabled).toBe(true);
  for (const name of ['Depart', 'Done', 'Search flights']) await press(name);
  expect(searchedDates()).toEqual([dates]);
});

it('neither offers nor searches for days that have passed while the form was open', async () => {
  // The day passes at the origin.
  vi.stubEnv('TZ', 'America/New_York');
  vi.useFakeTimers({ toFake: ['Date'], now: dayjs().endOf('day').toDate() });
  const { press, button, element, marked, searchedDates } = await start(aSearch({ beginDate: inDays(0), endDate: inDays(5) }));
  const [over, tomorrow] = [dayjs(), dayjs().add(1, 'day').startOf('day')];
  vi.setSystemTime(tomorrow.toDate());
  await press('Search flights');
  expect([searchedDates(), button('Search flights')!.disabled]).toEqual([[], true]);
  expect(element.textContent).toContain('This day has passed. Please choose another.');
  await press('Depart');
  expect(element.textContent).not.toContain('This day has passed');
  const first = await vi.waitFor(() => element.querySelector('[data-date] button:enabled')!.ariaLabel);
  expect(first).toContain(tomorrow.format('dddd, MMMM D, YYYY'));
  // In the evening, the airline's earliest flight leaves the next day, and that day is suggested.
  expect(marked().join()).not.toContain(over.format('dddd, MMMM D, YYYY'));
});

it('warns once when a new date leaves a lap infant without an adult', async () => {
  const { press, guests, searchedDates } = await start(aSearch({ beginDate: inDays(20), endDate: inDays(27) }));
  guests().paxChangeError.emit();
  await press('Search flights');
  await vi.waitFor(() => expect(document.querySelector('ion-modal')?.textContent).toContain('Invalid Guest'));
  expect(searchedDates()).toEqual([]);
  await press('Search flights');
  expect(searchedDates()).toHaveLength(1);
});

it("uses the given search, whatever the member's preferences", async () => {
  await signIn(airline);
  const trip = { origin: 'DEN', destination: 'LAS', beginDate: inDays(20), endDate: inDays(27), infantCount: 1 };
  const { press, searched } = await start(aSearch(trip));
  await press('Search flights');
  expect(searched.mock.lastCall![0]).toMatchObject(trip);
});

it.each([
  ['DEN', ['Boston', 'Denver']],
  ['MEX', ['', 'Mexico City']],
])("fills in the member's preferred airport for a link to %s only if we fly from there", async (destination, expected) => {
  await signIn(airline);
  const { stations } = await start(aSearch({ origin: '', destination }));
  expect(stations()).toEqual(expected);
});

it('offers every origin, and clears a destination that it has no flights to', async () => {
  const { element, stations } = await start(aSearch({ origin: 'BOS', destination: 'MEX' }));
  element.querySelector('input')!.click();
  const boston = await vi.waitFor(() => {
    const option = element.querySelector<HTMLElement>('[role=option][id$=BOS]');
    expect(option).not.toBeNull();
    return option!;
  });
  boston.click();
  await vi.waitFor(() => expect(stations()).toEqual(['Boston', '']));
});

it.each([
  ['', 'From, select origin airport'],
  ['BOS', 'To, select destination airport'],
])('says once that the dates need a route, and opens the place that is missing when the origin is "%s"', async (origin, missing) => {
  const { press, element } = await start(aSearch({ origin, destination: '' }));
  await press('Depart');
  expect(element.textContent.match(/Select an origin and destination/g)).toHaveLength(1);
  expect(element.querySelector('[aria-expanded=true]')!.ariaLabel).toBe(missing);
});

it('changes the trip type with the arrow keys', async () => {
  const { element, button } = await start(aSearch());
  const types = () => [...element.querySelectorAll<HTMLElement>('[role=tab]')];
  const press = async (key: string) => {
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
    await vi.waitFor(() =>
      expect(document.activeElement!.ariaSelected ?? document.activeElement!.getAttribute('aria-selected')).toBe('true'),
    );
  };
  types()[0]!.focus();
  await press('ArrowRight');
  expect(types().map(({ tabIndex }) => tabIndex)).toEqual([-1, 0]);
  expect(button('Return')).toBeUndefined();
  await press('ArrowRight');
  expect(button('Return')).toBeDefined();
});

it("includes the currency and codes in the search, and doesn't change the current search until then", async () => {
  const codes = { promotionCode: 'SKY20', sourceOrganization: 'AGENCY' };
  const { press, element, searched } = await start(aSearch({ beginDate: inDays(20), endDate: inDays(27), codes }));
  const { loyaltyType } = TestBed.inject(AvailabilityHelperService);
  const inPoints = [...element.querySelectorAll('label')].find(({ textContent }) => textContent.includes('Book with TavroPoints'))!;
  inPoints.click();
  expect(loyaltyType(), 'the prices behind the form are still dollars').toBe(LoyaltyFilter.MonetaryOnly);
  await press('Search flights');
  expect(searched.mock.lastCall![0]).toMatchObject({ codes, filters: { loyalty: LoyaltyFilter.PointsOnly } });
});

it('stays in points when the search of a trip in points is changed, although the next search would start in dollars', async () => {
  const trip = aSearch({ beginDate: inDays(20), endDate: inDays(27) });
  const { press, searched } = await start(inCurrency(trip, LoyaltyFilter.PointsOnly));
  await press('Search flights');
  expect(searched.mock.lastCall![0]).toMatchObject({ filters: { loyalty: LoyaltyFilter.PointsOnly } });
});

it.each([false, true])('closes only its calendar with Escape', async (isWide) => {
  const { press, element } = await start(aSearch(), isWide);
  await press('Depart');
  const day = await vi.waitFor(() => {
    expect(element.querySelector('[data-date] button:enabled')).not.toBeNull();
    return element.querySelector('[data-date] button:enabled')!;
  });
  const escape = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true });
  day.dispatchEvent(escape);
  expect(escape.defaultPrevented).toBe(true);
  await vi.waitFor(() => expect(element.querySelector('[data-date]')).toBeNull());
});
