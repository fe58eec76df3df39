import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { Skeleton } from '../skeleton/skeleton';
import type { VisitLoad } from './load-each-visit';
import { LoadFailure } from './load-failure';

/** Stands in for what a page loads: placeholders in the size of what comes, or after a failure a way to try again. */
@Component({
  selector: 'app-load-state',
  imports: [LoadFailure, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  template: `
    @if (load().state() === 'failed') {
      <app-load-failure [text]="failed()" (again)="load().again()" />
    } @else {
      @for (height of sizes(); track $index) {
        <app-skeleton class="rounded-card!" [height]="height + 'px'" [label]="$first ? label() : 'Loading'" />
      }
    }
  `,
})
export class LoadState {
  readonly load = input.required<Pick<VisitLoad<unknown>, 'state' | 'again'>>();
  /** What a screen reader says while the data loads. */
  readonly label = input.required<string>();
  readonly failed = input('Something went wrong while loading this page.');
  /** In pixels, one for each placeholder, such as "160 240". */
  readonly heights = input.required<string>();

  protected readonly sizes = computed(() => this.heights().split(' '));
}
