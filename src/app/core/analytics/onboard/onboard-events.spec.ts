/*
 * Checks which wifi events are sent for a series of connections and which entitlements they name.
 * Each test calls `start`, which replaces the analytics service with a recorder and fills the
 * store with one station, and then compares the recorded events with the expected ones.
 */
import { TestBed } from '@angular/core/testing';
import { aBooking } from '../../../../testing/bookings';
import { recordEvents } from '../../../../testing/recorded-events';
import type { PrimaryResources } from '../../model/resources';
import { MessagingAccessState, WifiAccessState } from '../../model/wifi-access-state';
import { StoreService } from '../../state/store-service';
import { OnboardEvents } from './onboard-events';

function start() {
  const { provider, sent } = recordEvents();
  TestBed.configureTestingModule({ providers: [provider] });
  // Only TJSJ can be translated to a station code. KXYZ is left out on purpose to show that an
  // unknown ICAO code is sent unchanged.
  const allStations = { values: [{ stationCode: 'SJU', icaoCode: 'TJSJ' }] };
  TestBed.inject(StoreService).primaryResourcesSubject.next({ allStations } as unknown as PrimaryResources);
  const events = TestBed.inject(OnboardEvents);
  // Only the access, the remaining minutes and the card vary between calls, so any further event
  // must come from one of these.
  const check = (accessState: WifiAccessState, timeToGo = 60, isCardholder = false) =>
    events.sendWifiConnectionEvent({
      event: 'wifi_check',
      accessState,
      messagingAccess: MessagingAccessState.NO_ACCESS,
      isAuthenticated: false,
      isCardholder,
      flightInfo: { origin: 'TJSJ', destination: 'KXYZ', timeToGo },
    });
  return { sent, events, check };
}

// Three checks give two events: the second differs from the first only in its remaining minutes.
// The third names "employee" too, although its state is charter access, because entitlements seen
// earlier are kept.
it('reports a change of access, but not the minutes that pass', () => {
  const { sent, check } = start();
  check(WifiAccessState.EMPLOYEE_ACCESS);
  check(WifiAccessState.EMPLOYEE_ACCESS, 59);
  check(WifiAccessState.CHARTER_ACCESS, 58, true);
  expect(sent).toEqual([
    {
      event: 'wifi_check',
      wifi_access: 'EMPLOYEE_ACCESS',
      messaging_access: 'NO_ACCESS',
      logged_in: false,
      entitlement_cases: 'employee',
      origin: 'SJU',
      destination: 'KXYZ',
      time_remaining: 60,
    },
    expect.objectContaining({ wifi_access: 'CHARTER_ACCESS', entitlement_cases: 'employee, charter, cardholder' }),
  ]);
});

// Full access has no entitlement of its own, so "purchased" can come only from the wifi fee of 8.
// Its flight reference has to be that of the journey's first segment.
it('recognises access that was bought', () => {
  const { sent, events } = start();
  const serviceCharges = [{ amount: 8, type: 'ServiceCharge', code: 'WIFI' }];
  const booking = aBooking({ guests: [{ fees: [{ code: 'WIFI', flightReference: 'flight', serviceCharges }] }] });
  const [journey] = booking.journeys;
  const access = { accessState: WifiAccessState.FULL_ACCESS, messagingAccess: MessagingAccessState.FULL_ACCESS, isAuthenticated: true };
  // Without `flightInfo` the stations come from the booking, and the leg key selects the segment
  // that gives the destination.
  events.sendWifiConnectionEvent({ event: 'wifi_check', ...access, isCardholder: false, bookingInfo: { booking, journey, legKey: 'leg' } });
  expect(sent).toMatchObject([{ entitlement_cases: 'purchased', origin: 'DEN', destination: 'TPA', flight_direction: 'outbound' }]);
});
