import type { Page } from '@playwright/test';
import { expect, test } from './airline';

const press = async (page: Page, ...keys: string[]) => {
  for (const key of keys) await page.keyboard.press(key);
};

test('a traveller chooses from a list by keyboard alone', async ({ page }) => {
  await page.goto('/kit?section=Selects');
  const reason = page.getByRole('combobox', { name: 'Reason' }).first();
  await reason.focus();
  await press(page, 'Enter', 'ArrowDown', 'Enter');
  await expect(reason).toHaveText('Seats');
  await expect(reason).toBeFocused();
  await expect(page.getByRole('listbox')).toHaveCount(0);
  await page.keyboard.type('an');
  await expect(page.getByRole('option', { name: 'An existing reservation' })).toBeVisible();
  await press(page, 'Tab');
  await expect(reason).toHaveText('An existing reservation');
  await expect(page.getByRole('combobox', { name: 'Reason' }).nth(1), 'Tab moves to the next field').toBeFocused();

  const from = page.getByRole('combobox', { name: 'From' });
  await from.focus();
  await press(page, 'ArrowDown');
  await expect(page.getByRole('combobox', { name: 'Search airports' })).toBeFocused();
  await page.keyboard.type('san j');
  await expect(page.getByRole('listbox').getByRole('option')).toHaveCount(1);
  await press(page, 'Enter');
  await expect(from).toHaveText('San Juan');
  await press(page, 'Space', 'Escape');
  await expect(page.getByRole('listbox')).toHaveCount(0);
  await expect(from).toBeFocused();
});

test('a traveller ticks every kind of checkbox by keyboard alone', async ({ page }) => {
  await page.goto('/kit?section=Checkboxes');
  await page.getByRole('checkbox', { name: 'Send me news' }).focus();
  await press(page, 'Space');
  await expect(page.getByRole('checkbox', { name: 'Send me news' })).not.toBeChecked();

  const rules = page.getByRole('checkbox', { name: 'I accept the fare rules' }).first();
  const mistake = page.getByText('Please accept the fare rules to go on');
  await expect(mistake).toBeVisible();
  await press(page, 'Tab', 'Space');
  await expect(rules).toBeChecked();
  await expect(mistake).toBeHidden();

  const older = page.getByRole('checkbox', { name: 'Boston to San Diego' }).first();
  await older.focus();
  await press(page, 'Enter');
  await expect(older).not.toBeChecked();
  await press(page, 'Space');
  await expect(older).toBeChecked();
});

test('a traveller enters a phone number of another country by keyboard alone', async ({ page }) => {
  await page.goto('/kit?section=Phone Numbers');
  const number = page.getByRole('textbox', { name: 'Phone Number (Optional)' }).first();
  await number.focus();
  await page.keyboard.type('2015550123');
  await expect(number).toHaveValue('(201) 555-0123');

  await press(page, 'Shift+Tab', 'Enter');
  await expect(page.getByRole('combobox', { name: 'Search...' })).toBeFocused();
  await page.keyboard.type('+52');
  await press(page, 'Enter');
  await expect(page.getByRole('combobox', { name: 'Country' }).first()).toHaveText('MX');
  await expect(number, 'the number is kept').toHaveValue('201 555 0123');

  await press(page, 'Tab', 'Backspace', 'Backspace', 'Tab');
  await expect(page.getByText('Please enter a valid phone number').first()).toBeVisible();
});
