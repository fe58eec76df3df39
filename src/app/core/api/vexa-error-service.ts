import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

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
    if (code === 'H1') this.auth0TokenErrorSubject.next();
    if (code === 'H2') this.navTokenErrorSubject.next();
  }
}
