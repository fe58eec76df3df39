import type { Type } from '@angular/core';
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { anAvailability } from '../../../../../testing/availability';
import { TestFlags } from '../../../../../testing/test-flags';
import { LoyaltyFilter } from '../../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../../core/model/feature-flag';
import { journeysOf } from '../../../../core/model/flights/offered-journeys';
import { ModalService } from '../../../../ui/modal/modal-service';
import { AvailabilityHelperService } from '../../availability/availability-helper-service';
import { ApoService } from '../comparison/apo-service';
import { NoFlexUpgradeModal } from './no-flex-upgrade-modal';
import { QiraUpgradeModal } from './qira-upgrade-modal';
import { UpgradeOffers } from './upgrade-offers';

async function show(modal: Type<unknown>, inputs: Record<string, unknown>, flags = {}) {
  TestBed.configureTestingModule({ providers: [new TestFlags(flags).provider] });
  const answers: string[] = [];
  const fixture = TestBed.createComponent(modal, {
    bindings: [
      ...Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)),
      ...['acceptClicked', 'upgradeClicked'].map((name) => outputBinding(name, () => answers.push(name))),
    ],
  });
  await fixture.whenStable();
  const root = fixture.nativeElement as HTMLElement;
  const [chosen, better] = [...root.querySelectorAll('section')].map((card) => card.textContent.replace(/\s+/g, ' '));
  return { root, chosen, better, answers };
}

const inPoints = { [FeatureFlag.BundlePoints]: true };

it.each([
  ['dollars', QiraUpgradeModal, { upgradePrice: 1250 }, {}, '+$1250'],
  ['dollars', NoFlexUpgradeModal, { upgradePrice: 1250 }, {}, '+$1,250'],
  ['points', QiraUpgradeModal, { upgradePrice: 1250, isPointsLoyalty: true }, inPoints, '+1,250 TavroPoints'],
  ['points', NoFlexUpgradeModal, { upgradePrice: 1250, isPointsLoyalty: true }, inPoints, '+1,250 TavroPoints'],
  ['dollars although the fare is in points', NoFlexUpgradeModal, { upgradePrice: 30, isPointsLoyalty: true }, {}, '+$30'],
])('prices the upgrade in %s, and promises no changes to flights paid with points', async (_, modal, inputs, flags, price) => {
  const { root, better } = await show(modal, inputs, flags);
  expect(better).toContain(price);
  expect(/Flight changes|flexibility/.test(root.textContent)).toBe(!('isPointsLoyalty' in inputs));
});

it.each([
  ['an A220', [{ legInfo: { equipmentType: '223' } }], 2],
  ['an A220 that is fitted otherwise', [{ legInfo: { equipmentType: '223', equipmentTypeSuffix: '140' } }], 0],
  ['an E90', [{ legInfo: { equipmentType: 'E90' } }], 0],
])('promises wifi only on aircraft that have it: %s', async (_, legs, times) => {
  const createModalWithAnalyticsEvent = vi
    .fn<ModalService['createModalWithAnalyticsEvent']>()
    .mockReturnValue(new Promise(() => undefined));
  const search = { displayBundlesAsPoints: () => false, loyaltyType: () => LoyaltyFilter.MonetaryOnly };
  TestBed.configureTestingModule({
    providers: [
      { provide: ModalService, useValue: { createModalWithAnalyticsEvent } },
      { provide: AvailabilityHelperService, useValue: search },
      { provide: ApoService, useValue: {} },
    ],
  });
  const [journey] = journeysOf(anAvailability([{ legs }]));
  const qira = { fareKey: 'EZ', productClass: '', bundleCode: 'EZU', farePrice: 95, bundlePrice: 0 };
  void TestBed.inject(UpgradeOffers).offer(journey!, qira, { ...qira, bundleCode: 'BZU', bundlePrice: 40 });
  const { hasWifi } = createModalWithAnalyticsEvent.mock.lastCall![0].componentProps as { hasWifi: boolean };
  TestBed.resetTestingModule();
  const { root } = await show(QiraUpgradeModal, { hasWifi });
  expect(root.textContent.match(/Free WiFi/g) ?? []).toHaveLength(times);
});

it.each([
  [2, of(35), '+$35 Á La Carte', ''],
  [1, of(35), '', '$35 Value'],
  [1, of(0), '', ''],
  [2, throwError(() => new Error('down')), '', ''],
])('shows the price of a carry-on bag where variant %i puts it', async (variant, carryOnPrice, inNoFlex, inQira) => {
  const { chosen, better } = await show(NoFlexUpgradeModal, { carryOnPrice }, { [FeatureFlag.CarryOnPriceABTest]: variant });
  const badges = [chosen, better].map((text) => /\+?\$35 (Á La Carte|Value)/.exec(text!)?.[0] ?? '');
  expect(badges).toEqual([inNoFlex, inQira]);
});

it("doesn't request a price that isn't shown, and reports the answer", async () => {
  const carryOnPrice = { pipe: vi.fn() };
  const { root, answers } = await show(NoFlexUpgradeModal, { carryOnPrice });
  root.querySelectorAll('button').forEach((button) => button.click());
  expect(answers).toEqual(['acceptClicked', 'upgradeClicked']);
  expect(carryOnPrice.pipe).not.toHaveBeenCalled();
});
