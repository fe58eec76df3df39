// The only file that names the identity provider's client: it is loaded only for those who use the provider's own pages.
import type { Auth0ClientOptions } from '@auth0/auth0-spa-js';
import { Auth0Client } from '@auth0/auth0-spa-js';

export const createIdentityClient = (options: Auth0ClientOptions) => new Auth0Client(options);
