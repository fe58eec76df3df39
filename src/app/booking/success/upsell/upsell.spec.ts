/*
 * Tests the offers made after a booking, from the plain functions up to the card and the services.
 * The bag rules run directly on small bookings built by two helpers. The card is rendered with
 * both services stubbed to find nothing, so that its general list appears. The sale of a bag runs
 * against a simulated airline whose clock is moved, and the upgrade lookup runs against a stubbed
 * benefits service, with one changed fact in most cases.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, throwError } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { aboard, aBooking, aJourney, aSegment } from '../../../../testing/bookings';
import { offersOf } from '../../../../testing/extras';
import { signIn } from '../../../../testing/sign-in';
import { BookingDataService } from '../../../core/booking/booking-data-service';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import { OPEN_TRIP } from '../../../core/navigation/open-trip';
import { StoreService } from '../../../core/state/store-service';
import { LoyaltyBenefitsService } from '../../../loyalty/loyalty-benefits-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import type { BagOffer } from './bag-offer';
import { bagOfferFor, shouldOfferMoreBags } from './bag-offer';
import { BundleUpsellService } from './bundle-upsell-service';
import { UpsellCard } from './upsell-card';
import { UpsellService } from './upsell-service';

/**
 * Builds a trip with one journey of one segment. Each argument describes one guest aboard, so the
 * number of arguments is also the number of passengers: tripWith({}, {}) has two guests without
 * bags.
 */
const tripWith = (...guests: Parameters<typeof aboard>) =>
  aBooking({ guests: guests.map(() => ({})), journeys: [aJourney({ segments: [aSegment({ passengerSegment: aboard(...guests) })] })] });
/**
 * The code doubles as the key of each sold bag, which keeps these apart from the keys of bags on
 * offer, which start with 'new'.
 */
const bags = (...codes: string[]) => ({ ssrs: codes.map((ssrCode) => ({ ssrCode, ssrKey: ssrCode })) });

// Three bags are still below the limit of four, and the fourth reaches it. The round trip fails on
// its second journey, whatever its guest has. Without a journey there is no passenger count to
// equal 1, so the answer is false and nothing throws.
it.each([
  ['one guest without bags', tripWith({}), true],
  ['one guest with three', tripWith(bags('COB', 'CB1', 'CB2')), true],
  ['one guest with all four', tripWith(bags('COB', 'CB1', 'CB2', 'CB3')), false],
  ['two guests', tripWith({}, {}), false],
  ['a round trip', { ...tripWith({}), journeys: [...tripWith({}).journeys, aJourney()] }, false],
  ['no journey', aBooking({ journeys: [] }), false],
])('offers another bag to %s: %s', (_, booking, expected) => expect(shouldOfferMoreBags(booking)).toBe(expected));

it.each([
  [[], 45, SsrCode.CarryOn, 'Save up to $30 per carry-on bag by adding it now.'],
  [['CB1'], 90, SsrCode.CarryOn, 'Add your carry-on bag now.'],
  [['COB'], 34.5, SsrCode.CheckedBag1, 'Add a checked bag now to save $40.50. Prices go up at the airport.'],
  [['COB', 'CB1', 'CB2'], 75, SsrCode.CheckedBag3, 'Add a checked bag now. Prices go up at the airport.'],
])('offers a guest with %j another bag for $%d: %s', (codes, price, wanted, body) => {
  const booking = tripWith(bags(...codes));
  expect(bagOfferFor(booking, offersOf(wanted, price))).toMatchObject({ price, body, ssrKey: `new ${wanted} guest 0 out` });
  // Here only PETC is on sale, so the search for the wanted bag finds no price and the offer is
  // null.
  expect(bagOfferFor(booking, offersOf('PETC', price))).toBeNull();
});

// In the first case the second guest has no bags, so both lines appear. In the second everyone has
// a carry-on, but neither guest has all the checked bags, so only that line remains.
it.each([
  ['one guest lacks a carry-on', tripWith(bags('COB'), {}), ['Add a carry-on', 'Add checked bags']],
  ['all guests have a carry-on', tripWith(bags('COB'), bags('COB', 'CB1')), ['Add checked bags']],
])('names the bags that can still be added when %s', async (_, booking, names) => {
  // With null from both services the card ends up with { bag: null }, the one state in which the
  // list is drawn.
  const providers = [
    { provide: BundleUpsellService, useValue: { getUpgradeBundleCode: () => of(null) } },
    { provide: UpsellService, useValue: { getBagOffer: () => of(null) } },
  ];
  TestBed.configureTestingModule({ providers });
  const fixture = TestBed.createComponent(UpsellCard, {
    bindings: [inputBinding('recordLocator', () => 'K7QM2X'), inputBinding('booking', () => booking)],
  });
  // The card's search starts from an effect and not during creation, so the list exists only once
  // the fixture has settled.
  await fixture.whenStable();
  const items = [...(fixture.nativeElement as HTMLElement).querySelectorAll('li')].map(({ textContent }) => textContent.trim());
  expect(items).toEqual([...names, 'Upgrade your seat', 'And more!']);
});

it('sells no bag for a flight that was canceled while the confirmation was open, but opens the trip', async () => {
  const airline = new TestAirline();
  const [openTrip, showNotification] = [vi.fn(() => Promise.resolve(true)), vi.fn<NotificationService['showNotification']>()];
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      { provide: OPEN_TRIP, useValue: openTrip },
      { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
    ],
  });
  // Creates the demo trips at today's time. The airline cancels this flight a day before it leaves.
  const recordLocator = await airline.copyTrip('GROUND', 'Walker');
  // 86,400,000 milliseconds are one day. The booking is read at this earlier time, before the
  // airline cancels the flight, and so becomes the outdated copy that a confirmation page would
  // still hold.
  await airline.setClock(Date.now() - 86_400_000);
  await signIn(airline);
  const request = { recordLocator, lastName: 'Walker' };
  const booking = await firstValueFrom(TestBed.inject(BookingDataService).readCommitted(request));
  // Back at the present the flight is canceled. addBag compares the old copy with the trip as it
  // is now, finds news and returns before it reaches the sale.
  await airline.setClock(Date.now());
  await signIn(airline);
  // The cast is enough because addBag reads nothing but ssrKey from the offer.
  await firstValueFrom(TestBed.inject(UpsellService).addBag(booking, { ssrKey: 'bag' } as BagOffer));
  expect(showNotification.mock.calls.map(([text]) => text)).toEqual([expect.stringMatching(/won't leave\.$/)]);
  expect(openTrip).toHaveBeenCalledExactlyOnceWith(request);
  expect(await airline.calls('addSsrs')).toEqual([]);
});

/**
 * Nested as the service reads it: journey, then guest, then that guest's bundles.
 */
const info = (upgrade: string) => ({ journey: { 'guest 0': { current_bundle: 'EZU', bundle_upgrade: upgrade } } });

// The details may arrive as an object or as JSON text. Only the first entry counts: in the case
// with guests b and c, the upgrades of c and of 'guest 0' come later and are ignored.
it.each([
  ['a fitting upgrade', {}, 'BZU'],
  ['an upgrade in JSON', { passengerBundleInfo: JSON.stringify(info('AZU')) }, 'AZU'],
  ['invalid JSON', { passengerBundleInfo: '{' }, null],
  [
    'none for the first guest',
    { passengerBundleInfo: { a: { b: { bundle_upgrade: '' }, c: { bundle_upgrade: 'EZU' } }, ...info('BZU') } },
    null,
  ],
  ['an error code', { errorCode: 'MT8' }, null],
  ['no upgrades left', { held: [] }, null],
  ['a signed-out traveller', { authenticated: false }, null],
  ['the best bundle already', { bundleCode: 'AZU' }, null],
  ['a failing service', { fails: true }, null],
])('finds the bundle upgrade of a trip with %s', async (_, facts: Record<string, unknown>, expected) => {
  // Facts that a case leaves out get values that lead to an upgrade. Whatever is not named here
  // remains in answer, which is spread last into the availability and so replaces the default BZU
  // details or adds an error code.
  const { held = [{ benefitId: '1' }], authenticated = true, bundleCode = 'EZU', fails, ...answer } = facts;
  const availability = { passengerBundleInfo: info('BZU'), ...answer };
  const benefits = {
    getBundleUpgrades: () => (fails ? throwError(() => new Error('503')) : of({ bundleUpgrades: held })),
    getLoyaltyBundleUpgradeAvailability: () => of({ data: { loyaltyBundleUpgradeAvailability: availability } }),
  };
  TestBed.configureTestingModule({ providers: [{ provide: LoyaltyBenefitsService, useValue: benefits }] });
  // Must be set before the lookup is subscribed to, since the service reads the sign-in state at
  // that moment.
  TestBed.inject(StoreService).authenticatedSubject.next(authenticated as boolean);
  const booking = tripWith({ bundleCode: bundleCode as string });
  expect(await firstValueFrom(TestBed.inject(BundleUpsellService).getUpgradeBundleCode('K7QM2X', booking))).toBe(expected);
});
