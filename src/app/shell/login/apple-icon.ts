/*
 * Draws the Apple logo as an inline vector image in the colour of the surrounding text, at a fixed
 * size that comes from the host's classes. It is hidden from screen readers, so the button that
 * shows it needs a label in words.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'shared-apple-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex size-6' },
  template: `
    <svg viewBox="0 0 24 24" fill="currentColor" aria-hidden="true">
      <path
        d="M12.15 6.9c-.95 0-2.41-1.08-3.96-1.04-2.04.03-3.91 1.18-4.96 3.01-2.12 3.68-.55 9.11 1.52 12.09 1.01 1.46 2.21 3.09 3.79 3.04 1.52-.06 2.09-.98 3.93-.98s2.35.98 3.96.95c1.64-.03 2.68-1.48 3.68-2.95 1.15-1.69 1.63-3.32 1.66-3.42-.04-.01-3.18-1.22-3.22-4.85-.03-3.04 2.48-4.5 2.6-4.56-1.43-2.09-3.63-2.33-4.39-2.38-2-.15-3.68 1.09-4.61 1.09zm3.38-3.07c.84-1.01 1.4-2.42 1.24-3.83-1.2.05-2.66.81-3.53 1.82-.78.9-1.45 2.34-1.27 3.71 1.34.1 2.71-.68 3.56-1.7"
      />
    </svg>
  `,
})
export class AppleIcon {}
