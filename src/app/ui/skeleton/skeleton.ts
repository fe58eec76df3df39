import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A placeholder for content that is still loading, in the size of that content. */
@Component({
  selector: 'app-skeleton',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    role: 'progressbar',
    class: 'block max-w-full rounded-lg',
    '[attr.aria-label]': 'label()',
    'aria-valuetext': 'Loading…',
    '[style.width]': 'width()',
    '[style.height]': 'height()',
  },
  template: '',
  styles: `
    :host {
      position: relative;
      overflow: clip;
      background: #e9f0f9;
    }

    /* Moves as a whole, because the browser would paint a moving background anew for each frame. */
    :host::before {
      content: '';
      position: absolute;
      inset: 0;
      background: linear-gradient(90deg, #e9f0f9, #f5f9ff, #e9f0f9);
      transform: translateX(-100%);
      animation: pass 1.6s linear infinite;
    }

    @keyframes pass {
      to {
        transform: translateX(100%);
      }
    }
  `,
})
export class Skeleton {
  readonly label = input('Loading');
  readonly width = input('100%');
  readonly height = input('20px');
}
