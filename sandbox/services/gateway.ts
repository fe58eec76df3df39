import type { Service } from '../kernel/call';

/** Requests that the gateway answers itself. */
export const gateway: Service = {
  path: 'gateway',
  rest: { 'HEAD health_check': () => ({}) },
};
