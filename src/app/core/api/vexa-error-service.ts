import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { ApiErrorCode } from '../model/api-errors';

/** Announces that the gateway no longer accepts one of the app's tokens. */
@Injectable({ providedIn: 'root' })
export class VexaErrorService {
  private readonly auth0TokenErrorSubject = new Subject<void>();
  private readonly navTokenErrorSubject = new Subject<void>();
  /** The identity token was refused. */
  readonly auth0TokenError$ = this.auth0TokenErrorSubject.asObservable();
  /** The reservation system's session has expired. */
  readonly navTokenError$ = this.navTokenErrorSubject.asObservable();

  handleVexaError(code: string) {
    if (code === ApiErrorCode.IdentityTokenRefused) this.auth0TokenErrorSubject.next();
    if (code === ApiErrorCode.SessionExpired) this.navTokenErrorSubject.next();
  }
}
