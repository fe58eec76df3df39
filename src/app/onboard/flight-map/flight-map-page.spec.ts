/*
 * Takes one page instance through three visits with different answers from the details service: a
 * flight to AUS, a flight to LAS, then an error. The page and its FlightMapService are real, while
 * the services around them are faked, so the stations must follow the latest answer. The figures
 * come from WifiStore and have to outlive the failed request.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of, throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { enterPage, leavePage } from '../../../testing/page-visit';
import type { FlightStatusDetails } from '../../flight-status/details/flight-status-details-service';
import { FlightStatusDetailsService } from '../../flight-status/details/flight-status-details-service';
import { MAP_LIBRARY } from '../../flight-status/flight-map/map-library';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { OnboardNetworkService } from '../portal/onboard-network-service';
import { WifiStore } from '../portal/wifi-store';
import { FlightMapPage } from './flight-map-page';
import { FlightMapService } from './flight-map-service';

/**
 * Builds only as much of an answer as the track needs, hence the cast. Journey, segment and leg
 * share one designator, and both stations share the same coordinates, because the test compares
 * nothing but station codes.
 */
function flightTo(destination: string) {
  const designator = { origin: 'DEN', destination, departure: '2027-03-01T10:00:00', arrival: '2027-03-01T12:00:00' };
  const journey = aJourney({ designator, segments: [aSegment({ designator, legs: [aLeg({ designator })] })] });
  const place = (iataStationCode: string) => ({ iataStationCode, coordinates: { latitude: '400000N', longitude: '1000000W' } });
  return {
    flightStatusResult: { journey, actualArrivalDateTimes: {} },
    stationInformation: { DEN: place('DEN'), [destination]: place(destination) },
    standbyLists: {},
    flightPositions: {},
    plannedRoutes: {},
  } as unknown as FlightStatusDetails;
}

it('reads the flight again at each visit, and after a failure still shows the world and the figures', async () => {
  const getDetails = vi.fn(() => of(flightTo('AUS')));
  const showNotification = vi.fn();
  // The map library rejects on purpose, so the page must stand without a drawn map. Polling is
  // faked as well, which leaves the value pushed below as the source of the figures.
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      provideRouter([]),
      provideIonicAngular({ animated: false }),
      { provide: MAP_LIBRARY, useValue: () => Promise.reject(new Error('No map')) },
      { provide: FlightStatusDetailsService, useValue: { getDetails } },
      { provide: NotificationService, useValue: { showNotification } },
      { provide: ErrorService, useValue: { processError: vi.fn() } },
      { provide: OnboardNetworkService, useValue: { startOnboardProgressPolling: vi.fn(), stopOnboardProgressPolling: vi.fn() } },
    ],
  });
  TestBed.inject(WifiStore).onboardFlightInfoSubject.next({ altitude: 36_000, groundspeed: 480, distanceToGo: 300 } as never);
  const fixture = TestBed.createComponent(FlightMapPage);
  // The component provides FlightMapService itself, so it has to be read from the component's
  // injector; the root injector has no provider for it.
  const codes = () => fixture.debugElement.injector.get(FlightMapService).flightStations().map(({ iataStationCode }) => iataStationCode); // prettier-ignore
  await enterPage(fixture);
  expect(codes()).toEqual(['DEN', 'AUS']);
  await leavePage(fixture);

  // The fixture is kept, so a new destination can only appear if entering the page again makes a
  // new request.
  getDetails.mockReturnValue(of(flightTo('LAS')));
  await enterPage(fixture);
  expect(codes()).toEqual(['DEN', 'LAS']);
  await leavePage(fixture);

  getDetails.mockReturnValue(throwError(() => new Error('Lost')));
  await enterPage(fixture);
  // The service replaces the error with an empty flight, so the LAS route of the visit before
  // doesn't linger.
  expect(codes()).toEqual([]);
  // Exactly once also proves that the two successful visits showed no message.
  expect(showNotification).toHaveBeenCalledExactlyOnceWith('Unable to load flight information. Please try again.', { type: 'error' });
  const page = fixture.nativeElement as HTMLElement;
  expect(page.querySelector('shared-flight-map')).not.toBeNull();
  expect(page.textContent).toContain('36,000 ft');
});
