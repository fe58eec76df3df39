import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { signIn } from './session';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

async function openDashboard(page: Page, member: string) {
  await page.goto('/login?returnUrl=/tabs/profile/loyalty-dashboard');
  await signIn(page, member);
  // `getByRole` doesn't find the page while the reminder about benefits covers it.
  await expect(page.getByText('Level Progress')).toBeVisible();
}

/** Selects a benefit for a level. */
async function pick(page: Page, level: string, offer: string) {
  await press(page, `Choose My ${level} Benefit`);
  await expect(page.getByRole('heading', { name: `Choose your Tavry Select Benefit for ${level}.` })).toBeFocused();
  await press(page, `Select ${offer}`);
  await press(page, 'Continue');
}

for (const [member, level, sentence, benefit] of [
  ['noah', 'Tavry Rewards Member', "You're on your way!", 'Free Family Seating'],
  ['priya', 'Tavry 1', "You've reached Tavry 1!", '25% TavroPoints Boost'],
  ['maya', 'Tavry 2', "You've reached Tavry 2!", 'Zone 1 Priority Boarding'],
  ['luis', 'Tavry 3', "You've reached Tavry 3!", 'TavroBy Priority Boarding'],
  ['grace', 'Tavry Club', 'the highest level', '100% TavroPoints Boost'],
] as const) {
  test(`${member} sees the level and its benefits on the dashboard`, async ({ page }) => {
    // The app may remind members at any moment that they have benefits to choose.
    await page.addLocatorHandler(page.getByRole('heading', { name: /^Congrats, / }), () => press(page, 'Skip This Today'));
    await openDashboard(page, member);
    await expect(page.getByText(sentence)).toBeVisible();
    await expect(page.getByRole('listitem').filter({ hasText: 'Your level by now' })).toContainText(level);
    await expect(page.getByRole('img', { name: /^Your TavroPoints between|^Tavry Club$/ })).toBeVisible();
    await page.getByRole('button', { name: benefit }).click();
    await expect(page.getByRole('link', { name: 'Learn More' })).toBeVisible();
    await press(page, 'Compare Tavry Rewards® Levels');
    await expect(page.getByRole('row', { name: /^Bundle Upgrades/ })).toContainText('10');
  });
}

test('a member chooses three benefits and, when one is refused, confirms the rest again @desk', async ({ page }) => {
  test.slow();
  await openDashboard(page, 'grace');
  await press(page, 'Claim Now');
  await expect(page.getByRole('heading', { name: "You've earned three Tavry Select Benefits!" })).toBeVisible();
  await pick(page, 'Tavry 2', 'Multi-use 25% Buddy Discount');
  await pick(page, 'Tavry Club', 'Multi-use 100% Buddy Discount');
  await expect(page.getByText('Please select another option for your Tavry 2 benefit.')).toBeVisible();
  await press(page, 'Dismiss notification');
  await pick(page, 'Tavry 2', '5,000 TavroPoints');
  await pick(page, 'Tavry 3', '2 Single-use Bundle Upgrades');

  await test.step('Back asks before it discards the choice', async () => {
    await press(page, 'Back');
    await press(page, 'No, Return to Previous Page');
    await expect(page.getByRole('dialog')).toHaveCount(0);
  });

  await test.step('the airline refuses the second of three', async () => {
    const trouble = { operation: 'choice-benefits/selected', after: 1, code: 'LT9' };
    await page.request.post('/sandbox/trouble', { data: trouble });
    await press(page, 'Confirm My Selection');
    const review = page.getByRole('dialog');
    await expect(review.getByRole('heading', { name: 'Review and Confirm Your Tavry Select Benefits' })).toBeVisible();
    await review.getByRole('button', { name: 'Confirm My Selection' }).click();
    await expect(review.getByText('An error occurred while confirming your selection. Please try again.')).toBeVisible();
    await expect(review.getByRole('heading', { name: /Benefit$/ })).toBeVisible();
    await review.getByRole('button', { name: 'Confirm My Selection' }).click();
  });

  await expect(
    page.getByText('A Multi-use 100% Buddy Discount, 2 Single-use Bundle Upgrades, and 5,000 TavroPoints have been added'),
  ).toBeVisible();
  await press(page, 'View My Benefits');
  await expect(page.getByText('100% Buddy Discount').first()).toBeVisible();
  await expect(page.getByRole('button', { name: 'Choose your Tavry Select Benefits' })).toHaveCount(0);

  await test.step('the member finds the points, and gets more for a certificate', async () => {
    await page.goto('/tabs/profile/loyalty');
    await expect(page.getByRole('table').getByText('+5,000 pts')).toBeVisible();
    await page.getByLabel('Certificate Number').fill('TP750');
    await press(page, 'Claim Certificate');
    await expect(page.getByRole('heading', { name: 'Nice Work!' })).toBeVisible();
    await expect(page.getByText('219,750').filter({ visible: true }).first()).toBeVisible();
  });
});
