import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { switchMap, throwError } from 'rxjs';
import { errorCodeOf, failureOf } from '../../core/api/failure';
import { EMBEDDED_AUTH_HOME_ROUTE } from '../../core/config/config-tokens';
import type { AuthProxyReply } from '../../core/identity/auth-proxy-service';
import { AuthService } from '../../core/identity/auth-service';
import { safeReturnUrl } from '../guards/safe-return-url';

/** One page's attempts to sign in: whether one is under way, and why the last one failed. */
@Injectable()
export class LoginAttempt {
  private readonly auth = inject(AuthService);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly homeRoute = inject(EMBEDDED_AUTH_HOME_ROUTE);
  private readonly destroyRef = inject(DestroyRef);

  readonly submitting = signal(false);
  readonly errorMessage = signal<string | null>(null);

  /** The page that the traveller came from, or home. */
  get returnUrl() {
    return safeReturnUrl(this.route.snapshot.queryParamMap.get('returnUrl'), this.homeRoute);
  }

  /** Returns false while another attempt is under way. */
  begin(): boolean {
    if (this.submitting()) return false;
    this.errorMessage.set(null);
    this.submitting.set(true);
    return true;
  }

  fail(message: string) {
    this.errorMessage.set(message);
    this.submitting.set(false);
  }

  /** Signs in with the answer of the gateway's login proxy, and returns to the page that the traveller came from. */
  finish(reply$: Observable<AuthProxyReply>, messageOf: (errorCode: string) => string) {
    reply$
      .pipe(
        switchMap(({ data, errorCode }) =>
          data && !errorCode ? this.auth.completeProxyAuth(data) : throwError(() => failureOf({ code: errorCode ?? undefined })),
        ),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: () => {
          this.submitting.set(false);
          // Replace this page, so that going back doesn't open it again with the typed values.
          void this.router.navigateByUrl(this.returnUrl, { replaceUrl: true });
        },
        error: (error) => this.fail(messageOf(errorCodeOf(error))),
      });
  }
}
