import type { Service } from '../kernel/call';

/** Takes whatever monitoring, crash reports and analytics send. Tests look at it with `GET /sandbox/calls`. */
export const monitoring: Service = {
  path: 'monitoring',
  rest: { 'GET *': () => ({}), 'POST *': () => ({}) },
};
