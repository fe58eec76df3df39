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

it.each([
  ['signs out when another tab does', null, [[`${location.origin}?logout=refused`]]],
  ['stays signed in if somebody has signed in again since', 'token', []],
])('%s', async (_, token, answers) => {
  const { asked, handleAuth0Response, store } = start(token);
  const other = new BroadcastChannel('tavro-sign-out');
  const heard = vi.fn();
  other.onmessage = heard;
  other.postMessage('refused');
  await vi.waitFor(() => expect(asked).toHaveBeenCalledOnce());
  await Promise.resolve();
  expect(handleAuth0Response.mock.calls).toEqual(answers);

  store.onLogOutSubject.next();
  await vi.waitFor(() => expect(heard).toHaveBeenCalledOnce());
  other.close();
});

it('signs out when the traveller comes back to a tab that has missed it', async () => {
  const { handleAuth0Response } = start(null);
  document.dispatchEvent(new Event('visibilitychange'));
  await vi.waitFor(() => expect(handleAuth0Response.mock.calls).toEqual([[`${location.origin}?logout=`]]));
});
