/*
 * Replaces the browser's camera with a still picture of a passport and follows a scan from the
 * button to the form. Node reads the picture, an init script turns it into a video stream inside
 * the page, and the tests ask the page how many streams are running. The fake camera must be
 * installed before the page is opened, because init scripts run only on later loads.
 */
import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { chooseCountry, saveAndContinue } from './travel-info';

/** Shows a picture to the browser's camera. Returns functions that count the cameras that are on, and all that were ever on. */
async function holdBeforeCamera(page: Page, passport: 'valid' | 'expired') {
  // The init script runs in the browser and can't read files, so the picture travels as a data
  // URL. The path is relative to the folder in which the tests are started.
  const picture = `data:image/jpeg;base64,${readFileSync(`e2e/passports/${passport}.jpg`).toString('base64')}`;
  await page.addInitScript((source) => {
    // Lives in the page, so a full load starts the list, and both counts, from zero.
    const cameras: MediaStream[] = [];
    const getUserMedia = async () => {
      const image = new Image();
      image.src = source;
      await image.decode();
      const canvas = Object.assign(document.createElement('canvas'), { width: image.width, height: image.height });
      const draw = () => canvas.getContext('2d')!.drawImage(image, 0, 0);
      draw();
      // A camera keeps sending pictures even if nothing moves.
      setInterval(draw, 60);
      cameras.push(canvas.captureStream(15));
      return cameras.at(-1);
    };
    // Stands in for the whole object, so only these two functions exist. One video input is
    // reported, for code that looks for a camera before asking for it.
    const mediaDevices = { getUserMedia, enumerateDevices: () => Promise.resolve([{ kind: 'videoinput' }]) };
    // The browser defines mediaDevices as a getter without a setter, so a plain assignment
    // wouldn't replace it.
    Object.defineProperty(navigator, 'mediaDevices', { value: mediaDevices });
    // A stream stops being active once all its tracks have ended. A camera that was turned off
    // thus leaves the first count but stays in the second.
    Object.assign(window, { camerasOn: () => cameras.filter((camera) => camera.active).length, camerasUsed: () => cameras.length });
  }, picture);
  const ask = (name: string) => page.evaluate((name) => (window as unknown as Record<string, () => number>)[name]!(), name);
  return { camerasOn: () => ask('camerasOn'), camerasUsed: () => ask('camerasUsed') };
}

/** Counts the documents that the airline was asked to verify. */
const verifications = async (page: Page) =>
  ((await (await page.request.get('/sandbox/calls?operation=verifyDocument')).json()) as object[]).length;

async function openPassportPage(page: Page) {
  await page.goto('/tabs/my-trips/trip/ABROAD?lastName=Sato');
  await page.getByRole('button', { name: 'Complete International Travel Info' }).first().click();
  await page.getByRole('group', { name: 'Hana Sato international info' }).getByRole('button', { name: 'Nationality & Residence' }).click();
  await chooseCountry(page, 'Nationality', 'united states');
  await saveAndContinue(page);
}

test('a traveller scans a passport, which fills in the form and counts as verified @desk', async ({ page }) => {
  const { camerasOn } = await holdBeforeCamera(page, 'valid');
  await openPassportPage(page);
  await page.getByRole('button', { name: 'Scan Passport with Camera' }).click();
  // Reading a passport takes long on a busy machine.
  await expect(page.getByText('Passport Scanned')).toBeVisible({ timeout: 45_000 });
  // The tracks may be stopped shortly after the message appears, hence the polling.
  await expect.poll(camerasOn).toBe(0);
  await expect(page.getByLabel('Given Names')).toHaveValue('MARCUS JAMES');
  await expect(page.getByLabel('Surname')).toHaveValue('HOLLOWAY');
  await expect(page.getByLabel('Passport Number')).toHaveValue('548015082');
  await expect(page.getByLabel('Expiration Date')).toHaveValue('12/31/2049');
  // The passport belongs to someone other than the booked traveller. That brings up a warning, but
  // the form can still be saved below.
  await expect(page.getByText("The name and date of birth entered don't match your booking.")).toBeVisible();

  await chooseCountry(page, 'Birth Country', 'united states');
  await saveAndContinue(page);
  await expect(page.getByRole('heading', { name: 'Add Emergency Contact' })).toBeVisible();
  // Saving the scanned data must not have the same document verified a second time.
  expect(await verifications(page)).toBe(1);
});

test('a traveller learns that a passport has expired, and turns the camera off with Escape', async ({ page }) => {
  const { camerasOn, camerasUsed } = await holdBeforeCamera(page, 'expired');
  await openPassportPage(page);
  await page.getByRole('button', { name: 'Scan Passport with Camera' }).click();
  await expect(page.getByText('This passport appears to be expired.')).toBeVisible({ timeout: 45_000 });
  await page.getByRole('button', { name: 'Try Again' }).click();
  // Waits for the second stream, so that Escape meets a running camera. Otherwise the zero below
  // could merely mean that it hadn't started yet.
  await expect.poll(camerasUsed).toBe(2);
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect.poll(camerasOn).toBe(0);
  // Nothing from the expired passport may end up in the form.
  await expect(page.getByLabel('Given Names')).toHaveValue('');
});
