import type { Service } from '../kernel/call';

/** What the gateway answers by itself. */
export const gateway: Service = {
  path: 'gateway',
  rest: { 'HEAD health_check': () => ({}) },
};
