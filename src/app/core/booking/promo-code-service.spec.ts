/*
 * Tests how a promotion code is applied, remembered and forgotten, against a simulated airline.
 * The tests that call `start` first sell a trip, then use the service and check its signals, the
 * remembered code or the failure. A new trip's code is kept in session storage and outlasts the
 * booking, whereas the discount goes with the booking, so dropping the booking and ending the trip
 * are tested as separate events.
 */
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY, firstValueFrom, of, throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { sellTrip } from '../../../testing/sell-trip';
import { ErrorService } from '../../platform/errors/error-service';
import { writeSession } from '../../platform/storage/session-storage';
import { StorageService } from '../../platform/storage/storage-service';
import { errorCodeOf } from '../api/failure';
import { IdentityTokens } from '../api/identity-tokens';
import { CmsService } from '../cms/cms-service';
import { SessionService } from '../session/session-service';
import { dropBooking } from '../state/booking-in-hand';
import { StoreService } from '../state/store-service';
import { NewTrip } from './new-trip';
import { PromoCodeService } from './promo-code-service';

/**
 * Angular lets the last provider of a token win, so a test's own provider replaces the airline's.
 * The sold trip has no record locator yet, which is why its code is kept as that of the new trip.
 */
async function start(provider: Provider = []) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers, provider] });
  const { booking } = await sellTrip();
  const service = TestBed.inject(PromoCodeService);
  const apply = (code: string) => firstValueFrom(service.addPromoToBooking(code, true));
  return { airline, booking, service, apply, store: TestBed.inject(StoreService) };
}

it('applies a code as typed, and keeps it for other flights, without the discount on the old ones', async () => {
  const { booking, service, apply, store } = await start();
  const due = booking.breakdown!.balanceDue;
  expect(await apply('sky20')).toBe('sky20');
  const left = store.snapshot().booking!.breakdown!.balanceDue;
  expect(left).toBeLessThan(due);
  // Subtracting prices as floating point numbers can leave a tiny remainder, so the expected
  // difference is rounded to cents: 19.999999999999986 becomes 20.
  expect(service.discountData()).toMatchObject({ balanceDueDiff: Math.round((due - left) * 100) / 100, addonDiscounts: {} });
  expect(service.discountData()?.totalDiscount).toBe(service.totalDiscountAmount());
  expect([service.getUserAppliedPromoCode(), service.bookingPromoCode()]).toEqual(['SKY20', 'SKY20']);

  // Resets the discount and the booking's own code. The entered code is held apart from them and
  // goes only when the new trip ends.
  dropBooking(store);
  expect([service.getUserAppliedPromoCode(), service.bookingPromoCode(), service.discountData()]).toEqual(['SKY20', '', null]);
  TestBed.inject(NewTrip).end();
  expect(service.getUserAppliedPromoCode()).toBe('');
});

it('knows the code after a reload, unless the trip has ended before anything asks for it', () => {
  // A new test module creates the service anew, and the service reads session storage once, at its
  // creation.
  const reload = () => {
    TestBed.resetTestingModule().configureTestingModule({ providers: new TestAirline().providers });
    return TestBed.inject(PromoCodeService).getUserAppliedPromoCode();
  };
  writeSession('appliedPromoCode', 'SKY20');
  expect(reload()).toBe('SKY20');
  TestBed.resetTestingModule().configureTestingModule({ providers: new TestAirline().providers });
  // Nothing has created PromoCodeService in this module yet, so its own subscription to the end of
  // the trip can't remove the stored code. The second value below checks the storage itself with
  // another reload.
  TestBed.inject(NewTrip).end();
  expect([TestBed.inject(PromoCodeService).getUserAppliedPromoCode(), reload()]).toEqual(['', '']);
});

it.each([
  ['the booking is dropped', () => dropBooking(TestBed.inject(StoreService))],
  // A log-out ends the trip before it drops the booking.
  ['the trip ends', () => TestBed.inject(NewTrip).end()],
])('applies no code whose answer arrives after %s', async (_, happens) => {
  const { service } = await start();
  // The request is under way when `happens` runs. The service then completes without a value, and
  // `firstValueFrom` would reject if it had no default.
  const applied = firstValueFrom(service.addPromoToBooking('SKY20', true), { defaultValue: 'nothing' });
  happens();
  expect([await applied, service.getUserAppliedPromoCode()]).toEqual(['nothing', '']);
});

it("starts a copied tab with the other tab's code, but without its hotel", async () => {
  // A copied tab begins with a copy of the first tab's session storage. The values are stored as
  // JSON, hence the inner quotes.
  sessionStorage.setItem('tavroTab', '"other"');
  for (const key of ['appliedPromoCode', 'SELECTED_EXPEDIA_HOTEL']) sessionStorage.setItem(key, '"SKY20"');
  // A lock whose name ends in "other" is refused with null, as if the first tab still held it.
  // Other locks are granted.
  const request = (name: string, _: LockOptions, held: (lock: object | null) => unknown) =>
    Promise.resolve(held(name.endsWith('other') ? null : {}));
  // Only a configurable property can be deleted again after the test.
  Object.defineProperty(navigator, 'locks', { value: { request }, configurable: true });
  onTestFinished(() => void Reflect.deleteProperty(navigator, 'locks'));
  TestBed.configureTestingModule({ providers: new TestAirline().providers });
  // Created before the tab leaves the copied session, so the service has already read the code
  // into memory.
  const service = TestBed.inject(PromoCodeService);
  await TestBed.inject(SessionService).leaveCopiedSession();
  expect(await firstValueFrom(TestBed.inject(StorageService).getAllKeys())).toEqual([]);
  expect(service.getUserAppliedPromoCode()).toBe('SKY20');
});

it.each([
  ['USED', 'This promo code has already been redeemed.'],
  ['WHAT', "Oops! We don't recognize this promo code."],
])('explains why the code %s is refused', async (code, text) => {
  const { service, apply } = await start();
  const toasts = vi.fn();
  TestBed.inject(ErrorService).error$.subscribe(toasts);
  // Turns the rejection into a value, so that the text, the remembered code and the toasts can all
  // be checked after it.
  const failure: unknown = await apply(code).catch((error: unknown) => error);
  expect(service.retrievePromoCodeErrorMessage(failure)).toBe(text);
  expect(service.getUserAppliedPromoCode()).toBe('');
  // The page with the promo code field shows the message instead.
  expect(toasts).not.toHaveBeenCalled();
});

it('fails when the traveller has to sign in again first', async () => {
  // There is no token, and the login completes without emitting anything. The attempt must then
  // end in a failure with the code H1.
  const { service, apply } = await start({ provide: IdentityTokens, useValue: { getAuth0Token: () => of(null), loginUser: () => EMPTY } });
  const failure: unknown = await apply('SKY20').catch((error: unknown) => error);
  expect(errorCodeOf(failure)).toBe('H1');
  expect(service.getUserAppliedPromoCode()).toBe('');
});

it('reports a code that gives no discount, but still applies it', async () => {
  const { airline, service, apply } = await start();
  // The booking carries this code, so it counts as applied, but the total discount and the change
  // in the balance are both 0. That leaves the discount null and sends exactly one report.
  await apply('NOTHING');
  expect(service.discountData()).toBeNull();
  expect(airline.reports).toMatchObject([{ message: 'promo_applied_no_discount', attributes: { promo_code: 'NOTHING', preview: true } }]);
});

it('reads the advertised promotion at each visit, because it may have ended', async () => {
  const items = [{ bannerText: 'Fly for less', promoCode: 'SKY20', detailsCollection: null }];
  // The first call fails and the later ones succeed. Each read subscribes anew and calls the mock
  // again, which shows that neither a failure nor an old banner is kept.
  const getPromoCodeBanner = vi
    .fn<CmsService['getPromoCodeBanner']>()
    .mockReturnValueOnce(throwError(() => new Error('x')))
    .mockReturnValue(of({ data: { promoCodeBannerCollection: { items } } }));
  const { service } = await start({ provide: CmsService, useValue: { getPromoCodeBanner } });
  const read = () => firstValueFrom(service.promoCodeBannerData$, { defaultValue: null });
  expect(await read()).toBeNull();
  expect(await read()).toEqual({ bannerText: 'Fly for less', promoCode: 'SKY20', details: [] });
  getPromoCodeBanner.mockReturnValue(of({ data: { promoCodeBannerCollection: { items: [] } } }));
  // An empty list still emits a banner, only with undefined fields, so `read` doesn't fall back to
  // null here.
  expect((await read())?.promoCode).toBeUndefined();
});
