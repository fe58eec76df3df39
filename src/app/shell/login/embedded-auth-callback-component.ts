/*
 * Completes a login that was started at another provider. The address brings a nonce and a
 * reference, and the stored handoff holds the matching nonce, the verifier and the page to return
 * to. If the nonces match, the reference and the verifier are exchanged for a session, the session
 * is handed to AuthService, and the traveller is led on. Each step that goes wrong ends in the
 * error state with its own message.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ParamMap } from '@angular/router';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { EMPTY, switchMap } from 'rxjs';
import { EMBEDDED_AUTH_HOME_ROUTE } from '../../core/config/config-tokens';
import { AuthProxyService } from '../../core/identity/auth-proxy-service';
import { AuthService } from '../../core/identity/auth-service';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Spinner } from '../../ui/buttons/spinner';
import { Callout } from '../../widgets/callout/callout';
import { safeReturnUrl } from '../guards/safe-return-url';
import { EmbeddedAuthContainer } from './embedded-auth-container';
import { SocialAuthService } from './social-auth-service';

/** A login with another provider is refused if the account has a password. */
const HAS_PASSWORD =
  "We couldn't sign you in. If you created your account with a password, please log in with your email and password instead.";

/** The page to which a login with another provider returns. */
@Component({
  selector: 'shared-embedded-auth-callback',
  imports: [ButtonsPrimary, Callout, EmbeddedAuthContainer, RouterLink, Spinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './embedded-auth-callback-component.html',
})
export class EmbeddedAuthCallbackComponent {
  private readonly proxy = inject(AuthProxyService);
  private readonly auth = inject(AuthService);
  private readonly social = inject(SocialAuthService);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly homeRoute = inject(EMBEDDED_AUTH_HOME_ROUTE);

  /**
   * Also the key into the headings and texts below, so a further state needs an entry in both.
   */
  protected readonly status = signal<'processing' | 'success' | 'error'>('processing');
  protected readonly headings = { processing: 'Signing you in…', success: 'You’re signed in.', error: 'Something went wrong.' };
  protected readonly texts = {
    processing: 'Hang tight while we finish setting up your session.',
    success: 'Pick up where you left off.',
    error: '',
  };
  protected readonly errorMessage = signal<string | null>(null);
  protected readonly returnUrl = signal(this.homeRoute);
  /** A reference works only once, but the address may be delivered twice. */
  private redeeming = false;

  constructor() {
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((parameters) => this.process(parameters));
  }

  protected continueToReturnUrl() {
    // Takes the place of the callback address in the history, so that going back doesn't open a
    // used reference.
    void this.router.navigateByUrl(this.returnUrl(), { replaceUrl: true });
  }

  private process(parameters: ParamMap) {
    // The flag is never reset, so once a reference is being redeemed, this instance ignores later
    // parameters, even if the exchange fails.
    if (this.redeeming) return;
    const handoff = this.social.peekHandoff();
    // Set before the checks, so that the way back is known in the error state too, and still after
    // the handoff has been cleared.
    this.returnUrl.set(safeReturnUrl(handoff?.returnUrl ?? null, this.homeRoute));
    // Keep the handoff, because the genuine link may still arrive.
    if (!handoff || parameters.get('nonce') !== handoff.nonce) return this.fail('Your sign in could not be verified. Please try again.');
    // Comes after the nonce check. Otherwise a link with a foreign nonce could end a login that is
    // still under way by clearing its handoff.
    if (parameters.get('error')) {
      this.social.clearHandoff();
      return this.fail(HAS_PASSWORD);
    }
    const ref = parameters.get('ref');
    // The handoff stays here, so a later link with the same nonce and a reference can still
    // succeed.
    if (!ref) return this.fail('Sign in did not complete. Please try again.');
    // Both steps come before the request. The flag stops a second delivery to this instance, and a
    // new instance finds no handoff. The verifier has already been read, so clearing loses
    // nothing.
    this.redeeming = true;
    this.social.clearHandoff();
    this.redeem(ref, handoff.verifier);
  }

  private redeem(ref: string, verifier: string) {
    this.proxy
      .retrieveSession(ref, verifier)
      .pipe(
        switchMap(({ data, errorCode }) => {
          // A refusal arrives as a normal reply with an error code, not as a failed request. EMPTY
          // then completes without a value, so the success handler doesn't run and the error state
          // stays.
          if (data && !errorCode) return this.auth.completeProxyAuth(data);
          this.fail(HAS_PASSWORD);
          return EMPTY;
        }),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: () => {
          this.status.set('success');
          this.continueToReturnUrl();
        },
        // Reached if the request itself fails or if the session can't be set up from the reply.
        error: () => this.fail('We were unable to sign you in. Please try again shortly.'),
      });
  }

  private fail(message: string) {
    this.status.set('error');
    this.errorMessage.set(message);
  }
}
