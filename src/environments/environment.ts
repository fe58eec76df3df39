import type { Environment } from '../app/core/config/environment';
import { sandboxEnvironment } from '../app/core/config/sandbox-environment';

/** Connects the app to the sandbox on this machine, at the address from which the app was loaded. */
export const environment: Environment = sandboxEnvironment(location.origin);
