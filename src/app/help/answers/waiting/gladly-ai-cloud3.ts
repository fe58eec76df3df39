import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A cloud that drifts in the middle, in front of the plane. */
@Component({
  selector: 'shared-gladly-ai-cloud3',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 150 56" width="150" height="56" aria-hidden="true">
      <path
        fill="#fff"
        stroke="#d1d5db"
        stroke-width="1.500"
        d="M22 54C10 54 1.500 48 1.500 40S9 26.500 18 27c-1-11 10-19 22-16 7-9 22-12.500 34-6.500 9 4.500 13 11 14 18 11-5 23 0 26 9 17-3 34 2 34 12 0 8-8 10.500-18 10.500z"
      />
    </svg>
  `,
  styles: `
    :host {
      position: absolute;
      bottom: 5px;
      left: calc(50% - 75px);
      z-index: 5;
      width: 150px;
      height: 56px;
      pointer-events: none;
      animation: drift 9s ease-in-out 0.5s infinite;
    }

    @keyframes drift {
      50% {
        transform: translate(8px, -15px);
      }
    }
  `,
})
export class GladlyAiCloud3 {}
