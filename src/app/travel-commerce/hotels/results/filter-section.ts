import { booleanAttribute, ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { Chevron } from '../../../ui/icons/chevron';

/** One kind of filter below its title, which may open and close it. */
@Component({
  selector: 'app-filter-section',
  imports: [Chevron],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block border-t border-line py-3' },
  template: `
    @if (collapsible()) {
      <h3>
        <button
          type="button"
          class="flex min-h-11 w-full items-center justify-between"
          [attr.aria-expanded]="isOpen()"
          (click)="isOpen.set(!isOpen())"
        >
          {{ heading() }} <shared-chevron class="size-5" [direction]="isOpen() ? 'up' : 'down'" />
        </button>
      </h3>
    } @else {
      <h3>{{ heading() }}</h3>
    }
    <div role="group" [attr.aria-label]="heading()" [hidden]="collapsible() && !isOpen()"><ng-content /></div>
  `,
})
export class FilterSection {
  readonly heading = input.required<string>();
  readonly collapsible = input(false, { transform: booleanAttribute });

  protected readonly isOpen = signal(false);
}
