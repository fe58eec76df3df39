/*
 * Tests the date button and the search bar through the buttons that a traveller would press. A
 * shared helper renders the bar for Denver, June 3 to 7, 2027, with the date set to June 1, and
 * returns a spy on the emitted searches and a function to press a button by name. The tests then
 * choose days or ages in the dialogs and compare the spy's calls. Dialogs are looked up in the
 * whole document, not in the fixture.
 */
import { ApplicationRef, inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TestAirline } from '../../../../testing/airline';
import { shownText } from '../../../../testing/shown-text';
import { StoreService } from '../../../core/state/store-service';
import { PlatformService } from '../../../platform/device/platform-service';
import type { HotelSearchParams } from '../search-params';
import { HotelsDateSelector } from './date-selector';
import { HotelsSearchBar } from './hotels-search-bar';

// The expected string has both texts in a row, because both are in the DOM whatever the screen
// width.
it.each([
  ['2027-06-03', '2027-06-07', 'Jun 3 - 7', 'Jun 3 - Jun 7'],
  ['2027-06-30', '2027-07-02', 'Jun 30 - Jul 2', 'Jun 30 - Jul 2'],
])('shortens a stay from %s to %s on a phone', async (start, end, narrow, wide) => {
  const fixture = TestBed.createComponent(HotelsDateSelector, {
    bindings: [inputBinding('stationCode', () => 'DEN'), inputBinding('startDate', () => start), inputBinding('endDate', () => end)],
  });
  await fixture.whenStable();
  expect(shownText(fixture.nativeElement as HTMLElement)).toBe(`Dates ${narrow} ${wide}`);
});

async function open(occupancy: HotelSearchParams['occupancy'] = { adultCount: 2, childrenAges: [] }) {
  // Just Date is faked, so real timers still run while the tests wait for stability. Months count
  // from 0, so 5 is June.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 5, 1) });
  TestBed.configureTestingModule({
    providers: [new TestAirline().providers, { provide: PlatformService, useValue: { isMobile: () => true } }],
  });
  const params: HotelSearchParams = {
    stationCode: 'DEN',
    stationCity: 'Denver',
    dates: { checkIn: '2027-06-03', checkOut: '2027-06-07' },
    occupancy,
    salesChannel: 'mobile_app',
  };
  const searched = vi.fn<(params: HotelSearchParams) => void>();
  const fixture = TestBed.createComponent(HotelsSearchBar, {
    bindings: [inputBinding('initSearchParams', () => params), outputBinding('newSearch', searched)],
  });
  await fixture.whenStable();
  const press = async (name: string) => {
    const buttons = [...document.querySelectorAll('button')];
    // The name is compared with the start of the ARIA label, or of the visible text if there is no
    // label. The last match wins, which favours an open dialog over the page before it.
    buttons.findLast((button) => (button.ariaLabel ?? shownText(button)).startsWith(name))!.click();
    await TestBed.inject(ApplicationRef).whenStable();
  };
  return { params, searched, press };
}

// An undefined third entry means that no search is expected. Choosing just the 5th keeps the
// check-out on the 7th, so the stay is already complete; the 10th twice leaves a day open, so
// closing emits nothing.
it.each([
  ['other nights', ['10', '12'], ['10', '12']],
  ['a later arrival', ['05'], ['05', '07']],
  ['the same nights', ['03', '07'], undefined],
  ['the same day twice, which isn’t a stay', ['10', '10'], undefined],
])('decides whether to search at once for %s', async (_, days, searchedDays) => {
  const { params, searched, press } = await open();
  await press('Dates');
  for (const day of days) document.querySelector<HTMLElement>(`[data-date="2027-06-${day}"] button`)!.click();
  await press('Close');
  const [checkIn, checkOut] = (searchedDays ?? []).map((day) => `2027-06-${day}`);
  expect(searched.mock.calls).toEqual(checkIn ? [[{ ...params, dates: { checkIn, checkOut } }]] : []);
});

it('closes the calendar only once both days are chosen, even if the second pick is before the first', async () => {
  const { searched, press } = await open();
  await press('Dates');
  await press('Sunday, June 20');
  // June 15 is before June 20, so one day is still open and Done can't close the calendar. June 12
  // then completes a stay from the 12th to the 15th.
  await press('Tuesday, June 15');
  await press('Done');
  expect(document.querySelector('ui-calendar')).not.toBeNull();
  await press('Saturday, June 12');
  await press('Done');
  expect(document.querySelector('ui-calendar')).toBeNull();
  expect(searched.mock.calls).toMatchObject([[{ dates: { checkIn: '2027-06-12', checkOut: '2027-06-15' } }]]);
});

it('offers a stay from today in the hotels’ time zone', async () => {
  vi.stubEnv('TZ', 'Asia/Tokyo');
  const { press } = await open();
  // Tokyo has June 2 already.
  vi.setSystemTime('2027-06-02T05:00:00Z');
  // The faked instant is 14:00 on June 2 in Tokyo but 23:00 on June 1 in Denver, so June 1 has to
  // be available and May 31 not. The station must be in the store before the calendar opens, since
  // today is worked out at that moment.
  const denver = { stationCode: 'DEN', locationDetails: { timeZoneCode: 'America/Denver' } };
  TestBed.inject(StoreService).primaryResourcesSubject.next({ allStations: { values: [denver] } } as never);
  await press('Dates');
  const days = ['05-31', '06-01'].map((day) => document.querySelector<HTMLButtonElement>(`[data-date="2027-${day}"] button`));
  expect(days.map((day) => !!day && day.ariaDisabled !== 'true' && !day.disabled)).toEqual([false, true]);
});

it('keeps the dialog open until each child has an age, and searches with those ages', async () => {
  // Seven adults are more than MAX_ADULTS, and the search expected at the end still has all seven.
  const { params, searched, press } = await open({ adultCount: 7, childrenAges: [4] });
  await press('Guests');
  await press('Increase children');
  const ages = () => [...document.querySelectorAll<HTMLSelectElement>('select')];
  expect(ages().map(({ value }) => value)).toEqual(['4', '-1']);
  await press('Done');
  document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', keyCode: 27 }));
  expect(searched).not.toHaveBeenCalled();
  // The selects exist just while the dialog is open, so this step would fail if Done or Escape had
  // closed it.
  ages()[1]!.value = '0';
  ages()[1]!.dispatchEvent(new Event('change'));
  await TestBed.inject(ApplicationRef).whenStable();
  await press('Done');
  expect(searched).toHaveBeenCalledExactlyOnceWith({ ...params, occupancy: { adultCount: 7, childrenAges: [4, 0] } });
});
