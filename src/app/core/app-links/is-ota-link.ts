import type { Params } from '@angular/router';

const TRIP = ['origin', 'destination', 'beginDate', 'outbound', 'passengers', 'sourceOrganization'];

/** Whether a link's parameters describe a booking from an online travel agency. */
export const isOTALink = (params: Params) =>
  TRIP.every((name) => !!params[name]) && !!(params['product'] || (params['outboundProduct'] && params['returnProduct']));
