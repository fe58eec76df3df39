import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { StoreService } from '../../core/state/store-service';

/** How many points the traveller may spend; three dots until that is known. */
@Component({
  selector: 'app-points-balance',
  imports: [DecimalPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (points() >= 0) {
      {{ points() | number: '1.0-0' }}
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
  protected readonly points = toSignal(inject(StoreService).redeemablePoints$, { initialValue: -1 });
}
