/*
 * Follows one failed retry on the offline page from the press of the button to the message. The
 * stubbed network service resolves each retry but keeps its state at no network, so the page has
 * to report that nothing changed.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { OfflinePage } from './offline-page';

it('retries the connection when asked to, and shows the result', async () => {
  const retryConnection = vi.fn<NetworkService['retryConnection']>(() => Promise.resolve());
  const network = { networkConnection$: of({ connected: false }), connectivityState: signal(ConnectivityState.NoNetwork), retryConnection };
  TestBed.configureTestingModule({
    providers: [provideRouter([]), { provide: NetworkService, useValue: network }, { provide: AnalyticsService, useValue: {} }],
  });
  const fixture = TestBed.createComponent(OfflinePage);
  // No Ionic outlet hosts the page here, so the test calls the entry hook itself.
  fixture.componentInstance.ionViewWillEnter();
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  element.querySelector('button')?.click();
  expect(retryConnection).toHaveBeenCalledOnce();
  // The message depends on a signal that is set only after the awaited retry, so the page has to
  // settle again before its text is read.
  await fixture.whenStable();
  expect(element.querySelector('[role=status]')?.textContent).toBe('There is still no network.');
});
