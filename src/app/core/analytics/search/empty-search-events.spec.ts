import { TestBed } from '@angular/core/testing';
import { recordEvents } from '../../../../testing/recorded-events';
import { EmptySearchEvents } from './empty-search-events';

const availabilityRequest = {
  origin: 'BOS',
  destination: 'DEN',
  beginDate: '2026-05-01',
  endDate: '2026-05-08',
  passengers: { types: [{ type: 'ADT', count: 1 }] },
};

it.each([
  [true, true, true, 'outbound+inbound', '20260508'],
  [true, false, true, 'inbound', '20260508'],
  [false, true, false, 'one-way', null],
  [true, false, false, undefined, undefined],
])(
  'reports a round trip (%s) without outbound (%s) or inbound (%s) flights as %s',
  (isRoundTrip, outboundEmpty, inboundEmpty, way, returnDate) => {
    const { provider, sent } = recordEvents();
    TestBed.configureTestingModule({ providers: [provider] });
    const search = { availabilityRequest, isRoundTrip, outboundEmpty, inboundEmpty, bookingWithPoints: false };
    TestBed.inject(EmptySearchEvents).sendFlightsUnavailableEvent(search);
    expect([sent[0]?.['flight_direction'], sent[0]?.['returnDate']]).toEqual([way, returnDate]);
  },
);
