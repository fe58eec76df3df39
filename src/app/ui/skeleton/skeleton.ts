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
      background: linear-gradient(90deg, #e9f0f9 25%, #f5f9ff 50%, #e9f0f9 75%) 0 0 / 200% 100%;
      animation: pass 1.6s linear infinite;
    }

    @keyframes pass {
      to {
        background-position: -200% 0;
      }
    }
  `,
})
export class Skeleton {
  readonly label = input('Loading');
  readonly width = input('100%');
  readonly height = input('20px');
}
