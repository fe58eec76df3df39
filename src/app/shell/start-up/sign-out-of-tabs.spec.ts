import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { AuthService } from '../../core/identity/auth-service';
import { StoreService } from '../../core/state/store-service';
import { SignOutOfTabs } from './sign-out-of-tabs';

function start(token: string | null) {
  const asked = vi.fn(() => of(token));
  const handleAuth0Response = vi.fn<AuthService['handleAuth0Response']>();
  TestBed.configureTestingModule({ providers: [{ provide: AuthService, useValue: { getAuth0Token: asked, handleAuth0Response } }] });
  const store = TestBed.inject(StoreService);
  store.authenticatedSubject.next(true);
  TestBed.inject(SignOutOfTabs).follow();
  return { asked, handleAuth0Response, store };
}

/** What the other tabs hear of when a login ends in this one. */
function heardElsewhere(store: StoreService, why?: 'refused') {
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
  await Promise.resolve();
  expect(handleAuth0Response.mock.calls).toEqual(answers);
});

it('signs out when the traveller comes back to a tab that has missed it', async () => {
  const { handleAuth0Response } = start(null);
  document.dispatchEvent(new Event('visibilitychange'));
  await vi.waitFor(() => expect(handleAuth0Response.mock.calls).toEqual([[`${location.origin}?logout=`]]));
});
