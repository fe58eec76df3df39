import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { BehaviorSubject } from 'rxjs';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { OfflinePage } from './offline-page';

const { Checking, Connected, NoNetwork } = ConnectivityState;

async function show(connected = false) {
  const status = new BehaviorSubject({ connected });
  const state = signal(connected ? Connected : NoNetwork);
  const network = {
    networkConnection$: status,
    connectivityState: state,
    retryConnection: vi.fn<NetworkService['retryConnection']>(() => Promise.resolve()),
  };
  TestBed.configureTestingModule({
    providers: [provideRouter([]), { provide: NetworkService, useValue: network }, { provide: AnalyticsService, useValue: {} }],
  });
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  const fixture = TestBed.createComponent(OfflinePage);
  fixture.componentInstance.ionViewWillEnter();
  await fixture.whenStable();
  const become = async (next: ConnectivityState) => {
    status.next({ connected: next !== NoNetwork });
    state.set(next);
    await fixture.whenStable();
  };
  return { become, fixture, network, navigate, page: fixture.componentInstance, element: fixture.nativeElement as HTMLElement };
}

it('goes home once when the airline can be reached again', async () => {
  const { become, navigate } = await show();
  await become(Checking);
  expect(navigate).not.toHaveBeenCalled();
  await become(Connected);
  expect(navigate).toHaveBeenCalledExactlyOnceWith('/tabs/home');
});

it('goes home when it is opened with a network', async () => {
  const { navigate } = await show(true);
  expect(navigate).toHaveBeenCalledExactlyOnceWith('/tabs/home');
});

it('does not disturb a traveller who has gone on to another page', async () => {
  const { become, navigate, page } = await show();
  page.ionViewWillLeave();
  await become(Connected);
  expect(navigate).not.toHaveBeenCalled();
});

it('retries the connection when asked to, and shows the result', async () => {
  const { element, fixture, network } = await show();
  element.querySelector('button')?.click();
  expect(network.retryConnection).toHaveBeenCalledOnce();
  await fixture.whenStable();
  expect(element.querySelector('[role=status]')?.textContent).toBe('There is still no network.');
});
