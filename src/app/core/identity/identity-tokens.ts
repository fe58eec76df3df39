import type { Observable } from 'rxjs';

/** What the clients and interceptors ask of whoever keeps the traveller signed in. */
export abstract class IdentityTokens {
  /** The identity token, renewed when it has run out; empty when nobody is signed in. */
  abstract getAuth0Token(): Observable<string | null | undefined>;
}
