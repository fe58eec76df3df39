import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { of, Subject, throwError } from 'rxjs';
import { ApiErrorCode } from '../core/model/api-errors';
import { CatalogueMessages } from '../platform/notifications/catalogue-messages';
import { NotificationService } from '../platform/notifications/notification-service';
import { savesOneByOne } from './saving';

const refused = (code: string) => new Error(JSON.stringify({ report: false, error: { code } }));

it.each([
  ['its own', new Error('No answer'), { toastId: 3 }],
  ['the catalogue’s', refused(ApiErrorCode.FareSoldOut), { toastId: 1 }],
])('closes only the message about the last attempt when the traveller tries again, %s', async (_, failure, message) => {
  const notifications = { showNotification: vi.fn(() => Promise.resolve({ toastId: 3 })), dismiss: vi.fn() };
  TestBed.configureTestingModule({ providers: [{ provide: NotificationService, useValue: notifications }] });
  const catalogue = TestBed.inject(CatalogueMessages);
  catalogue.add(ApiErrorCode.FareSoldOut, Promise.resolve({ toastId: 1 }));
  catalogue.add(ApiErrorCode.SessionExpired, Promise.resolve({ toastId: 2 }));
  const saving = TestBed.runInInjectionContext(savesOneByOne);
  saving.run(
    throwError(() => failure),
    { saved: 'Saved' },
  );
  saving.run(of(true), { saved: 'Saved' });
  await vi.waitFor(() => expect(notifications.dismiss.mock.calls).toEqual([[message]]));
});

it.each([
  { outcome: 'sent', isOnPage: true, words: [] },
  { outcome: 'sent', isOnPage: false, words: ['It’s done.'] },
  { outcome: 'refused', isOnPage: false, words: ['Please try again.'] },
])('shows a dialog only on its own page, and a message elsewhere: %o', ({ outcome, isOnPage, words }) => {
  const showNotification = vi.fn<NotificationService['showNotification']>(() => Promise.resolve({ toastId: 1 }));
  TestBed.configureTestingModule({ providers: [{ provide: NotificationService, useValue: { showNotification, dismiss: vi.fn() } }] });
  const url = vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/tabs/profile');
  const [save, dialog] = [new Subject<string>(), vi.fn()];
  TestBed.runInInjectionContext(savesOneByOne).run(save, {
    saved: (answer) => (answer === 'sent' ? 'It’s done.' : null),
    dialog,
    failed: 'Please try again.',
  });
  if (!isOnPage) url.mockReturnValue('/tabs/home');
  save.next(outcome);
  save.complete();
  expect(dialog).toHaveBeenCalledTimes(isOnPage ? 1 : 0);
  expect(showNotification.mock.calls.map(([text]) => text)).toEqual(words);
});
