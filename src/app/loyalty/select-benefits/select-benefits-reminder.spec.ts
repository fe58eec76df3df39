/*
 * Runs the reminder and indicator services against a simulated airline and reads the result from
 * the open dialogs and the airline's record of requests. Each test begins with `start`, which
 * signs a member in before it hands over the service, because the number of benefits to choose
 * depends on the member. The reminder works in the background and returns nothing to wait for, so
 * the tests poll for the dialog or await a request of their own.
 */
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn, signOut } from '../../../testing/sign-in';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { LoyaltyStoreService } from '../../core/account/loyalty-store-service';
import { IdentityState } from '../../core/identity/identity-state';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { SelectBenefitsIndicatorService } from './select-benefits-indicator-service';
import { SelectBenefitsReminderService } from './select-benefits-reminder-service';

const navigateByUrl = vi.fn(() => Promise.resolve(true));
// Some tests leave their dialog open, and it would otherwise outlast them.
afterEach(() => TestBed.inject(DialogService).closeAll());

async function start(email: string) {
  const airline = new TestAirline();
  const unused = [GoogleAnalyticsService, NotificationService].map((provide) => ({ provide, useValue: {} }));
  TestBed.configureTestingModule({ providers: [airline.providers, unused, provideRouter([])] });
  vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockImplementation(navigateByUrl);
  await signIn(airline, email);
  const reminder = TestBed.inject(SelectBenefitsReminderService);
  const { openDialogs } = TestBed.inject(DialogService);
  const asked = async () => (await airline.calls('choice-benefits')).length;
  const shown = async () => {
    await vi.waitFor(() => expect(openDialogs).toHaveLength(1));
    // An open dialog may not have rendered yet, so its text is read only once Angular is stable.
    await TestBed.inject(ApplicationRef).whenStable();
    return openDialogs[0]!.overlayRef.overlayElement;
  };
  return { airline, reminder, openDialogs, asked, shown };
}

it('reminds a member once, even if several pages ask, and leads to the choice', async () => {
  const { reminder, openDialogs, asked, shown } = await start('grace@tavro.example');
  reminder.showIfEligible(true);
  // Both calls pass the session check, as the flag is written only when the dialog opens. Hence
  // two requests but one dialog: the second answer finds the flag set.
  reminder.showIfEligible(true);
  const modal = await shown();
  await vi.waitFor(async () => expect(await asked()).toBe(2));
  expect(modal.textContent).toContain('Congrats, Gigi!');
  expect(modal.textContent).toContain("It's time for you to claim 3 Tavry Select Benefits. Take your pick of perks that fit how you fly.");
  const claim = [...modal.querySelectorAll('button')].find((button) => button.textContent.trim() === 'Claim Now');
  claim!.click();
  expect(navigateByUrl).toHaveBeenCalledExactlyOnceWith('/tabs/select-benefits');
  expect(openDialogs).toHaveLength(0);
  // The flag now stops the call before it requests anything, so the count stays at 2.
  reminder.showIfEligible(true);
  expect(await asked()).toBe(2);
});

it('uses the singular for a single benefit', async () => {
  const { reminder, shown } = await start('luis@tavro.example');
  reminder.showIfEligible(true);
  const { textContent } = await shown();
  expect(textContent).toContain('Congrats, Luis!');
  expect(textContent).toContain('claim 1 Tavry Select Benefit.');
});

it('doesn’t cover the page to which the member has gone in the meantime', async () => {
  const { reminder, openDialogs } = await start('grace@tavro.example');
  const url = vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/tabs/profile/loyalty');
  reminder.showIfEligible(true);
  // The URL must change after the call, which has already noted the old one, and before the answer
  // arrives.
  url.mockReturnValue('/tabs/booking/payment');
  // This separate request starts after the reminder's and gives that one time to be answered.
  await firstValueFrom(TestBed.inject(LoyaltyService).getSelectBenefits());
  expect(openDialogs).toHaveLength(0);
});

it('asks again on the next page if there was nothing to choose, but not after a sign-out', async () => {
  const { reminder, openDialogs, asked } = await start('maya@tavro.example');
  const loyalty = TestBed.inject(LoyaltyService);
  reminder.showIfEligible(true);
  await firstValueFrom(loyalty.getSelectBenefits());
  reminder.showIfEligible(true);
  await firstValueFrom(loyalty.getSelectBenefits());
  // Two requests come from the reminder and two from the test itself. With 0 selections the flag
  // is never written, so the second call asks again.
  expect(await asked()).toBe(4);
  signOut();
  reminder.showIfEligible(true);
  expect(await asked()).toBe(4);
  expect(openDialogs).toHaveLength(0);
});

it('shows for each signed-in member whether there are benefits to choose', async () => {
  const { airline, asked } = await start('grace@tavro.example');
  const indicator = TestBed.inject(SelectBenefitsIndicatorService);
  expect(indicator.hasUnselectedBenefits()).toBe(false);
  indicator.ensureLoaded();
  indicator.ensureLoaded();
  await vi.waitFor(() => expect(indicator.hasUnselectedBenefits()).toBe(true));
  expect(await asked()).toBe(1);

  TestBed.inject(IdentityState).clearAuthProperties();
  expect(indicator.hasUnselectedBenefits()).toBe(false);
  await signIn(airline, 'maya@tavro.example');
  // Waiting for the second member's own data makes the final false mean 0 selections, not an
  // answer that is still to come.
  const { selectionsAvailable } = await firstValueFrom(TestBed.inject(LoyaltyStoreService).selectBenefits$);
  expect([selectionsAvailable, indicator.hasUnselectedBenefits()]).toEqual([0, false]);
});
