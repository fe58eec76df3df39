import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A cloud that drifts on the right, behind the plane. */
@Component({
  selector: 'shared-gladly-ai-cloud2',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="-13 0 145 49" width="145" height="49" aria-hidden="true">
      <path
        fill="#fff"
        stroke="#d1d5db"
        stroke-width="1.500"
        d="M16 47C7 47 1.500 41.500 1.500 35S7 24 14 24c0-10 9-17 19-15 6-7 18-9.500 27-4.500 7 4 10 9 11 15 9-4 18 0 20 8 14-2 26 3 26 11 0 6-6 8.500-14 8.500z"
      />
    </svg>
  `,
  styles: `
    :host {
      position: absolute;
      top: 25px;
      right: 40px;
      z-index: 1;
      width: 145px;
      height: 49px;
      pointer-events: none;
      animation: drift 10s ease-in-out 1s infinite;
    }

    @media (width >= 48rem) {
      :host {
        right: 25%;
      }
    }

    @keyframes drift {
      50% {
        transform: translate(-15px, -25px);
      }
    }
  `,
})
export class GladlyAiCloud2 {}
