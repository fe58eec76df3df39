import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A picture of money that flies home. */
@Component({
  selector: 'app-refund-picture',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', 'aria-hidden': 'true' },
  template: `
    <svg viewBox="0 0 280 150" width="100%" height="100%" fill="none">
      <path
        fill="#dceaff"
        d="M24 128a22 22 0 0 1 10-42 34 34 0 0 1 62-16 28 28 0 0 1 46 10 24 24 0 0 1 40 8 20 20 0 0 1 34 12 14 14 0 0 1 8 28z"
      />
      <path stroke="#8fc0ff" stroke-width="3" stroke-linecap="round" stroke-dasharray="2 9" d="M40 106C84 46 150 26 214 40" />
      <g transform="rotate(12 226 42)">
        <path fill="#1f74df" d="m204 40 48-18c7-2 11 4 5 8l-15 10 6 30-7 4-16-26-14 8-1 11-6 3-3-16-11-8 6-4z" />
        <path fill="#02397b" d="m242 40 6 30-7 4-16-26z" />
      </g>
      <circle cx="92" cy="92" r="30" fill="#0c4d9d" />
      <circle cx="88" cy="88" r="30" fill="#1f74df" />
      <circle cx="88" cy="88" r="22" fill="#ecf4ff" />
      <path
        stroke="#0c4d9d"
        stroke-width="4"
        stroke-linecap="round"
        d="M96 80c-2-4-14-5-15 1-1 7 15 5 15 13 0 7-14 6-16 1M88 72v4M88 100v4"
      />
      <circle cx="148" cy="112" r="16" fill="#ff527b" />
      <path stroke="#fff" stroke-width="4" stroke-linecap="round" stroke-linejoin="round" d="m141 112 5 5 10-10" />
    </svg>
  `,
})
export class RefundPicture {}
