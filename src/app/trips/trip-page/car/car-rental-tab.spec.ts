import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { of } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { shownText } from '../../../../testing/shown-text';
import { signIn } from '../../../../testing/sign-in';
import { StoreService } from '../../../core/state/store-service';
import { BrowserService } from '../../../platform/browser/browser-service';
import { PlatformService } from '../../../platform/device/platform-service';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { TravelCommerceService } from '../../../travel-commerce/cars/travel-commerce-service';
import { MANAGE_TRIP_PROVIDERS } from '../manage-trip-providers';
import { ManageTripService } from '../manage-trip-service';
import { TRIP_PAGE_PROVIDERS } from '../trip-page-providers';
import { CarRentalOffers } from './car-rental-offers';
import { CarRentalTab } from './car-rental-tab';

async function open(recordLocator: string, trouble?: Parameters<TestAirline['trouble']>[0], [first, lastName] = ['hana', 'Sato']) {
  const airline = new TestAirline();
  const [showNotification, navigateForward] = [vi.fn(() => Promise.resolve()), vi.fn(() => Promise.resolve(true))];
  const fakes = [
    { provide: NotificationService, useValue: { showNotification, showSticky: showNotification, dismiss: vi.fn() } },
    { provide: BrowserService, useValue: {} },
    { provide: PlatformService, useValue: { compactViewport: () => false, isMobile: () => false } },
    { provide: FeatureFlagService, useValue: { isEnabled: () => of(false), isEnabledSync: () => false } },
    { provide: NavController, useValue: { navigateForward } },
  ];
  TestBed.configureTestingModule({ providers: [airline.providers, fakes, TRIP_PAGE_PROVIDERS, MANAGE_TRIP_PROVIDERS] });
  await signIn(airline, `${first}@tavro.example`);
  if (trouble) await airline.trouble(trouble);
  const fixture = TestBed.createComponent(CarRentalTab);
  const page = fixture.nativeElement as HTMLElement;
  const press = (name: string) =>
    [...page.querySelectorAll('button')].find((button) => (button.ariaLabel ?? button.textContent).includes(name))!.click();
  const address = { recordLocator, lastName, isOffline: false, fallbackRoute: '' };
  TestBed.inject(ManageTripService).initialize(address).subscribe();
  return { airline, page, press, offers: TestBed.inject(CarRentalOffers), showNotification, navigateForward };
}

const orderedCars = () => TestBed.inject(TravelCommerceService).orderInState?.orderItemList?.map(({ itemId }) => itemId);

it('adds the selected car to the trip, and opens the extras', async () => {
  const { page, press, showNotification, navigateForward } = await open('MOVEDX');
  await vi.waitFor(() => expect(shownText(page)).toContain('1/2'));
  press('Select: Economy from Budget');
  await vi.waitFor(() => expect(navigateForward).toHaveBeenCalled());
  const queryParams = expect.objectContaining({ flow: 'modifyBooking', recordLocator: 'MOVEDX' }) as object;
  expect(navigateForward).toHaveBeenCalledExactlyOnceWith('/tabs/my-trips/trip/modify/extras', { queryParams });
  expect(showNotification).toHaveBeenCalledExactlyOnceWith('Qira. Your car rental has been added.', { type: 'success' });
  expect(orderedCars()).toEqual([expect.stringMatching(/ECAR$/)]);
});

it.each(['bookingRetrieve', 'v1/items/quote'])(
  'adds no car if the traveller leaves the trip before the answer to %s',
  async (operation) => {
    const { airline, page, press, showNotification, navigateForward } = await open('MOVEDX');
    await vi.waitFor(() => expect(shownText(page)).toContain('1/2'));
    const before = (await airline.calls(operation)).length;
    await airline.trouble({ operation, late: 300 });
    press('Select: Economy from Budget');
    await vi.waitFor(async () => expect((await airline.calls(operation)).length).toBe(before + 1));
    TestBed.inject(ManageTripService).leave();
    await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(1));
    expect(await airline.calls('v1/order/items')).toEqual([]);
    expect(showNotification).not.toHaveBeenCalled();
    expect(navigateForward).not.toHaveBeenCalled();
  },
);

it('reports once that a car could not be added', async () => {
  const { airline, page, press, showNotification, navigateForward } = await open('MOVEDX');
  await vi.waitFor(() => expect(shownText(page)).toContain('1/2'));
  await airline.trouble({ operation: 'v1/items/quote', status: 500 });
  press('Select: Economy from Budget');
  const text = 'An error occurred while adding your car. Please try again later.';
  await vi.waitFor(() => expect(showNotification).toHaveBeenCalledExactlyOnceWith(text, { type: 'error' }));
  expect(navigateForward).not.toHaveBeenCalled();
});

it('lets the traveller choose other dates when there are no cars, also after a failed search', async () => {
  const { airline, page, press, offers } = await open('MOVEDX', { operation: 'v1/items/available', status: 500 });
  const waitFor = (text: string) => vi.waitFor(() => expect(shownText(page)).toContain(text));
  await waitFor('No cars available.');
  expect(offers.canRentACar()).toBe(false);
  press('See Availability');
  await waitFor('Rent a car? Easy.');
  expect(offers.canRentACar()).toBe(true);

  // The pick-up has passed, which the rental companies refuse.
  offers.changeCarRentalSearch({ pickupDateTime: '2020-05-01T10:00:00', dropOffDateTime: '2020-05-03T10:00:00' });
  await waitFor('No cars available.');
  expect(offers.canRentACar()).toBe(true);
  expect(await airline.calls('v1/items/available')).toHaveLength(3);
});

it('keeps the cars on screen when an unchanged trip is read again', async () => {
  const { airline, page, offers } = await open('MOVEDX');
  await vi.waitFor(() => expect(shownText(page)).toContain('1/2'));
  const manage = TestBed.inject(ManageTripService);
  const before = manage.trip();
  manage.renew();
  await vi.waitFor(() => expect(manage.trip()).not.toBe(before));
  TestBed.tick();
  expect(offers.carRentalsLoading()).toBe(false);
  expect(await airline.calls('v1/items/available')).toHaveLength(1);
});

it('shows the trip’s car, and doesn’t search for others', async () => {
  const { airline, page, offers } = await open('FAMILY');
  await vi.waitFor(() => expect(shownText(page)).toContain('Toyota Corolla'));
  expect(shownText(page)).toMatch(/^Car Rental Confirmation: ZI\w+/);
  expect(offers.isTabShown(false)).toBe(true);
  expect(await airline.calls('v1/items/available')).toEqual([]);
});

it('asks for a login before the traveller edits the trip’s car', async () => {
  const { page, press, navigateForward } = await open('FAMILY');
  await vi.waitFor(() => expect(shownText(page)).toContain('Toyota Corolla'));
  const { authenticatedSubject } = TestBed.inject(StoreService);
  authenticatedSubject.next(false);
  press('Edit Car Rental');
  await vi.waitFor(() => expect(document.querySelector('alert-modal')?.textContent).toContain('Log in to edit your rental car'));
  [...document.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === 'Nevermind')!.click();
  await vi.waitFor(() => expect(document.querySelector('alert-modal')).toBeNull());
  expect(navigateForward).not.toHaveBeenCalled();

  authenticatedSubject.next(true);
  press('Edit Car Rental');
  await vi.waitFor(() => expect(navigateForward).toHaveBeenCalledOnce());
});

it('shows no tab for cars until the travel agency is paid, even if its address is opened', async () => {
  const { airline, offers } = await open('AGENCY', undefined, ['otto', 'Berg']);
  await vi.waitFor(() => expect(TestBed.inject(ManageTripService).trip()).not.toBeNull());
  expect(offers.isTabShown(true)).toBe(false);
  expect(await airline.calls('v1/items/available')).toHaveLength(0);
});
