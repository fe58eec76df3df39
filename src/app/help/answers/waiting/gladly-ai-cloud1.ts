import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A cloud that drifts on the left, behind the plane. */
@Component({
  selector: 'shared-gladly-ai-cloud1',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 102 41" width="102" height="41" aria-hidden="true">
      <path
        fill="#fff"
        stroke="#d1d5db"
        stroke-width="1.500"
        d="M14 39C6 39 1.500 34 1.500 28.500S6 18.500 12.500 18.500c1-8 8-13 16-12 5-5 14-6.500 21-2.500 6 3 9 8 9.500 13 6-3 13-1 16 4 12-1.500 25 4 25 11 0 5-5 7-12 7z"
      />
    </svg>
  `,
  styles: `
    :host {
      position: absolute;
      top: 30px;
      left: 40px;
      z-index: 1;
      width: 102px;
      height: 41px;
      pointer-events: none;
      animation: drift 8s ease-in-out 0s infinite;
    }

    @media (width >= 48rem) {
      :host {
        left: 25%;
      }
    }

    @keyframes drift {
      50% {
        transform: translate(10px, -20px);
      }
    }
  `,
})
export class GladlyAiCloud1 {}
