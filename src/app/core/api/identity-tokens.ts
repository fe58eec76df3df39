import type { Observable } from 'rxjs';

/** What the clients, the interceptors and the frame of every page ask of whoever keeps the traveller signed in. */
export abstract class IdentityTokens {
  /** The identity token last received, whether it still holds or not. */
  abstract readonly currentAuth0Token: string | null;
  /** Also true when there is no token. */
  abstract readonly authTokenExpired: boolean;
  /** The identity token, renewed when it has run out; empty when nobody is signed in. Without an answer it fails. */
  abstract getAuth0Token(): Observable<string | null | undefined>;
  /** Opens the sign-in page and comes back to the path, or to the current page without one. */
  abstract loginUser(path?: string, signup?: boolean): Observable<unknown>;
}
