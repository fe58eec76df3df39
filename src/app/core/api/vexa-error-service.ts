import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** Tells the app that the gateway no longer takes one of its tokens. */
@Injectable({ providedIn: 'root' })
export class VexaErrorService {
  private readonly auth0TokenErrorSubject = new Subject<void>();
  private readonly navTokenErrorSubject = new Subject<void>();
  /** The identity token was refused. */
  readonly auth0TokenError$ = this.auth0TokenErrorSubject.asObservable();
  /** The session of the reservation system has run out. */
  readonly navTokenError$ = this.navTokenErrorSubject.asObservable();

  handleVexaError(code: string) {
    if (code === 'H1') this.auth0TokenErrorSubject.next();
    if (code === 'H2') this.navTokenErrorSubject.next();
  }
}
