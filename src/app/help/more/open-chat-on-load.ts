import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { combineLatest, EMPTY, filter, switchMap, take, takeUntil, timeout } from 'rxjs';
import { accountDialogFor } from '../../core/identity/profile-completeness';
import { StoreService } from '../../core/state/store-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { GladlyService } from '../chat/gladly-service';

const SIGN_IN_LIMIT_MILLIS = 5000;

/** Opens the chat for travellers who have logged in for it, once their account is complete and all dialogs are closed. */
export function openChatOnLoad() {
  const route = inject(ActivatedRoute);
  const router = inject(Router);
  const store = inject(StoreService);
  const dialogs = inject(DialogService);
  const chat = inject(GladlyService);
  const destroyRef = inject(DestroyRef);

  const signedOut$ = store.authenticated$.pipe(filter((isSignedIn) => isSignedIn === false));
  const signedIn$ = store.authenticated$.pipe(
    filter(Boolean),
    take(1),
    timeout({
      first: SIGN_IN_LIMIT_MILLIS,
      with: () => {
        void router.navigateByUrl('/tabs/unauthenticated-live-chat');
        return EMPTY;
      },
    }),
  );
  const accountComplete$ = combineLatest([store.user$, store.auth0Token$]).pipe(
    filter(([user, token]) => !accountDialogFor(user, token)),
    take(1),
  );
  route.queryParamMap
    .pipe(
      filter((parameters) => parameters.get('openChat') === 'true'),
      // Removes the request from the address, so that neither a reload nor going back opens the chat again. This has to end first, because
      // the chat may open another page.
      switchMap(() =>
        router.navigate([], { relativeTo: route, queryParams: { openChat: null }, queryParamsHandling: 'merge', replaceUrl: true }),
      ),
      switchMap(() =>
        signedIn$.pipe(
          switchMap(() =>
            accountComplete$.pipe(
              switchMap(() => dialogs.afterAllClosed.pipe(take(1))),
              takeUntil(signedOut$),
            ),
          ),
        ),
      ),
      takeUntilDestroyed(destroyRef),
    )
    .subscribe(() => chat.openChat());
}
