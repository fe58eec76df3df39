import type { Service } from '../kernel/call';
import { flags } from './flags';
import { gateway } from './gateway';

/** Every service of the airline; the longest path that fits is asked, so the wider ones stand last. */
export const services: Service[] = [flags, gateway];
