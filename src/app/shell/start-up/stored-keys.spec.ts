/*
 * Stores something under each key in use, sends one event that ends something, such as a logout or
 * a dropped booking, and compares what is left with what was there before. The comparison is
 * exact, so a key removed by mistake fails the test just as a key left behind does. The table of
 * events runs twice, once as a browser and once as a phone. A last test empties the tab's storage
 * alone and checks what stays on the device.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { TestAirline } from '../../../testing/airline';
import { NewTrip } from '../../core/booking/new-trip';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { writeSession } from '../../platform/storage/session-storage';
import type { DeviceKey, SessionKey } from '../../platform/storage/storage-keys';
import { CACHE_PREFIX, MyTripsCacheKey, placeOf, STORED } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { MemberTraces } from './member-traces';

/**
 * The cache adds a name to its prefix, so this is one full key of that kind. It stands in for the
 * bare prefix when the keys are filled.
 */
const COPY_OF_TRIPS = CACHE_PREFIX + MyTripsCacheKey.MyTripsCache;

/** What travellers enter for a new trip. */
const ENTERED = [
  ...['selectedCompanions', 'tickedLapInfants', 'passengerForms', 'bookingContactForm', 'bookingPrimaryContact'],
  ...['guestsBeforeChange', 'savedForTrip', 'appliedPromoCode', 'codeBeforeLogin', 'appliedRewards', 'searchDraft', 'formerGuests'],
  'pressedPlaces',
  'returnSwitchesOff',
];
/**
 * A tab that turns out to be a copy loses these too, with a few more. Three of them are also in
 * `ENTERED`, because the end of a trip removes them as well.
 */
const SESSION = [
  'tavroSession',
  'hasBookingInState',
  'recordLocatorInState',
  'travelAgentNumber',
  'walletCard',
  'planCard',
  'extrasLeft',
  'codeOfBookedTrip',
  'codeBeforeLogin',
  'pressedPlaces',
  'returnSwitchesOff',
];
/** Opens or describes a booked trip, or tells something about the member. */
const TRIPS = [
  ...[COPY_OF_TRIPS, 'previousRoute', 'lastNames', 'checkInTrip', 'adjustJourneyConfig', 'overcapacityConfig', 'wifiBookingLookup'],
  ...['tcCancelData', 'tcCarOfChange', 'CHECKOUT_OFFER', 'gladly-ai-search:state'],
];
/** Says that a login's end still has something to remove. */
const MARK = 'hasMemberTraces';
/** Tells where the member wants to fly, or what they have just bought. */
const PLANS = [
  ...['pastSearches', 'recentSearches', 'availabilityRequest', 'OUTBOUND_FLIGHT', 'OUTBOUND_AGREED_FARE'],
  ...['SELECTED_EXPEDIA_HOTEL', 'tcOrderTrip', 'committedTrip'],
];

/** What the next person finds in a browser whose tab a traveller has closed without logging out. */
const OUTLIVES_TAB = [
  ...[
    'pastSearches',
    'recentSearches',
    'externalReferral',
    'lastMember',
    'CHECKOUT_OFFER',
    'nextTripCache',
    'previousRoute',
    'previousUrl',
  ],
  ...['adjustJourneyTotal', 'SellWifi', 'appReviewPrompt', 'installed', 'primaryResources', 'feature_flag_id', 'gbStickyBuckets__'],
  ...['skinnyBanner', 'lastOnline', 'notificationPrompted'],
];

/**
 * Looked up at each call, because each test sets up its own injector. The events below are
 * functions for the same reason: nothing may be injected while the table is built.
 */
const store = () => TestBed.inject(StoreService);

/** What each event removes. Everything else stays. */
const REMOVED: [event: string, happens: () => unknown, removed: string[]][] = [
  ['the app finds nobody signed in', () => store().authenticatedSubject.next(false), ['scAcknowledgeData', 'nextTripCache']],
  ['a login is refused', () => store().onLogOutSubject.next('refused'), [...TRIPS, ...ENTERED, MARK]],
  [
    'a member logs out',
    () => store().onLogOutSubject.next(),
    [...TRIPS, ...ENTERED, ...PLANS, MARK, 'tripBeingChosen', 'flexibleDates', 'loginReturn', 'boardingPassCache', 'lastMember'],
  ],
  ['somebody else signs in', () => store().customerNumberSubject.next('noah'), [...TRIPS, ...ENTERED, ...PLANS]],
  ['the session ends', () => store().tokenExpiredSubject.next(), SESSION],
  ['the booking is dropped', () => store().bookingResetSubject.next(null), ['bookingExpiration']],
  ['a new trip ends', () => TestBed.inject(NewTrip).end(), ENTERED],
  [
    'the tab turns out to be a copy',
    () => TestBed.inject(SessionService).leaveCopiedSession(),
    [
      ...[...SESSION, 'SELECTED_EXPEDIA_HOTEL', 'pendingCommit', 'earlierCommits'],
      ...['bookingExpiration', 'sessionExtensionTimer', 'hotelSessionTimer'],
    ],
  ],
];

/**
 * Waits 50 ms of real time, so that pending promises and short timers can finish before storage is
 * read.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 50));

/** Stores something under every key. */
function fill() {
  // Keys marked as unused get no value, so they can't show up as left over or removed.
  const keys = Object.keys(STORED).filter((key) => placeOf(key) !== 'unused');
  // The bare prefix is an entry in `STORED`, but the lists above expect the full key of the trips'
  // copy.
  for (const key of keys.map((each) => (each === CACHE_PREFIX ? COPY_OF_TRIPS : each))) {
    // A place that starts with "session" means the tab's storage, and any other place goes through
    // the device's storage. An empty list is enough, since only the key counts. The last member
    // needs a real name, one that differs from the "noah" who signs in later as somebody else.
    if (placeOf(key)!.startsWith('session')) writeSession(key as SessionKey, []);
    else TestBed.inject(StorageService).setItem(key as DeviceKey, key === 'lastMember' ? 'maya' : []);
  }
}

/** The keys under which anything is left, on the device or in the tab. */
const left = () => [...Object.keys(localStorage).map((key) => key.replace('CapacitorStorage.', '')), ...Object.keys(sessionStorage)];

describe.each([
  ['a browser', false],
  ['a phone', true],
])('in %s', (_, isPhone) => {
  beforeEach(() => {
    // Set before the test creates its services, so that they see the right platform from the
    // start.
    vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(isPhone);
    // Another tab holds the lock.
    const request = (_name: string, _options: object, callback: (lock: null) => unknown) => Promise.resolve(callback(null));
    // Has to be configurable, or the property couldn't be deleted after the test.
    Object.defineProperty(navigator, 'locks', { configurable: true, value: { request } });
  });
  afterEach(() => {
    Reflect.deleteProperty(navigator, 'locks');
    vi.restoreAllMocks();
  });

  it.each(REMOVED)('removes what must go when %s, and nothing else', async (_event, happens, removed) => {
    TestBed.configureTestingModule({ providers: [new TestAirline().providers, provideRouter([])] });
    // Follows the events before the first one is sent. The session service is only created here,
    // and its instance isn't used.
    TestBed.inject(MemberTraces).follow();
    TestBed.inject(SessionService);
    // Lets the work that begins with the services finish first, so that it doesn't overlap with
    // the filling.
    await settled();
    fill();
    await settled();
    // Read from storage instead of taken from `STORED`, so that only keys that really arrived
    // count as removed later.
    const before = left();
    await happens();
    await settled();
    const after = left();
    // A key held both on the device and in the tab appears twice in `before`, hence the set, and
    // counts as removed only once it is gone from both. The expected list isn't reduced in this
    // way, so a key named twice in one row of `REMOVED` would fail. For a dropped booking, the
    // difference must be exactly `bookingExpiration`.
    expect([...new Set(before)].filter((key) => !after.includes(key)).sort()).toEqual([...removed].sort());
  });
});

it('keeps in a browser’s tab whatever belongs to the traveller’s trips, so that closing it is enough', async () => {
  fill();
  await settled();
  // Has the effect of closing the tab: session storage goes, local storage stays.
  sessionStorage.clear();
  expect(left().sort()).toEqual([...OUTLIVES_TAB].sort());
});
