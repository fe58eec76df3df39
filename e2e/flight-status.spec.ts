import type { Page } from '@playwright/test';
import { expect, test } from './clock';
import { pressButton } from './press-button';
import { signIn } from './session';

// The page first offers flights of the device's own day, which may be another one than in Boston.
test.use({ timezoneId: 'America/New_York' });

/** Returns 8 a.m. today in Boston, with or without daylight saving time. At that hour, its flights are in every possible state. */
function eightInBoston() {
  const day = new Date().toISOString().slice(0, 10);
  const inWinter = new Date(`${day}T08:00:00-05:00`);
  const hour = inWinter.toLocaleTimeString('en-US', { timeZone: 'America/New_York', hour: 'numeric', hourCycle: 'h23' });
  return hour === '08' ? inWinter : new Date(`${day}T08:00:00-04:00`);
}

async function choose(page: Page, end: string, city: string) {
  await page.getByRole('combobox', { name: end }).click();
  const search = page.getByRole('combobox', { name: 'Enter Airport Name' });
  await search.fill(city);
  await page.getByRole('option', { name: city }).click();
  // The next list has the same search box, and must not open while this one still fades out.
  await expect(search).toHaveCount(0);
}

const flight = (page: Page, number: string) => page.getByRole('article', { name: number });

test('a traveller looks up flights by route and by number, and sends one to somebody else @desk', async ({
  page,
  browser,
  baseURL,
  moveClock,
}) => {
  const maps: string[] = [];
  page.on('request', (request) => /maplibre|\/tiles\//.test(request.url()) && maps.push(request.url()));
  await moveClock(eightInBoston());
  await page.goto('/tabs/flight-status');
  await choose(page, 'From', 'Boston');
  await choose(page, 'To', 'Washington');
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  for (const [number, status] of [
    ['Q3101', 'Arrived'],
    ['Q3115', 'In the Air'],
    ['Q3127', 'Early 12m'],
    ['Q3131', 'On Time'],
    ['Q3147', 'Canceled'],
    ['Q3207', 'Delayed 45m'],
  ] as const)
    await expect(flight(page, number)).toContainText(status);

  expect(maps).toEqual([]);
  await page.getByRole('button', { name: 'Q3115 Flight Details' }).click();
  await expect(page.getByText(/^Q3115 • .* remains?$/)).toBeVisible();
  await expect(page.locator('shared-flight-map[data-state=drawn]')).toBeVisible();
  await expect(page.getByText(/^\d+MPH$/)).toBeVisible();
  expect(maps.some((url) => url.includes('/tiles/styles/bright'))).toBe(true);
  await expect(page.getByRole('heading', { name: /Standby List/ })).toBeVisible();
  await page.getByRole('button', { name: 'View Seat Map' }).click();
  const seats = page.getByRole('dialog', { name: 'Seat Map' });
  await expect(seats.getByText('Extra Legroom')).toBeVisible();
  await seats.getByRole('button', { name: 'Close' }).click();
  const link = page.url();

  // Going back shows the same flights without another search.
  await pressButton(page, 'Back');
  await expect(flight(page, 'Q3115')).toBeVisible();
  const searches = (await (await page.request.get('/sandbox/calls?operation=tripInformationSimplev2')).json()) as unknown[];
  expect(searches).toHaveLength(2);
  await page.getByRole('tab', { name: 'By Flight Number' }).click();
  await page.getByRole('textbox', { name: 'Flight Number' }).fill('q3207');
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  await expect(page.getByRole('heading', { name: '1 Non-Stop Flight' })).toBeVisible();
  await expect(flight(page, 'Q3207')).toContainText('Delayed 45m');

  const somebodyElse = await (await browser.newContext({ baseURL })).newPage();
  await somebodyElse.clock.setSystemTime(eightInBoston());
  await somebodyElse.goto(link);
  await expect(somebodyElse.getByText('In the Air')).toBeVisible();
  await expect(somebodyElse.getByRole('heading', { name: 'BOS to DCA' })).toBeVisible();
  await somebodyElse.context().close();
});

test('a traveller repeats a failed search, and still sees the flight after some minutes in another app', async ({
  page,
  comeBackAfter,
}) => {
  const operation = 'tripInformationSimplev2';
  const searches = async () => ((await (await page.request.get(`/sandbox/calls?operation=${operation}`)).json()) as unknown[]).length;
  const search = page.getByRole('button', { name: 'Search', exact: true });
  await page.goto('/tabs/flight-status');
  await page.getByRole('tab', { name: 'By Flight Number' }).click();
  await page.getByRole('textbox', { name: 'Flight Number' }).fill('Q3207');
  await page.request.post('/sandbox/trouble', { data: { operation, status: 500 } });
  await search.click();
  await expect(page.getByText('Unable to load flight information.')).toBeVisible();
  await search.click();
  await expect(flight(page, 'Q3207')).toBeVisible();
  const before = await searches();
  await comeBackAfter(2);
  await expect.poll(searches).toBe(before + 1);
  await expect(flight(page, 'Q3207')).toBeVisible();
});

test('a member sees the next booked flight without a search', async ({ page }) => {
  await page.goto('/tabs/profile');
  await signIn(page, 'luis');
  await page.waitForURL('**/tabs/profile/**');
  await page.goto('/tabs/flight-status');
  await expect(page.getByRole('heading', { name: 'Your Booked Flights' })).toBeVisible();
  await expect(page.getByRole('article')).toContainText('Canceled');
});
