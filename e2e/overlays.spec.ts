/*
 * Stacks a list, a question and an alert on top of a dialog and takes them away again one at a
 * time, with Escape, Back and buttons. After each step it checks what is still open and where the
 * focus went. The steps build on each other, so their order can't be changed.
 */
import { expect, test } from './airline';

test('the dialog or list that opened last lies on top, and Escape or Back closes only that one @desk', async ({ page }) => {
  await page.goto('/kit');
  await page.getByRole('link', { name: 'Dialogs' }).click();
  await expect(page).toHaveURL('/kit?section=Dialogs');
  const flightDetails = page.getByRole('dialog', { name: 'Flight Details' });
  const question = page.getByRole('dialog', { name: 'Remove Maya Lind?' });
  const alert = page.getByRole('dialog', { name: 'This fare just sold out' });

  // Enter on the button, unlike a script that opens the dialog, leaves the focus there, which is
  // where it must return at the end. Names match by substring unless exact is set.
  await page.getByRole('button', { name: 'Flight Details', exact: true }).press('Enter');
  await page.getByLabel('Your nickname').fill('Maya');
  await page.getByRole('combobox', { name: 'Seat' }).press('Enter');
  await expect(page.getByRole('option', { name: '11C' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('option')).toHaveCount(0);
  await page.getByRole('combobox', { name: 'Seat' }).press('Enter');
  await expect(page.getByRole('option', { name: '11C' })).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('option')).toHaveCount(0);
  // The typed text shows that Back closed the list alone and the dialog beneath wasn't rebuilt.
  await expect(page.getByLabel('Your nickname')).toHaveValue('Maya');
  await page.getByRole('button', { name: 'Remove' }).press('Enter');
  await expect(question.getByRole('button', { name: 'Close' })).toBeFocused();
  // Focus starts on Close, and four presses go through three buttons and round again, so Tab can't
  // leave the dialog. It ends on Remove, which the next Enter presses.
  for (const name of ['Remove', 'No, Go Back', 'Close', 'Remove']) {
    await page.keyboard.press('Tab');
    await expect(question.getByRole('button', { name })).toBeFocused();
  }
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Choose again' }).click();
  await page.locator('shared-notification-toast').getByRole('button').click();
  await expect(alert).toBeHidden();

  // The question was covered, not closed, so the focus goes back to the button that led to the
  // alert.
  await expect(question.getByRole('button', { name: 'Remove' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(page.locator('shared-modal')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Remove' })).toBeFocused();

  // The first Back is spent on the dialog and leaves the address as it is. Only the second one
  // leaves the section.
  await page.goBack();
  await expect(flightDetails).toBeHidden();
  await expect(page.getByRole('button', { name: 'Flight Details', exact: true })).toBeFocused();
  await expect(page).toHaveURL('/kit?section=Dialogs');
  await page.goBack();
  await expect(page).toHaveURL('/kit');
});
