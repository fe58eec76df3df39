/*
 * Runs the clipboard service against a stubbed browser clipboard, with mocks in place of the toast
 * and error services, for one accepted and one refused write. `copy` returns nothing to await, so
 * the tests poll the mocks until its promise has settled.
 */
import { TestBed } from '@angular/core/testing';
import { ErrorService } from '../errors/error-service';
import { NotificationService, NotificationType } from '../notifications/notification-service';
import { ClipboardService } from './clipboard-service';

function start(writeText: () => Promise<void>) {
  // `write` looks up `navigator.clipboard` at the moment of the copy, so the stub has to be there
  // before a test calls `copy`.
  vi.stubGlobal('navigator', { clipboard: { writeText } });
  const showNotification = vi.fn();
  const processError = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: NotificationService, useValue: { showNotification } },
      { provide: ErrorService, useValue: { processError } },
    ],
  });
  return { clipboard: TestBed.inject(ClipboardService), showNotification, processError };
}

it('confirms what was copied, but not before', async () => {
  const writeText = vi.fn(() => Promise.resolve());
  const { clipboard, showNotification } = start(writeText);
  // Nothing is awaited between this call and the check below, so the test fails if the browser's
  // write moves behind a promise.
  clipboard.copy('ABC123');
  // Safari would refuse it later.
  expect(writeText).toHaveBeenCalledExactlyOnceWith('ABC123');
  await vi.waitFor(() =>
    expect(showNotification).toHaveBeenCalledExactlyOnceWith('Copied ABC123 to Clipboard', { type: NotificationType.Info }),
  );
});

it('says that a text could not be copied, and reports it', async () => {
  const { clipboard, showNotification, processError } = start(() => Promise.reject(new Error('denied')));
  clipboard.copy('ABC123');
  // The rejection handler reports the error and then shows the toast in the same turn, so the
  // toast needs no wait of its own.
  await vi.waitFor(() => expect(processError).toHaveBeenCalledOnce());
  expect(showNotification).toHaveBeenCalledExactlyOnceWith('Unable to copy ABC123', { type: NotificationType.Warning });
});
