import type { DialogRef } from '@angular/cdk/dialog';
import { inject, Injectable } from '@angular/core';
import { combineLatest, defer, distinctUntilChanged, EMPTY, filter, map, repeat, retry, switchMap, takeUntil } from 'rxjs';
import { accountDialogFor } from '../../core/identity/profile-completeness';
import { StoreService } from '../../core/state/store-service';
import { lazily } from '../../platform/loading/lazily';
import { DialogService } from '../../ui/modal/dialog-service';

const load = {
  userInfoModal: () => import('../../profile/account-dialogs/user-info-modal').then((file) => file.UserInfoModal),
  guardianConsentModal: () => import('../../profile/account-dialogs/guardian-consent-modal').then((file) => file.GuardianConsentModal),
};

/** Leaves time for a log-out that was pressed in the dialog. Other code may also have closed all dialogs. */
const PAUSE_MILLIS = 1000;

/** Stops travellers whose account is incomplete, and children without a guardian's consent, until the dialog is completed. */
@Injectable({ providedIn: 'root' })
export class AccountDialogs {
  private readonly store = inject(StoreService);
  private readonly dialogs = inject(DialogService);

  follow() {
    const { userNullable$, auth0Token$, authenticated$ } = this.store;
    combineLatest([userNullable$, auth0Token$, authenticated$])
      .pipe(
        map(([user, token, isSignedIn]) => (isSignedIn ? accountDialogFor(user, token) : null)),
        distinctUntilChanged(),
        switchMap((name) => (name ? this.keepOpen(name) : EMPTY)),
      )
      .subscribe();
  }

  /**
   * The account may be complete before the dialog has saved its last part, so the dialog closes itself. Only a sign-out closes it from
   * here.
   */
  private keepOpen(name: keyof typeof load) {
    return defer(() => lazily<Awaited<ReturnType<(typeof load)[typeof name]>>>(load[name])).pipe(
      switchMap((content) => this.open(name, content).closed),
      repeat({ delay: PAUSE_MILLIS }),
      retry({ delay: PAUSE_MILLIS }),
    );
  }

  private open(name: string, content: Awaited<ReturnType<(typeof load)[keyof typeof load]>>) {
    const dialog: Pick<DialogRef, 'close' | 'closed'> = this.dialogs.open<unknown, unknown, unknown>(content, {
      title: name,
      disableClose: true,
    });
    const signedOut$ = this.store.authenticated$.pipe(filter((isSignedIn) => !isSignedIn));
    signedOut$.pipe(takeUntil(dialog.closed)).subscribe(() => dialog.close());
    return dialog;
  }
}
