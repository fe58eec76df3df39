import { TestBed } from '@angular/core/testing';
import type { BookedExtra } from '../../../../testing/extras';
import { aTripWith, offersOf } from '../../../../testing/extras';
import { StoreService } from '../../../core/state/store-service';
import { isCompletelyRefundedToOfop } from './is-completely-refunded-to-ofop';
import { OfopService } from './ofop-service';

const onAll = ['guest 0', 'guest 1'].flatMap((guest) => ['out', 'back'].map((journey): BookedExtra => [guest, journey, 'OFOP', 24.5]));

it('makes a booking refundable only once, even if the save fails after it was written', () => {
  const store = TestBed.inject(StoreService);
  const service = TestBed.inject(OfopService);
  store.bookingSubject.next(aTripWith());
  service.setOffers(offersOf('OFOP', 24.5), null);
  expect([service.ofopPrice(), service.isOfopinBooking(), service.ssrs()]).toEqual([98, false, { removeSsrs: [], addSsrs: [] }]);

  service.addOfop();
  expect([service.isOfopinBooking(), service.ssrs().addSsrs.length, service.total()]).toEqual([true, 4, 98]);
  store.bookingSubject.next(aTripWith(onAll));
  expect(service.ssrs()).toEqual({ removeSsrs: [], addSsrs: [] });

  service.removeOfop();
  expect([service.isOfopinBooking(), service.ssrs().removeSsrs.length]).toEqual([false, 6]);
  store.bookingResetSubject.next(null);
  expect([service.isOfopinBooking(), service.ssrs().removeSsrs.length]).toEqual([true, 0]);
  service.setOffers(offersOf('OFOP', 24.5), aTripWith(onAll));
  expect(service.total()).toBe(0);
  // On other flights it may cost less, but that is part of their price.
  store.bookingSubject.next(aTripWith(onAll.slice(1)));
  expect(service.total()).toBe(0);
});

describe('whether a booking is completely refunded', () => {
  const paid = (code: string, amount: number) => ({ code, amounts: { amount } });

  it.each([
    [[paid('VI', -120)], true],
    [[paid('VI', 120)], false],
    [[paid('VI', 0)], false],
    [[paid('CS', -50), paid('CF', 50)], true],
    [[paid('VI', 120), paid('VI', -120)], true],
    [[paid('VI', 0.1), paid('VI', 0.2), paid('VI', -0.3)], true],
    [[paid('VI', 120), paid('CF', -120)], false],
  ])('depends on its payments, %j: %s', (payments, isRefunded) => {
    expect(isCompletelyRefundedToOfop({ payments })).toBe(isRefunded);
  });

  it.each([
    [undefined, 'missing or empty'],
    [[], 'missing or empty'],
    [[paid('VI', 1), { amounts: { amount: 1 } }], '"code"'],
    [[{ code: 'VI' }], '"amounts"'],
    [[{ code: 'VI', amounts: {} }], '"amount"'],
  ])("can't be determined from incomplete payments: %j", (payments, message) => {
    expect(() => isCompletelyRefundedToOfop({ payments })).toThrow(message);
  });
});
