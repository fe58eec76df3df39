/*
 * Corrects a guest's misspelt first name and leaves the form in three ways: without saving, while
 * the save is under way, and after its answer was lost. In each case the form and the payment page
 * must agree afterwards on the name that the trip really holds. The last two tests order trouble
 * for the addPax operation just before pressing Continue, so the steps that lead there run
 * undisturbed.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { openSoldTrip } from './open-payment';
import { pressButton } from './press-button';
import { readHeldTrip } from './session';

const firstName = (page: Page) => page.getByLabel('Legal First Name').filter({ visible: true });
/**
 * Matches both "Continue" and longer names such as "Continue to Checkout".
 */
const goOn = (page: Page) => page.getByRole('button', { name: /^Continue/ }).filter({ visible: true });
const serviceAnimal = (page: Page) => page.getByRole('checkbox', { name: 'Service Animal' }).filter({ visible: true });

test('whoever corrects a guest without saving is told so, and then form, payment page and ticket say the same', async ({ page, airline }, {
  project,
}) => {
  // The project's name is part of the guest's, so a project called desk books Clraadesk.
  const name = `Clraa${project.name}`;
  const { sales } = await openSoldTrip(page, airline, name, '/tabs/booking/passengers', 'maya');
  const message = page.getByText("Your last changes weren't saved, so your trip stays as it was.");
  await goOn(page).click();
  const extras = page.getByRole('heading', { name: 'Add Extras' });
  await expect(extras).toBeVisible();

  await page.goBack();
  // Waits until the extras page has gone, so that the name is typed into the form that came back.
  await expect(extras).toBeHidden();
  await firstName(page).fill('Clara');
  // Going forward leaves the form without pressing Continue, so the corrected name is never saved.
  await page.goForward();
  await expect(message).toBeVisible();
  await pressButton(page, 'Continue to Checkout');
  await expect(page).toHaveURL('/tabs/booking/payment');
  await expect(message).toBeHidden();

  // Opens the form and checks that it holds the saved name and no assistance. The second call
  // thereby proves that the edits dropped in between left no trace.
  const edit = async () => {
    await page.getByRole('button', { name: 'Edit guests' }).click();
    await expect(firstName(page)).toHaveValue(name);
    await page.getByRole('button', { name: 'Request Special Assistance' }).click();
    await expect(serviceAnimal(page)).not.toBeChecked();
  };
  await edit();
  await firstName(page).fill('Clara');
  await serviceAnimal(page).check();
  // What was typed survives a reload, although the trip itself still has the old name. Going back
  // afterwards is what drops it.
  await page.reload();
  await expect(firstName(page)).toHaveValue('Clara');
  await page.goBack();
  await expect(message).toBeVisible();
  await expect(page.getByText(`${name} Bennett`).filter({ visible: true }).first()).toBeVisible();
  // This time nothing is changed before going back, and the message is expected to be gone further
  // down.
  await edit();
  await page.goBack();
  await expect(page).toHaveURL('/tabs/booking/payment');

  await page.getByRole('radio', { name: /^No, I will travel without/ }).check();
  await page.getByRole('form', { name: 'payment info' }).getByLabel('CVV').fill('907');
  await expect(message).toBeHidden();
  await page.getByRole('button', { name: 'Pay Now' }).click();
  await expect(page).toHaveURL(/\/success/);
  expect(await sales()).toHaveLength(1);
});

test('a guest who goes back while the form is being saved also gets the requested assistance', async ({ page, airline }) => {
  await openSoldTrip(page, airline, 'Clraa', '/tabs/booking/payment');
  await page.getByRole('button', { name: 'Edit guests' }).click();
  await firstName(page).fill('Clara');
  await page.getByRole('button', { name: 'Request Special Assistance' }).click();
  await serviceAnimal(page).check();
  await page.request.post('/sandbox/trouble', { data: { operation: 'addPax', late: 2000 } });
  // The wait is set up before the click so that the request can't slip past. Awaiting it
  // afterwards makes sure that the save has begun when the traveller goes back.
  const isAsked = page.waitForRequest(/addPax/);
  await goOn(page).click();
  await isAsked;
  await page.goBack();
  await expect(page.getByText('Clara Bennett').filter({ visible: true }).first()).toBeVisible();
  const services = 'journeys { segments { passengerSegment { value { ssrs { ssrCode } } } } }';
  // Polls the trip itself, because the assistance may reach it later than the name. As a string,
  // the answer can be searched without walking through journeys and segments.
  await expect.poll(async () => JSON.stringify(await readHeldTrip(page, services))).toContain('SVAN');
});

test('if the answer to a correction is lost, form and payment page show the guest whom the airline has', async ({ page, airline }) => {
  await openSoldTrip(page, airline, 'Clraa', '/tabs/booking/payment');
  await page.getByRole('button', { name: 'Edit guests' }).click();
  await firstName(page).fill('Clara');
  // The correction is carried out, but its answer never arrives. So the app reports a failure
  // while the airline already has Clara.
  await page.request.post('/sandbox/trouble', { data: { operation: 'addPax', lost: true } });
  await goOn(page).click();
  await expect(page.getByText('We are unable to complete this request.')).toBeVisible();
  await page.goBack();
  // Says "may not", unlike the message for unsaved edits, since the app can't tell how the save
  // ended.
  await expect(page.getByText('Your last changes may not have been saved. Please check your trip.')).toBeVisible();
  await expect(page.getByText('Clara Bennett').filter({ visible: true }).first()).toBeVisible();
  await page.getByRole('button', { name: 'Edit guests' }).click();
  await expect(firstName(page)).toHaveValue('Clara');
});
