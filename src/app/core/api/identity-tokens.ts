import type { Observable } from 'rxjs';

/** The identity token and the login, for the clients, the interceptors and every page's frame. */
export abstract class IdentityTokens {
  /** The last identity token received, whether or not it is still valid. */
  abstract readonly currentAuth0Token: string | null;
  /** Also true when there is no token. */
  abstract readonly authTokenExpired: boolean;
  /** The identity token, renewed if it has expired; empty if nobody is signed in. Fails without an answer. */
  abstract getAuth0Token(): Observable<string | null | undefined>;
  /** Opens the sign-in page, then returns to the path, or to the current page by default. */
  abstract loginUser(path?: string, signup?: boolean): Observable<unknown>;
}
