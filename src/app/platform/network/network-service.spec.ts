import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import type { ConnectionStatus } from '@capacitor/network';
import { Network } from '@capacitor/network';
import { of, Subject } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { StoreService } from '../../core/state/store-service';
import { AircraftNetwork } from './aircraft-network';
import { ConnectivityState, NetworkService } from './network-service';

const { Checking, Connected, NoInternet, NoNetwork } = ConnectivityState;
const connected: ConnectionStatus = { connected: true, connectionType: 'wifi' };
const disconnected: ConnectionStatus = { connected: false, connectionType: 'none' };

@Component({ changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class Page {}

function start(aircraft?: AircraftNetwork) {
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      provideHttpClientTesting(),
      provideRouter([{ path: '**', component: Page }]),
      aircraft ? { provide: AircraftNetwork, useValue: aircraft } : [],
    ],
  });
  const network = TestBed.inject(NetworkService);
  const events: string[] = [];
  network.offlineToOnline$.subscribe(() => events.push('online'));
  network.onlineToOffline$.subscribe(() => events.push('offline'));
  return { network, events, router: TestBed.inject(Router), store: TestBed.inject(StoreService) };
}

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

/** Answers the only request to the gateway that is still waiting. */
function gatewayAnswers(status = 200) {
  const requests = TestBed.inject(HttpTestingController).match(
    ({ method, url }) => method === 'HEAD' && url.endsWith('/gateway/health_check'),
  );
  const waiting = requests.filter((request) => !request.cancelled);
  expect(waiting).toHaveLength(1);
  waiting[0]?.flush(null, { status, statusText: '' });
}

describe('while it checks whether the gateway answers', () => {
  beforeEach(() => vi.useFakeTimers());

  it('counts attempts and seconds, and announces that the airline can be reached again', async () => {
    const { network, events } = start();
    await network.syncStatus(disconnected);
    await network.syncStatus(connected);
    const seen = () => [network.connectivityState(), network.retryAttempt(), network.nextRetryCountdown()];
    await pass(0);
    gatewayAnswers(503);
    await pass(0);
    expect(seen()).toEqual([Checking, 1, 1]);
    await pass(1 + 5); // the second attempt gets no answer at all
    expect(seen()).toEqual([Checking, 2, 5]);
    await pass(4);
    expect(seen()).toEqual([Checking, 2, 1]);
    expect(events).toEqual([]);
    await pass(1);
    gatewayAnswers();
    expect(seen()).toEqual([Connected, 2, 0]);
    expect(events).toEqual(['online']);
  });

  it.each<[string, (network: NetworkService) => unknown]>([
    ['when asked to', (network) => network.resumeBackgroundPoll()],
    ['on another network', (network) => network.syncStatus({ connected: true, connectionType: 'cellular' })],
  ])('reports after the fifth attempt that there is no connection, and tries again at once %s', async (_, beginAnew) => {
    const { network, events, router } = start();
    await network.syncStatus(connected);
    for (const seconds of [0, 1, 5, 10, 30]) {
      await pass(seconds);
      expect(network.connectivityState()).toBe(Checking);
      gatewayAnswers(503);
    }
    expect(network.connectivityState()).toBe(NoInternet);
    expect(router.url).toBe('/');

    await beginAnew(network);
    await pass(0);
    gatewayAnswers();
    expect(events).toEqual(['online']);
  });

  it('asks every 30 seconds after the fifth failed attempt, and begins a new check once there is an answer', async () => {
    const { network, events } = start();
    await network.syncStatus(connected);
    for (const seconds of [0, 1, 5, 10, 30, 30]) {
      await pass(seconds);
      gatewayAnswers(503);
    }
    expect(network.connectivityState()).toBe(NoInternet);
    await pass(30);
    gatewayAnswers();
    expect(network.connectivityState()).toBe(Checking);
    await pass(0);
    gatewayAnswers();
    expect([network.connectivityState(), ...events]).toEqual([Connected, 'online']);
  });

  it('announces that the airline can be reached if the first attempt of a start failed', async () => {
    const { network, events } = start();
    await network.init();
    await pass(0);
    gatewayAnswers(503);
    await pass(1);
    gatewayAnswers();
    expect([network.connectivityState(), ...events]).toEqual([Connected, 'online']);
  });

  it('then checks every 30 seconds, until the app goes to the background', async () => {
    const { network, events } = start();
    await network.syncStatus(connected);
    await pass(0);
    gatewayAnswers();
    await pass(30);
    gatewayAnswers();
    await pass(30);
    gatewayAnswers(502);
    expect(network.connectivityState()).toBe(Checking);
    await pass(0);
    gatewayAnswers();
    // It was connected before the check, so there is nothing to catch up on.
    expect([network.connectivityState(), ...events]).toEqual([Connected]);

    network.pauseBackgroundPoll();
    await pass(300);
    TestBed.inject(HttpTestingController).verify();
  });
});

describe('when the phone loses its network', () => {
  beforeEach(() => vi.useFakeTimers());

  async function lose(network: NetworkService) {
    const handled = network.syncStatus(disconnected);
    await pass(3);
    await handled;
  }

  it.each([
    ['/tabs/booking/seats', false, '/tabs/offline'],
    ['/tabs/booking/payment', true, '/tabs/booking/payment'],
    ['/tabs/booking/success', false, '/tabs/booking/success'],
    ['/tabs/my-trips/trip/cancel/success/ABC123', false, '/tabs/my-trips/trip/cancel/success/ABC123'],
    ['/tabs/my-trips/trip/bid-success?journeyKey=1', false, '/tabs/my-trips/trip/bid-success?journeyKey=1'],
    ['/tabs/my-trips', false, '/tabs/my-trips-offline'],
    ['/tabs/my-trips/trip/ABC123?tab=hotel', false, '/tabs/my-trips-offline/trip/ABC123?tab=hotel'],
    ['/tabs/my-trips/trip/modify/seats?recordLocator=ABC123', false, '/tabs/offline'],
    ['/tabs/check-in/boarding-passes?recordLocator=ABC123', false, '/tabs/check-in/boarding-passes?recordLocator=ABC123'],
    ['/tabs/my-trips-offline/trip/ABC123', false, '/tabs/my-trips-offline/trip/ABC123'],
    ['/tabs/onboard-experience/flight-map', false, '/tabs/onboard-experience/flight-map'],
    ['/tabs/wifi-info', false, '/tabs/wifi-info'],
  ])('takes the traveller from %s (being charged: %s) to %s', async (url, commitUnderWay, shown) => {
    const { network, events, router, store } = start();
    await router.navigateByUrl(url);
    store.commitUnderWay.next(commitUnderWay);
    await network.syncStatus(connected);
    await lose(network);
    await vi.waitFor(() => expect(router.currentNavigation()).toBeNull());
    expect(router.url).toBe(shown);
    expect(network.connectivityState()).toBe(NoNetwork);
    expect(events).toEqual(['offline']);
  });

  it.each([
    ['/tabs/booking/payment', true, '/tabs/booking/payment'],
    ['/tabs/profile/personal-details', false, '/tabs/profile/personal-details'],
    ['/tabs/my-trips/trip/ABC123', true, '/tabs/my-trips-offline/trip/ABC123'],
    ['/tabs/check-in/search', false, '/tabs/offline'],
  ])('takes a traveller who has typed something on %s (with a trip in hand: %s) to %s', async (url, hasTrip, shown) => {
    const field = document.createElement('input');
    field.className = 'ng-dirty';
    document.body.append(field);
    const { network, router, store } = start();
    await router.navigateByUrl(url);
    if (hasTrip) store.bookingSubject.next(aBooking());
    await network.syncStatus(connected);
    await lose(network);
    field.remove();
    await vi.waitFor(() => expect(router.currentNavigation()).toBeNull());
    expect(router.url).toBe(shown);
  });

  it('ignores it on board, where the aircraft has a network of its own', async () => {
    const { network, events } = start({ getFlight: () => of({ flightNumber: '214' }), isServiceAvailable: () => of(true) });
    await network.syncStatus(connected);
    await lose(network);
    expect(network.connectivityState()).toBe(Checking);
    expect(events).toEqual([]);
  });

  it('counts as connected on an aircraft that reaches the airline, also at the start and when it tries again', async () => {
    const isServiceAvailable = vi.fn(() => of(true));
    const { network, router } = start({ getFlight: () => of({ flightNumber: '214' }), isServiceAvailable });
    const seen: boolean[] = [];
    network.networkConnection$.subscribe((status) => seen.push(status.connected));
    const phone = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    await network.retryConnection();
    isServiceAvailable.mockReturnValue(of(false));
    await network.retryConnection();
    await vi.waitFor(() => expect(router.url).toBe('/tabs/offline'));
    isServiceAvailable.mockReturnValue(of(true));
    await network.init();
    await Network.removeAllListeners();
    phone.mockRestore();
    expect(seen).toEqual([true, false]);
  });

  it('finds an aircraft whose network the phone joins later, and stays on the current page until then', async () => {
    const getFlight = vi.fn(() => of<object | null>(null));
    const { network, router } = start({ getFlight, isServiceAvailable: () => of(true) });
    const seen: boolean[] = [];
    network.networkConnection$.subscribe((status) => seen.push(status.connected));
    await network.syncStatus(disconnected);
    await router.navigateByUrl('/tabs/more');
    const phone = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    await network.lookForAircraft();
    expect([router.url, router.currentNavigation()]).toEqual(['/tabs/more', null]);
    getFlight.mockReturnValue(of({ flightNumber: '214' }));
    await network.lookForAircraft();
    phone.mockRestore();
    expect(seen).toEqual([false, true]);
  });

  it('notices that it has left the aircraft, which a phone in flight mode does not report', async () => {
    const getFlight = vi.fn(() => of<object | null>({ flightNumber: '214' }));
    const { network, events } = start({ getFlight, isServiceAvailable: () => of(true) });
    const phone = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    await network.syncStatus(disconnected);
    getFlight.mockReturnValue(of(null));
    for (const seconds of [0, 1, 5, 10, 30]) {
      await pass(seconds);
      gatewayAnswers(503);
    }
    await vi.waitFor(() => expect(network.connectivityState()).toBe(NoNetwork));
    phone.mockRestore();
    expect(events).toEqual(['offline']);
  });

  it('stays on the page when the phone switches from wifi to mobile data', async () => {
    const { network, events, router } = start();
    await router.navigateByUrl('/tabs/booking');
    await network.syncStatus(connected);
    void network.syncStatus(disconnected);
    await pass(2.9);
    void network.syncStatus({ connected: true, connectionType: 'cellular' });
    await pass(10);
    expect(router.url).toBe('/tabs/booking');
    expect(events).toEqual([]);
  });

  it('ignores the loss when the network is back before the aircraft has answered', async () => {
    const flight = new Subject<null>();
    const { network, events } = start({ getFlight: () => flight, isServiceAvailable: () => of(true) });
    await network.syncStatus(connected);
    const lost = network.syncStatus(disconnected);
    await network.syncStatus(connected);
    flight.next(null);
    await lost;
    expect(network.connectivityState()).toBe(Checking);
    expect(events).toEqual([]);
  });

  it('is notified by the phone itself', async () => {
    const { network, events } = start();
    await network.init();
    window.dispatchEvent(new Event('offline'));
    await vi.waitFor(() => expect(events).toEqual(['offline']));
    await Network.removeAllListeners();
  });
});
