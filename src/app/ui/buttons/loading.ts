import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Spinner } from './spinner';

/** Shows a spinner instead of the page's content while the page loads. The content is hidden, not removed. */
@Component({
  selector: 'booking-mobile-loading',
  imports: [Spinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (loading()) {
      <div class="flex justify-center pt-6">
        <shared-spinner size="48" color="medium" role="progressbar" aria-label="Loading" />
      </div>
    }
    <div [hidden]="loading()"><ng-content /></div>
  `,
})
export class Loading {
  readonly loading = input(false, { transform: booleanAttribute });
}
