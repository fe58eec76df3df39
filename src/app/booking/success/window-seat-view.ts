/*
 * Draws a decorative airplane window as an SVG that moves by CSS alone, with no inputs and no
 * timers. Everything outside the glass is cut off by a clip path, whose id comes from a counter
 * shared by all instances. The near clouds pass in 14 seconds and the far ones in 26, which gives
 * the view its depth, while the wing sways by 4 units.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';

/**
 * Kept outside the class so that it counts across instances: the first window gets window-pane-0,
 * the next window-pane-1. It must never be reset while a window is in the document.
 */
let windows = 0;

/** The view from a window seat: sun, wing and passing clouds. */
@Component({
  selector: 'app-window-seat-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', 'aria-hidden': 'true' },
  template: `
    <svg viewBox="0 0 200 281" width="100%" height="100%">
      <rect width="200" height="281" rx="92" fill="#fff" />
      <rect x="5" y="5" width="190" height="271" rx="87" fill="#c1ddff" />
      <clipPath [id]="pane"><rect x="18" y="18" width="164" height="245" rx="76" /></clipPath>
      <g [attr.clip-path]="'url(#' + pane + ')'">
        <path fill="#1f74df" d="M0 0h200v281H0z" />
        <path fill="#0c4d9d" d="M0 0h200v70C140 96 60 92 0 60z" />
        <circle cx="132" cy="76" r="20" fill="#fff1f3" />
        <circle cx="132" cy="76" r="13" fill="#ff527b" />
        <!-- Each bank of clouds is drawn twice, side by side. It moves by its own width and then restarts unnoticed. -->
        <g class="far">
          <path [attr.d]="farClouds" fill="#8fc0ff" />
          <path [attr.d]="farClouds" fill="#8fc0ff" transform="translate(199.6)" />
        </g>
        <g class="near">
          <path [attr.d]="nearClouds" fill="#dceaff" />
          <path [attr.d]="nearClouds" fill="#dceaff" transform="translate(199.6)" />
        </g>
        <g class="wing">
          <path fill="#c1ddff" d="M-10 236 148 190l14 4-12 10L-10 276z" />
          <path fill="#fff" d="M-10 207c60-4 110-13 152-27l8-34 9 1-3 38c0 6-4 9-10 11L-10 250z" />
          <path fill="#ff527b" d="m150 146 9 1-2 20-11-2z" />
          <path stroke="#c1ddff" stroke-width="2" d="m40 232 30-26M92 217l20-20" />
        </g>
      </g>
    </svg>
  `,
  styles: `
    .far {
      animation: pass 26s linear infinite;
    }

    .near {
      animation: pass 14s linear infinite;
    }

    .wing {
      animation: sway 5s ease-in-out infinite alternate;
    }

    @keyframes pass {
      to {
        transform: translateX(-200px);
      }
    }

    @keyframes sway {
      to {
        transform: translateY(4px);
      }
    }
  `,
})
export class WindowSeatView {
  /** Unique, because pages stay in the document when they are left, and a clip path in a hidden page has no effect. */
  protected readonly pane = `window-pane-${windows++}`;
  /**
   * The curves span 58 + 62 + 80 = 200 units and change height by -6 + 2 + 4 = 0, so the bank ends
   * at 180 where it began. A new shape must keep both sums, or a step shows where the two copies
   * meet.
   */
  protected readonly farClouds = 'M0 180c20-24 46-22 58-6 14-20 50-20 62 2 16-12 44-18 80 4v110H0z';
  /**
   * Same rule: 64 + 64 + 72 = 200 across and -2 + 4 - 2 = 0 in height. The sides reach down to 206
   * + 90 = 296, below the view's edge at 281.
   */
  protected readonly nearClouds = 'M0 206c22-20 52-18 64-2 18-18 52-14 64 4 16-10 40-14 72-2v90H0z';
}
