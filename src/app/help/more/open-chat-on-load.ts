import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { combineLatest, EMPTY, filter, switchMap, take, takeUntil, timeout } from 'rxjs';
import { accountDialogFor } from '../../core/identity/profile-completeness';
import { StoreService } from '../../core/state/store-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { GladlyService } from '../chat/gladly-service';

const SIGN_IN_LIMIT_MILLIS = 5000;

/** Opens the chat for whoever comes to the page from a login that was begun for it, once nothing is left to fill in or to consent to. */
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
      // Neither a reload nor a way back opens it once more. The chat may lead to another page, which must not come before.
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
