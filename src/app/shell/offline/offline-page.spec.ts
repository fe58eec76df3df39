import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { NEVER, Subject } from 'rxjs';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NetworkService } from '../../platform/network/network-service';
import { OfflinePage } from './offline-page';

async function show() {
  const backOnline = new Subject<void>();
  const network = {
    networkConnection$: NEVER,
    offlineToOnline$: backOnline.asObservable(),
    retryConnection: vi.fn<NetworkService['retryConnection']>(),
  };
  TestBed.configureTestingModule({
    providers: [provideRouter([]), { provide: NetworkService, useValue: network }, { provide: AnalyticsService, useValue: {} }],
  });
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  const fixture = TestBed.createComponent(OfflinePage);
  fixture.componentInstance.ionViewWillEnter();
  await fixture.whenStable();
  return { backOnline, network, navigate, page: fixture.componentInstance, element: fixture.nativeElement as HTMLElement };
}

it('leads home, once, when the network is back', async () => {
  const { backOnline, navigate } = await show();
  backOnline.next();
  backOnline.next();
  expect(navigate).toHaveBeenCalledExactlyOnceWith('/tabs/home');
});

it('leaves a traveller alone who has gone on to another page', async () => {
  const { backOnline, navigate, page } = await show();
  page.ionViewWillLeave();
  backOnline.next();
  expect(navigate).not.toHaveBeenCalled();
});

it('tries the connection again when asked to', async () => {
  const { element, network } = await show();
  element.querySelector('button')?.click();
  expect(network.retryConnection).toHaveBeenCalledOnce();
});
