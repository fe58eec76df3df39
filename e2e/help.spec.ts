import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { pressPhoneBack } from './phone';

const box = (page: Page) => page.getByPlaceholder("What's your question?");
const followUp = (page: Page) => page.getByPlaceholder('Ask a follow-up...');
const question = (page: Page, text: string) => page.locator('section p').getByText(text, { exact: true });

async function askFirst(page: Page, text: string) {
  await box(page).fill(text);
  await page.getByRole('button', { name: 'Search', exact: true }).click();
}

async function askOn(page: Page, text: string) {
  await followUp(page).fill(text);
  await page.getByRole('button', { name: 'Submit follow-up' }).click();
}

/** Returns the requests that reached the answers service. */
async function asked(page: Page, operation = 'chat') {
  const calls = (await (await page.request.get(`/sandbox/calls?operation=${operation}`)).json()) as { body: Record<string, unknown> }[];
  return calls.map(({ body }) => body);
}

test('a traveller reads answers while they arrive, asks a follow-up question, reads an article, and goes back step by step', async ({
  page,
}) => {
  await page.goto('/tabs/more');
  await page.getByRole('button', { name: 'Info & FAQs' }).click();
  // This answer never ends, so the app must show its beginning before the end.
  await askFirst(page, 'May my dog fall silent?');
  await expect(page.getByText('Small dogs and cats')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Search Assistant' })).toBeFocused();
  await expect(followUp(page)).not.toBeEditable();
  await page.goBack();

  await askFirst(page, 'How many bags may I bring?');
  await page.getByRole('button', { name: 'Helpful', exact: true }).click();
  await expect.poll(() => asked(page, 'feedback')).toEqual([{ chat_id: expect.stringMatching(/./), helpful: true }]);
  await followUp(page).fill('And a stroller?');
  await followUp(page).press('Enter');
  await expect(followUp(page)).toBeFocused();
  await expect(page.getByText('approves it for use in aircraft')).toBeVisible();
  const [, first, second] = await asked(page);
  const [rating] = await asked(page, 'feedback');
  expect(first).not.toHaveProperty('chat_id');
  expect(second).toEqual({ message: 'And a stroller?', chat_id: rating!['chat_id'] });

  await page.getByRole('button', { name: 'Traveling with Pets' }).click();
  await expect(page.getByText('Who may come along')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Traveling with Pets' })).toBeFocused();
  await expect(followUp(page)).toBeHidden();
  await page.goBack();
  await expect(followUp(page)).toBeVisible();
  await expect(question(page, 'And a stroller?')).toBeVisible();

  // The phone's Back button also returns to the previous question.
  await pressPhoneBack(page);
  await expect(question(page, 'And a stroller?')).toBeHidden();
  await expect(question(page, 'How many bags may I bring?')).toBeVisible();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(box(page)).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL('/tabs/more');
});

test('a traveller learns that an answer is incomplete, that a chat has expired and that the connection failed, and asks again', async ({
  page,
}) => {
  await page.goto('/tabs/ai-faq');
  await askFirst(page, 'May my dog break off?');
  await expect(page.getByText('Small dogs and cats')).toBeVisible();
  await expect(page.getByText('This answer is incomplete. Please ask again.')).toBeVisible();
  await askOn(page, 'Did this chat expire?');
  await expect(page.getByText('This chat has expired. Please ask again to start a new one.')).toBeVisible();

  const line = '**/super-rag/chat';
  await page.route(line, (route) => route.abort('internetdisconnected'));
  await askOn(page, 'Is there Wi-Fi?');
  await expect(page.getByText("We couldn't find any matches for your search.")).toBeVisible();
  await page.unroute(line);
  await askOn(page, 'Is there Wi-Fi now?');
  await expect(page.getByText('free of charge.')).toBeVisible();
  const talks = (await asked(page)).slice(-3).map(({ chat_id: talk }) => talk);
  expect(talks).toEqual([undefined, expect.any(String), undefined]);

  // There is no previous page, but there are previous questions.
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(question(page, 'Is there Wi-Fi now?')).toBeHidden();
  await expect(page.getByText("We couldn't find any matches for your search.")).toBeVisible();
});

test('a member who signs out leaves no questions to the next person', async ({ page }) => {
  await page.request.post('/flags/switches', { data: { 'embedded-auth': true } });
  await page.goto('/login?returnUrl=/tabs/ai-faq');
  await page.getByLabel('Email Address').fill('maya@tavro.example');
  await page.getByLabel('Password*').fill('BlueSky-7');
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await askFirst(page, 'Is my dog welcome?');
  await expect(page.getByRole('button', { name: 'Helpful', exact: true })).toBeVisible();
  await askOn(page, 'Is my stroller free?');
  await expect(page.getByText('approves it for use in aircraft')).toBeVisible();

  await page.getByRole('tab', { name: 'More' }).click();
  await expect(page.getByText('Maya Kline')).toBeVisible();
  await page.getByRole('button', { name: 'Log Out' }).click();
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeHidden();
  // Previous pages stay in the document.
  await expect.poll(() => page.content()).not.toMatch(/Is my (dog|stroller)/);
  await page.getByRole('button', { name: 'Info & FAQs' }).click();
  await expect(box(page)).toBeVisible();
  await askFirst(page, 'Is there Wi-Fi?');
  await expect(page.getByRole('button', { name: 'Helpful', exact: true })).toBeVisible();
  expect((await asked(page)).at(-1)).toEqual({ message: 'Is there Wi-Fi?' });
});

test('a traveller who wants to chat in a browser finds other ways to contact the airline, without a login', async ({ page }) => {
  await page.goto('/tabs/more');
  await page.getByRole('button', { name: 'Live Chat' }).last().click();
  await expect(page.getByRole('link', { name: 'Text us' })).toHaveAttribute('href', 'sms:+18005550142?&body=I%20need%20help');
  await expect(page.getByRole('button', { name: 'Log In and Chat' })).toBeHidden();
});
