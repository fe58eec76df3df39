import type { DialogRef } from '@angular/cdk/dialog';
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { defer, EMPTY, filter, map, of, switchMap, tap } from 'rxjs';
import { IdentityTokens } from '../../../core/api/identity-tokens';
import { StoreService } from '../../../core/state/store-service';
import type { AlertModalButton } from '../../../ui/modal/alert-modal';
import { lateDialogs } from '../../../ui/modal/late-dialogs';

/** Why a guest should log in first. `otherwise` labels the button that continues without a login; without it, a login is needed. */
export interface LoginReason {
  title: string;
  text: string;
  otherwise?: string;
}

export const CHANGE_NEEDS_LOGIN: LoginReason = {
  title: 'Log in to change your trip',
  text: 'You need to log in to change your flights. If you have no account, please contact Guest Support.',
};

export const CAR_NEEDS_LOGIN: LoginReason = {
  title: 'Log in to cancel your flight',
  text: 'Your rental car will be canceled with this flight, and for that you need to log in. If you have no account, please contact Guest Support.',
};

export const REFUND_NEEDS_LOGIN: LoginReason = {
  title: 'Has your flight changed?',
  text: 'If we have changed your flight, you may be due a refund instead of a credit. To find out, please log in or contact Guest Support before you cancel.',
  otherwise: 'Continue with Cancellation',
};

export const REMOVAL_NEEDS_LOGIN: LoginReason = {
  title: 'Has your flight changed?',
  text: 'If we have changed your flight, a refund may be due instead of a credit. To find out, please log in or contact Guest Support before you remove a guest.',
  otherwise: 'Continue with Removal',
};

/** Tells a signed-out guest why to log in before a change, and returns to the trip after the login. */
@Injectable({ providedIn: 'root' })
export class LoginFirst {
  private readonly store = inject(StoreService);
  private readonly identity = inject(IdentityTokens, { optional: true });
  private readonly open = lateDialogs({ alert: () => import('../../../ui/modal/alert-modal').then((file) => file.AlertModal) });
  private readonly router = inject(Router);

  /** Emits if the guest can go on: at once when signed in, or after choosing to continue without a login. */
  ask({ title, text, otherwise }: LoginReason): Observable<true> {
    if (this.store.snapshot().authenticated) return of(true);
    let dialog: DialogRef<string> | undefined;
    const buttons: AlertModalButton[] = [
      { text: 'Log In', primary: true, callback: () => dialog?.close('logIn') },
      { text: otherwise ?? 'Nevermind', callback: () => dialog?.close(otherwise && 'goOn') },
    ];
    return defer(() => this.open<string>('alert', { title: 'loginFirstModal', data: { title, text, buttons } })).pipe(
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
