/*
 * Checks that the guests of a flight are shown without repetition: a badge or an offer that they
 * share appears once, while each guest who can upgrade gets a button. The helper builds a booking
 * from a list of bundle codes, replaces the trip and upgrade services with stubs, and reduces the
 * rendered page to headings, badges, offers and counts. Each row of the table compares that whole
 * summary.
 */
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TestAirline } from '../../../../testing/airline';
import { aboard, aBooking, aJourney, aSegment } from '../../../../testing/bookings';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import { recordEvents } from '../../../../testing/recorded-events';
import { TestFlags } from '../../../../testing/test-flags';
import { SegmentType } from '../../../core/model/flights/flight-status';
import { BrowserService } from '../../../platform/browser/browser-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { MANAGE_TRIP_PROVIDERS } from '../manage-trip-providers';
import { ManageTripService } from '../manage-trip-service';
import { BundleUpgradeService } from '../offers/upgrade/bundle-upgrade-service';
import { TRIP_PAGE_PROVIDERS } from '../trip-page-providers';
import { FlightGuests } from './flight-guests';

/** What the page shows for guests with these bundles. Those in `upgradable` can be upgraded. */
async function show(bundles: string[], upgradable = bundles, isAwaited = false) {
  // The bundles set both the seats on the segment and the number of guests below, so a bundle's
  // position in the list is its guest's number.
  const passengerSegment = aboard(...bundles.map((bundleCode) => ({ bundleCode })));
  const journeys = [aJourney({ segments: [aSegment({ segmentType: SegmentType.Normal, passengerSegment })] })];
  const booking = aBooking({ journeys, guests: bundles.map(() => ({})), breakdown: { balanceDue: 0 } });
  const manage = { trip: signal(aLoadedTrip({ booking })), canAddProgramNumber: () => false };
  // Reads the guest's number after the space in the passenger key: a key that ends in " 1" gets
  // the second bundle. The stub then offers an upgrade only if that bundle is in the upgradable
  // list.
  const passengerQualifies = (_: string, passengerKey: string) => {
    const currentBundle = bundles[Number(passengerKey.split(' ')[1])]!;
    return { available: upgradable.includes(currentBundle), currentBundle, bundleUpgrade: {} };
  };
  // For one token, the last provider wins, so the stubs have to stand after the providers of the
  // page.
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      new TestFlags().provider,
      recordEvents().provider,
      TRIP_PAGE_PROVIDERS,
      MANAGE_TRIP_PROVIDERS,
      { provide: ManageTripService, useValue: manage },
      {
        provide: BundleUpgradeService,
        useValue: { passengerQualifies, numberOfAvailableBundleUpgrades: () => 2, isAwaited: () => isAwaited },
      },
      { provide: BrowserService, useValue: {} },
      { provide: NotificationService, useValue: {} },
    ],
  });
  // The key has to match the journey that aJourney builds, or the component would find no guests
  // to show.
  const fixture = TestBed.createComponent(FlightGuests, { bindings: [inputBinding('journeyKey', () => 'journey')] });
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const all = (selector: string) => [...page.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
  // Each offer is cut down to the word after "sit in", the name of the better bundle. The heading
  // leaves out those inside a fold line, so that only the group's own heading counts.
  return {
    heading: all('h3:not(app-fold-line h3)'),
    badges: all('.badgeElement'),
    offers: all('shared-manage-trip-bundle-upgrade').map((text) => /sit in (\w+)/.exec(text)?.[1]),
    buttons: all('app-bundle-upgrade-button').length,
    seatButtons: all('button').filter((text) => text === 'Add Seat').length,
  };
}

// A row that gives only bundles lets everybody upgrade, because the upgradable list defaults to
// them. With EZU, BZU and BZUG, the badges differ and are shown for each guest, but the last two
// share the offer of Qirest, which makes two offers for three buttons. While upgrades are loading,
// neither offers nor seat buttons appear; with the best bundle, each guest gets a seat button
// instead.
it.each<[string, Parameters<typeof show>, Awaited<ReturnType<typeof show>>]>([
  ['one guest', [['EZU']], { heading: [], badges: ['Bundle: Qira'], offers: ['Qirer'], buttons: 1, seatButtons: 0 }],
  ['a family', [['EZU', 'EZU', 'EZU']], { heading: ['3 Guests'], badges: ['Bundle: Qira'], offers: ['Qirer'], buttons: 3, seatButtons: 0 }],
  [
    'guests with different bundles',
    [['EZU', 'BZU', 'BZUG']],
    {
      heading: ['3 Guests'],
      badges: ['Bundle: Qira', 'Bundle: Qirer', 'Bundle: Qirer'],
      offers: ['Qirer', 'Qirest'],
      buttons: 3,
      seatButtons: 0,
    },
  ],
  [
    'guests of whom one can be upgraded',
    [['EZU', 'AZU'], ['EZU']],
    { heading: ['2 Guests'], badges: ['Bundle: Qira', 'Bundle: Qirest'], offers: ['Qirer'], buttons: 1, seatButtons: 0 },
  ],
  [
    'guests who have the best bundle',
    [['AZU', 'AZU']],
    { heading: ['2 Guests'], badges: ['Bundle: Qirest'], offers: [], buttons: 0, seatButtons: 2 },
  ],
  [
    'guests whose upgrades are still loading',
    [['EZU', 'EZU'], [], true],
    { heading: ['2 Guests'], badges: ['Bundle: Qira'], offers: [], buttons: 0, seatButtons: 0 },
  ],
])('says once what guests share: %s', async (_, family, shown) => {
  // Comparing the whole object also proves what must be absent, such as a heading for a single
  // guest.
  expect(await show(...family)).toEqual(shown);
});
