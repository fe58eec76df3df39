/*
 * Checks that a login which ends in one browser tab also ends in the others, with a single page
 * playing both tabs. `start` sets up a signed-in tab whose token request gives a chosen answer.
 * `heardElsewhere` ends a login and turns what the page writes to storage into events, because
 * browsers send no `storage` event to the page that wrote. The tests dispatch these events
 * themselves and check which log-out address is handled.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { AuthService } from '../../core/identity/auth-service';
import type { User } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { SignOutOfTabs } from './sign-out-of-tabs';

/**
 * A null token means that nobody is signed in any more, so the tab may leave. The store has to say
 * that the traveller is signed in, or the tab ignores what it hears.
 */
function start(token: string | null) {
  const asked = vi.fn(() => of(token));
  const handleAuth0Response = vi.fn<AuthService['handleAuth0Response']>();
  const showSticky = vi.fn<NotificationService['showSticky']>(() => Promise.resolve({ toastId: 1 }));
  TestBed.configureTestingModule({
    providers: [
      { provide: AuthService, useValue: { getAuth0Token: asked, handleAuth0Response } },
      { provide: NotificationService, useValue: { showSticky } },
    ],
  });
  const store = TestBed.inject(StoreService);
  store.authenticatedSubject.next(true);
  TestBed.inject(SignOutOfTabs).follow();
  return { asked, handleAuth0Response, showSticky, store };
}

/** What the other tabs hear of when a login ends in this one. */
function heardElsewhere(store: StoreService, why?: 'refused') {
  // The spy still passes the value on to storage, so the removal that follows it is real too.
  const write = vi.spyOn(Storage.prototype, 'setItem');
  store.onLogOutSubject.next(why);
  const heard = write.mock.calls.map(([key, newValue]) => new StorageEvent('storage', { key, newValue }));
  write.mockRestore();
  return heard;
}

it.each([
  ['signs out when another tab does', null, undefined, [[`${location.origin}?logout=`]]],
  ['says so if the other tab’s login was refused', null, 'refused' as const, [[`${location.origin}?logout=refused`]]],
  ['stays signed in if somebody has signed in again since', 'token', undefined, []],
])('%s', async (_, token, why, answers) => {
  const { asked, handleAuth0Response, store } = start(token);
  const heard = heardElsewhere(store, why);
  expect(localStorage).toHaveLength(0);
  heard.forEach((event) => dispatchEvent(event));
  await vi.waitFor(() => expect(asked).toHaveBeenCalledOnce());
  // The tab goes on only after the token's promise has settled, so the case that expects no
  // log-out must not look too early.
  await Promise.resolve();
  expect(handleAuth0Response.mock.calls).toEqual(answers);
});

it('signs out when the traveller comes back to a tab that has missed it', async () => {
  const { handleAuth0Response } = start(null);
  document.dispatchEvent(new Event('visibilitychange'));
  await vi.waitFor(() => expect(handleAuth0Response.mock.calls).toEqual([[`${location.origin}?logout=`]]));
});

/**
 * The id is that of the user who signs in below, so this entry doesn't count as a guest.
 */
const maya = { companionId: 'maya', firstName: 'Maya' };
const clara = { companionId: '-1', firstName: 'Clara' };
const ENTER_AGAIN = 'You logged out in another tab. Please enter your guests again.';

it.each([
  ['tells travellers to enter their guests again', [maya, clara], false, [ENTER_AGAIN]],
  ['says nothing to travellers who have entered only themselves', [maya, { ...clara, firstName: '' }], false, []],
  ['leaves it to the message about the ended session if there is a booking', [maya, clara], true, []],
])('%s after a sign-out in another tab', async (_, guests, hasBooking, told) => {
  const { handleAuth0Response, showSticky, store } = start(null);
  writeSession(StorageKey.PassengerForms, guests);
  store.userSubject.next({ profile: { id: 'maya' } } as User);
  if (hasBooking) store.bookingSubject.next(aBooking());
  heardElsewhere(store).forEach((event) => dispatchEvent(event));
  // The tab notes that it expects a log-out before it handles the address, so the login may end
  // from here on.
  await vi.waitFor(() => expect(handleAuth0Response).toHaveBeenCalled());
  store.authenticatedSubject.next(false);
  expect(showSticky.mock.calls.map(([text]) => text)).toEqual(told);
});
