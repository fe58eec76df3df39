/*
 * Tests the loading, picking and confirming of benefits with the real services against a simulated
 * airline that can be told to fail, delay or lose an answer. `start` builds the helpers, which
 * must be used in order: `enter` signs a member in, `load` fills the loyalty store, and only then
 * can `pick` find a choice and an offer. Loading, the list of chosen benefits and the clean-up
 * after a confirmation run separately, so many expectations poll until the store or the picks have
 * caught up.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, forkJoin } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { LoyaltyStoreService } from '../../core/account/loyalty-store-service';
import { IdentityState } from '../../core/identity/identity-state';
import type { ChoiceBenefit } from '../../core/model/select-benefits';
import { ChoiceBenefitCode } from '../../core/model/select-benefits';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { LoyaltyBenefitsService } from '../loyalty-benefits-service';
import { SelectBenefitsService } from './select-benefits-service';
import { findOffer } from './selected-benefit-info';

const { BDDY, BNDL, TQPT } = ChoiceBenefitCode;

function start() {
  const airline = new TestAirline();
  const unused = [GoogleAnalyticsService, NotificationService].map((provide) => ({ provide, useValue: {} }));
  TestBed.configureTestingModule({ providers: [airline.providers, unused] });
  const service = TestBed.inject(SelectBenefitsService);
  const loyaltyStore = TestBed.inject(LoyaltyStoreService);
  const loyalty = TestBed.inject(LoyaltyService);
  // The service doesn't load the level and the points itself, so this waits for both. Otherwise a
  // test could read 0 for them.
  const enter = async (email: string) => {
    await signIn(airline, email);
    await firstValueFrom(forkJoin([loyalty.getLoyaltyTier(), loyalty.getLoyaltyEarn()]));
  };
  // Waits only if offers or choices are missing from the store. If both are there, `dataLoaded`
  // stays true and this returns while the choices are still being read again.
  const load = async () => {
    service.loadSelectBenefitData();
    await vi.waitFor(() => expect(service.dataLoaded()).toBe(true));
  };
  // An empty list counts as loaded, only null keeps it waiting. A list that is already there is
  // returned at once, so tests that expect a changed list poll for its content instead.
  const selected = () => vi.waitFor(() => loyaltyStore.selectedChoiceBenefitInfoSubject.value ?? expect.fail('not yet'));
  // Needs loaded choices. If no choice has this level, the active choice is undefined and
  // `selectBenefit` does nothing.
  const pick = (code: ChoiceBenefitCode, level: number) => {
    const { choiceBenefits } = loyaltyStore.selectBenefitsSubject.value!;
    service.activeChoiceBenefit.set(choiceBenefits.find((choice) => choice.level === level)!);
    service.selectBenefit(code);
  };
  const pending = () => [...service.pendingSelections().values()].map(({ level }) => level);
  const confirm = () => firstValueFrom(service.confirmAllPendingSelections());
  return { airline, service, loyaltyStore, enter, load, selected, pick, pending, confirm };
}

/** A member who can choose a benefit for each of the three levels. */
async function startWithGrace() {
  const app = start();
  await app.enter('grace@tavro.example');
  await app.load();
  return app;
}

it("loads a member's choices once, and the next member's after a sign-out", async () => {
  const { airline, service, enter, load, selected, pick, pending } = start();
  await enter('luis@tavro.example');
  await load();
  expect(await selected()).toEqual([{ benefitName: BDDY, tier: 2, metadata: { amount: 0, percentage: 25, quantity: 0 } }]);
  expect([service.currentTier(), service.currentLoyaltyEarn(), service.allLevels().levels.length]).toEqual([3, 71_400, 5]);
  const before = (await airline.calls()).length;
  await load();
  // Levels, offers and chosen benefits are in the store already, so the second load requests just
  // the choices. `load` returned without waiting for that request, hence the polling.
  await vi.waitFor(async () => expect((await airline.calls()).slice(before)).toMatchObject([{ operation: 'choice-benefits' }]));

  pick(TQPT, 3);
  // `pick` has reset the active choice to null, so it's set again to show that the sign-out clears
  // it.
  service.activeChoiceBenefit.set({ id: 1, accountId: 1, level: 3, levelName: '', levelYear: '' });
  TestBed.inject(IdentityState).clearAuthProperties();
  expect([pending(), service.activeChoiceBenefit(), service.currentTier(), service.currentLoyaltyEarn()]).toEqual([[], null, 0, 0]);
  expect(service.dataLoaded()).toBe(false);
  await enter('noah@tavro.example');
  await load();
  expect(await selected()).toEqual([]);
});

it.each(['levels', 'levels/3/benefits', 'choice-benefits'])('finishes loading even if %s fails, and can load again', async (operation) => {
  const { airline, enter, load, service, loyaltyStore } = start();
  await enter('luis@tavro.example');
  // The trouble hits a single request, so the next load succeeds. If one level's offers fail, the
  // offers of all levels are dropped, because they are stored together or not at all.
  await airline.trouble({ operation, status: 503 });
  await load();
  expect(service.currentTier()).toBe(3);
  const isComplete = () => !!loyaltyStore.selectBenefitsSubject.value && service.benefitsPerLevel().size > 0;
  expect(isComplete()).toBe(false);

  // Called directly rather than through `load`, to see that `dataLoaded` turns false at once when
  // something is missing.
  service.loadSelectBenefitData();
  expect(service.dataLoaded()).toBe(false);
  await vi.waitFor(() => expect(service.dataLoaded()).toBe(true));
  expect(isComplete()).toBe(true);
});

it("finishes loading even if the member's level and points never arrive", async () => {
  const { airline, load, loyaltyStore } = start();
  await signIn(airline, 'grace@tavro.example');
  await load();
  expect(loyaltyStore.selectBenefitsSubject.value?.selectionsAvailable).toBe(3);
});

it('finishes loading if there are no levels', async () => {
  const { enter, load, loyaltyStore } = start();
  await enter('luis@tavro.example');
  // With levels in the store none are requested, and there are no offers to read. An empty map
  // must still be emitted, or the load would never report its end.
  loyaltyStore.loyaltyLevelsSubject.next({ levels: [] });
  await load();
  expect(loyaltyStore.benefitsPerLevelSubject.value?.size).toBe(0);
});

it('loads the chosen benefits again after a failure', async () => {
  const { airline, service, enter, load, selected, loyaltyStore } = start();
  await enter('luis@tavro.example');
  const choices = await firstValueFrom(TestBed.inject(LoyaltyService).getSelectBenefits());
  // The id of the guest benefit is known only from the member's choices, which is why they are
  // read first.
  await airline.trouble({ operation: `guest-benefits/${choices!.choiceBenefits[0]!.guestBenefitIds![0]}`, status: 503 });
  await load();
  // The list is null before the failure too, so the report is what proves that the request has
  // failed. Because it stays null, the next load asks for it again.
  await vi.waitFor(() => expect(airline.reports).toHaveLength(1));
  expect(loyaltyStore.selectedChoiceBenefitInfoSubject.value).toBeNull();
  await load();
  expect(await selected()).toHaveLength(1);
  expect(service.getLevelBenefits(4)?.choiceBenefits).toHaveLength(3);
});

it('keeps one pick for each choice, and can remove it', async () => {
  const { service, pick } = await startWithGrace();
  pick(TQPT, 3);
  pick(BNDL, 4);
  // Replaces the first pick, since level and year are the same. A map keeps the place of a
  // replaced key, so level 3 still comes before level 4.
  pick(BDDY, 3);
  // The ids of the levels are one higher than the level of the choice: a pick for level 3 has its
  // offer under id 4.
  const offerOf = (levelId: number, code: ChoiceBenefitCode) =>
    service.getLevelBenefits(levelId)?.choiceBenefits?.find((offer) => offer.code === code)?.uuid;
  const picks = [...service.pendingSelections().values()];
  expect(picks.map(({ level, selectedUuid }) => [level, selectedUuid])).toEqual([
    [3, offerOf(4, BDDY)],
    [4, offerOf(5, BNDL)],
  ]);
  service.activeChoiceBenefit.set(picks[0]!);
  service.selectBenefit();
  expect([...service.pendingSelections().values()]).toEqual([picks[1]]);
});

it('confirms the picks, and keeps a new one that is made while the choices are loading again', async () => {
  const { airline, service, pick, pending, confirm, selected, loyaltyStore } = await startWithGrace();
  expect(await selected()).toEqual([]);
  pick(BNDL, 3);
  // Delays the reading of the choices that follows a confirmation. `confirm` doesn't wait for it
  // after a success, so the confirmed pick is still pending when it returns.
  await airline.trouble({ operation: 'choice-benefits', late: 100 });
  await confirm();
  expect(pending()).toEqual([3]);
  pick(TQPT, 2);
  // Only the pick objects that were sent are removed, so the one for level 2 survives.
  await vi.waitFor(() => expect(pending()).toEqual([2]));
  // The guest benefit itself doesn't contain the number of upgrades.
  const upgrades = { benefitName: BNDL, tier: 3, metadata: { amount: 0, percentage: 0, quantity: 2 } };
  await vi.waitFor(() => expect(loyaltyStore.selectedChoiceBenefitInfoSubject.value).toEqual([upgrades]));
  expect(loyaltyStore.selectBenefitsSubject.value?.selectionsAvailable).toBe(2);
  expect(service.pendingSelections().size).toBe(1);
});

it('keeps the refused one of three picks, and confirms it at the next attempt', async () => {
  const { airline, pick, pending, confirm, loyaltyStore } = await startWithGrace();
  for (const level of [2, 3, 4]) pick(TQPT, level);
  // The first confirmation gets through and one of the other two is refused, so 3 available
  // selections become 1.
  await airline.trouble({ operation: 'choice-benefits/selected', after: 1, code: 'LT9' });
  await expect(confirm()).rejects.toThrow('LT9');
  // After a failure `confirm` ends only when the choices have been read again, so nothing needs
  // polling here.
  expect(pending()).toHaveLength(1);
  expect(loyaltyStore.selectBenefitsSubject.value?.selectionsAvailable).toBe(1);
  await confirm();
  await vi.waitFor(() => expect(pending()).toEqual([]));
  // Three requests in the first attempt and one in the second: accepted picks aren't sent again.
  expect(await airline.calls('choice-benefits/selected')).toHaveLength(4);
});

it('treats a pick as confirmed if only the answer was lost', async () => {
  const { airline, pick, pending, confirm } = await startWithGrace();
  pick(TQPT, 2);
  await airline.trouble({ operation: 'choice-benefits/selected', lost: true });
  // The request fails, but the choices read afterwards show this one as made, with the same offer
  // as the pick. So it counts as decided and no error is thrown.
  await confirm();
  expect(pending()).toEqual([]);
});

it('reports a choice that the member has already made differently in another tab, and drops the pick', async () => {
  const { loyaltyStore, service, pick, pending, confirm, selected } = await startWithGrace();
  pick(TQPT, 2);
  const [{ id }] = [...service.pendingSelections().values()] as [ChoiceBenefit];
  const other = findOffer(service.benefitsPerLevel(), 2, BNDL)!;
  // Goes past `SelectBenefitsService`, so its pick and the stored choices know nothing of this
  // confirmation, as if it came from another tab.
  await firstValueFrom(TestBed.inject(LoyaltyBenefitsService).confirmBenefitSelection(other.uuid, id));
  await expect(confirm()).rejects.toMatchObject({ picks: [{ id }] });
  expect(pending()).toEqual([]);
  await selected();
  await vi.waitFor(() => expect(loyaltyStore.selectedChoiceBenefitInfoSubject.value).toMatchObject([{ benefitName: BNDL }]));
});

it('lists a discount for a fellow traveller that was chosen elsewhere, even if a booking was the first to find it', async () => {
  const { service, loyaltyStore, load, selected } = await startWithGrace();
  expect(await selected()).toEqual([]);
  const { id } = loyaltyStore.selectBenefitsSubject.value!.choiceBenefits.find(({ level }) => level === 2)!;
  const { uuid } = findOffer(service.benefitsPerLevel(), 2, BDDY)!;
  await firstValueFrom(TestBed.inject(LoyaltyBenefitsService).confirmBenefitSelection(uuid, id));
  // This reading finds a newly confirmed choice and must start the new listing itself. The later
  // `load` compares with choices that are already up to date and sees no difference.
  expect(await firstValueFrom(service.hasBuddyDiscountSelected())).toBe(true);
  await load();
  await vi.waitFor(() => expect(loyaltyStore.selectedChoiceBenefitInfoSubject.value).toMatchObject([{ benefitName: BDDY }]));
});

it('sends nothing if there is nothing to confirm, or if a pick has no offer', async () => {
  const { airline, service, pick, confirm } = await startWithGrace();
  expect(await confirm()).toBeUndefined();
  service.activeChoiceBenefit.set({ id: 1, accountId: 1, level: 0, levelName: 'Member', levelYear: '2026' });
  // There is no offer for level 0, so the pick is kept without an offer id. It blocks the whole
  // confirmation, including the valid pick for level 2.
  service.selectBenefit(BNDL);
  pick(BNDL, 2);
  await expect(confirm()).rejects.toThrow('Select benefit payload is invalid');
  expect(await airline.calls('choice-benefits/selected')).toEqual([]);
});

it.each([
  ['luis@tavro.example', true],
  ['maya@tavro.example', false],
  ['noah@tavro.example', false],
])('finds out whether %s has chosen a buddy discount, and leaves it to the airline if the answer is lost', async (email, hasDiscount) => {
  const { airline, service, enter, load, selected } = start();
  const answer = () => firstValueFrom(service.hasBuddyDiscountSelected());
  expect(await answer()).toBe(false);
  expect(await airline.calls()).toEqual([]);
  await enter(email);
  await airline.trouble({ operation: 'choice-benefits', status: 503 });
  // The first answer is true for every member because the choices couldn't be read. The second
  // comes from the actual choices.
  expect([await answer(), await answer()]).toEqual([true, hasDiscount]);
  await load();
  await selected();
  const before = (await airline.calls()).length;
  expect(await answer()).toBe(hasDiscount);
  // A discount in the stored list is answered without a request. Its absence proves nothing, so
  // the choices are read again.
  expect((await airline.calls()).length > before, 'asks again for a discount that may have been chosen elsewhere').toBe(!hasDiscount);
});
