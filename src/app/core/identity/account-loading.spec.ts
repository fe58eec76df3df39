import { TestBed } from '@angular/core/testing';
import { NEVER, of } from 'rxjs';
import { LoyaltyService } from '../account/loyalty-service';
import { PersonService } from '../account/person-service';
import { NavLoginService } from '../session/nav-login-service';
import { TokenRefreshService } from '../session/token-refresh-service';
import { StoreService } from '../state/store-service';
import { AccountLoading } from './account-loading';

afterEach(() => vi.useRealTimers());

it('finishes loading even if a service never answers', () => {
  vi.useFakeTimers();
  const silent = () => NEVER;
  const answers = () => of(null);
  const loyalty = { getActiveSubprograms: silent, getRedeemablePoints: silent, getLoyaltyTier: answers, getLoyaltyEarn: answers };
  TestBed.configureTestingModule({
    providers: [
      { provide: LoyaltyService, useValue: loyalty },
      { provide: PersonService, useValue: { getPerson: answers } },
      { provide: NavLoginService, useValue: { navLogin: answers } },
      { provide: TokenRefreshService, useValue: { retrievingNewToken: false } },
    ],
  });
  TestBed.inject(StoreService).tokenSubject.next({ token: 'session', expires: '' });
  const done = vi.fn();
  TestBed.inject(AccountLoading).load().subscribe(done);
  expect(done).not.toHaveBeenCalled();
  vi.advanceTimersByTime(20_000);
  expect(done).toHaveBeenCalledOnce();
});
