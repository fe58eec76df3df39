import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ButtonsTertiary } from '../../ui/buttons/buttons-tertiary';
import { Chevron } from '../../ui/icons/chevron';

/** Shows how much of a long list is visible, with a button for more. */
@Component({
  selector: 'shared-feature-loyalty-view-more',
  imports: [ButtonsTertiary, Chevron],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col items-center gap-1 pt-3 text-sm text-muted' },
  template: `
    <p aria-live="polite">Viewing {{ visibleItems() }} of {{ totalItems() }}</p>
    @if (visibleItems() < totalItems()) {
      <button type="button" class="min-h-11" sharedButtonsTertiary (click)="viewMore.emit()">
        View More <shared-chevron class="size-4" direction="down" aria-hidden="true" />
      </button>
    }
  `,
})
export class ViewMore {
  readonly visibleItems = input.required<number>();
  readonly totalItems = input.required<number>();
  readonly viewMore = output();
}
