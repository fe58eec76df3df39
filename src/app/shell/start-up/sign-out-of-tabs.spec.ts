import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { AuthService } from '../../core/identity/auth-service';
import { StoreService } from '../../core/state/store-service';
import { SignOutOfTabs } from './sign-out-of-tabs';

it.each([
  ['signs out when another tab does', null, [[`${location.origin}?logout=refused`]]],
  ['stays signed in if somebody has signed in again since', 'token', []],
])('%s', async (_, token, answers) => {
  const asked = vi.fn(() => of(token));
  const handleAuth0Response = vi.fn<AuthService['handleAuth0Response']>();
  TestBed.configureTestingModule({ providers: [{ provide: AuthService, useValue: { getAuth0Token: asked, handleAuth0Response } }] });
  const store = TestBed.inject(StoreService);
  store.authenticatedSubject.next(true);
  TestBed.inject(SignOutOfTabs).follow();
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
