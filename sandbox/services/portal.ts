import type { Call, Service } from '../kernel/call';
import { Page, Status } from '../kernel/call';
import type { Policy } from '../world/on-board';
import { notePage } from './page-frame';

/** On the ground no aircraft answers. */
function inReach<T>(found: T | undefined): T {
  if (!found) throw new Status(503, { error: 'No aircraft in reach.' });
  return found;
}

const deviceOf = ({ world }: Call) => inReach(world.onBoard.device);

/** The access that the sponsor's page grants, by tag. */
const sponsored: Record<string, Policy> = { els: 'QzvPedSi', esm: 'QzvPedPs' };

/** The aircraft's portal, and the two pages that travellers reach through it. */
export const portal: Service = {
  path: 'portal',
  rest: {
    'GET v1/flight': ({ world }) => inReach(world.onBoard.flight),
    'GET v1/devices': (call) => {
      const device = deviceOf(call);
      return { timestamp: device.timestamp, deviceList: [{ href: `/devices/${device.deviceLanIp}`, ...device }] };
    },
    'GET v1/devices/:address': (call) => {
      const device = deviceOf(call);
      if (call.params['address'] !== device.deviceLanIp) throw new Status(404, { error: 'No such device.' });
      return device;
    },
    'GET entertainment': () => new Page(notePage('Movies and shows', 'On board', 'Here one would choose a film.')),
    'GET sponsored/tavro/': (call) => {
      const { deviceId, tag = '' } = call.query;
      const policy = sponsored[tag];
      if (!policy || deviceId !== deviceOf(call).deviceGuid) throw new Status(400, { error: 'No such device, or no such offer.' });
      call.world.onBoard.grant(policy);
      return new Page(notePage('You’re online', 'With thanks to our sponsor', 'You can go back to the app.'));
    },
  },
};
