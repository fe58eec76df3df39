/*
 * Draws the Facebook logo as one inline path in the colour of the surrounding text. Its size comes
 * from the host's classes, and screen readers skip it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'shared-facebook-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex size-6' },
  template: `
    <svg viewBox="0 0 24 24" fill="currentColor" aria-hidden="true">
      <path
        d="M24 12.07C24 5.45 18.63.07 12 .07S0 5.45 0 12.07c0 5.99 4.39 10.96 10.13 11.86v-8.39H7.08v-3.47h3.05V9.43c0-3.01 1.79-4.67 4.53-4.67 1.31 0 2.69.24 2.69.24v2.95h-1.52c-1.49 0-1.95.93-1.95 1.87v2.25h3.32l-.53 3.47h-2.8v8.39C19.61 23.03 24 18.06 24 12.07z"
      />
    </svg>
  `,
})
export class FacebookIcon {}
