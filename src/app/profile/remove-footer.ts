import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ButtonsTextLink } from '../ui/buttons/buttons-text-link';
import { TrashIcon } from '../ui/icons/trash-icon';
import { TrackClick } from '../ui/track-click/track-click';

/** A discreet button at the end of a dialog that removes the entry being edited. */
@Component({
  selector: 'app-remove-footer',
  imports: [ButtonsTextLink, TrackClick, TrashIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'mt-4 flex justify-center border-t border-line pt-4' },
  template: `
    <button
      type="button"
      sharedButtonsTextLink
      size="medium"
      sharedTrackClick
      [style]="'danger'"
      [disabled]="disabled()"
      (click)="remove.emit()"
    >
      <span class="inline-flex items-center gap-2"><shared-trash-icon class="size-5" aria-hidden="true" />{{ text() }}</span>
    </button>
  `,
})
export class RemoveFooter {
  readonly text = input.required<string>();
  readonly disabled = input(false);
  readonly remove = output();
}
