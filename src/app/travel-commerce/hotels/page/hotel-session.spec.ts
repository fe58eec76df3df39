import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { defer, throwError } from 'rxjs';
import { SessionRecoveryService } from '../../../core/session/session-recovery-service';
import { TimerService, TimerType } from '../../../core/session/timer-service';
import { HotelSession } from './hotel-session';

it('extends the session at once and again after two minutes, unless the traveller leaves before', () => {
  vi.useFakeTimers();
  const refreshed = vi.fn();
  const refreshSession = (): Observable<never> =>
    defer(() => {
      refreshed();
      return throwError(() => new Error('503'));
    });
  TestBed.configureTestingModule({ providers: [{ provide: SessionRecoveryService, useValue: { refreshSession } }] });
  const visit = () => TestBed.inject(HotelSession).manageNavSession().subscribe();
  const first = visit();
  expect(refreshed).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(300_000);
  expect(refreshed).toHaveBeenCalledTimes(2);
  first.unsubscribe();
  visit().unsubscribe();
  vi.advanceTimersByTime(300_000);
  expect(refreshed).toHaveBeenCalledTimes(3);
  expect(TestBed.inject(TimerService).timerExists(TimerType.HotelSessionTimer)).toBe(false);
});
