import { TestBed } from '@angular/core/testing';
import type { NotificationOptions, ToastReference } from '../../platform/notifications/notification-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { UnreadMessages } from '../../platform/notifications/unread-messages';
import { provideToasts } from './provide-toasts';

const { Alert, Error: Failure, Info, Success, Warning } = NotificationType;
const EXIT = 300;

function start() {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [provideToasts()] });
  return TestBed.inject(NotificationService);
}

const pass = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);
const boxes = () => [...document.querySelectorAll<HTMLElement>('shared-toast [role]')];
const texts = () => boxes().map((box) => box.textContent.trim());

it.each<[string, string, NotificationOptions, number]>([
  ['a success', 'status', { type: Success }, 3000],
  ['information without a time-out', 'status', { type: Info, timeout: 0 }, 3000],
  ['a warning with a time-out', 'status', { type: Warning, timeout: 7000 }, 7000],
  ['an error with a time-out', 'alert', { type: Failure, timeout: 8000 }, 8000],
  ['an error', 'alert', { type: Failure }, Infinity],
  ['an alert without a time limit', 'status', { type: Alert, timeout: false }, Infinity],
])('shows %s as "%s" for as long as it should stay', async (_, role, options, stays) => {
  await start().showNotification('Seat 4A is yours.', options);
  await pass(Math.min(stays, 60_000) - 100);
  expect(boxes()[0]?.getAttribute('role')).toBe(role);
  await pass(100 + EXIT + 50);
  expect(boxes()).toHaveLength(stays === Infinity ? 1 : 0);
});

it.each([
  ['stays while the mouse is over it', 'mouse', 1],
  ['disappears on time even if it was tapped', 'touch', 0],
])('%s', async (_, pointerType, left) => {
  await start().showNotification('Saved', { type: Success });
  await pass(50);
  const toast = document.querySelector('shared-notification-toast')!;
  toast.dispatchEvent(new PointerEvent('pointerenter', { pointerType }));
  toast.dispatchEvent(new MouseEvent('mouseenter'));
  await pass(60_000);
  expect(boxes()).toHaveLength(left);
  toast.dispatchEvent(new MouseEvent('mouseleave'));
  await pass(2000);
  expect(boxes()).toHaveLength(left);
  await pass(60_000);
  expect(boxes()).toHaveLength(0);
});

it('keeps a sticky toast until it is dismissed, whatever its time-out says', async () => {
  const notifications = start();
  const toast = await notifications.showSticky('Your cart has expired', { type: Warning, timeout: 6000 });
  await pass(60_000);
  expect(texts()).toEqual(['Your cart has expired']);
  notifications.dismiss({});
  expect(boxes()).toHaveLength(1);
  notifications.dismiss(toast);
  expect(boxes()).toHaveLength(0);
});

it('closes one toast and leaves the others', async () => {
  const notifications = start();
  await notifications.showSticky('Please don’t pay again.', { type: Warning });
  const refusal = await notifications.showNotification('This companion already exists.', { type: Failure });
  notifications.dismiss(refusal);
  await pass(50);
  expect(texts()).toEqual(['Please don’t pay again.']);
});

it('closes an error by its button, once', async () => {
  await start().showNotification('No seat was held.', { type: Failure });
  await pass(50);
  const button = document.querySelector<HTMLElement>('[aria-label="Dismiss notification"]')!;
  button.click();
  await pass(EXIT - 50);
  button.click();
  expect(boxes()).toHaveLength(1);
  await pass(50);
  expect(boxes()).toHaveLength(0);
});

it.each([
  ['by its button', () => document.activeElement!.dispatchEvent(new MouseEvent('click', { bubbles: true }))],
  ['by the app', (notifications: NotificationService, toast: ToastReference) => notifications.dismiss(toast)],
])('returns the focus when a toast that has it is closed %s, and makes room for toasts only while there are any', async (_, close) => {
  const field = document.body.appendChild(document.createElement('input'));
  const room = () => document.documentElement.style.getPropertyValue('--toasts-height');
  const notifications = start();
  const toast = await notifications.showNotification('No seat was held.', { type: Failure });
  await pass(50);
  expect(room()).toBe('12px');
  field.focus();
  document.querySelector<HTMLElement>('[aria-label="Dismiss notification"]')!.focus();
  close(notifications, toast);
  expect(document.activeElement).toBe(field);
  await pass(EXIT);
  expect(room()).toBe('');
  field.remove();
});

it('moves the focus to the heading if a button had it before, and stays while it has the focus', async () => {
  document.body.innerHTML = '<main class="ion-page"><h1>Cancel Summary</h1><button>Cancel Flight</button></main>';
  await start().showNotification('Your rental car will be canceled.', { type: Warning });
  await pass(50);
  const close = document.querySelector<HTMLElement>('[aria-label="Dismiss notification"]')!;
  document.querySelector('button')!.focus();
  close.focus();
  await pass(60_000);
  expect(texts()).toHaveLength(1);
  close.click();
  expect(document.activeElement!.textContent).toBe('Cancel Summary');
  document.querySelector('main')!.remove();
});

it('disappears on time after it had the focus', async () => {
  await start().showNotification('Saved', { type: Success });
  await pass(50);
  const close = document.querySelector<HTMLElement>('[aria-label="Dismiss notification"]')!;
  close.focus();
  close.blur();
  await pass(2900);
  expect(texts()).toHaveLength(1);
  await pass(100 + EXIT);
  expect(texts()).toHaveLength(0);
});

it('closes every toast when no id is given', async () => {
  const notifications = start();
  await notifications.showSticky('Your cart has expired', { type: Failure });
  await notifications.showNotification('Saved', { type: Success });
  await pass(50);
  notifications.clear();
  await pass(EXIT);
  expect(boxes()).toHaveLength(0);
});

it('does not show toasts that were cleared while their script was loading', async () => {
  const notifications = start();
  const shown = [
    notifications.showSticky('Your cart has expired', { type: Failure }),
    notifications.showNotification('No seat was held.', { type: Failure }),
  ];
  notifications.clear();
  shown.push(notifications.showNotification('Saved', { type: Success }));
  await Promise.all(shown);
  await pass(50);
  expect(texts()).toEqual(['Saved']);
});

it('does not repeat an error that is still shown, but shows it again after it was closed', async () => {
  const notifications = start();
  const first = await notifications.showSticky('Flight status is not available.', { type: Failure });
  await pass(60_000);
  const second = await notifications.showSticky('Flight status is not available.', { type: Failure });
  expect(second.toastId).toBe(first.toastId);
  await pass(60_000);
  expect(boxes()).toHaveLength(1);

  notifications.clear(first.toastId);
  await notifications.showSticky('Flight status is not available.', { type: Failure });
  await pass(EXIT + 50);
  expect(boxes()).toHaveLength(1);
});

it('shows markup of a service as plain text', async () => {
  await start().showNotification('<img src="x"> <b>Sold out</b>', { type: Info });
  await pass(50);
  expect(texts()).toEqual(['<img src="x"> <b>Sold out</b>']);
});

it('keeps what the traveller has not closed, and what is still to come, when another page replaces the app', async () => {
  const notifications = start();
  const closed = await notifications.showSticky('Your cart has expired', { type: Failure });
  await notifications.showNotification('Your flight was not canceled.', { type: Failure });
  notifications.dismiss(closed);
  const unread = TestBed.inject(UnreadMessages);
  unread.keep();
  void notifications.showSticky('Your card was declined.', { type: Failure });

  const next = () => new UnreadMessages().take().map(({ message }) => message);
  expect(next()).toEqual(['Your flight was not canceled.', 'Your card was declined.']);
  expect(next()).toEqual([]);
  unread.keep();
  expect(unread.take()).toEqual([]);
});
