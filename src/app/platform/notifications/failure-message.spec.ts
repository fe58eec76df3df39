/*
 * Runs `failureMessage` with a real router and a real `CatalogueMessages`; only the notification
 * service is replaced, by one that keeps the ids of open toasts in a set. Each test tells a
 * message, ends its situation by closing, navigating or destroying a dialog, and then looks at
 * what is left in that set.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { ApiErrorCode } from '../../core/model/api-errors';
import { CatalogueMessages } from './catalogue-messages';
import type { FailureMessageOptions } from './failure-message';
import { failureMessage } from './failure-message';
import { NotificationService } from './notification-service';

/**
 * Has the code of the catalogue's first message, so `tell` shows no toast of its own and `close`
 * goes to the catalogue.
 */
const told = new Error(JSON.stringify({ report: false, error: { code: ApiErrorCode.FareSoldOut } }));
const OWN = 3;
const CATALOGUE = 1;

/**
 * Opens two catalogue messages, of which the second must survive every close. The first navigation
 * comes before `tell`, which notes the current path as the message's page.
 */
async function start() {
  const open = new Set<number>();
  const show = (toastId: number) => {
    open.add(toastId);
    return Promise.resolve({ toastId });
  };
  const notifications = { showNotification: vi.fn(() => show(OWN)), dismiss: ({ toastId }: { toastId: number }) => open.delete(toastId) };
  TestBed.configureTestingModule({
    providers: [{ provide: NotificationService, useValue: notifications }, provideRouter([{ path: '**', children: [] }])],
  });
  const catalogue = TestBed.inject(CatalogueMessages);
  catalogue.add(ApiErrorCode.FareSoldOut, show(CATALOGUE));
  catalogue.add(ApiErrorCode.SessionExpired, show(2));
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/trip');
  return { open, router, message: TestBed.runInInjectionContext(() => failureMessage()) };
}

/**
 * Toasts are dismissed in promise callbacks, and a timeout runs only after those.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

it.each<[string, FailureMessageOptions, number[]]>([
  ['its own message', {}, [CATALOGUE, 2]],
  ['the catalogue’s message about the failure', { failure: told }, [2]],
])('closes %s and no other when the action begins again', async (_, options, left) => {
  const { open, message } = await start();
  message.tell('Not saved.', options);
  message.close();
  await settled();
  expect([...open]).toEqual(left);
});

it.each<[string, FailureMessageOptions, (router: Router) => Promise<unknown>, boolean]>([
  ['closes when the traveller leaves the page', {}, (router) => router.navigateByUrl('/home'), false],
  ['stays when only the query changes', {}, (router) => router.navigateByUrl('/trip?guest=2'), true],
  ['stays if it tells how a trip now stands', { outlivesPage: true }, (router) => router.navigateByUrl('/home'), true],
])('%s', async (_, options, leave, isOpen) => {
  const { open, router, message } = await start();
  message.tell('Not saved.', options);
  // Lets the microtask in `tell` run before the navigation starts. Otherwise it would take the
  // next page for the one to which the failure leads, and the message would stay open.
  await settled();
  await leave(router);
  await settled();
  expect(open.has(OWN)).toBe(isOpen);
});

it('is read on the page to which the failure leads, and closes with that', async () => {
  const { open, router, message } = await start();
  // Nothing is awaited here, so the first navigation is already under way when the microtask
  // looks.
  message.tell('Could not load booking at this time.');
  // The list can't be loaded either, so its saved copy opens.
  for (const url of ['/tabs/my-trips', '/tabs/my-trips-offline']) {
    await router.navigateByUrl(url);
    await settled();
    expect(open.has(OWN), url).toBe(true);
  }
  // The traveller tries again.
  await router.navigateByUrl('/tabs/my-trips');
  await settled();
  expect(open.has(OWN)).toBe(false);
});

it('closes with its dialog', async () => {
  const { open } = await start();
  @Component({ selector: 'app-dialog', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
  class Dialog {
    readonly message = failureMessage(inject(DestroyRef));
  }
  const dialog = TestBed.createComponent(Dialog);
  dialog.componentInstance.message.tell('Not saved.');
  // No navigation takes place, so only the dialog's `DestroyRef` can close the message.
  dialog.destroy();
  await settled();
  expect(open.has(OWN)).toBe(false);
});
