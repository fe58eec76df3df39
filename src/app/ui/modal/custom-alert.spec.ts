/*
 * Presents alerts through `AlertService` with Ionic's animations switched off, and presses their
 * buttons. `open` creates and presents an alert, and `button` makes a button whose text equals its
 * role. The tests cover which buttons appear, when a press closes the alert, how the back button
 * is held, and how message parts are joined. Closing takes a moment, so they poll `closed` instead
 * of reading it once.
 */
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Subject } from 'rxjs';
import { pressBack } from '../../../testing/press-back';
import type { AlertButton } from './alert-button';
import { AlertButtonRole } from './alert-button';
import type { AlertSettings } from './alert-service';
import { AlertService } from './alert-service';
import { escapeHtml } from './escape-html';

let alerts: AlertService;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideIonicAngular({ animated: false, useSetInputAPI: true })] });
  alerts = TestBed.inject(AlertService);
});

/**
 * The buttons are collected after `present()`, because the content exists only from then on.
 * `closed` is a function so that each call looks at the document anew.
 */
async function open(settings: AlertSettings) {
  const alert = await alerts.create(settings);
  await alert.present();
  return { alert, buttons: [...alert.querySelectorAll('button')], closed: () => !alert.isConnected };
}

const button = (role: AlertButtonRole, callback?: AlertButton['callback']): AlertButton => ({ text: role, role, callback });

// The component goes through cancel, confirm and delete in that order and takes the first match
// for each. 'again' is the second confirm button, so it is dropped, and cancel moves from last to
// first.
it('shows at most one button for each role, with the cancel button first', async () => {
  const { buttons } = await open({
    buttons: [button(AlertButtonRole.Confirm), { text: 'again', role: AlertButtonRole.Confirm }, button(AlertButtonRole.Cancel)],
  });
  expect(buttons.map(({ textContent }) => textContent.trim())).toEqual(['cancel', 'confirm']);
});

// The check sits in `ngOnInit`, so `create` still succeeds and the error appears only when
// presenting creates the content.
it('names the button that lacks a role', async () => {
  const alert = await alerts.create({ buttons: [{ text: 'OK' } as AlertButton] });
  await expect(alert.present()).rejects.toThrow("The 'role' property is required for button 'OK'");
});

it.each([
  { role: AlertButtonRole.Confirm, end: 'completes', closes: true },
  { role: AlertButtonRole.Confirm, end: 'fails', closes: true },
  { role: AlertButtonRole.Cancel, end: 'completes', closes: true },
  { role: AlertButtonRole.Cancel, end: 'fails', closes: false },
  { role: AlertButtonRole.Delete, end: 'fails', closes: false },
])('when the $role action $end, closes: $closes', async ({ role, end, closes }) => {
  // A failed action goes to Angular's `ErrorHandler`, which writes to the console. The mock keeps
  // that out of the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  // The subject leaves the end of the action to the test. Until then the alert must stay open.
  const work = new Subject<void>();
  const callback = vi.fn(() => work);
  const { buttons, closed } = await open({ buttons: [button(role, callback)] });
  buttons[0]!.click();
  // This click arrives before the button is redrawn as loading, so only the check of `running` in
  // `press` stops it.
  buttons[0]!.click();
  expect(callback).toHaveBeenCalledTimes(1);
  expect(closed()).toBe(false);
  if (end === 'fails') work.error(new Error('no connection'));
  else work.complete();
  await vi.waitFor(() => expect(closed()).toBe(closes));
  // `finalize` takes the role out of `running` after success and failure alike. Where the alert
  // stays open, this is what allows another try.
  expect(buttons[0]!.hasAttribute('aria-disabled')).toBe(false);
});

// No callback and a callback that returns undefined lead to the same branch: there is no work to
// wait for, so the alert is dismissed at once.
it('closes at once if the button has no action, or the action returns nothing to wait for', async () => {
  const work = vi.fn();
  for (const callback of [undefined, work]) {
    const { buttons, closed } = await open({ buttons: [button(AlertButtonRole.Confirm, callback)] });
    buttons[0]!.click();
    await vi.waitFor(() => expect(closed()).toBe(true));
  }
  expect(work).toHaveBeenCalledTimes(1);
});

// Ionic calls the handler with the highest priority first, and a lower one runs only if that one
// calls `next`. The handler at 98 therefore shows whether the alert let the press through.
it('blocks the back button while the traveller has to answer', async () => {
  const below = vi.fn();
  TestBed.inject(Platform).backButton.subscribeWithPriority(98, below);
  const { alert } = await open({ buttons: [button(AlertButtonRole.Confirm)], backdropDismiss: false });
  pressBack();
  expect(below).not.toHaveBeenCalled();
  await alert.dismiss();
  // The hold may outlast `dismiss()` for a moment, so the press is repeated until it gets through.
  // Blocked presses don't reach `below`, which is why the count is exactly 1 at the first success.
  await vi.waitFor(() => {
    pressBack();
    expect(below).toHaveBeenCalledTimes(1);
  });
});

// The empty and the undefined part are left out. Two parts remain, with one gap of two line breaks
// between them; if all four had been joined, there would be more.
it('joins the parts of a message, and shows text from outside as text', async () => {
  const name = '<img src=x onerror=alert(1)>';
  const alert = await alerts.createWithMultiMessage({ messages: ['First', '', undefined, escapeHtml(name)], buttons: [] });
  await alert.present();
  const message = alert.querySelector('app-custom-alert div div')!;
  expect(message.querySelectorAll('br')).toHaveLength(2);
  expect(message.querySelector('img')).toBeNull();
  expect(message.textContent).toBe(`First${name}`);
});
