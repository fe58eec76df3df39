/*
 * Renders the benefits page with stubbed services and checks the text that a member would see. The
 * helper fills the real stores through their subjects, creates the component, waits until it is
 * stable and returns its text. The tests differ only in the level, its end date and whether
 * reading the level succeeded, failed or is still open.
 */
import { TestBed } from '@angular/core/testing';
import { throwError } from 'rxjs';
import { shownText } from '../../../testing/shown-text';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { LoyaltyStoreService } from '../../core/account/loyalty-store-service';
import { noteRead } from '../../core/account/note-read';
import type { LevelBenefits } from '../../core/model/select-benefits';
import { ChoiceBenefitCode } from '../../core/model/select-benefits';
import { StoreService } from '../../core/state/store-service';
import { LoyaltyBenefitsService } from '../loyalty-benefits-service';
import { SelectBenefitsService } from '../select-benefits/select-benefits-service';
import { LoyaltyMyBenefits } from './loyalty-my-benefits';

/**
 * The index plus one is the level id, so the five quantities belong to the ids 1 to 5 and add up
 * to 10.
 */
const levels: LevelBenefits[] = [0, 1, 1, 3, 5].map((quantity, i) => ({ levelId: i + 1, benefits: [{ code: 'BNDL', quantity }] }));
/**
 * The card of a discount uses only the percentage, so the other numbers can stay 0.
 */
const discount = (tier: number, percentage: number) => ({
  benefitName: ChoiceBenefitCode.BDDY,
  tier,
  metadata: { amount: 0, percentage, quantity: 0 },
});

/**
 * Passing null for the last parameter leaves the level neither read nor failed.
 */
async function show(level: number, levelEndDate: string, isLevelRead: boolean | null = true) {
  TestBed.configureTestingModule({
    providers: [
      { provide: LoyaltyService, useValue: {} },
      { provide: SelectBenefitsService, useValue: { loadSelectBenefitData: () => undefined, dataLoaded: () => true } },
      { provide: LoyaltyBenefitsService, useValue: { getBundleUpgrades: () => throwError(() => new Error('503')) } },
    ],
  });
  const store = TestBed.inject(LoyaltyStoreService);
  // The stores are filled before the component exists, so its first rendering already works with
  // these values.
  store.loyaltyTierSubject.next({ level, levelEndDate });
  if (isLevelRead !== null) noteRead(TestBed.inject(StoreService), 'level', isLevelRead);
  store.benefitsPerLevelSubject.next(new Map(levels.map((each) => [each.levelId, each])));
  store.selectedChoiceBenefitInfoSubject.next([discount(2, 25), discount(3, 50)]);
  const fixture = TestBed.createComponent(LoyaltyMyBenefits);
  await fixture.whenStable();
  return shownText(fixture.nativeElement as HTMLElement);
}

// Level 4 includes all five quantities, 0 + 1 + 1 + 3 + 5 = 10. Both discounts are in the store,
// but only the higher one may appear.
it("shows a Tavry Club member's benefits even if the list of bundle upgrades can't be loaded", async () => {
  const text = await show(4, '2027-12-31T23:59:59Z');
  expect(text).toContain('valid through Dec 31, 2027');
  expect(text).toContain('100% TavroPoints Boost');
  expect(text).toContain('10 Bundle Upgrades');
  expect(text).toContain('50% Buddy Discount');
  expect(text).not.toContain('25% Buddy Discount');
  expect(text).not.toContain('No Change or Cancel Fees');
});

it('shows no end date for a level that has none', async () => {
  const text = await show(1, '');
  expect(text).toContain('Zone 1 Priority Boarding');
  expect(text).not.toContain('valid through');
});

it("shows the lowest level's benefits even if it has no end date, but not if the member's level couldn't be loaded", async () => {
  expect(await show(0, '')).toContain('No Change or Cancel Fees');
  // The testing module can't be configured again once it has been used, so the second call of the
  // helper needs a fresh one.
  TestBed.resetTestingModule();
  const text = await show(0, '', false);
  expect(text).toContain("We couldn't load your benefits.");
  expect(text).not.toContain('No Change or Cancel Fees');
});

// The stub reports its data as loaded and the offers are there, so only the unread level can hold
// back the failure message.
it("waits while the member's level is still loading", async () => {
  expect(await show(0, '', null)).not.toContain("We couldn't load your benefits.");
});
