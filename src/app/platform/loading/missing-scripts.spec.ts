import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { aBooking } from '../../../testing/bookings';
import { StoreService } from '../../core/state/store-service';
import { closePlainNotice } from '../notifications/plain-notice';
import { MissingScripts } from './missing-scripts';

const page = document.createElement('main');

afterEach(() => {
  closePlainNotice();
  page.remove();
  vi.restoreAllMocks();
});

interface Case {
  entriesOn?: 'ion-page' | 'ion-page-hidden';
  hasTrip?: boolean;
  isPaying?: boolean;
  isOffline?: boolean;
  state?: object;
}

it.each<[string, Case, string | undefined]>([
  ['reloads the page', { entriesOn: 'ion-page-hidden' }, undefined],
  ['lets travellers decide who have entered something', { entriesOn: 'ion-page' }, 'Not opened.Reload PageClose'],
  ['lets travellers decide who have a trip in hand', { hasTrip: true }, 'Not opened.Reload PageClose'],
  ['lets travellers decide if it has already reloaded the page', { state: { isLoadedAnew: true } }, 'Not opened.Reload PageClose'],
  ['doesn’t reload during a commit', { isPaying: true }, 'Not opened.Close'],
  ['doesn’t reload without a connection', { isOffline: true }, 'Not opened.Close'],
])('%s if a part of it can’t be fetched', async (_, { entriesOn, hasTrip, isPaying = false, isOffline, state = {} }, notice) => {
  vi.spyOn(window, 'fetch').mockImplementation(() => (isOffline ? Promise.reject(new TypeError()) : Promise.resolve(new Response())));
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const store = TestBed.inject(StoreService);
  store.commitUnderWay.next(isPaying);
  if (hasTrip) store.bookingSubject.next(aBooking());
  if (entriesOn) page.innerHTML = `<div class="${entriesOn}"><input class="ng-dirty" /></div>`;
  document.body.append(page);
  const reload = vi.fn();
  const browser = { location: { pathname: '/', search: '', reload }, history: { state, replaceState: vi.fn() } };
  const scripts = TestBed.inject(MissingScripts);
  Object.assign(scripts, { window: browser });
  await scripts.renewPage('Not opened.');
  expect(reload).toHaveBeenCalledTimes(notice ? 0 : 1);
  expect(document.querySelector('[role=alert]')?.textContent).toBe(notice);
});
