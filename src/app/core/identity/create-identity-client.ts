// The only file that imports the code of the identity provider's client, so that it loads only for travellers who use the provider's pages.
import type { Auth0ClientOptions } from '@auth0/auth0-spa-js';
import { Auth0Client } from '@auth0/auth0-spa-js';

export const createIdentityClient = (options: Auth0ClientOptions) => new Auth0Client(options);
