/*
 * Plays bundle upgrades through against a TestAirline, from the offer on the page to the changed
 * booking. GuestsPlace stands for the trip's page and shows only the first guest of the first
 * journey. Most tests begin with open(), which signs in, loads the trip and opens the dialog; they
 * then press its button and check the page, the notifications and what reached the airline. The
 * test of slow loading does its own setup, because the delay has to be in place before the page
 * exists.
 */
import { ApplicationRef, ChangeDetectionStrategy, Component, computed, effect, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../../../testing/airline';
import { shownText } from '../../../../../testing/shown-text';
import { signIn } from '../../../../../testing/sign-in';
import { TestFlags } from '../../../../../testing/test-flags';
import { BookingDataService } from '../../../../core/booking/booking-data-service';
import { LoyaltyBenefitsService } from '../../../../loyalty/loyalty-benefits-service';
import { BrowserService } from '../../../../platform/browser/browser-service';
import { NotificationService } from '../../../../platform/notifications/notification-service';
import { getPassengerJourneySeats } from '../../guest/guest-seats';
import { SeatsInfo } from '../../guest/seats-info';
import { SeatsOnMap } from '../../guest/seats-on-map';
import { MANAGE_TRIP_PROVIDERS } from '../../manage-trip-providers';
import { ManageTripService } from '../../manage-trip-service';
import { TRIP_PAGE_PROVIDERS } from '../../trip-page-providers';
import { BundleUpgradeButton } from './bundle-upgrade-button';
import { BundleUpgradeCard } from './bundle-upgrade-card';
import { BundleUpgradeService } from './bundle-upgrade-service';

/** The first guest's part of the trip's page. */
@Component({
  imports: [BundleUpgradeButton, BundleUpgradeCard, SeatsInfo],
  providers: [TRIP_PAGE_PROVIDERS, MANAGE_TRIP_PROVIDERS],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <b>{{ guest()?.value?.bundleCode }}</b>
    <shared-manage-trip-seats-info canEdit [seats]="seats()" />
    @if (info(); as info) {
      <shared-manage-trip-bundle-upgrade
        [currentBundle]="info.currentBundle"
        [numberOfUpgrades]="upgrades.numberOfAvailableBundleUpgrades()"
      />
      <app-bundle-upgrade-button [currentBundle]="info.currentBundle" [bundleUpgradeInfo]="info" />
    }
  `,
})
class GuestsPlace {
  /**
   * Public because the tests call initialize() on it from outside the component.
   */
  readonly manage = inject(ManageTripService);
  protected readonly upgrades = inject(BundleUpgradeService);
  private readonly onMap = inject(SeatsOnMap).properties;
  /**
   * This journey and its first segment's first guest decide everything that the page shows, so a
   * test that upgrades somebody else wouldn't see a change here.
   */
  private readonly journey = computed(() => this.manage.trip()?.booking.journeys[0]);
  protected readonly guest = computed(() => this.journey()?.segments[0]?.passengerSegment[0]);
  /**
   * The default values let the destructuring work before the trip is loaded. Without a trip or a
   * guest the list of seats is empty.
   */
  protected readonly seats = computed(() => {
    const [trip, { journeyKey = '' } = {}, guest] = [this.manage.trip(), this.journey(), this.guest()];
    return trip && guest ? getPassengerJourneySeats(trip.booking, guest.value.passengerKey, journeyKey, this.onMap()) : [];
  });
  /**
   * Builds the dialog's data the way a page has to: the place of the upgrade, joined with the
   * bundle and the benefit that the service found.
   */
  protected readonly info = computed(() => {
    const { journeyKey = '', designator } = this.journey() ?? {};
    const passengerKey = this.guest()?.value.passengerKey ?? '';
    const qualified = this.upgrades.passengerQualifies(journeyKey, passengerKey);
    const place = {
      journeyKey,
      passengerKey,
      recordLocator: this.manage.trip()?.recordLocator ?? '',
      passengerName: 'Hana Sato',
      destination: designator?.destination ?? '',
    };
    // False when the guest doesn't qualify, which removes the card and the button from the page.
    // That is how the tests see that an upgrade is used up.
    return qualified.available && { ...place, ...qualified };
  });
}

/**
 * Resolves once the dialog for Qirer is open, so a test can press its button right away. The
 * trip's first guest therefore has to be one who can move up to Qirer.
 */
async function open({ recordLocator = 'FAMILY', lastName = 'Sato', email = 'hana@tavro.example' } = {}) {
  const airline = new TestAirline();
  // The toast's id is what the dialog later has to hand to dismiss, so the last test expects
  // exactly this 1.
  const [showNotification, dismiss] = [vi.fn(() => Promise.resolve({ toastId: 1 })), vi.fn()];
  const fakes = [
    { provide: NotificationService, useValue: { showNotification, dismiss } },
    { provide: BrowserService, useValue: {} },
  ];
  TestBed.configureTestingModule({ providers: [airline.providers, fakes, new TestFlags().provider] });
  await signIn(airline, email);
  // Read only to build the operation's path below. The first benefit is the right one, because
  // passengerQualifies() also hands out the first that the member holds.
  const { bundleUpgrades } = await firstValueFrom(TestBed.inject(LoyaltyBenefitsService).getBundleUpgrades());
  const fixture = TestBed.createComponent(GuestsPlace);
  fixture.componentInstance.manage.initialize({ recordLocator, lastName, isOffline: false, fallbackRoute: '' }).subscribe();
  const page = fixture.nativeElement as HTMLElement;
  // Searches the whole document, because the dialog is drawn outside the page's element. It takes
  // the first button whose text contains the name and throws if there is none, so callers wait
  // until the button is shown.
  const press = (name: string) => [...document.querySelectorAll('button')].find(({ textContent }) => textContent.includes(name))!.click();
  const dialog = () => document.querySelector('shared-manage-trip-bundle-upgrade-modal');
  // EZU shows that the trip is loaded, and the card that the upgrades are too. Only then is there
  // a button to press.
  await vi.waitFor(() => expect(shownText(page)).toMatch(/^EZU .*Way to go! You have \d+ bundle upgrades? you can use now\./));
  press('Upgrade');
  await vi.waitFor(() => expect(dialog()?.textContent).toContain('Qirer awaits'));
  return { airline, page, press, dialog, showNotification, dismiss, operation: `bundle-upgrades/${bundleUpgrades![0]!.benefitId}/redeem` };
}

it('waits a second at most for upgrades that load slowly', async () => {
  const airline = new TestAirline();
  const fakes = [NotificationService, BrowserService].map((provide) => ({ provide, useValue: {} }));
  TestBed.configureTestingModule({ providers: [airline.providers, fakes, new TestFlags().provider] });
  await signIn(airline, 'hana@tavro.example');
  // Two seconds is longer than the one second that the service lets the page wait, so the waiting
  // ends before the upgrades arrive.
  await airline.trouble({ operation: 'loyaltyBundleUpgradeAvailability', late: 2000 });
  const fixture = TestBed.createComponent(GuestsPlace);
  const upgrades = TestBed.inject(BundleUpgradeService);
  const { manage } = fixture.componentInstance;
  // One entry for each run of the effect below, so the same state can appear several times in a
  // row.
  const states: string[] = [];
  const isFound = () => upgrades.numberOfAvailableBundleUpgrades() > 0;
  TestBed.runInInjectionContext(() =>
    effect(() => {
      // Nothing is recorded before the trip is loaded. An upgrade that was found counts first,
      // whatever isAwaited says.
      if (manage.trip()) states.push(isFound() ? 'found' : upgrades.isAwaited() ? 'awaited' : 'not awaited');
    }),
  );
  manage.initialize({ recordLocator: 'FAMILY', lastName: 'Sato', isOffline: false, fallbackRoute: '' }).subscribe();
  await vi.waitFor(() => expect(isFound()).toBe(true), 20_000);
  // The signal can already be true while the effect that records it has yet to run. This lets it
  // run before the comparison.
  await fixture.whenStable();
  // A Set drops the repeats and keeps the order in which the states first appeared.
  expect([...new Set(states)]).toEqual(['awaited', 'not awaited', 'found']);
});

it('shows a redeemed upgrade on the page and in the airline’s booking', async () => {
  const { airline, page, press, dialog, showNotification, operation } = await open();
  press('Redeem Upgrade');
  // The second press comes before the dialog is drawn again, so it tests the guard in redeem().
  // The single call counted below shows that it held.
  press('Redeem Upgrade');
  // An exact match: the new bundle is there, and the card and the button are gone.
  await vi.waitFor(() => expect(shownText(page)).toBe('BZUG'));
  expect(dialog()).toBeNull();
  const text = 'Hana Sato has been upgraded on this flight to Miami (MIA). Enjoy!';
  expect(showNotification).toHaveBeenCalledExactlyOnceWith(text, { type: 'success' });
  expect(await airline.calls(operation)).toHaveLength(1);
  // Reads the booking from the airline again, because the page alone wouldn't prove that the
  // change was saved.
  const record = await firstValueFrom(TestBed.inject(BookingDataService).readCommitted({ recordLocator: 'FAMILY', lastName: 'Sato' }));
  // One list for each journey, with the bundle of each guest on its first segment. Only the first
  // guest of the first journey may differ from EZU.
  const bundles = record.journeys.map(({ segments }) => segments[0]!.passengerSegment.map(({ value }) => value.bundleCode));
  expect(bundles).toEqual([
    ['BZUG', 'EZU', 'EZU'],
    ['EZU', 'EZU', 'EZU'],
  ]);
});

it('says what the guest gives up, and afterwards which seat the bundle includes', async () => {
  const { page, press, dialog } = await open({ recordLocator: 'LOADED', lastName: 'Whitfield', email: 'grace@tavro.example' });
  expect(dialog()!.textContent).toContain("After the upgrade, this flight can't be changed for any guest.");
  expect(dialog()!.textContent).toContain("The bag that you've paid for isn't refunded.");
  press('Redeem Upgrade');
  // The bundle changes but the seat doesn't: the guest keeps a standard seat, such as 12A, and is
  // told to choose the better one.
  const seat = /^BZUG \d+\w - Standard Seat Your bundle includes an Extra Legroom seat\. Choose it under Edit\./;
  await vi.waitFor(() => expect(shownText(page)).toMatch(seat));
});

it('reloads the trip when it is unknown whether the upgrade was redeemed', async () => {
  const { airline, page, press, dialog, showNotification, operation } = await open();
  // The upgrade is carried out but its answer gets lost, so the dialog can't know the outcome.
  await airline.trouble({ operation, lost: true });
  press('Redeem Upgrade');
  // Only the reload can bring this to the page, since the dialog never heard of a success.
  await vi.waitFor(() => expect(shownText(page)).toBe('BZUG'));
  const text = "We couldn't confirm your change yet. Please check your trip before you try again.";
  expect(showNotification).toHaveBeenCalledExactlyOnceWith(text, { type: 'warning' });
  expect(dialog()).toBeNull();
});

// The first code is the one with its own text about seats, and the second stands for refusals that
// get the general text.
it.each([
  ['B21', 'We cannot not upgrade your bundle at this time because we were not able to find an upgraded seat.'],
  ['BE2', 'Could not upgrade your bundle at this time. Please try again later.'],
])('when the upgrade is refused with %s, keeps the dialog open, and the message until the next attempt', async (code, text) => {
  const { airline, press, dialog, showNotification, dismiss, operation } = await open();
  await airline.trouble({ operation, code });
  press('Redeem Upgrade');
  await vi.waitFor(() => expect(showNotification).toHaveBeenCalledExactlyOnceWith(text, { type: 'error' }));
  expect(dialog()).not.toBeNull();
  // The message has to remain while the member decides what to do. Only another attempt takes it
  // away.
  expect(dismiss).not.toHaveBeenCalled();
  // Until the dialog is drawn again, its button is still busy.
  await TestBed.inject(ApplicationRef).whenStable();
  // The new attempt closes the old message before it sends anything, which is the call to dismiss
  // expected here.
  press('Redeem Upgrade');
  await vi.waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith({ toastId: 1 }));
});
