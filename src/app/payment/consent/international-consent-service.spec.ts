import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, firstValueFrom, of, throwError } from 'rxjs';
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { TestFlags } from '../../../testing/test-flags';
import { AddressService } from '../../core/account/address-service';
import { TravelProService } from '../../core/booking/travel-pro-service';
import type { User } from '../../core/model/account';
import { FeatureFlag } from '../../core/model/feature-flag';
import { PaymentType } from '../../core/model/payment/payment-type';
import { StoreService } from '../../core/state/store-service';
import { InternationalConsentApiService } from './international-consent-api-service';
import { InternationalConsentService } from './international-consent-service';

const ADDRESS = { line1: '', line2: '', city: '', state: '', zip: '' };

interface Case {
  origin?: string;
  livesIn?: string;
  paysBy?: PaymentType;
  pointsCountry?: string;
  saved?: string[];
  customerNumber?: string | null;
  isSignedIn?: boolean;
  isTravelPro?: boolean;
  isOn?: boolean;
}

function open({ isOn = true, isTravelPro = false, ...given }: Case = {}) {
  const api = { getGuestConsent: vi.fn(() => of(false)), documentGuestConsent: vi.fn(() => of({})) };
  const addresses$ = new BehaviorSubject((given.saved ?? []).map((countryCode) => ({ countryCode })));
  TestBed.configureTestingModule({
    providers: [
      new TestFlags({ [FeatureFlag.InternationalConsent]: isOn }).provider,
      { provide: InternationalConsentApiService, useValue: api },
      { provide: AddressService, useValue: { addresses$ } },
      { provide: TravelProService, useValue: { isTravelPro$: of(isTravelPro) } },
    ],
  });
  const store = TestBed.inject(StoreService);
  const leg = aLeg({ designator: { origin: given.origin ?? 'CUN' } });
  store.bookingSubject.next(aBooking({ journeys: [aJourney({ segments: [aSegment({ legs: [leg] })] })] }));
  store.billingAddressSubject.next({ ...ADDRESS, countryCode: given.livesIn ?? 'MX' });
  const signIn = (customerNumber: string | null) => store.userSubject.next({ id: '', customerNumber, profile: {} } as User);
  if (given.isSignedIn !== false) signIn(given.customerNumber === undefined ? '4410' : given.customerNumber);
  const start = () => {
    const consent = TestBed.inject(InternationalConsentService);
    consent.paymentMethod.set(given.paysBy ?? PaymentType.CreditCard);
    consent.tavroPointsCountry.set(given.pointsCountry ?? null);
    TestBed.tick();
    return consent;
  };
  return { api, store, signIn, start };
}

const points = { paysBy: PaymentType.Rewards };

it.each<[string, Case, boolean, boolean]>([
  ['a card from Mexico, out of Cancún', {}, true, false],
  ['a card from the United States', { livesIn: 'US' }, false, false],
  ['a trip that begins at home', { origin: 'JFK' }, false, false],
  ['points of a Jamaican', { ...points, pointsCountry: 'JM' }, true, true],
  ['points from an unknown country', points, false, true],
  ['points of somebody with an address at home', { ...points, saved: ['MX', 'US'] }, false, false],
  ['points of somebody with addresses abroad', { ...points, saved: ['MX', 'JM'] }, false, true],
  ['a guest without an account', { isSignedIn: false }, false, false],
  ['a member who can’t be looked up', { customerNumber: null }, true, false],
  ['a travel agent', { isTravelPro: true }, false, false],
  ['the flag off', { isOn: false }, false, false],
])('asks for consent and country as the law requires: %s', (_, given, box, country) => {
  const consent = open(given).start();
  expect([consent.shouldShowConsent(), consent.shouldShowTavroPointsCountrySelect()]).toEqual([box, country]);
});

it('doesn’t ask travellers who have consented before, but asks everybody if that can’t be found out', () => {
  const { api, signIn, start } = open();
  api.getGuestConsent.mockReturnValue(of(true));
  const consent = start();
  expect([consent.shouldShowConsent(), consent.isMissing()]).toEqual([false, false]);

  api.getGuestConsent.mockReturnValue(throwError(() => new Error()));
  signIn('5520');
  TestBed.tick();
  expect([consent.shouldShowConsent(), consent.isMissing()]).toEqual([true, true]);
});

it('records a consent once, and only if it was given', async () => {
  const { api, signIn, start } = open();
  const consent = start();
  await expect(firstValueFrom(consent.submitConsent())).rejects.toThrow();
  expect(api.documentGuestConsent).not.toHaveBeenCalled();

  consent.toggle(true);
  await firstValueFrom(consent.submitConsent());
  await firstValueFrom(consent.submitConsent());
  expect(api.documentGuestConsent).toHaveBeenCalledOnce();

  signIn('5520');
  TestBed.tick();
  expect(consent.shouldShowConsent()).toBe(true);
});

it('resets a consent that can’t be recorded, and forgets it when the traveller signs out', async () => {
  const { api, store, start } = open();
  const consent = start();
  consent.toggle(true);
  api.documentGuestConsent.mockReturnValueOnce(throwError(() => new Error('refused')));
  await expect(firstValueFrom(consent.submitConsent())).rejects.toThrow('refused');
  expect([consent.hasConsented(), consent.isMissing()]).toEqual([false, true]);

  consent.toggle(true);
  store.onLogOutSubject.next();
  expect(consent.hasConsented()).toBe(false);
});
