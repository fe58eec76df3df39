import type { Service } from '../kernel/call';
import { flags } from './flags';
import { gateway } from './gateway';

/** Every service of the airline. Where paths overlap, the first that knows the operation answers. */
export const services: Service[] = [flags, gateway];
