import type { DialogRef } from '@angular/cdk/dialog';
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { defer, EMPTY, filter, map, of, switchMap, tap } from 'rxjs';
import { IdentityTokens } from '../../../core/api/identity-tokens';
import type { SelfServableInfo } from '../../../core/booking/self-service/self-servable-info';
import { StoreService } from '../../../core/state/store-service';
import type { AlertModalButton } from '../../../ui/modal/alert-modal';
import { lateDialogs } from '../../../ui/modal/late-dialogs';

type Unknown = SelfServableInfo['unknown'];

/** What travellers are about to do to their flights, and what they may give up by it. */
export interface Step {
  /** What the airline may owe them if it has changed a flight. */
  due: string;
  /** Completes "before you". */
  deed: string;
  /** Labels the button that continues anyway. */
  goOn: string;
  /** Why the step needs a login; missing if it doesn't. */
  login?: { title: string; text: string };
}

export const CHANGE: Step = {
  due: 'another one may cost you nothing',
  deed: 'change your trip',
  goOn: 'Continue with Change',
  login: {
    title: 'Log in to change your trip',
    text: 'You need to log in to change your flights. If you have no account, please contact Guest Support.',
  },
};

export const CANCELLATION: Step = {
  due: 'a refund may be due instead of a credit',
  deed: 'cancel',
  goOn: 'Continue with Cancellation',
};

export const CANCELLATION_WITH_CAR: Step = {
  ...CANCELLATION,
  login: {
    title: 'Log in to cancel your flight',
    text: 'Your rental car will be canceled with this flight, and for that you need to log in. If you have no account, please contact Guest Support.',
  },
};

export const CAR_CHANGE: Step = {
  ...CHANGE,
  login: {
    title: 'Log in to edit your rental car',
    text: 'You need to log in to change or cancel your rental car. If you have no account, please contact Guest Support.',
  },
};

export const REMOVAL: Step = { ...CANCELLATION, deed: 'remove a guest', goOn: 'Continue with Removal' };

const WAYS: Readonly<Record<NonNullable<Unknown>, string>> = {
  logIn: 'log in or contact Guest Support',
  tryAgain: 'try again later or contact Guest Support',
  support: 'contact Guest Support',
};

/** Asks travellers to log in before a step that needs it, or to find out first what the airline owes them. */
@Injectable({ providedIn: 'root' })
export class LoginFirst {
  private readonly store = inject(StoreService);
  private readonly identity = inject(IdentityTokens, { optional: true });
  private readonly open = lateDialogs({ alert: () => import('../../../ui/modal/alert-modal').then((file) => file.AlertModal) });
  private readonly router = inject(Router);

  /** Emits if the traveller can go on: at once if there is nothing to ask, or after choosing to continue anyway. */
  ask({ due, deed, goOn, login }: Step, unknown: Unknown): Observable<true> {
    const needed = this.store.snapshot().authenticated ? undefined : login;
    if (!needed && !unknown) return of(true);
    const data = needed ?? {
      title: 'Has your flight changed?',
      text: `If we have changed your flight, ${due}. To find out, please ${WAYS[unknown!]} before you ${deed}.`,
    };
    let dialog: DialogRef<string> | undefined;
    const button = (text: string, answer?: string): AlertModalButton => ({ text, callback: () => dialog?.close(answer) });
    const nevermind = button('Nevermind');
    const first = needed || unknown === 'logIn' ? button('Log In', 'logIn') : nevermind;
    const buttons = [{ ...first, primary: true }, needed ? nevermind : button(goOn, 'goOn')];
    return defer(() => this.open<string>('alert', { title: 'loginFirstModal', data: { ...data, buttons } })).pipe(
      switchMap((opened) => (dialog = opened)?.closed ?? EMPTY),
      tap((answer) => answer === 'logIn' && this.logIn()),
      filter((answer) => answer === 'goOn'),
      map((): true => true),
    );
  }

  /** Returns to the trip after the login. */
  logIn() {
    (this.identity?.loginUser(this.router.url) ?? EMPTY).subscribe();
  }
}
