import type { Service } from '../kernel/call';

/** Cars, hotels and insurance beside the flights: an order for each session. */
export const travelCommerce: Service = {
  path: 'gateway/tc/external/api/tc',
  rest: {
    'POST v1/order/initialize': () => ({ data: { orderItemList: [], orderCustomer: null, totalNow: 0, total: 0 } }),
  },
};
