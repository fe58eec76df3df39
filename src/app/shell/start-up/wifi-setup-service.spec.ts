import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { StoreService } from '../../core/state/store-service';
import { WifiService } from '../../onboard/access/wifi-service';
import { OnboardNetworkService } from '../../onboard/portal/onboard-network-service';
import { WifiSetupService } from './wifi-setup-service';

it('prepares the wifi page for each member who signs in, but only on board', async () => {
  const getOnboardProgressInfo = vi.fn(() => of<object | null>(null));
  const startAsyncTasks = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      { provide: OnboardNetworkService, useValue: { getOnboardProgressInfo } },
      { provide: WifiService, useValue: { startAsyncTasks } },
    ],
  });
  const { userSubject } = TestBed.inject(StoreService);
  TestBed.inject(WifiSetupService).initService();
  userSubject.next({ id: 'ground', profile: { id: 'ground' } });
  // The portal is asked on the ground too. Its empty answer is what stops the rest.
  expect(getOnboardProgressInfo).toHaveBeenCalledOnce();
  getOnboardProgressInfo.mockReturnValue(of({ flightId: 'one' }));
  for (const id of ['one', 'other']) {
    userSubject.next({ id, profile: { id } });
    // The wifi service arrives through a dynamic import, so the call comes later than the sign-in.
    await vi.waitFor(() => expect(startAsyncTasks).toHaveBeenCalled());
    expect(startAsyncTasks).toHaveBeenCalledOnce();
    // Starts the count again, so that the second member needs a call of their own.
    startAsyncTasks.mockClear();
  }
});
