import type { Provider } from '@angular/core';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { EMPTY, firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { commitTrip, pollQuickly } from '../../../testing/commit-trip';
import { leaveFor } from '../../../testing/lost-network';
import { nameGuests } from '../../../testing/name-guests';
import { recordEvents } from '../../../testing/recorded-events';
import { sellTrip } from '../../../testing/sell-trip';
import { shownText, textWithPrices } from '../../../testing/shown-text';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { IdentityTokens } from '../../core/api/identity-tokens';
import { PassengerService } from '../../core/guests/passenger-service';
import { FeatureFlag } from '../../core/model/feature-flag';
import { getSsrs } from '../../core/requests/booked-ssrs';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NetworkService } from '../../platform/network/network-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import type { CarRentalOffer } from '../../travel-commerce/cars/car-offers';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { ExtrasPage } from './extras-page';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class OtherPage {}

const [bookingTab, modify] = ['/tabs/booking/extras', '/tabs/my-trips/trip/modify/extras'] as const;
const NOT_SAVED = 'An error occurred while adding your extras. Please try again later.';

/** Two named guests with a flight in their booking. */
async function start({ isSignedIn = false, member = 'maya', providers = [] as Provider[] } = {}) {
  const airline = new TestAirline();
  pollQuickly(airline);
  const told: string[] = [];
  const tell = (text: string) => Promise.resolve(told.push(text));
  const events = recordEvents();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      events.provider,
      new TestFlags({ [FeatureFlag.HotelsMain]: true }).provider,
      provideIonicAngular({ mode: 'ios', useSetInputAPI: true, animated: false }),
      provideRouter([
        ...[bookingTab, modify].map((path) => ({ path: path.slice(1), component: ExtrasPage })),
        { path: '**', component: OtherPage },
      ]),
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn(), sendModalViewEvent: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell, dismiss: () => undefined } },
      ...providers,
    ],
  });
  if (isSignedIn) await signIn(airline, `${member}@tavro.example`);
  await sellTrip({ fits: ({ segments }) => segments.length === 1 });
  await nameGuests();
  const [store, router] = [TestBed.inject(StoreService), TestBed.inject(Router)];
  const due = () => store.snapshot().booking!.breakdown!.balanceDue;
  const harness = await RouterTestingHarness.create();
  const page = () => harness.routeNativeElement!;
  const open = async (url: string) => {
    await harness.navigateByUrl(url);
    page().dispatchEvent(new CustomEvent('ionViewWillEnter'));
    await vi.waitFor(() => expect(page().querySelector('[role=progressbar]')).toBeNull());
  };
  const find = (name: string) => [...page().querySelectorAll('button')].find((button) => shownText(button) === name);
  const press = async (name: string) => {
    (await vi.waitUntil(() => find(name))).click();
    await harness.fixture.whenStable();
  };
  const text = () => textWithPrices(page());
  const booked = (ssrCodes: string[]) =>
    getSsrs(store.snapshot().booking, { ssrCodes })
      .map(({ ssrCode }) => ssrCode)
      .sort()
      .join(' ');
  /** The extras on the booking, one code for each guest who has it. */
  const extras = () => booked(['PETC', 'TQBY', 'OFOP']);
  const perks = () => booked(['WIFI', 'PRTY']);
  const writes = async () => (await airline.calls()).map(({ operation }) => operation).filter((name) => /^(add|remove)Ssrs$/.test(name));
  return { airline, store, router, told, events, due, page, open, find, press, text, extras, perks, writes };
}

it('charges the total shown after extras were added, removed and added again', async () => {
  const { open, press, text, extras, due, router, writes, events } = await start();
  const flights = due();
  await open(bookingTab);
  expect(text()).toContain(`Trip Total · 2 Guests $${flights.toFixed(2)} Extras Total $0 Continue to Checkout`);
  await press('Make Fully Refundable');
  await press('Add TavroBy');
  await press('Travel With Your Pet');
  const [, trip, added] = /Guests \$([\d,.]+) Extras Total \+\$([\d.]+)/.exec(text())!;
  await press('Continue to Checkout');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/payment'));
  expect(extras()).toBe('OFOP OFOP PETC TQBY TQBY');
  expect(due()).toBe(Number(trip!.replace(',', '')));
  expect(due() - flights).toBeCloseTo(Number(added));
  const [event] = events.ecommerce();
  expect([event!.event, event!.items.map(({ item_id: id }) => id)]).toEqual(['add_to_cart', ['pet', 'OFOP', 'priority_boarding']]);

  await open(bookingTab);
  expect(text()).toContain(`Guests $${trip} Extras Total +$${added} `);
  for (let pressed = 0; pressed < 3; pressed++) await press('Remove From Booking');
  await press('Add TavroBy');
  expect(text()).toContain(`Guests $${(flights + 30).toFixed(2)} Extras Total +$30 `);
  await press('Continue to Checkout');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/payment'));
  expect([extras(), due() - flights]).toEqual(['TQBY TQBY', 30]);
  expect(await writes()).toEqual(['addSsrs', 'removeSsrs']);
});

it('says what is lost if the traveller goes on without saving, because cars and hotels stay', async () => {
  const { open, press, page, told } = await start();
  await open(bookingTab);
  await press('Add TavroBy');
  leaveFor(page(), '/tabs/booking/payment');
  expect(told).toEqual([expect.stringContaining('such as pets or priority boarding')]);
});

it('saves the chosen extras before the login', async () => {
  const loginUser = vi.fn<IdentityTokens['loginUser']>(() => EMPTY);
  const { open, press, extras, store } = await start({
    providers: [
      { provide: IdentityTokens, useValue: { loginUser } },
      { provide: NetworkService, useValue: { networkConnection$: of({ connected: true }) } },
    ],
  });
  store.authenticatedSubject.next(false);
  await open(bookingTab);
  await press('Travel With Your Pet');
  await press('Log In');
  await vi.waitFor(() => expect(loginUser).toHaveBeenCalledExactlyOnceWith(bookingTab));
  expect(extras()).toBe('PETC');
});

it('removes priority boarding when the traveller comes back from the payment page to edit the extras', async () => {
  const { open, press, text, extras, due, router } = await start();
  const flights = due();
  await open(bookingTab);
  await press('Add TavroBy');
  await press('Continue to Checkout');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/payment'));
  await open(`${bookingTab}?flow=quickEdit`);
  expect(text()).toContain('TavroBy Priority Boarding allows you');
  await press('Remove From Booking');
  await press('Save Changes');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/payment'));
  expect([extras(), due()]).toEqual(['', flights]);
});

/** Makes the signed-in member the first of the guests. */
async function travelAsMember(store: StoreService) {
  const { booking, user } = store.snapshot();
  const { passengerKey } = booking!.passengers[0]!.value;
  const member = { passengerKey, loyaltyNumber: user!.customerProgramNumber!, travelDocuments: null, isPassenger: true } as const;
  const guests = TestBed.inject(PassengerService);
  await firstValueFrom(guests.vexaPassengersSetBatchGraph([{ ...member, primaryContact: true, contactUpdate: true }], true));
  return user;
}

async function travelWithCard(store: StoreService) {
  const user = await travelAsMember(store);
  store.isCardHolderSubject.next(true);
  return user;
}

it("doesn't sell the priority boarding that is free at the member's level, even if it couldn't be added with the guests", async () => {
  const { airline, open, store, text, extras } = await start({ isSignedIn: true, member: 'luis' });
  await travelAsMember(store);
  await firstValueFrom(TestBed.inject(LoyaltyService).getLoyaltyTier());
  for (let visit = 0; visit < 2; visit++) {
    await open(bookingTab);
    expect(text()).toContain('Fly With Your Pet');
    expect(text()).not.toContain('TavroBy');
  }
  expect(extras()).toBe('TQBY TQBY');
  expect(await airline.calls('benefits/ssrs')).toHaveLength(1);
});

it('adds the free extras of a card holder from the same offers that it shows', async () => {
  const { airline, open, store, perks } = await start({ isSignedIn: true });
  await travelWithCard(store);
  await open(bookingTab);
  await vi.waitFor(() => expect(perks()).toBe('PRTY PRTY WIFI WIFI'));
  expect(await airline.calls('ssrAvailability')).toHaveLength(1);
});

it('opens before the account of a card holder has loaded, and adds the free extras when it has, also after the traveller has gone on', async () => {
  const { open, press, text, store, router, perks } = await start({ isSignedIn: true });
  const user = await travelWithCard(store);
  store.userSubject.next(null);
  await open(bookingTab);
  expect(text()).toContain('Fly With Your Pet');
  await press('Continue to Checkout');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/payment'));
  expect(perks()).toBe('');
  store.userSubject.next(user);
  await vi.waitFor(() => expect(perks()).toBe('PRTY PRTY WIFI WIFI'));
});

it.each([
  ["the car can't be added to the booking", { operation: 'nsk/v1/booking/addons/sync', status: 503 }, true],
  ['the answer is lost', { operation: 'addSsrs', lost: true }, false],
  ["the booking can't be read after the save", { operation: 'bookingFromState', status: 503 }, false],
])('sells a pet only once, even if %s', async (_, trouble, withCar) => {
  const { airline, open, press, text, told, extras, router, writes } = await start();
  const cars = TestBed.inject(TravelCommerceService);
  const offers = firstValueFrom(cars.tcAvailability$);
  await open(bookingTab);
  const [{ budgetAvailability, avisAvailability }] = (await offers) as [CarRentalOffer];
  if (withCar) await firstValueFrom(cars.addCarToCart((budgetAvailability ?? avisAvailability)!));
  await press('Travel With Your Pet');
  await airline.trouble(trouble);
  await press('Continue to Checkout');
  await vi.waitFor(() => expect(told).toEqual([NOT_SAVED]));
  expect(text()).toContain('Number of pets traveling');
  await press('Continue to Checkout');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/payment'));
  expect([extras(), await writes()]).toEqual(['PETC', ['addSsrs']]);
});

it('opens the hotels only after everything else is saved', async () => {
  const { airline, open, press, told, extras, router } = await start();
  await open(bookingTab);
  await press('Add TavroBy');
  await airline.trouble({ operation: 'addSsrs', status: 503 });
  await press('View Hotels');
  await vi.waitFor(() => expect(told).toEqual([NOT_SAVED]));
  expect(router.url).toBe(bookingTab);
  await press('View Hotels');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/hotels'));
  expect(extras()).toBe('TQBY TQBY');
});

it('says that the rental cars could not be loaded, and lets the traveller try again', async () => {
  const { airline, open, press, text } = await start();
  await airline.trouble({ operation: 'v1/items/available', status: 500 });
  await open(bookingTab);
  await vi.waitFor(() => expect(text()).toContain("We couldn't load the rental cars. Try Again"));
  await press('Try Again');
  await vi.waitFor(() => expect(text()).toMatch(/Rent a car\? Easy\. .* Select/));
  expect(text()).not.toContain("couldn't load");
});

it('asks for the driver before a rental car is saved, then continues', async () => {
  const { open, press, router, writes } = await start();
  const cars = TestBed.inject(TravelCommerceService);
  const offers = firstValueFrom(cars.tcAvailability$);
  await open(bookingTab);
  const [{ budgetAvailability, avisAvailability }] = (await offers) as [CarRentalOffer];
  await firstValueFrom(cars.addCarToCart((budgetAvailability ?? avisAvailability)!));
  const driver = await firstValueFrom(cars.carDriver$);
  cars.setCarDriver({ ...driver!, emailAddress: '' });
  await press('Add TavroBy');
  await press('Continue to Checkout');
  const modal = await vi.waitUntil(() => document.querySelector<HTMLIonModalElement>('ion-modal'), 20_000);
  await vi.waitFor(() => expect(shownText(modal)).toContain('Driver Information'));
  expect([router.url, await writes()]).toEqual([bookingTab, []]);

  cars.setCarDriver(driver!);
  (modal.componentProps as { continueToCheckout: () => void }).continueToCheckout();
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/payment'));
  await modal.dismiss();
});

it('lets the traveller try again when the offers could not be loaded', async () => {
  const { airline, open, press, text, find } = await start();
  await airline.trouble({ operation: 'ssrAvailability', status: 503 });
  await open(bookingTab);
  expect(text()).toContain("We couldn't load your extras.");
  expect(find('Continue to Checkout')!.disabled).toBe(true);
  await press('Try Again');
  await vi.waitFor(() => expect(text()).toContain('Fly With Your Pet'));
});

describe('on a booked trip', () => {
  it('refunds a removed pet, and adds it back at no charge', async () => {
    const { open, press, text, find, told, due, extras, router } = await start();
    await open(bookingTab);
    await press('Travel With Your Pet');
    await press('Continue to Checkout');
    await vi.waitFor(() => expect(extras()).toBe('PETC'));
    const query = await commitTrip();

    await open(modify + query);
    expect(text()).toMatch(
      /^Edit Extras (?!.*TavroBy).* Fly With Your Pet .* Change so far · 2 Guests \$0 Extras Difference \$0 Checkout$/,
    );
    expect(find('Checkout')!.disabled).toBe(true);
    await press('Remove From Booking');
    expect(text()).toContain('Guests $80 Credit Extras Difference $80 Credit Checkout');
    await press('Checkout');
    await vi.waitFor(() => expect(router.url).toBe(`/tabs/my-trips/trip/modify/summary${query}`));
    expect([extras(), due()]).toEqual(['', -80]);

    // The traveller changed their mind on the summary.
    await open(modify + query);
    expect(text()).toContain('Guests $80 Credit Extras Difference $80 Credit Checkout');
    await press('Travel With Your Pet');
    expect(text()).toContain('Guests $0 Extras Difference $0 Save Changes');
    await press('Save Changes');
    await vi.waitFor(() => expect(told).toEqual(['Reservation updated.']));
    expect(router.url).toMatch(/^\/tabs\/my-trips\/trip\/\w{6}\/.*lastName=Kline$/);
  });

  it('adds a pet for the guest whose extras were opened', async () => {
    const { open, press, store, extras } = await start();
    const query = await commitTrip();
    const { passengerKey } = store.snapshot().booking!.passengers[1]!.value;
    await open(`${modify}${query}&passengerKey=${passengerKey}`);
    await press('Travel With Your Pet');
    await press('Checkout');
    await vi.waitFor(() => expect(extras()).toBe('PETC'));
    expect(getSsrs(store.snapshot().booking, { passengerKeys: [passengerKey], ssrCodes: ['PETC'] })).toHaveLength(1);
  });

  it('refunds a paid rental car', async () => {
    const { open, press, text, find, due, router } = await start({ isSignedIn: true });
    const flights = due();
    await open(bookingTab);
    await press('Select');
    await vi.waitFor(() => expect(text()).toContain('Qira car selection!'));
    await press('Continue to Checkout');
    await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/payment'));
    const price = due() - flights;
    const refund = price.toFixed(2).replace('.00', '');
    const query = await commitTrip();

    await open(modify + query);
    await vi.waitFor(() => expect(text()).toContain('Qira car selection!'));
    expect(text()).toContain('Guests $0 Extras Difference $0 Checkout');
    expect(find('Checkout')!.disabled).toBe(true);
    await press('Remove From Booking');
    expect(text()).toContain(`Guests $${refund} Credit Extras Difference $${refund} Credit Checkout`);
    await press('Checkout');
    await vi.waitFor(() => expect(router.url).toBe(`/tabs/my-trips/trip/modify/summary${query}`));
    expect(due()).toBeCloseTo(-price);
  });

  it('returns to the trip without a commit when the traveller removes the car again that they have just added', async () => {
    const { airline, open, press, text, told, due, router } = await start({ isSignedIn: true });
    const query = await commitTrip();
    await open(modify + query);
    await press('Select');
    await vi.waitFor(() => expect(text()).toContain('Qira car selection!'));
    await press('Checkout');
    await vi.waitFor(() => expect(router.url).toBe(`/tabs/my-trips/trip/modify/summary${query}`));
    expect(due()).toBeGreaterThan(0);

    await open(modify + query);
    await vi.waitFor(() => expect(text()).toContain('Qira car selection!'));
    await press('Remove From Booking');
    await vi.waitFor(() => expect(text()).toContain('Guests $0 Extras Difference $0 Save Changes'));
    const commits = (await airline.calls('commitBookingV2')).length;
    await press('Save Changes');
    await vi.waitFor(() => expect(router.url).toMatch(/^\/tabs\/my-trips\/trip\/\w{6}\/.*lastName=Kline$/));
    expect((await airline.calls('commitBookingV2')).length).toBe(commits);
    expect(told).not.toContain('Reservation updated.');
  });

  it('returns to the trip when the address names a flight that the trip does not have', async () => {
    const { open, router } = await start();
    await commitTrip();
    await open(`${modify}?journeyKey=elsewhere`).catch(() => undefined);
    await vi.waitFor(() => expect(router.url).toMatch(/^\/tabs\/my-trips\/trip\/\w{6}.*lastName=Kline$/));
  });
});
