/*
 * Checks when the service announces an update, with the platform fixed to iOS and the content
 * service, the browser and the app plugin replaced by stubs. `start` builds the service and
 * collects the URL or null of each announcement in `told`. Nothing is checked until `init` runs,
 * so each test awaits it before it compares the result.
 */
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import type { Observable } from 'rxjs';
import { of, Subject, throwError } from 'rxjs';
import { BrowserService } from '../../platform/browser/browser-service';
import { NativePlugins } from '../../platform/device/native-plugins';
import { ErrorService } from '../../platform/errors/error-service';
import type { BookingAppUpdate } from '../cms/cms-content';
import { HomeCmsService } from '../cms/home-cms-service';
import { AppUpdateService } from './app-update-service';

const notice: BookingAppUpdate = { title: 'A new version is here', ios: { url: 'https://store.example/ios', minVersion: '2.4.0' } };

/**
 * The default version needs the update: against the minimum 2.4.0, 2.3.9 has the same major part,
 * and 4 - 3 = 1 decides.
 */
function start(getAppUpdateInfo: () => Observable<BookingAppUpdate | null>, version = '2.3.9') {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('ios');
  const browserFinished$ = new Subject<void>();
  const openPage = vi.fn(() => Promise.resolve());
  const app = () => Promise.resolve({ App: { getInfo: () => Promise.resolve({ version }) } });
  TestBed.configureTestingModule({
    providers: [
      { provide: HomeCmsService, useValue: { getAppUpdateInfo } },
      { provide: BrowserService, useValue: { browserFinished$, openPage } },
      { provide: ErrorService, useValue: {} },
      { provide: NativePlugins, useValue: { app } },
    ],
  });
  const updates = TestBed.inject(AppUpdateService);
  const told: (string | null)[] = [];
  // Null stays null here, so a check without an update leaves an entry in `told`, whereas a failed
  // check leaves none.
  updates.updateData$.subscribe((update) => told.push(update && update.url));
  return { updates, told, browserFinished$ };
}

afterEach(() => vi.restoreAllMocks());

it('announces the update again when the traveller comes back from the app store without it', async () => {
  const { updates, told, browserFinished$ } = start(() => of(notice));
  await updates.init();
  expect(told).toEqual(['https://store.example/ios']);
  updates.openAppStoreEntry(told[0]!);
  // The service is already waiting for this event, which starts a second `init`. That one isn't
  // awaited by anybody, so the test polls for the second announcement.
  browserFinished$.next();
  await vi.waitFor(() => expect(told).toHaveLength(2));
});

it.each([
  ['the app is new enough', () => of(notice), '2.4.0'],
  ['the airline has no notice', () => of(null), '1.0.0'],
  ['the notice is for other phones', () => of({ android: notice.ios }), '1.0.0'],
])('announces nothing when %s', async (_, answer, version) => {
  const { updates, told } = start(answer, version);
  await updates.init();
  expect(told).toEqual([null]);
});

it('still has to check when the notice could not be read', async () => {
  const { updates, told } = start(() => throwError(() => new Error('offline')));
  await updates.init();
  // One comparison covers both facts: a null announced after the failure would make the array
  // [false, null].
  expect([updates.initialized, ...told]).toEqual([false]);
});
