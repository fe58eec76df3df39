/*
 * Runs the web printer against a real frame with a stubbed `print` and faked timers.
 */
import { HtmlPrinterPluginWeb } from './html-printer-web';

it('prints the receipt, returns the focus to the button, and keeps the sheet for a while', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  vi.stubGlobal('URL', Object.assign(URL, { createObjectURL: () => 'about:blank', revokeObjectURL: () => undefined }));
  const button = document.body.appendChild(document.createElement('button'));
  button.focus();
  const isPrinted = new HtmlPrinterPluginWeb().print({ html: '<p>Receipt</p>', jobName: 'Receipt' });
  // The frame exists already, because `print` runs up to its first `await` before it returns.
  const frame = document.querySelector('iframe')!;
  // Takes the focus away, so the later check proves that it was given back.
  const print = vi.fn(() => button.blur());
  Object.assign(frame.contentWindow!, { print, focus: () => undefined });
  frame.dispatchEvent(new Event('load'));
  expect(await isPrinted).toEqual({ success: true });
  expect(print).toHaveBeenCalledOnce();
  expect(document.activeElement).toBe(button);
  expect(frame.isConnected).toBe(true);
  vi.advanceTimersByTime(60_000);
  expect(frame.isConnected).toBe(false);
  button.remove();
});
