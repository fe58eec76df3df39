import type { Environment } from '../app/core/config/environment';
import { sandboxEnvironment } from '../app/core/config/sandbox-environment';

/** The airline's services on this machine, under the address from which the app itself came. */
export const environment: Environment = sandboxEnvironment(location.origin);
