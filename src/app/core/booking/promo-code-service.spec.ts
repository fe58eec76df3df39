import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY, firstValueFrom, of, throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { sellTrip } from '../../../testing/sell-trip';
import { ErrorService } from '../../platform/errors/error-service';
import { StorageService } from '../../platform/storage/storage-service';
import { errorCodeOf } from '../api/failure';
import { IdentityTokens } from '../api/identity-tokens';
import { CmsService } from '../cms/cms-service';
import { SessionService } from '../session/session-service';
import { StoreService } from '../state/store-service';
import { PromoCodeService } from './promo-code-service';

async function start(provider: Provider = []) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers, provider] });
  const { booking } = await sellTrip();
  const service = TestBed.inject(PromoCodeService);
  const stored = () => firstValueFrom(TestBed.inject(StorageService).getItem('appliedPromoCode'));
  const apply = (code: string) => firstValueFrom(service.addPromoToBooking(code, true));
  return { airline, booking, service, stored, apply, store: TestBed.inject(StoreService) };
}

it('applies a code as typed, and shows its discount until the booking is reset', async () => {
  const { booking, service, stored, apply, store } = await start();
  const due = booking.breakdown!.balanceDue;
  expect(await apply('sky20')).toBe('sky20');
  const left = store.snapshot().booking!.breakdown!.balanceDue;
  expect(left).toBeLessThan(due);
  expect(service.discountData()).toMatchObject({ balanceDueDiff: Math.round((due - left) * 100) / 100, addonDiscounts: {} });
  expect(service.discountData()?.totalDiscount).toBe(service.totalDiscountAmount());
  expect([service.getUserAppliedPromoCode(), service.bookingPromoCode(), await stored()]).toEqual(['SKY20', 'SKY20', 'SKY20']);

  store.bookingResetSubject.next();
  expect([service.getUserAppliedPromoCode(), service.bookingPromoCode(), service.discountData()]).toEqual(['', '', null]);
  expect(await stored()).toBeNull();
});

it('keeps the code for other flights, without the discount on the old ones', async () => {
  const { service, stored, apply, store } = await start();
  await apply('SKY20');
  store.bookingResetSubject.next('replaced');
  expect([service.getUserAppliedPromoCode(), await stored(), service.discountData()]).toEqual(['SKY20', 'SKY20', null]);
  store.tripGivenUpSubject.next();
  expect([service.getUserAppliedPromoCode(), await stored()]).toEqual(['', null]);
});

it('does not bring back a booking that was discarded while a code was being applied', async () => {
  const { service, store } = await start();
  const applied = firstValueFrom(service.addPromoToBooking('SKY20', true), { defaultValue: 'nothing' });
  store.bookingSubject.next(null);
  store.bookingResetSubject.next();
  expect(await applied).toBe('nothing');
  expect([store.snapshot().booking, service.getUserAppliedPromoCode()]).toEqual([null, '']);
});

it('forgets the code when the session expires, but not while the traveller is paying', async () => {
  const { service, apply, store } = await start();
  await apply('SKY20');
  store.commitUnderWay.next(true);
  store.tokenExpiredSubject.next();
  expect(service.getUserAppliedPromoCode()).toBe('SKY20');
  store.commitUnderWay.next(false);
  expect(service.getUserAppliedPromoCode()).toBe('');
});

it("starts a copied tab without the other tab's code and hotel", async () => {
  sessionStorage.setItem('tavroTab', '"other"');
  for (const key of ['appliedPromoCode', 'SELECTED_EXPEDIA_HOTEL']) sessionStorage.setItem(key, '"SKY20"');
  const request = (name: string, _: LockOptions, held: (lock: object | null) => unknown) =>
    Promise.resolve(held(name.endsWith('other') ? null : {}));
  Object.defineProperty(navigator, 'locks', { value: { request }, configurable: true });
  onTestFinished(() => void Reflect.deleteProperty(navigator, 'locks'));
  TestBed.configureTestingModule({ providers: new TestAirline().providers });
  const service = TestBed.inject(PromoCodeService);
  await TestBed.inject(SessionService).leaveCopiedSession();
  expect(await firstValueFrom(TestBed.inject(StorageService).getAllKeys())).toEqual([]);
  expect(service.getUserAppliedPromoCode()).toBe('');
});

it.each([
  ['USED', 'This promo code has already been redeemed.'],
  ['WHAT', "Oops! We don't recognize this promo code."],
])('explains why the code %s is refused', async (code, text) => {
  const { service, apply } = await start();
  const toasts = vi.fn();
  TestBed.inject(ErrorService).error$.subscribe(toasts);
  const failure: unknown = await apply(code).catch((error: unknown) => error);
  expect(service.retrievePromoCodeErrorMessage(failure)).toBe(text);
  expect(service.getUserAppliedPromoCode()).toBe('');
  // The page with the promo code field shows the message instead.
  expect(toasts).not.toHaveBeenCalled();
});

it('fails when the traveller has to sign in again first', async () => {
  const { service, apply } = await start({ provide: IdentityTokens, useValue: { getAuth0Token: () => of(null), loginUser: () => EMPTY } });
  const failure: unknown = await apply('SKY20').catch((error: unknown) => error);
  expect(errorCodeOf(failure)).toBe('H1');
  expect(service.getUserAppliedPromoCode()).toBe('');
});

it('reports a code that gives no discount, but still applies it', async () => {
  const { airline, service, apply } = await start();
  await apply('NOTHING');
  expect(service.discountData()).toBeNull();
  expect(airline.reports).toMatchObject([{ message: 'promo_applied_no_discount', attributes: { promo_code: 'NOTHING', preview: true } }]);
});

it('reads the advertised promotion once, and again after a failure', async () => {
  const items = [{ bannerText: 'Fly for less', promoCode: 'SKY20', detailsCollection: null }];
  const getPromoCodeBanner = vi
    .fn<CmsService['getPromoCodeBanner']>()
    .mockReturnValueOnce(throwError(() => new Error('x')))
    .mockReturnValue(of({ data: { promoCodeBannerCollection: { items } } }));
  const { service } = await start({ provide: CmsService, useValue: { getPromoCodeBanner } });
  const read = () => firstValueFrom(service.promoCodeBannerData$, { defaultValue: null });
  expect(await read()).toBeNull();
  expect(await read()).toEqual({ bannerText: 'Fly for less', promoCode: 'SKY20', details: [] });
  await read();
  expect(getPromoCodeBanner).toHaveBeenCalledTimes(2);
});
