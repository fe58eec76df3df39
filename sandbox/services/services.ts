import type { Service } from '../kernel/call';
import { flags } from './flags';
import { gateway } from './gateway';
import { loginProxy } from './login-proxy';
import { monitoring } from './monitoring';
import { portal } from './portal';
import { user } from './user';

/** Every service of the airline. Where paths overlap, the first that knows the operation answers. */
export const services: Service[] = [flags, monitoring, portal, gateway, user, loginProxy];
