import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { TestAirline } from '../../../../testing/airline';
import { aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { recordEvents } from '../../../../testing/recorded-events';
import { TestFlags } from '../../../../testing/test-flags';
import { keepTickedCompanions } from '../../../core/guests/ticked-companions';
import type { Booking } from '../../../core/model/booking/booking';
import { StoreService } from '../../../core/state/store-service';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { providePlatform } from '../../../platform/provide-platform';
import { DialogService } from '../../../ui/modal/dialog-service';
import { SearchRecord } from '../../results/availability/search-record';
import { FlexibleSearchService } from '../flexible/flexible-search-service';
import { ModifySearchContainer } from './modify-search-container';
import type { ModifySearchData } from './modify-search-modal';

const search = {
  origin: 'BOS',
  destination: 'SAN',
  beginDate: '2099-03-05',
  endDate: null,
  passengers: { types: [{ type: 'ADT', count: 2 }] },
};

async function start(dynamicNav: unknown, booking?: Booking, dataSource = booking ? 'booking' : 'availability') {
  const [sendClickEvent, modified] = [vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      ...new TestAirline().providers,
      ...providePlatform(),
      recordEvents().provider,
      new TestFlags({ 'dynamic-nav': dynamicNav }).provider,
      provideIonicAngular({ animated: false }),
      { provide: NotificationService, useValue: {} },
      { provide: AnalyticsService, useValue: { sendClickEvent, sendModalViewEvent: () => {} } },
    ],
  });
  const fixture = TestBed.createComponent(ModifySearchContainer, {
    bindings: [inputBinding('dataSource', () => dataSource), outputBinding('modifyClick', modified)],
  });
  const line = () => (fixture.nativeElement as HTMLElement).querySelector('button');
  await fixture.whenStable();
  expect(line()).toBeNull();
  TestBed.inject(SearchRecord).begin(search);
  const fareCalendar = TestBed.inject(FlexibleSearchService);
  fareCalendar.setupParametersFromAvailabilityRequest(search);
  fareCalendar.selectDate('2099-03-04', true);
  if (booking) TestBed.inject(StoreService).bookingSubject.next(booking);
  await fixture.whenStable();
  line()!.click();
  return { sendClickEvent, modified };
}

it('opens the search form over the page, and reports when it is closed without a search', async () => {
  const { sendClickEvent, modified } = await start(1);
  const close = await vi.waitFor(() => {
    const button = document.querySelector<HTMLElement>('[aria-label="Close modify search"]');
    expect(button).not.toBeNull();
    return button!;
  });
  expect(sendClickEvent).toHaveBeenCalledExactlyOnceWith('modify_search_open', '');
  close.click();
  expect(sendClickEvent).toHaveBeenCalledWith('modify_search_close', 'x_button');
  expect(modified).not.toHaveBeenCalled();
});

it.each([
  {
    day: '2099-03-05',
    guests: ['ADT', 'CHD'],
    types: ['ADT'],
    why: 'the search that led to the trip, however the airline lists the guests',
  },
  {
    day: '2099-03-06',
    guests: ['ADT', 'CHD'],
    types: ['ADT', 'CHD'],
    why: "the trip itself, if a travel agency's link was for other days",
  },
  { day: '2099-03-05', guests: ['CHD'], types: ['CHD'], why: 'the trip itself, if the link was for another number of guests' },
])('opens the form with $why', async ({ day, guests, types }) => {
  const leg = aLeg({ designator: { origin: 'BOS', destination: 'SAN', departure: `${day}T08:00:00`, arrival: `${day}T11:00:00` } });
  const booking = aBooking({
    journeys: [aJourney({ segments: [aSegment({ legs: [leg] })] })],
    guests: guests.map((passengerTypeCode) => ({ passengerTypeCode })),
  });
  await start(1, booking);
  const open = vi.spyOn(TestBed.inject(DialogService), 'open');
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
  const { initialRequest } = open.mock.lastCall![1]!.data as ModifySearchData;
  expect(initialRequest.beginDate).toBe(day);
  expect(initialRequest.passengers.types.map(({ type }) => type)).toEqual(types);
});

it('opens the form with the companions counted by their ages on the day chosen in the fare calendar', async () => {
  keepTickedCompanions(['1990-06-21', '2086-03-05'].map((birthdate, id) => ({ id: `${id}`, birthdate })));
  await start(1, undefined, 'flexDates');
  const open = vi.spyOn(TestBed.inject(DialogService), 'open');
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
  const { initialRequest } = open.mock.lastCall![1]!.data as ModifySearchData;
  expect(initialRequest.passengers.types.map(({ type }) => type)).toEqual(['ADC', 'CHD']);
});

it.each([true, 0, null])('leaves the search to the page when the feature has the value %s', async (value) => {
  expect((await start(value)).modified).toHaveBeenCalledOnce();
});
