/*
 * Drives the real scanner dialog through the service that opens it, with a fake in place of the
 * device's camera. Each test opens the dialog, pushes scan results into a subject or presses
 * buttons, and then checks what the dialog closed with and which analytics events were sent.
 * Closing waits for the camera to stop, so results are awaited rather than read at once.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Subject } from 'rxjs';
import { recordEvents } from '../../../testing/recorded-events';
import type { PassportScanResult } from './passport-scan-service';
import { PassportScanError, PassportScanService } from './passport-scan-service';
import type { PassportScannerResult } from './passport-scanner';
import { PassportScannerService } from './passport-scanner-service';

/**
 * Every field but birthCountry is filled, so a successful scan of it reports exactly one missing
 * field.
 */
const passport = {
  givenNames: 'HANA',
  surname: 'SATO',
  gender: 'Female',
  dateOfBirth: '03/14/1988',
  nationality: 'USA',
  number: '512345678',
  expirationDate: '05/01/2033',
  issuedBy: 'USA',
};

/**
 * Opens the dialog on a device that can scan unless told otherwise, and returns handles for acting
 * on it and observing it.
 */
async function open(device: Partial<Record<'supported' | 'hasCamera', boolean>> = {}) {
  const { sent, provider } = recordEvents();
  // A plain subject keeps nothing for later subscribers, like the real service. The dialog
  // subscribes in its constructor, so results sent after opening reach it.
  const scanResult$ = new Subject<PassportScanResult>();
  const scans = {
    scanResult$,
    supported: () => Promise.resolve(device.supported ?? true),
    hasCamera: () => Promise.resolve(device.hasCamera ?? true),
    startScanning: vi.fn(() => Promise.resolve()),
    stopScanning: vi.fn(() => Promise.resolve()),
  };
  // Only the camera service is faked here, so the dialog's own closing, keyboard handling and
  // result mapping take part in the tests.
  TestBed.configureTestingModule({
    providers: [provider, provideIonicAngular({ animated: false }), { provide: PassportScanService, useValue: scans }],
  });
  // Collects every emitted result, so comparing the whole array also proves that the dialog closed
  // just once.
  const closed: PassportScannerResult[] = [];
  TestBed.inject(PassportScannerService)
    .openPassportScanner()
    .subscribe((result) => closed.push(result));
  const dialog = document.querySelector('shared-passport-scanner')!;
  // Loading ends when the camera has started or when a problem was found, so this wait also suits
  // devices that can't scan.
  await vi.waitFor(() => expect(dialog.textContent).not.toContain('Initializing camera...'));
  return {
    scans,
    closed,
    dialog,
    reject: (reason: PassportScanError) => scanResult$.next({ success: false, reason }),
    find: (data: PassportScanResult['data']) => scanResult$.next({ success: true, data }),
    shows: (text: string) => vi.waitFor(() => expect(dialog.textContent).toContain(text)),
    // Finds a button by its exact trimmed text or its aria-label, since the close button is known
    // by its label. A name that matches no button throws and fails the test.
    press: (name: string) =>
      [...dialog.querySelectorAll('button')].find((each) => [each.textContent.trim(), each.ariaLabel].includes(name))!.click(),
    events: () => sent.map(({ event, event_detail }) => `${event} ${String(event_detail)}`),
  };
}

it.each([
  [{ supported: false }, 'Scanning is not supported on this device. Please try again with a different device.'],
  [{ hasCamera: false }, 'No camera found. Please check your device settings.'],
])('says why it can’t scan with %o', async (device, text) => {
  const { scans, shows } = await open(device);
  await shows(text);
  // The checks come before the camera is started, so a failed one must leave it untouched.
  expect(scans.startScanning).not.toHaveBeenCalled();
});

it('closes with the passport’s data, and reports only the names of missing fields', async () => {
  const { find, closed, scans, events } = await open();
  find(passport);
  await vi.waitFor(() => expect(closed).toEqual([{ data: passport, manualEntry: false }]));
  expect(scans.stopScanning).toHaveBeenCalled();
  // The event carries the field's name, and none of the passport's values.
  expect(events()).toEqual(['passport_scan missing_fields:birthCountry']);
});

it('returns no passport when the camera can’t be stopped', async () => {
  const { find, closed, scans } = await open();
  // Only the next call is rejected, which is the one made while closing. The scanned passport is
  // then dropped and the dialog closes as if nothing had been found.
  scans.stopScanning.mockRejectedValueOnce(new Error('busy'));
  find(passport);
  await vi.waitFor(() => expect(closed).toEqual([{ data: null, manualEntry: false }]));
});

it('shows why a scan was rejected, and tries again', async () => {
  const { reject, shows, press, scans, closed, events } = await open();
  reject(PassportScanError.DocumentExpired);
  await shows('This passport appears to be expired. Please use a valid, unexpired passport.');
  press('Try Again');
  // One call comes from opening the dialog and the second from the retry.
  await vi.waitFor(() => expect(scans.startScanning).toHaveBeenCalledTimes(2));
  press('Close scanner');
  await vi.waitFor(() => expect(closed).toEqual([{ data: null, manualEntry: false }]));
  // The retry starts a new attempt, so leaving it counts as a dismissal of its own. Without the
  // retry, only the rejection would be reported.
  expect(events()).toEqual(['passport_scan expired', 'passport_scan dismissed']);
});

it('lets the guest type instead', async () => {
  const { reject, shows, press, closed, events } = await open();
  reject(PassportScanError.Timeout);
  await shows('Scan timed out.');
  press('Enter Manually');
  await vi.waitFor(() => expect(closed).toEqual([{ data: null, manualEntry: true }]));
  expect(events()).toEqual(['passport_scan timeout', 'passport_scan manual_entry_fallback']);
});

it('closes and stops the camera on Escape, but not on a tap outside', async () => {
  const { dialog, scans, closed, events } = await open();
  // A tap consists of these three events, and the overlay may listen for more than one of them, so
  // all are sent.
  for (const type of ['pointerdown', 'pointerup', 'click']) {
    dialog.querySelector('.stage')!.dispatchEvent(new MouseEvent(type, { bubbles: true }));
  }
  expect(closed).toEqual([]);
  // The CDK listens for keys on the body and passes them to the topmost overlay, so the event
  // needn't start inside the dialog.
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  await vi.waitFor(() => expect(closed).toEqual([{ data: null, manualEntry: false }]));
  expect(scans.stopScanning).toHaveBeenCalled();
  expect(events()).toEqual(['passport_scan dismissed']);
});
