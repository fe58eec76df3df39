import type { ComponentFixture } from '@angular/core/testing';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { commitTrip, pollQuickly } from '../../../testing/commit-trip';
import { nameGuests } from '../../../testing/name-guests';
import { enterPage, leavePage } from '../../../testing/page-visit';
import { sellTrip } from '../../../testing/sell-trip';
import { textWithPrices } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { NewTrip } from '../../core/booking/new-trip';
import { PendingCommit } from '../../core/booking/pending-commit';
import type { ExtraState } from '../../core/booking/purchase-record';
import { TravelProService } from '../../core/booking/travel-pro-service';
import { keepTickedCompanions, tickedCompanions } from '../../core/guests/ticked-companions';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import { MonetaryCardholderService } from '../../loyalty/monetary-cardholder-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { PlatformService } from '../../platform/device/platform-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { RateAppWrapperService } from './review/rate-app-wrapper-service';
import { SuccessPage } from './success-page';
import type { BagOffer } from './upsell/bag-offer';
import { UpsellCard } from './upsell/upsell-card';

interface Circumstances {
  missesBooking?: boolean;
  isPaidLater?: boolean;
  protection?: ExtraState;
  /** Happens after the commit was sent, but before its outcome is known. */
  meanwhile?: () => void;
}

/** Pays for a trip, and returns the confirmation page. */
async function buyTrip({ missesBooking = false, isPaidLater = false, protection = 'chosen', meanwhile }: Circumstances = {}) {
  const airline = new TestAirline();
  const requestReview = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([]),
      provideIonicAngular(),
      new TestFlags().provider,
      { provide: AnalyticsService, useValue: {} },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: {} },
      { provide: PlatformService, useValue: { operatingSystemName: 'ios', browserName: 'safari', isMobile: () => true } },
      { provide: RateAppWrapperService, useValue: { requestReview } },
    ],
  });
  pollQuickly(airline);
  const store = TestBed.inject(StoreService);
  await sellTrip();
  await nameGuests();
  const committed = TestBed.inject(CommittedBooking);
  const cart = store.snapshot().booking;
  const travelPro = TestBed.inject(TravelProService);
  travelPro.isTravelPro = travelPro.travelProPayLater = isPaidLater;
  await commitTrip({ kind: 'payment', purchase: { email: 'ada@example.com', protection: { state: protection, price: 30 } } });
  const booking = store.snapshot().booking!;
  meanwhile?.();
  if (missesBooking) store.bookingSubject.next(cart);
  const keep = () => committed.keep(booking.recordLocator!, missesBooking ? null : booking, undefined, isPaidLater);
  keep();
  // Back and Forward confirm the trip once more, after the app has forgotten the commit.
  TestBed.inject(PendingCommit).forget();
  keep();
  return { airline, store, requestReview, booking, page: TestBed.createComponent(SuccessPage) };
}

const priceOf = ({ payments }: Booking) => payments!.reduce((sum, { amounts }) => sum + amounts!.amount!, 0);
const textOf = (page: ComponentFixture<unknown>) => textWithPrices(page.nativeElement as HTMLElement);

it('confirms the trip and cleans up the purchase, even if the points estimate and the reset fail', async () => {
  const { airline, store, requestReview, booking, page } = await buyTrip({ protection: 'bought' });
  keepTickedCompanions([{ id: 'Ben' }]);
  vi.spyOn(TestBed.inject(MonetaryCardholderService), 'getTotalAccrualEstimate').mockReturnValue(
    throwError(() => new Error('No estimate')),
  );
  await airline.trouble({ operation: 'bookingReset', status: 500, times: 9 });
  await enterPage(page);
  expect(textOf(page)).toMatch(/Riziza Done! .*ada@example\.com shortly\./);
  expect(textOf(page)).toContain(`Number: ${booking.recordLocator} Paid · Visa ending in 1111 $${(priceOf(booking) + 30).toFixed(2)}`);
  await vi.waitFor(() => expect(requestReview).toHaveBeenCalledOnce());
  expect(store.snapshot().booking).toBeNull();
  expect(tickedCompanions()).toBeNull();
  expect(textOf(page)).toMatch(/DEN to LAS .* 2 Guests/);
  await vi.waitFor(() => expect(textOf(page)).not.toContain('You will earn'));
});

it('leaves the companions alone whom the traveller has ticked for the next trip while the outcome was unknown', async () => {
  const { page } = await buyTrip({
    meanwhile: () => {
      TestBed.inject(NewTrip).end();
      keepTickedCompanions([{ id: 'Ben' }]);
    },
  });
  await enterPage(page);
  expect(tickedCompanions()).toEqual([{ id: 'Ben' }]);
});

it('says until when a trip has to be paid, also while it loads after a reload, and offers no extras for it', async () => {
  const { airline, store, page } = await buyTrip({ isPaidLater: true });
  const onHold = /YOUR BOOKING IS ON HOLD Not Paid Yet .* please complete payment by \d/;
  await enterPage(page);
  expect(textOf(page)).toMatch(onHold);
  expect(textOf(page)).not.toMatch(/CONFIRMED|Riziza|Options/);
  await vi.waitFor(() => expect(store.snapshot().booking).toBeNull());
  const reloaded = TestBed.createComponent(SuccessPage);
  await airline.trouble({ operation: 'bookingGet', status: 503, times: 3 });
  await enterPage(reloaded);
  expect(textOf(reloaded)).toMatch(onHold);
});

it('never calls a trip paid that is to be paid later, even if it can’t be read', async () => {
  const { airline, page } = await buyTrip({ missesBooking: true, isPaidLater: true });
  await airline.trouble({ operation: 'bookingGet', status: 503, times: 3 });
  await enterPage(page);
  expect(textOf(page)).toContain('YOUR BOOKING IS ON HOLD Not Paid Yet');
  expect(textOf(page)).not.toMatch(/CONFIRMED|Riziza|Options|complete payment by/);
});

it('sells no bag to a traveller who has left the page before the trip is loaded', async () => {
  const { airline, page } = await buyTrip();
  await enterPage(page);
  const count = async (operation: string) => (await airline.calls(operation)).length;
  await vi.waitFor(async () => expect(await count('bookingReset')).toBeGreaterThan(0));
  const [reads, resets] = [await count('bookingRetrieve'), await count('bookingReset')];
  await airline.trouble({ operation: 'bookingRetrieve', late: 300 });
  const { bagWanted } = page.debugElement.query(By.directive(UpsellCard)).componentInstance as UpsellCard;
  bagWanted.emit({ ssrKey: 'bag' } as BagOffer);
  await vi.waitFor(async () => expect(await count('bookingRetrieve')).toBe(reads + 1));
  await leavePage(page);
  await vi.waitFor(async () => expect(await count('bookingReset')).toBe(resets + 1));
  expect(await count('addSsrs')).toBe(0);
});

it("doesn't touch the next cart, however often the page is visited", async () => {
  const { airline, store, booking, page } = await buyTrip();
  const reportMessage = vi.spyOn(TestBed.inject(ErrorService), 'reportMessage');
  await enterPage(page);
  await vi.waitFor(() => expect(store.snapshot().booking).toBeNull());
  await leavePage(page);
  await enterPage(page);
  expect(textOf(page)).toContain(booking.recordLocator);
  await leavePage(page);

  const { booking: next } = await sellTrip();
  await enterPage(page);
  await vi.waitFor(() => expect(textOf(page)).toContain('There is no new booking to confirm here.'));
  expect(store.snapshot().booking).toBe(next);
  expect(await airline.calls('bookingReset')).toHaveLength(1);
  const purchase = { platform: 'mobile', os: 'ios', browser: 'safari', version: airline.environment.kvqConfig.version };
  expect(reportMessage).toHaveBeenCalledExactlyOnceWith('LOGGED_INFO', 'info', purchase);
});

it('shows the confirmation number at once when the booking is missing, and uses it to load the trip', async () => {
  const { store, booking, page } = await buyTrip({ missesBooking: true });
  await enterPage(page);
  expect(textOf(page)).toContain(booking.recordLocator);
  await vi.waitFor(() => expect(textOf(page)).toContain('DEN to LAS'));
  await vi.waitFor(() => expect(store.snapshot().booking).toBeNull());
});

it('restores the trip after a reload, until the traveller logs out', async () => {
  const { airline, store, booking, page } = await buyTrip({ protection: 'ordered' });
  await enterPage(page);
  await vi.waitFor(() => expect(store.snapshot().booking).toBeNull());
  const reloaded = TestBed.createComponent(SuccessPage);
  await airline.trouble({ operation: 'bookingGet', status: 500, times: 1 });
  await enterPage(reloaded);
  expect(textOf(reloaded)).toContain(booking.recordLocator);
  await vi.waitFor(() => expect(textOf(reloaded)).toContain('DEN to LAS'));
  expect(textOf(reloaded)).toContain('will be emailed to ada@example.com shortly.');
  // Nobody knows whether the protection was bought.
  expect(textOf(reloaded)).toContain(`Paid · Visa ending in 1111 $${priceOf(booking).toFixed(2)}`);
  expect(await airline.calls('bookingReset')).toHaveLength(1);

  store.onLogOutSubject.next();
  await enterPage(reloaded);
  expect(textOf(reloaded)).not.toContain(booking.recordLocator);
});
