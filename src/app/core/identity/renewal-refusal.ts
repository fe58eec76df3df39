/**
 * The errors with which the identity provider's client says that only a new login helps: the login was revoked or has expired, its tokens are
 * gone, the member is blocked, or must prove who they are. "access_denied" isn't among them, because an overloaded provider says so too.
 */
const ENDED = ['invalid_grant', 'missing_refresh_token', 'unauthorized', 'mfa_required', 'login_required'];

/** Whether the provider has ended the login. After every other failure, such as a web page in place of an answer, the login may go on. */
export const isLoginOver = (failure: unknown) => ENDED.includes(String((failure as { error?: unknown }).error));
