import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A glass beside a fork. */
@Component({
  selector: 'shared-food-and-drink',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex' },
  template: `
    <svg viewBox="0 0 24 24" width="100%" height="100%" fill="currentColor">
      <path
        d="M4 3h8l-.4 5.6a3.6 3.6 0 0 1-2.8 3.3v7.5H11a.8.8 0 0 1 0 1.6H5a.8.8 0 0 1 0-1.6h2.2v-7.5a3.6 3.6 0 0 1-2.8-3.3zm1.7 1.6.2 2.7h4.2l.2-2.7zM15 3.8a.7.7 0 0 1 1.4 0v4h.9v-4a.7.7 0 0 1 1.4 0v4h.9v-4a.7.7 0 0 1 1.4 0v4.8a3 3 0 0 1-2.2 2.9v8.7a.8.8 0 0 1-1.6 0v-8.7A3 3 0 0 1 15 8.6z"
      />
    </svg>
  `,
})
export class FoodAndDrink {}
