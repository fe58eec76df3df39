import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import type { ConnectionStatus } from '@capacitor/network';
import { BehaviorSubject } from 'rxjs';
import { NetworkService } from '../../platform/network/network-service';
import { OfflineGuard } from '../guards/offline-guard';
import { myTripsRoutes } from './my-trips-routes';

it.each(['', '/trip/AHEADX', '/trip/AHEADX/next'])(
  'opens the saved copy of "%s" when the network was lost on the confirmation before it',
  async (page) => {
    const networkConnection$ = new BehaviorSubject<Partial<ConnectionStatus>>({ connected: true });
    const children = [{ path: 'confirmation', children: [] }, ...myTripsRoutes];
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'tabs/my-trips', canActivate: [OfflineGuard], children },
          { path: '**', children: [] },
        ]),
        { provide: NetworkService, useValue: { networkConnection$ } },
      ],
    });
    const router = TestBed.inject(Router);
    await router.navigateByUrl('/tabs/my-trips/confirmation');
    networkConnection$.next({ connected: false });
    await router.navigateByUrl(`/tabs/my-trips${page}`);
    expect(router.url).toBe(`/tabs/my-trips-offline${page}`);
  },
);
