/*
 * Runs the tabbed flight search in a test router against a simulated airline, and checks the page
 * text, the address and the requests. Each test calls open(), then searches by navigating or by
 * pressing Search. Tests about the age of flights fake the clock. Expectations about answers that
 * arrive later use vi.waitFor; those without it check what must already hold at that point.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { FormGroup } from '@angular/forms';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import dayjs from 'dayjs';
import { firstValueFrom, of, throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { shownText } from '../../../testing/shown-text';
import { typeKeys } from '../../../testing/type-keys';
import { NavApiService } from '../../core/api/nav-api-service';
import { buildFlightStatusResults, initFlightStatusResults } from '../../core/flight-status/flight-status-results';
import { StoreService } from '../../core/state/store-service';
import { PrimaryResourcesService } from '../../core/stations/primary-resources-service';
import { NextTripService } from '../next-trip/next-trip-service';
import { RecentFlightSearches } from './recent-flight-searches';
import { TabbedFlightStatus } from './tabbed-flight-status';

/** A day whose flights have all arrived, whatever the time zone. */
const day = new Date(Date.now() - 2 * 86_400_000).toISOString().slice(0, 10);
const route = (origin: string, destination: string) => `/?date=${day}&origin=${origin}&destination=${destination}`;

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class OtherPage {}
const routes = [
  { path: '', component: TabbedFlightStatus },
  { path: 'elsewhere', component: OtherPage },
];

/**
 * Opens an address with the session and stations in place, or leaves that to the caller with
 * isStarted set to false. Providers of several configureTestingModule() calls add up until
 * something is injected, so a test may register its own before calling this.
 */
async function open(url: string, { isStarted = true } = {}) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers, provideRouter(routes)] });
  // Loads the stations first and then hands a new token to the store. A test that delays this can
  // see what the page does without either.
  const begin = async () => {
    await firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources());
    TestBed.inject(StoreService).tokenSubject.next((await firstValueFrom(TestBed.inject(NavApiService).getNewToken())).data!);
  };
  if (isStarted) await begin();
  const harness = await RouterTestingHarness.create(url);
  const page = harness.routeNativeElement!;
  const text = () => shownText(page);
  // Looks only in the visible tab panel and the failure message, since a hidden panel may have a
  // button with the same text.
  const press = (name: string) =>
    [...page.querySelectorAll<HTMLButtonElement>('[role=tabpanel]:not([hidden]) button, app-load-failure button')]
      .find((button) => button.textContent.trim() === name)!
      .click();
  return { airline, begin, harness, page, text, press, router: TestBed.inject(Router) };
}

it('clears the previous flights when a new search fails, shows an error, and can repeat the search', async () => {
  const { airline, harness, text, press } = await open(route('BOS', 'DEN'));
  await vi.waitFor(() => expect(text()).toMatch(/\d Non-Stop Flights .* Boston to Denver/));
  await airline.trouble({ operation: 'tripInformationSimplev2', status: 500 });
  await harness.navigateByUrl(route('BOS', 'SEA'));
  // There is no waitFor here: the old flights must be gone once the navigation ends, even if the
  // failure hasn't been shown yet.
  expect(text()).not.toContain('Denver Q3');
  await vi.waitFor(() => expect(text()).toContain('Unable to load flight information. Please try again.'));
  // An error must not look like an empty result, so neither a route nor the text for no flights
  // may appear.
  expect(text()).not.toMatch(/Boston to|No flights found/);
  await airline.endTrouble();
  // The address is unchanged, but Search still works.
  press('Search');
  await vi.waitFor(() => expect(text()).toContain('Boston to Seattle'));
});

it('waits for the session and the stations when a link opens the app', async () => {
  const { airline, begin, page, text } = await open(`/?date=${day}&flightNumber=Q3107`, { isStarted: false });
  expect(page.querySelector('[role=progressbar]')).toBeTruthy();
  // Not a single request may go out before the session exists, whatever the operation.
  expect(await airline.calls()).toEqual([]);
  await begin();
  await vi.waitFor(() => expect(text()).toContain('1 Non-Stop Flight '));
  expect(text()).toContain('Boston to Washington Q3107');
  expect(page.querySelector('[aria-live]')!.textContent.trim()).toBe('1 flight found');
  expect(page.querySelector<HTMLInputElement>('[role=tabpanel]:not([hidden]) input')!.value).toBe('Q3107');
  const [search] = await airline.calls('tripInformationSimplev2');
  // The field keeps Q3107 as the link has it, but the request carries only the part after the
  // carrier code Q3, which is 107.
  expect((search!.body as { variables: { identifier: string } }).variables.identifier).toBe('107');
});

// In 3107 the 3 still belongs to the carrier code Q3, so the flight to find is 107.
it('finds a flight also without the first letter of its carrier code', async () => {
  const { text } = await open(`/?date=${day}&flightNumber=3107`);
  await vi.waitFor(() => expect(text()).toContain('Boston to Washington Q3107'));
});

it('shows the day and route once above the flights of a group, but has them for screen readers at each flight', async () => {
  const { page } = await open(route('BOS', 'DEN'));
  const groups = await vi.waitFor(() => {
    const found = [...page.querySelectorAll('section')];
    // parseFlightStatusResults() returns three groups. The one for flights with a stop but no
    // change of planes is empty here, and must not get a section.
    expect(found.map(({ id }) => id)).toEqual(['directFlights', 'connectingFlights']);
    return found;
  });
  for (const group of groups) {
    const lines = [...group.querySelectorAll('.flight > p')];
    // With a single flight, the checks below would prove nothing about the lines that are hidden
    // from view.
    expect(lines.length).toBeGreaterThan(1);
    for (const line of lines) expect(line.textContent).toContain('Boston to Denver');
    // Only the first line of a group is visible; the others carry the same words for screen
    // readers alone.
    expect(lines.filter((line) => !line.classList.contains('sr-only'))).toEqual([lines[0]]);
  }
});

it('shows what is missing, focuses it, and doesn’t search', async () => {
  const { airline, page, text, press, router } = await open('/?origin=BOS');
  // An origin without a day is not a valid search, so the page drops the parameters. Search is
  // pressed only after that has happened.
  await vi.waitFor(() => expect(router.url).toBe('/'));
  press('Search');
  await vi.waitFor(() => expect(text()).toContain('This field is required'));
  // The focus rests on an element within the first station field, so contains() is asked instead
  // of comparing with the field itself.
  await vi.waitFor(() => expect(page.querySelector('app-station-select')!.contains(document.activeElement)).toBe(true));
  expect(text()).not.toContain('No flights found');
  expect(await airline.calls('tripInformationSimplev2')).toEqual([]);
});

it('shows recent searches with their old status, until the traveller searches again', async () => {
  const { harness, text } = await open(route('BOS', 'DCA'));
  // Reduces each stored search to its number of results. That is enough to tell the two routes
  // apart, as Boston to Washington has 60.
  const stored = async () => (await firstValueFrom(TestBed.inject(RecentFlightSearches).read())).map(({ results }) => results.length);
  await vi.waitFor(async () => expect(await stored()).toEqual([60]));
  await harness.navigateByUrl(route('BOS', 'DEN'));
  await vi.waitFor(async () => expect(await stored()).toHaveLength(2));
  // Repeating a search replaces the earlier one.
  await harness.navigateByUrl(route('BOS', 'DCA'));
  // The repeated search moves back to the front. The list still has two entries, because searches
  // with the same first journey key count as one.
  await vi.waitFor(async () => expect((await stored())[0]).toBe(60));
  expect(await stored()).toHaveLength(2);
  await harness.navigateByUrl('/');
  // Only the parameters have changed, so the router keeps the component, which has already
  // searched and no longer offers recent searches.
  expect(text()).not.toContain('Recent Searches');

  // Going to another route destroys the component, and coming back creates one that reads the
  // storage afresh.
  await harness.navigateByUrl('/elsewhere');
  await harness.navigateByUrl('/');
  // The text() of open() is bound to the element of the first component, so the new element has to
  // be looked up each time.
  const shown = () => shownText(harness.routeNativeElement!);
  await vi.waitFor(() => expect(shown()).toMatch(/Recent Searches Last updated: .* \d{4} at .* Boston to Washington/));
  // Each of the two searches shows its own time once, above its first result, and not at every
  // flight.
  await vi.waitFor(() => expect(shown().match(/Last updated/g)).toHaveLength(2));
});

it('replaces old results without hiding them, and shows how old they are when that fails', async () => {
  // Only Date is faked. Real timers keep running, so vi.waitFor and delayed answers still work.
  vi.useFakeTimers({ toFake: ['Date'] });
  const { airline, harness, text } = await open(route('BOS', 'DEN'));
  const search = harness.routeDebugElement!.componentInstance as TabbedFlightStatus;
  const searches = async () => (await airline.calls('tripInformationSimplev2')).length;
  const lastUpdated = () => /Last updated: .* at (.*?M)/.exec(text())?.[1];
  await vi.waitFor(() => expect(text()).toContain('Boston to Denver'));
  const first = lastUpdated();
  expect(first).toBeTruthy();
  // The results have just been read, so this refresh must not send a second request.
  search.refresh();
  expect(await searches()).toBe(1);

  vi.setSystemTime(Date.now() + 2 * 3_600_000);
  await airline.trouble({ operation: 'tripInformationSimplev2', status: 503 });
  search.refresh();
  await vi.waitFor(async () => expect(await searches()).toBe(2));
  await harness.fixture.whenStable();
  // After the failure, the flights stay together with the time of the first reading, so the
  // traveller can see that they are old.
  expect([lastUpdated(), text().includes('Boston to Denver')]).toEqual([first, true]);
  search.refresh();
  // Checked right after the call: the old flights stay on the page while the new request runs.
  expect(text()).toContain('Boston to Denver');
  await vi.waitFor(() => expect(lastUpdated()).not.toBe(first));
  // One request each for the opening, the failure and the success. The clock hasn't moved since
  // the failure, so a failed request doesn't count as a reading.
  expect(await searches()).toBe(3);
});

it('reads the booked flight again once it is a minute old or the traveller pulls, and keeps it when that fails', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const leavingAt = (time: string) => {
    const leg = aLeg({ designator: { departure: `${day}T${time}`, arrival: `${day}T23:00:00` } });
    return of(buildFlightStatusResults(initFlightStatusResults([aJourney({ segments: [aSegment({ legs: [leg] })] })]), {}));
  };
  const read = vi.fn(() => leavingAt('17:10:00'));
  // Registered before open(), since providers can't be added once the test module has created a
  // service.
  TestBed.configureTestingModule({ providers: [{ provide: NextTripService, useValue: { getNextTripFlightStatusResults: read } }] });
  const { harness, text } = await open('/');
  const store = TestBed.inject(StoreService);
  // The booked flights are read only when the traveller is signed in and the token has been
  // upgraded, so both values are needed.
  store.authenticatedSubject.next(true);
  store.tokenUpgradedSubject.next(true);
  await vi.waitFor(() => expect(text()).toMatch(/Your Booked Flights .*5:10 pm/));
  const page = harness.routeDebugElement!.componentInstance as TabbedFlightStatus;
  page.refresh();
  // The clock stands at less than a minute after the first reading, so refresh() does nothing.
  expect(read).toHaveBeenCalledOnce();

  vi.setSystemTime(Date.now() + 12 * 3_600_000);
  // Applies to the next reading only, and takes precedence over the usual answer of the mock.
  read.mockReturnValueOnce(throwError(() => new Error('No answer')));
  page.refresh();
  await harness.fixture.whenStable();
  expect(text()).toContain('5:10 pm');
  read.mockReturnValue(leavingAt('19:45:00'));
  // No time has passed since the failed reading, yet this one goes ahead, because only a success
  // renews the age.
  page.refresh();
  await vi.waitFor(() => expect(text()).toContain('7:45 pm'));
  expect(text()).not.toContain('5:10 pm');
  page.searchAgain();
  // The four readings are the opening, the failure, the one with 7:45 pm, and this one, which the
  // traveller asked for within the same minute.
  expect(read).toHaveBeenCalledTimes(4);

  // Signing out replaces the booked flights with an empty list, and a group without flights has no
  // heading.
  store.authenticatedSubject.next(false);
  await harness.fixture.whenStable();
  expect(text()).not.toContain('Your Booked Flights');
});

it.each([
  ['today’s flights, if the page was opened the day before', false],
  ['the flights of the chosen day', true],
])('searches for %s', async (_, isChosen) => {
  const evening = new Date();
  evening.setHours(23, 30, 0, 0);
  // The clock is set before the page opens, so that the form starts with the day of that evening.
  vi.useFakeTimers({ toFake: ['Date'], now: evening });
  const { harness, page, press, router } = await open('/');
  const dayOf = (date: Date) => dayjs(date).format('YYYY-MM-DD');
  const search = harness.routeDebugElement!.componentInstance as unknown as { form: FormGroup };
  // Stands for a day chosen by the traveller. The value stays the same; only the dirty mark tells
  // the two cases apart.
  if (isChosen) search.form.controls['date']!.markAsDirty();
  [...page.querySelectorAll<HTMLElement>('[role=tab]')].find(({ textContent }) => textContent.includes('By Flight Number'))!.click();
  await harness.fixture.whenStable();
  // Nine hours after 23:30 it is 8:30 on the next day, so an untouched date is out of date by the
  // time of the search.
  const morning = new Date(evening.getTime() + 9 * 3_600_000);
  vi.setSystemTime(morning);
  const input = page.querySelector<HTMLInputElement>('[role=tabpanel]:not([hidden]) input')!;
  input.value = 'Q3107';
  // Setting the value in code doesn't notify Angular; the form control takes it over on the input
  // event.
  input.dispatchEvent(new Event('input'));
  press('Search');
  await vi.waitFor(() => expect(router.url).toContain('flightNumber=107'));
  expect(router.url).toContain(`date=${dayOf(isChosen ? evening : morning)}`);
});

it('finds a flight by its number as tickets print it, with a blank', async () => {
  const { harness, page, router, press } = await open('/');
  const [, byNumber] = page.querySelectorAll<HTMLElement>('[role=tab]');
  byNumber!.click();
  await harness.fixture.whenStable();
  const field = page.querySelector<HTMLInputElement>('input[formControlName=flightNumber]')!;
  await vi.waitFor(() => {
    // Every attempt starts with an empty field, or the keys of a failed attempt would remain in
    // front of the new ones.
    field.value = '';
    typeKeys(field, 'Q3 803 ');
    // The blank after the carrier code and the one at the end are both dropped: "Q3 803 " becomes
    // Q3803, and the address then gets 803.
    expect(field.value).toBe('Q3803');
  });
  press('Search');
  await vi.waitFor(() => expect(router.url).toContain('flightNumber=803'));
});
