/*
 * Drives the balance through waiting, giving up and a late answer on a fake clock.
 */
import { TestBed } from '@angular/core/testing';
import { shownText } from '../../../testing/shown-text';
import { StoreService } from '../../core/state/store-service';
import { PointsBalance } from './points-balance';

it('stops waiting for points that don’t arrive, and shows them if they come later', async () => {
  // The fake clock also moves on with real time, so awaited work doesn't hang.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { redeemablePointsSubject } = TestBed.inject(StoreService);
  const fixture = TestBed.createComponent(PointsBalance);
  const element = fixture.nativeElement as HTMLElement;
  await vi.advanceTimersByTimeAsync(1000);
  expect(element.querySelector('[role=progressbar]')).not.toBeNull();
  // Makes 11 seconds in all, past the wait of 10.
  await vi.advanceTimersByTimeAsync(10_000);
  expect([element.querySelector('[role=progressbar]'), shownText(element)]).toEqual([null, '– not known']);
  // A late value must still replace the dash.
  redeemablePointsSubject.next(12_345);
  await vi.advanceTimersByTimeAsync(100);
  expect(shownText(element)).toBe('12,345');
});
