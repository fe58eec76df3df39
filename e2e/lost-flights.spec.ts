import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { signIn } from './session';

const told = (page: Page, text: RegExp) => page.getByText(text).filter({ visible: true }).first();

const LOST: [recordLocator: string, member: string, lastName: string, text: RegExp][] = [
  ['MISSED', 'arlo', 'Finch', /You'll land too late for flight Q3\d+ to \w{3}\./],
  ['BROKEN', 'beth', 'Quinn', /We're sorry, flight Q3\d+ to \w{3} won't leave\./],
  ['VOIDED', 'cora', 'Nash', /We're sorry, flight Q3\d+ to \w{3} won't leave\./],
];

for (const [recordLocator, member, lastName, text] of LOST) {
  test(`the trip, home and the check-in say the same about ${recordLocator}`, async ({ page }) => {
    await page.goto('/login?returnUrl=/tabs/home');
    await signIn(page, member);
    const said = await told(page, text).innerText();
    await page.goto(`/tabs/my-trips/trip/${recordLocator}?lastName=${lastName}`);
    await expect(told(page, text)).toHaveText(said);
    await expect(page.getByRole('button', { name: 'Check In', exact: true })).toBeHidden();
    await page.goto('/tabs/check-in/search');
    await page.getByLabel('Legal Last Name').fill(lastName);
    await page.getByLabel('Confirmation Number').fill(recordLocator);
    await page.getByRole('button', { name: 'Check In', exact: true }).click();
    // Guests who have checked in already see their passes.
    await expect(told(page, text)).toContainText(said);
  });
}
