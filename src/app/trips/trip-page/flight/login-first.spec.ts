import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { EMPTY } from 'rxjs';
import { IdentityTokens } from '../../../core/api/identity-tokens';
import { StoreService } from '../../../core/state/store-service';
import { LoginFirst, REFUND_NEEDS_LOGIN } from './login-first';

/** Asks about a refund, and presses the button with this label. */
async function ask(isSignedIn: boolean, pressed?: string) {
  const loginUser = vi.fn<IdentityTokens['loginUser']>(() => EMPTY);
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: '**', children: [] }]), { provide: IdentityTokens, useValue: { loginUser } }],
  });
  await TestBed.inject(Router).navigateByUrl('/tabs/my-trips/trip/MOVEDX?lastName=Sato');
  TestBed.inject(StoreService).authenticatedSubject.next(isSignedIn);
  const goOn = vi.fn();
  TestBed.inject(LoginFirst).ask(REFUND_NEEDS_LOGIN).subscribe(goOn);
  const button = () => [...document.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === pressed);
  if (pressed) await vi.waitFor(() => button()!.click());
  await vi.waitFor(() => expect(document.querySelector('alert-modal')).toBeNull());
  return { loginUser, goOn };
}

it('returns to the trip after the login that a signed-out guest chooses', async () => {
  const { loginUser, goOn } = await ask(false, 'Log In');
  expect(loginUser).toHaveBeenCalledExactlyOnceWith('/tabs/my-trips/trip/MOVEDX?lastName=Sato');
  expect(goOn).not.toHaveBeenCalled();
});

it.each([
  ['a signed-out guest who doesn’t want to log in', false, 'Continue with Cancellation'],
  ['a member, without a question', true, undefined],
])('goes on for %s', async (_, isSignedIn, pressed) => {
  const { loginUser, goOn } = await ask(isSignedIn, pressed);
  expect(goOn).toHaveBeenCalledOnce();
  expect(loginUser).not.toHaveBeenCalled();
});
