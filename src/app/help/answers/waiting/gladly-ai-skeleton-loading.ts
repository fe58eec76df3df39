import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Skeleton } from '../../../ui/skeleton/skeleton';

/** A placeholder for the next answer in a conversation. */
@Component({
  selector: 'shared-gladly-ai-skeleton-loading',
  imports: [Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block max-w-[616px]', role: 'status', 'aria-label': 'Loading answer' },
  template: `
    <div class="flex flex-col gap-3" aria-hidden="true">
      @for (width of ['100%', '100%', '75%']; track $index) {
        <app-skeleton height="16px" [width]="width" [style.border-radius.px]="4" />
      }
    </div>
  `,
})
export class GladlyAiSkeletonLoading {}
