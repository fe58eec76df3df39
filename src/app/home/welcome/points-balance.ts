/*
 * Turns the stored balance into one of three displays. A negative number means not known yet and
 * shows the dots, null means given up and shows the dash, and the rest is formatted as a whole
 * number. The template must test for null first, because null >= 0 is true in JavaScript.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, of, startWith, switchMap, timer } from 'rxjs';
import { StoreService } from '../../core/state/store-service';

/** By then the account has loaded, or failed to load. */
const LONGEST_WAIT = 10_000;

/** The traveller's points balance: three dots until it is known, and a dash if it can't be loaded. */
@Component({
  selector: 'app-points-balance',
  imports: [DecimalPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let known = points();
    @if (known === null) {
      <span aria-hidden="true">–</span><span class="sr-only">not known</span>
    } @else if (known >= 0) {
      {{ known | number: '1.0-0' }}
    } @else {
      <span class="dots" role="progressbar" aria-label="Points" aria-valuetext="Loading…"><i></i><i></i><i></i></span>
    }
  `,
  styles: `
    .dots {
      display: inline-flex;
      gap: 4px;
      align-items: center;
      width: 40px;
    }

    i {
      width: 6px;
      height: 6px;
      border-radius: 50%;
      background: currentColor;
      animation: wait 1.2s infinite alternate;
    }

    i:nth-child(2) {
      animation-delay: 0.2s;
    }

    i:nth-child(3) {
      animation-delay: 0.4s;
    }

    @keyframes wait {
      to {
        opacity: 0.25;
      }
    }
  `,
})
export class PointsBalance {
  /**
   * Each new balance cancels the running timer. With -1 at the start and 500 after 12 seconds, the
   * values are -1, null at 10 seconds, then 500. Because of requireSync, the store must emit on
   * subscription, and startWith passes a negative value on at once.
   */
  protected readonly points = toSignal(
    inject(StoreService).redeemablePoints$.pipe(
      switchMap((points) =>
        points < 0
          ? timer(LONGEST_WAIT).pipe(
              map(() => null),
              startWith(points),
            )
          : of(points),
      ),
    ),
    { requireSync: true },
  );
}
