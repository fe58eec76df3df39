/*
 * Runs LoginFirst with its real dialog and a faked login, and checks when a step may go on. The
 * helper opens a trip's address, sets whether the traveller is signed in, asks, presses a button
 * if one is named and waits until no dialog is left. It returns the two spies, so that each test
 * can tell a login from a step that goes on.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { EMPTY } from 'rxjs';
import { IdentityTokens } from '../../../core/api/identity-tokens';
import { StoreService } from '../../../core/state/store-service';
import { CANCELLATION, CANCELLATION_WITH_CAR, LoginFirst } from './login-first';

/**
 * Taken from the method's signature, because login-first.ts doesn't export its alias.
 */
type Unknown = Parameters<LoginFirst['ask']>[1];

/** Asks before a cancellation, and presses the button with this label. */
async function ask(isSignedIn: boolean, unknown: Unknown, pressed?: string, step = CANCELLATION) {
  const loginUser = vi.fn<IdentityTokens['loginUser']>(() => EMPTY);
  // The wildcard route accepts the trip's address, which the router must really have reached,
  // since logIn passes the current URL on.
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: '**', children: [] }]), { provide: IdentityTokens, useValue: { loginUser } }],
  });
  await TestBed.inject(Router).navigateByUrl('/tabs/my-trips/trip/MOVEDX?lastName=Sato');
  TestBed.inject(StoreService).authenticatedSubject.next(isSignedIn);
  const goOn = vi.fn();
  TestBed.inject(LoginFirst).ask(step, unknown).subscribe(goOn);
  const button = () => [...document.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === pressed);
  // The dialog's code is loaded on demand. Until the button exists, the click throws and waitFor
  // tries again.
  if (pressed) await vi.waitFor(() => button()!.click());
  await vi.waitFor(() => expect(document.querySelector('alert-modal')).toBeNull());
  return { loginUser, goOn };
}

it('returns to the trip after the login that a signed-out guest chooses', async () => {
  const { loginUser, goOn } = await ask(false, 'logIn', 'Log In');
  expect(loginUser).toHaveBeenCalledExactlyOnceWith('/tabs/my-trips/trip/MOVEDX?lastName=Sato');
  expect(goOn).not.toHaveBeenCalled();
});

// CANCELLATION has no login text, so a signed-out guest may continue without one.
// CANCELLATION_WITH_CAR has one and offers only the login or "Nevermind".
it.each<[string, boolean, Unknown, string | undefined, typeof CANCELLATION, times: number]>([
  ['a signed-out guest who doesn’t want to log in', false, 'logIn', 'Continue with Cancellation', CANCELLATION, 1],
  ['a signed-out guest who has to log in', false, 'logIn', 'Nevermind', CANCELLATION_WITH_CAR, 0],
  ['a member who knows the choices, without a question', true, undefined, undefined, CANCELLATION_WITH_CAR, 1],
  ['a member who can’t see the choices and goes on', true, 'support', 'Continue with Cancellation', CANCELLATION_WITH_CAR, 1],
  ['a member who can’t see the choices and prefers to ask', true, 'support', 'Nevermind', CANCELLATION, 0],
])('goes on only when it may: %s', async (_, isSignedIn, unknown, pressed, step, times) => {
  const { loginUser, goOn } = await ask(isSignedIn, unknown, pressed, step);
  expect(goOn).toHaveBeenCalledTimes(times);
  expect(loginUser).not.toHaveBeenCalled();
});
